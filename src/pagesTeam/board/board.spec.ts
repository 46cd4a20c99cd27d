/*
 * Checks the team's board in its four modes, its progress tab, and what it shows when requests
 * fail or the user's rights are narrow. The helpers work on the visible tab panel, and choose goes
 * through a label's options and waits until the label shows the new one. Routes stand in for the
 * service where a failure or an exact sequence of pages is needed.
 */
import { expect, type Page, shown, tab, test } from '../../../tests/app'

const panel = (page: Page) => shown(page).getByRole('tabpanel').locator('visible=true').first()
/**
 * The accessible name starts with the title and a full-width colon, while the text is the chosen
 * option alone. That is why choose can compare the text with the option.
 */
const label = (page: Page, name: string) => panel(page).getByRole('button', { name: new RegExp(`^${name}：`) })
async function choose(page: Page, name: string, option: string) {
  await label(page, name).click()
  await shown(page).getByRole('button', { name: option, exact: true }).click()
  await shown(page).getByRole('button', { name: '确认', exact: true }).click()
  await expect(label(page, name)).toHaveText(option)
}

test('a department in all four modes, down to an executor and a task', async ({ open }) => {
  const page = await open('/pagesTeam/board/board')
  const people = panel(page).getByRole('article')
  await expect(people.filter({ hasText: '陈志远' })).toContainText('已超期')
  await label(page, '部门').click()
  await shown(page).getByText('研发中心', { exact: true }).click()
  await shown(page).getByRole('button', { name: '确定' }).click()
  await expect(people.filter({ hasText: '陈志远' })).toHaveCount(0)
  await choose(page, '时间', '所有任务')
  await expect(people.filter({ hasText: '李思涵' })).toContainText('前端组')

  await choose(page, '模式', '任务模式')
  const done = panel(page).getByRole('region', { name: '已完成' })
  await done.scrollIntoViewIfNeeded()
  // Five tasks show at first. After 更多 a sixth, at index 5, must exist, and 收起 brings the number
  // back to five.
  await expect(done.getByRole('article')).toHaveCount(5)
  await done.getByRole('button', { name: '更多' }).click()
  await expect(done.getByRole('article').nth(5)).toBeAttached()
  await done.getByRole('button', { name: '收起' }).click()
  await expect(done.getByRole('article')).toHaveCount(5)
  await choose(page, '模式', '红绿灯模式')
  await expect(panel(page).getByRole('region', { name: '绿灯' }).getByRole('progressbar').first()).toBeVisible()
  await choose(page, '模式', '其他模式')
  await expect(people.filter({ hasText: '王建国' }).getByRole('region', { name: '检查工作' })).toHaveCount(0)
  await expect(people.filter({ hasText: '李思涵' }).getByRole('region', { name: '执行工作' })).toBeVisible()

  await choose(page, '模式', '负责人模式')
  await people.getByRole('button', { name: '李思涵' }).click()
  await expect(page.getByRole('heading', { name: '李思涵 结果看板' })).toBeVisible()
  await shown(page)
    .getByRole('region', { name: '进行中' })
    .getByRole('button', { name: '【协作】订单接口改造与压力测试' })
    .click()
  await expect(page.getByRole('heading', { name: '订单接口改造与压力测试' })).toBeVisible()
})

test('progress that the user has read stays unread to a colleague', async ({ open, openAs }) => {
  // Takes the page as a parameter because the same row is looked up for two users.
  const row = (page: Page) => panel(page).getByRole('article').filter({ hasText: '登录流程改版联调' })
  const page = await open('/pagesTeam/board/board')
  await tab(page, '结果进展').click()
  await expect(row(page)).toContainText('未查看')
  await row(page).getByRole('button', { name: '登录流程改版联调' }).click()
  await expect(shown(page).getByRole('article').first()).toContainText('弱网提示的文案已确认')
  await expect(shown(page).getByText('总消耗时间：11.5小时')).toBeVisible()
  await page.goBack()
  // Going back is enough: the row must show the change without a reload.
  await expect(row(page)).toContainText('已查看')

  const colleague = await openAs('13800000002', '/pagesTeam/board/board')
  await tab(colleague, '结果进展').click()
  // The first user's reading is already recorded here, so this proves that the mark is kept for
  // each user apart.
  await expect(row(colleague)).toContainText('未查看')
})

test('each board says why it has nothing, and the progress opens though the mark is lost', async ({ open, page }) => {
  await page.route('**/task/board/query', (route) => route.abort())
  await page.route('**/task/proceed/read', (route) => route.abort())
  await open('/pagesTeam/board/board')
  const again = panel(page).getByRole('button', { name: '看板数据加载失败，点击重试' })
  await expect(again).toBeVisible()
  // Only the board's own route is lifted. The one for the read mark goes on failing to the end of
  // the test.
  await page.unroute('**/task/board/query')
  await again.click()
  await expect(panel(page).getByRole('article').first()).toBeVisible()

  await tab(page, '结果进展').click()
  const row = panel(page).getByRole('article').filter({ hasText: '登录流程改版联调' })
  await row.getByRole('button', { name: '登录流程改版联调' }).click()
  await expect(page.getByRole('heading', { name: '任务进展详情' })).toBeVisible()
  await page.goBack()
  // The mark never reached the service, so the row must not claim that the progress was read.
  await expect(row).toContainText('未查看')
})

test('a page of people that was refused is asked for once more, and nobody is passed over', async ({ open, page }) => {
  // Collects the offset of each request in order. The first page starts at 0, the second is
  // refused, and the retry has to ask for the same place again.
  const asked: (string | null)[] = []
  await page.route('**/task/board/BoardDataNew', (route) => {
    const offset = new URLSearchParams(route.request().postData() ?? '').get('offset')
    asked.push(offset)
    // The offset is pushed before this check, so a length of 2 means the second request.
    if (asked.length === 2) return route.fulfill({ json: { statusCode: 101, msg: '服务繁忙' } })
    const employeeList = Array.from({ length: offset === '0' ? 5 : 1 }, (_, at) => ({ name: `成员${offset}-${at}` }))
    // The offset is 7 although the first page holds 5 people. A list that counted its rows would
    // ask for 5 next; it has to use the service's number.
    return route.fulfill({ json: { statusCode: 100, msg: '', data: { employeeList, offset: 7 } } })
  })
  await open('/pagesTeam/board/board')
  await choose(page, '模式', '其他模式')
  await panel(page)
    .getByRole('button', { name: /服务繁忙/ })
    .click()
  await expect(panel(page).getByText('成员7-0')).toBeVisible()
  expect(asked).toEqual(['0', '7', '7'])
})

test.describe('with a right to the own department alone', () => {
  // Holds for this group alone: its pages are opened as another user.
  test.use({ phone: '13800000007' }) // 张伟
  test('the board shows it, and offers no other', async ({ open }) => {
    const page = await open('/pagesTeam/board/board')
    // The label still names the department but can't be opened.
    await expect(label(page, '部门')).toBeDisabled()
    await expect(label(page, '部门')).toHaveText('前端组')
    await expect(panel(page).getByRole('article').filter({ hasText: '李思涵' })).toBeVisible()
  })
})
