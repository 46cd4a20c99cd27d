/*
 * Follows the unread counts of messages through the page: on the tab, on each category and on
 * single messages. The first test works with the demo data and goes from reading one message to
 * marking all; the second replaces the list of categories to reach the edge cases; the last signs
 * in as another user.
 */
import { expect, type Page, test } from '../../../tests/app'

const category = (page: Page, name: string) => page.getByRole('button', { name })
const tab = (page: Page) => page.getByRole('navigation').getByRole('button', { name: '消息' })

test('reading a message lowers the counts; marking all as read clears them', async ({ open }) => {
  const page = await open()
  await expect(tab(page)).toHaveText(/^\s*\d+\s*消息/)
  // The tab's text starts with its badge, so parseInt yields the count, from which one message
  // read later takes exactly 1.
  const unread = Number.parseInt((await tab(page).textContent()) ?? '', 10)
  await tab(page).click()
  await category(page, '开放平台通知').click()
  await expect(page.getByRole('heading', { name: '开放平台通知' })).toBeVisible()
  await expect(page.getByLabel('未读')).toHaveCount(1)
  await page.getByRole('button', { name: '访客已到达' }).click()
  await expect(page.getByText('来访事由：设备验收')).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: '访客已到达' })).toBeVisible()
  await expect(page.getByLabel('未读')).toHaveCount(0)
  await page.goBack()
  await expect(tab(page)).toHaveText(new RegExp(`^\\s*${unread - 1}\\s*消息`))
  await expect(category(page, '开放平台通知')).toHaveText(/^开放平台通知/)

  await page.getByRole('button', { name: '标记已读' }).click()
  await expect(page.getByRole('alert')).toHaveText('已全部标记为已读')
  // Only blanks may stand before the name, so any number left on the badge would fail this.
  await expect(tab(page)).toHaveText(/^\s*消息/)
  await expect(category(page, '任务通知')).toHaveText(/^任务通知/)
})

test('large counts are cut, a missing date stays away, and a refusal leaves what is shown', async ({ open, page }) => {
  // The year 1 stands for no date. The patterns for the rows run to the end of the text, so a date
  // shown after all would break them.
  const answer = (type: number, count: number, content = '') => ({ type, count, content, addTime: '0001-01-01' })
  // Covers a small count, one above 99 with markup in its content, none at all, and a type without
  // a name of its own.
  const data = [answer(1, 3), answer(2, 120, '<i>请审阅</i>'), answer(7, 0, '通报'), answer(99, 1, '新的一类')]
  const path = '**/message/notice/getNoticeType'
  await page.route(path, (route) => route.fulfill({ json: { statusCode: 100, data } }))
  await open('/pages/notice/index')
  const rows = page.getByRole('main').getByRole('button')
  await expect(rows).toHaveText([/^3任务通知\s*$/, /^99\+汇报通知\s*请审阅$/, /^公司通报\s*通报$/, /^1\s*新的一类$/])
  await expect(tab(page)).toHaveText(/^\s*99\+\s*消息/)

  await page.unroute(path)
  await page.route(path, (route) => route.fulfill({ json: { statusCode: 101, msg: '服务繁忙' } }))
  // Opening a category and coming back makes the page ask again, this time to be refused. The old
  // rows must survive it.
  await rows.nth(2).click()
  await expect(page.getByRole('heading', { name: '公司通报' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('alert')).toHaveText('服务繁忙')
  await expect(rows.first()).toContainText('3任务通知')
})

test.describe('who may not publish', () => {
  test.use({ phone: '13800000007' })
  test('is not offered to', async ({ open }) => {
    const page = await open('/pages/notice/index')
    await expect(category(page, '任务通知')).toBeVisible()
    await expect(page.locator('header').getByRole('button')).toHaveText(['标记已读'])
  })
})
