/*
 * Drives the target list in a browser, with the page opened afresh in each test and, in the first,
 * a second user changing a target elsewhere. Checks go through what is seen: the counts in the tab
 * titles tell whether the groups were asked for again, and the buttons of single targets tell
 * whether a list was loaded with the new filter. The names and counts expected here rest on the
 * test data, so a change there shows up as a failure here.
 */
import { button, expect, type Page, shown, tab, test } from '../../tests/app'

const LEADER = '13800000004' // 王建国
/** In the list that is seen. */
const target = (page: Page, name: string) => shown(page).getByRole('button', { name: new RegExp(name) })

test('what a colleague changes is seen in its place', async ({ open, openAs }) => {
  const page = await open('/pagesTarget/index')
  const colleague = await openAs(LEADER, '/pagesTarget/detail?targetId=target-6')
  await expect(target(page, '老设备的迁移')).toBeVisible()
  await tab(colleague, '概况').tap()
  await shown(colleague).getByText('目标名称').tap()
  await colleague.getByRole('dialog').getByRole('textbox').fill('统一设备接入')
  await colleague.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await expect(target(page, '统一设备接入')).toBeVisible()
})

// Choosing a department takes its tab from 5 to 1 but leaves the user's own tab unfiltered. Giving
// the department up must bring back both the count and the hidden target.
test('the chosen department holds for its own tab alone, until it is given up', async ({ open }) => {
  const page = await open('/pagesTarget/index')
  await tab(page, '部门目标(5)').tap()
  await button(page, '选择部门').tap()
  await page.getByText('研发中心', { exact: true }).tap()
  await button(page, '确定').tap()
  await expect(tab(page, '部门目标(1)')).toBeVisible()
  await expect(target(page, '客户满意度提升到')).toBeHidden()
  await tab(page, /^我负责的/).tap()
  await expect(target(page, '年度合同收入')).toBeVisible()

  await tab(page, '部门目标(1)').tap()
  await button(page, '研发中心').tap()
  await page.getByRole('button', { name: '全部部门' }).tap()
  await expect(tab(page, '部门目标(5)')).toBeVisible()
  await expect(target(page, '客户满意度提升到')).toBeVisible()
})

test('whoever has chosen days can choose others', async ({ open }) => {
  const page = await open('/pagesTarget/index')
  const calendar = page.locator('.van-calendar')
  // The second round picks the option that is already chosen. The calendar has to open then too,
  // though the chosen value doesn't change.
  for (const present of ['本月', '自定义时间']) {
    await button(page, `时间：${present}`).tap()
    await page.locator('.van-picker').getByRole('button', { name: '自定义时间' }).tap()
    await page.getByRole('button', { name: '确认', exact: true }).tap()
    await expect(calendar).toBeVisible()
    const label = shown(page).getByRole('button', { name: `时间：${present}`, includeHidden: true })
    await expect(label).toBeVisible() // until other days are confirmed
    await calendar.getByRole('button', { name: / 至 / }).tap()
    await expect(calendar).toBeHidden()
  }
})

test('groups that could not be had are asked for again; a word and another time start the lists anew', async ({
  open,
  page,
}) => {
  // Only the request for the groups is cut off, so the page has no tabs and offers a retry. The
  // route is lifted before the tap, or the retry would fail as well.
  await page.route('**/objective/group', (route) => route.abort())
  await open('/pagesTarget/index')
  await expect(button(page, /点击重试$/)).toBeVisible()
  await page.unrouteAll()
  await button(page, /点击重试$/).tap()
  await tab(page, /^全部目标/).tap()
  await page.getByPlaceholder('请输入关键字搜索').fill('预算')
  await expect(tab(page, '全部目标(1)')).toBeVisible()
  await expect(target(page, '年度合同收入')).toBeHidden()
  await expect(target(page, '本周完成预算复核')).toBeVisible()
})

test('the statistics stay on their tab while a word is typed', async ({ open }) => {
  const page = await open('/pagesTarget/index')
  await tab(page, '目标统计').tap()
  await tab(page, '成员').tap()
  // Waiting begins before the word is typed and is awaited after it, so that a quick answer isn't
  // missed.
  const answered = page.waitForResponse(/objective\/statistics/)
  await shown(page).getByPlaceholder('请输入关键字搜索').fill('合同')
  expect((await answered).request().postData()).toContain('type=2')
  await expect(tab(page, '成员')).toHaveAttribute('aria-selected', 'true')
})
