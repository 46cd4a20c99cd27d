/*
 * Runs the page of pending work in a browser: loading by tab and page, rows and counts after work
 * is done here or by a colleague, and loading again after the connection closes. The expected
 * numbers rest on the test data, such as 4 rows in tab 3 and 25 tasks. Requests and sockets are
 * hooked before the page opens, since earlier ones would be missed.
 */
import type { WebSocketRoute } from '@playwright/test'
import { expect, type Page, signIn, test } from '../../../tests/app'

const ADDRESS = '/pagesTeam/work/work'
const tab = (page: Page, name: string) => page.getByRole('tab', { name })
/**
 * Keeps to the visible panel, so that rows in the hidden panel of another tab aren't counted.
 */
const rows = (page: Page) => page.getByRole('tabpanel').locator('visible=true').getByRole('article')

test('a tab is loaded when it is first seen, and page by page to its end', async ({ open, page }) => {
  // Entries read category/page: `3/1` is the first page of the tab at index 3.
  const asked: string[] = []
  page.on('request', (request) => {
    const form = new URLSearchParams(request.postData() ?? '')
    if (request.url().endsWith('/tobeOperatedList')) asked.push(`${form.get('category')}/${form.get('page')}`)
  })
  await open(`${ADDRESS}?tab=3`)
  await expect(rows(page)).toHaveCount(4)
  expect(asked).toEqual(['3/1'])
  await tab(page, '任务').click()
  await expect(rows(page).first()).toBeVisible()
  const end = page.getByText('没有更多了')
  await expect(async () => {
    // Scrolls to the end mark or the last row, whichever comes later, which brings the next page
    // in. `toPass` repeats this until the end mark is in view.
    await end.or(rows(page).last()).last().scrollIntoViewIfNeeded()
    await expect(end).toBeInViewport({ timeout: 200 })
  }).toPass()
  await expect(rows(page)).toHaveCount(25)
  // Only the two opened tabs were asked for, and no page twice.
  expect(asked).toEqual(['3/1', '1/1', '1/2', '1/3'])
})

test('what the user or a colleague has done leaves the list, and every count', async ({ open, page, browser }) => {
  await open()
  await page.getByRole('button', { name: '待确认' }).click()
  // Waits for the count to arrive; without a digit in the label the next line would read NaN.
  await expect(tab(page, '全部')).toContainText(/\d/)
  const all = Number.parseInt((await tab(page, '全部').innerText()).replace(/\D/g, ''), 10)
  await tab(page, '任务').click()
  await expect(tab(page, '任务')).toContainText('25')
  await page.getByRole('button', { name: '审阅年度战略合作协议' }).click()
  await page.getByRole('button', { name: '接收' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: '完成任务' })).toBeVisible()
  await page.goBack()
  await expect(tab(page, '任务')).toContainText('24')
  await expect(page.getByRole('button', { name: '审阅年度战略合作协议' })).toHaveCount(0)

  const relayed = page.getByRole('button', { name: '统计各项目的云服务器使用率' })
  await expect(relayed).toBeVisible()
  const context = await browser.newContext()
  // Only this cookie is carried over: the colleague signs in as himself, yet changes the same
  // records that the first page shows.
  await context.addCookies((await page.context().cookies()).filter(({ name }) => name === 'world'))
  const colleague = await context.newPage()
  await signIn(colleague, '13800000006')
  await colleague.goto('/pagesTask/detail/detail?id=task-relayed-creator')
  await colleague.getByRole('button', { name: '撤销转发' }).first().click()
  await colleague.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  // Nothing was clicked on the first page since the colleague acted, so the row has to leave by
  // itself.
  await expect(relayed).toHaveCount(0)
  await expect(tab(page, '任务')).toContainText('23')

  await page.goBack()
  // Two pieces of work are gone, one received here and one withdrawn by the colleague: had there
  // been 30, the navigation would now show 28.
  await expect(page.getByRole('navigation').getByText(String(all - 2))).toBeVisible()
  await context.close()
})

test('after a lost connection the list that is looked at is loaded again', async ({ open, page }) => {
  // A placeholder until the promise below puts its resolver here, which happens at once, before
  // the route is set up.
  let stands = (_: WebSocketRoute) => {}
  const connection = new Promise<WebSocketRoute>((done) => {
    stands = done
  })
  await page.routeWebSocket('**/hub/**', (socket) => {
    // Passes the traffic on to the server, so the page is connected as usual until the test closes
    // the socket.
    socket.connectToServer()
    stands(socket)
  })
  await open(`${ADDRESS}?tab=3`)
  await expect(rows(page)).toHaveCount(4)
  // Set up before the socket closes, so a prompt request isn't missed, and after the rows are
  // there, so the first load isn't taken for it.
  const again = page.waitForRequest('**/tobeOperatedList')
  await (await connection).close()
  await again
})
