/*
 * Checks the history list by what it asks the service and by what its rows tell. The filter is
 * worked through the page as a user would, and `asked` catches the request that follows, so the
 * tests cover the way from the picked days to the fields sent.
 */
import { button, expect, type Page, shown, test } from '../../../tests/app'

const field = (page: Page, name: string) => shown(page).locator('.van-cell').filter({ hasText: name })

/** Confirms the filter, or does something else that loads, and answers what the service is asked. */
async function asked(page: Page, act = () => button(page, '确定').click()) {
  // Waiting begins before the act, or a quick request could be gone before anyone listens.
  const request = page.waitForRequest('**/historyList')
  await act()
  // The body is form text, so numbers come out as strings: period 0 is expected as '0'.
  return Object.fromEntries(new URLSearchParams((await request).postData() ?? ''))
}

test('periods and ranges of days ask for the days they stand for', async ({ open, page }) => {
  // Set before the page opens, since "last week" is reckoned from today: from Wednesday the 10th
  // it runs from Monday the 1st to Sunday the 7th.
  await page.clock.setFixedTime('2027-03-10T10:00:00+08:00') // a Wednesday
  expect(await asked(page, () => open('/pagesTask/history/index').then(() => {}))).toMatchObject({
    type: '',
    closingTimeType: '0',
    closingTimeFrom: '',
  })

  await button(page, '筛选').click()
  await field(page, '起止时间').click()
  await button(page, '上周任务').click()
  await button(page, '确认').click()
  await expect(field(page, '自定义起止')).toContainText('2027-03-01 至 2027-03-07')
  const lastWeek = { closingTimeType: '2', closingTimeFrom: '2027-03-01', closingTimeTo: '2027-03-07' }
  expect(await asked(page)).toMatchObject(lastWeek)

  await button(page, '筛选').click()
  await field(page, '自定义起止').click()
  // Without `exact`, '9' would also match 19 and 29.
  const day = (text: string) => shown(page).getByRole('gridcell', { name: text, exact: true })
  await day('18').click()
  await day('9').click() // the earlier one last
  await button(page, '2027-03-09 至 2027-03-18').click()
  await expect(field(page, '起止时间')).toContainText('自定义时间')
  await field(page, '完成时间').click()
  await day('5').click()
  await button(page, '2027-03-05').click()
  // Days of the user's own replace last week, so the type 2 gives way to an empty text. The
  // completion range was confirmed with one day and leaves its end empty.
  expect(await asked(page)).toMatchObject({
    closingTimeType: '',
    closingTimeFrom: '2027-03-09',
    closingTimeTo: '2027-03-18',
    completeStartDate: '2027-03-05',
    completeEndDate: '',
  })
  await expect(button(page, '筛选')).toHaveAttribute('aria-pressed', 'true')
})

test('a row says where its task came from without opening it', async ({ open, page }) => {
  await page.route(
    '**/historyList',
    async (route) => {
      const answer = await (await route.fetch()).json()
      answer.rows[0].apiKeyName = '客服工单系统'
      await route.fulfill({ json: answer })
    },
    { times: 1 },
  )
  await open('/pagesTask/history/index')
  await button(page, '来源应用').first().click()
  await expect(page.getByRole('dialog')).toContainText('客服工单系统')
  await page.getByRole('button', { name: '知道了' }).click()
  // The tap on the source must not also open the row's task.
  await expect(page).toHaveURL(/history/)
})
