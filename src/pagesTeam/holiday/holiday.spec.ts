/*
 * Follows applications for leave and overtime through the pages of the app: applying, counting the
 * length, passing, rejecting, rating, changing and withdrawing. Several tests open a second
 * member's page with `openAs`, to see that one side's decision reaches the other. Routes stand in
 * for the service where an answer has to fail, get lost or read differently.
 */
import { agree, button, expect, loseAnswer, type Page, shown, test, told } from '../../../tests/app'

const [ASSISTANT, LEADER, MEMBER] = ['13800000003', '13800000004', '13800000007'] // 周启明, 王建国, 张伟
/**
 * The clock is held at nine on a working day, so the lengths counted from the opened form stay the
 * same on whatever day the tests run.
 */
const WEDNESDAY = new Date('2030-03-13T09:00:00+08:00')
const row = (page: Page, text: string) => shown(page).getByRole('article').filter({ hasText: text, visible: true })
const tab = (page: Page, name: string) => shown(page).getByRole('tab', { name }).tap()
/** Two hours of the working day on which the form was opened. */
async function askForTwoHours(page: Page) {
  await button(page, '请假申请').tap()
  await button(page, /^结束时间/).tap()
  // The start stays at nine, so an end at eleven makes the two hours.
  await page.locator('.van-picker').getByRole('button', { name: '11时' }).tap()
  await page.locator('.van-picker').getByRole('button', { name: '确认' }).tap()
}

test.describe('张伟', () => {
  test.use({ phone: MEMBER })

  test('applies once for leave, as long as the service counts it', async ({ open, page }) => {
    await page.clock.setFixedTime(WEDNESDAY)
    await open('/pagesTeam/holiday/apply')
    await askForTwoHours(page)
    await expect(shown(page).getByText('0天 2小时')).toBeVisible()
    await button(page, '提交申请').tap()
    await told(page, '请输入申请原因')
    await shown(page).getByPlaceholder('请输入申请原因').fill('看牙医')
    // The second click must not send a second application; the single waiting row at the end shows
    // that it didn't.
    await button(page, '提交申请').dblclick()
    await told(page, '申请成功，请等待审批')
    await page.goto('/pagesTeam/holiday/index')
    await tab(page, '我的申请')
    await expect(row(page, '待审批')).toHaveCount(1)
  })

  test('sends no leave with the length of other dates: where none is counted, the service decides', async ({
    open,
    page,
  }) => {
    const sent: string[] = []
    // Collects the body of each application sent, also of those that a route answers.
    page.on('request', (request) => request.url().endsWith('/nonWorking/apply') && sent.push(request.postData() ?? ''))
    await page.clock.setFixedTime(WEDNESDAY)
    await open('/pagesTeam/holiday/apply')
    // Set before the end is chosen, so the new dates get no count and the earlier one must not be
    // sent in its place.
    await page.route('**/nonWorking/duration', (route) => route.abort())
    await askForTwoHours(page)
    await shown(page).getByPlaceholder('请输入申请原因').fill('看牙医')
    // Refused here without reaching the service, so the later application is the first one it
    // gets.
    await page.route('**/nonWorking/apply', (route) =>
      route.fulfill({ json: { statusCode: 101, msg: '请填写请假时长' } }),
    )
    await button(page, '提交申请').tap()
    await told(page, '请填写请假时长')

    await page.unrouteAll()
    // Moving the start to ten has the length counted anew, now that the service can be reached:
    // ten to eleven is one hour.
    await button(page, /^开始时间/).tap()
    await page.locator('.van-picker').getByRole('button', { name: '10时' }).tap()
    await page.locator('.van-picker').getByRole('button', { name: '确认' }).tap()
    await button(page, '提交申请').tap()
    await told(page, '申请成功，请等待审批')
    const lengths = sent.map((body) => new URLSearchParams(body).get('duration[hour]'))
    // First no length at all, as nothing was counted, then the one hour.
    expect(lengths).toEqual(['0', '1'])
  })
})

test('leave is passed with a length that the approver shortens, and stands in the month', async ({ open, openAs }) => {
  const page = await open('/pagesTeam/holiday/index')
  await tab(page, '审批管理')
  await page.route('**/nonWorking/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    // A line break and a `<` show whether the reason is kept as plain text: read as markup, `<min`
    // would vanish.
    answer.data.reason = '家中有事\n库存<min'
    await route.fulfill({ json: answer })
  })
  await row(page, '周启明').getByRole('button', { name: '通过' }).tap()
  await expect(shown(page).getByRole('main'), 'is read out, as the page has no title').toBeFocused()
  // A text stands as it was typed.
  await expect(shown(page).getByText('家中有事')).toHaveText(/事\n库存<min/, { useInnerText: true })
  // The leave is two days long, so a third is refused.
  await button(page, '增加天数').tap()
  await button(page, '确定').tap()
  await told(page, '时长不能超过2天')
  // From three days down to one, which the applicant finds on his own page below.
  await button(page, '减少天数').tap()
  await button(page, '减少天数').tap()
  await button(page, '确定').tap()
  await told(page, '已通过')
  await expect(row(page, '周启明')).toContainText('已通过')

  const assistant = await openAs(ASSISTANT, '/pagesTeam/holiday/detail?id=holiday-2')
  await expect(shown(assistant).getByText('1天', { exact: true })).toBeVisible()
  await expect(shown(assistant).getByText('已通过')).toBeVisible()
})

test('the calendar marks the days of its own kind, month by month', async ({ open, page }) => {
  const event = (id: string, title: string, day: number) => {
    // Each event runs into the next day: 3 gives the 3rd at 09:00 to the 4th at 18:00. The fixed
    // zero holds for days up to 8.
    return { id, title, start: `2024-02-0${day} 09:00`, end: `2024-02-0${day + 1} 18:00` }
  }
  // As long as this is false the calendar's requests fail, which brings up the button to try
  // again.
  let works = false
  await page.route('**/user/userManage/workCalendar', (route) => {
    const isFebruary = route.request().postData() === 'currentMonth=2024-2'
    const open = { id: '3', title: '请假', start: '2024-02-09 09:00' } // nobody knows yet until when
    // Other months come without a list, which has to read as a month with no leave.
    const eventList = isFebruary ? [event('1', '请假', 3), event('2', '加班', 7), open] : undefined
    return works ? route.fulfill({ json: { statusCode: 100, msg: '', data: { eventList } } }) : route.abort()
  })
  await open('/pagesTeam/holiday/calendar?type=2&date=2024-02')
  const again = button(page, '网络错误，点击重试')
  await expect(again).toBeVisible()
  works = true
  await again.tap()
  const marked = page.locator('.van-calendar__day', { hasText: '请假' })
  // The 3rd and 4th come from the first event and the 9th from the one without an end. The 7th and
  // 8th are overtime, and this calendar is opened for type 2.
  await expect(marked).toHaveText([/^3/, /^4/, /^9/])
  await expect(shown(page).getByRole('heading', { level: 3 })).toHaveText(['2月3日至2月4日', '2月9日'])
  await button(page, '下个月').tap()
  await expect(shown(page).getByText('本月没有请假')).toBeVisible()
  await expect(marked).toHaveCount(0)
})

test('the rating of an overtime brings time off', async ({ open, openAs }) => {
  const page = await open('/pagesTeam/holiday/holidayJudge?id=holiday-3')
  await button(page, '优秀').tap()
  await expect(shown(page).getByRole('spinbutton', { name: '小时数' })).toHaveValue('6')
  await shown(page).getByPlaceholder('请输入原因').fill('发布顺利')
  await button(page, '确定').tap()
  await told(page, '已评定')
  // Opened only after the rating is confirmed, so that the days left can include it.
  const leader = await openAs(LEADER, '/pagesTeam/holiday/apply')
  await button(leader, '调休申请').tap()
  await expect(shown(leader).getByText('当前剩余可调休天数0.8天')).toBeVisible()
})

test('an applicant changes the dates, which the list follows, and the reason, and withdraws', async ({ open }) => {
  const page = await open('/pagesTeam/holiday/index')
  await tab(page, '我的申请')
  await row(page, '12:00，共3小时').tap()
  await shown(page).getByText('请假时间', { exact: true }).tap()
  // The leave starts at nine: with its end moved from twelve to eleven, three hours become two.
  await button(page, /^结束时间/).tap()
  await page.locator('.van-picker').getByRole('button', { name: '11时' }).tap()
  await page.locator('.van-picker').getByRole('button', { name: '确认' }).tap()
  // The change may have been made although its answer is lost, so the form has to stand being
  // confirmed a second time.
  await loseAnswer(page, '**/nonWorking/edit')
  await button(page, '确定').tap()
  await told(page, /可能已经成功/)
  await button(page, '确定').tap() // they are his own by now, and nothing is asked
  await expect(shown(page).getByText('2小时', { exact: true })).toBeVisible()
  await page.goBack()
  // The row is looked up by its new time, so the list must have followed the change.
  await row(page, '11:00，共2小时').tap()
  await button(page, '修改').tap()
  await page.getByPlaceholder('请输入申请原因').fill('年度体检，\n上午结束')
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(shown(page).getByText('上午结束')).toBeVisible()
  await button(page, '撤销').tap()
  await agree(page)
  await expect(shown(page).getByText('已撤销')).toBeVisible()
  // Once withdrawn, the application offers no more changes.
  await expect(button(page, '修改')).toHaveCount(0)
})

test('an approver rejects with a reason that the applicant reads', async ({ open }) => {
  const page = await open('/pagesTeam/holiday/detail?id=holiday-2')
  await button(page, '驳回').tap()
  await shown(page).getByPlaceholder(/理由/).fill('那两天要盘点')
  await button(page, '确定').tap()
  // This row appears only for a rejected application that has a reason.
  await expect(shown(page).getByText('驳回原因')).toBeVisible()
  await expect(shown(page).getByText('那两天要盘点', { exact: true })).toBeVisible()
})

test('of two who decide at once, the second reads that it is too late, and how it stands', async ({
  page,
  open,
  openAs,
}) => {
  await page.routeWebSocket('**/hub/**', () => {}) // his phone hears of no change by itself
  await open('/pagesTeam/holiday/detail?id=holiday-2')
  const assistant = await openAs(ASSISTANT, '/pagesTeam/holiday/detail?id=holiday-2')
  // Only opens the question. It is answered after the other has withdrawn, so the approval comes
  // from a page that is out of date.
  await button(page, '通过').tap()
  await button(assistant, '撤销').tap()
  await agree(assistant)
  await expect(shown(assistant).getByText('已撤销')).toBeVisible()
  await agree(page)
  await told(page, '该申请已处理，或您没有此操作的权限')
  await expect(shown(page).getByText('已撤销')).toBeVisible()
  // The refusal also brings the page up to date, and the button goes with the old state.
  await expect(button(page, '通过')).toHaveCount(0)
})

test('leave is granted with the length that its form shows, also if the applicant has changed it meanwhile', async ({
  open,
  openAs,
}) => {
  const page = await open('/pagesTeam/holiday/pass?id=holiday-2')
  await expect(shown(page).getByRole('spinbutton', { name: '天数' })).toHaveValue('2')
  const applicant = await openAs(ASSISTANT, '/pagesTeam/holiday/detail?id=holiday-2')
  await shown(applicant).getByText('请假时间', { exact: true }).tap()
  await button(applicant, /^结束时间/).tap()
  // An hour less than the two days makes 1天7小时, as a day counts eight hours.
  await applicant.locator('.van-picker').getByRole('button', { name: '17时' }).tap()
  await applicant.locator('.van-picker').getByRole('button', { name: '确认' }).tap()
  await button(applicant, '确定').tap()
  await expect(shown(applicant).getByText('1天7小时', { exact: true })).toBeVisible()

  // This form was never loaded again and still shows two days, so two days are what is granted,
  // not the shorter length.
  await button(page, '确定').tap()
  await told(page, '已通过')
  await applicant.reload()
  await expect(shown(applicant).getByText('2天', { exact: true })).toBeVisible()
})
