/*
 * Goes from a report's figures to the lists behind them and compares the number of rows with the
 * count on the button.
 */
import { button, expect, shown, test } from '../../../tests/app'

test('each figure of a period leads to its tasks, as many as it says', async ({ open, page }) => {
  await page.route('**/report/GetSummaryDetail', async (route) => {
    const answer = await (await route.fetch()).json()
    // The real rows are kept, but for a progress of 0.07, which times 100 isn't exactly 7 in
    // floating point.
    const rows = answer.rows.map((row: object) => ({ ...row, taskProgress: 0.07 }))
    await route.fulfill({ json: { ...answer, rows } })
  })
  await open('/pagesReport/detail/detail?id=report-appealed-sender')
  const figure = button(page, /^[1-9]\d*\s*本周.*任务$/).first() // some count nothing, by the day of the week
  // Splits a text such as "3 本周已完成任务" into the count 3 and the title that the list must bear.
  const [, count, title = ''] = /(\d+)\s*(.+)/.exec(await figure.innerText()) ?? []
  await figure.click()
  await expect(page.getByRole('heading', { name: title })).toBeVisible()
  const rows = shown(page).getByRole('article')
  await expect(rows).toHaveCount(Number(count))
  await expect(rows.first()).toContainText(/\s7%/) // and not 7.000000000000001%
  await page.goBack()
  await button(page, /本周已获得贡献/).click()
  await expect(rows.first()).toContainText(/\+[\d.]+贡献/)
})
