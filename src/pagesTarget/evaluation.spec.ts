/*
 * Follows evaluations through the steps that they take: started by a manager, scored by the member
 * and the leader, sent back by the head. Each test signs in as the person whose turn it is, and
 * opens a second page where two sessions meet on one evaluation. Submissions that are refused or
 * lost come before the one that succeeds, on the same page, which shows that the form keeps what
 * was entered.
 */
import { button, choosePeople, expect, type Page, shown, test, told } from '../../tests/app'

const LEADER = '13800000032'
const evaluations = async (page: Page) => shown(page).getByRole('tab', { name: '目标评价' }).tap()
const detail = (id: number) => `/pagesTarget/evaluationDetail?evaluationId=evaluation-${id}`

test('the head reads the evidence and sends an evaluation back; the leader finds it and scores anew', async ({
  open,
  openAs,
}) => {
  const page = await open('/pagesTarget/index')
  await evaluations(page)
  await button(page, /许晴/).tap()
  await button(page, '查看任务依据').first().tap() // on some days there are several
  await expect(shown(page).getByText('续签 40 家到期客户')).toBeVisible()
  await button(page, '退回').tap()
  const confirm = page.getByRole('button', { name: '确认退回' })
  // The first tap has no reason to send and is refused. The dialog stays, so the same button
  // serves again once the reason is filled in.
  await confirm.tap()
  await told(page, '请填写退回原因')
  await page.getByPlaceholder('请填写退回原因').fill('请补充回款凭证')
  await confirm.tap()
  await told(page, '已退回')
  // Sent back, the evaluation no longer waits for the head and leaves this list.
  await expect(button(page, /许晴/)).toHaveCount(0)

  // Opened only now, after the return has been confirmed, so that the page loads with the reason
  // on it.
  const leader = await openAs(LEADER, detail(1))
  await expect(shown(leader).getByText('已被退回：请补充回款凭证')).toBeVisible()
  await expect(button(leader, /^评分/)).toContainText('90') // the member's own
  await leader.getByLabel('评分', { exact: true }).fill('80')
  await leader.getByPlaceholder('请输入评价意见').fill('已补充')
  // The failed attempt must lose neither score nor comment: the second tap sends them without
  // filling anything in again.
  await leader.context().setOffline(true)
  await button(leader, '提交评价').tap()
  await told(leader, '网络异常，请稍后重试')
  await leader.context().setOffline(false)
  await button(leader, '提交评价').tap()
  await told(leader, '提交成功')
})

test('who scores what he has scored on another phone already is led to how it stands', async ({ open, openAs }) => {
  const page = await open(detail(1))
  // Both pages load the step while it is still open, so the first one offers a form that is out of
  // date by the time it is sent.
  const other = await openAs('13800000001', detail(1))
  const comment = (one: Page) => one.getByPlaceholder('请输入评价意见')
  await comment(page).fill('稳步提升')
  await comment(other).fill('同意')
  await button(other, '提交评价').tap()
  await told(other, '提交成功')
  // The service refuses this second score. The page then has to show the comment that was
  // accepted, 同意, and take the form away.
  await button(page, '提交评价').tap()
  await expect(page.getByText('该节点已处理，请刷新后查看')).toBeVisible() // the service's word
  await expect(shown(page).getByText('同意', { exact: true })).toBeVisible()
  await expect(button(page, '提交评价')).toHaveCount(0)
})

test('a manager starts evaluations for the members that he chooses', async ({ open }) => {
  const page = await open('/pagesTarget/index')
  await evaluations(page)
  // Two buttons bear this name: the first tap opens the form, the second submits it while it is
  // empty.
  await button(page, '发起评价').tap()
  await button(page, '发起评价').tap()
  await told(page, '请选择评价时间范围')
  await button(page, /时间范围/).tap()
  await page.locator('.van-calendar__day:not(.van-calendar__day--disabled)').first().tap()
  // The button that confirms the calendar is named after the chosen day, so it is found by the
  // shape of a date.
  await page.getByRole('button', { name: /^\d{4}-\d\d-\d\d$/ }).tap()
  // With the switch for all members turned, they have to be named one by one, and starting without
  // any is refused.
  await page.getByRole('switch', { name: '全部在职成员' }).tap()
  await button(page, '发起评价').tap()
  await told(page, '请选择评价成员')
  await button(page, '请选择评价成员').tap()
  await choosePeople(page, '许晴')
  await button(page, '发起评价').tap()
  await told(page, '已为1名成员发起评价')
  await shown(page).getByRole('tab', { name: '团队评价' }).tap()
  // Two entries: the evaluation just started and the one that the member had before.
  await expect(button(page, /许晴/)).toHaveCount(2)
})

test('the service says which evaluations come first', async ({ open, page }) => {
  // Set up before the page opens, because the order of the tabs is asked for as it loads. The
  // first name in visibleTabs decides which tab is selected.
  await page.route('**/evaluation/init', (route) =>
    route.fulfill({ json: { statusCode: 100, data: { visibleTabs: ['team', 'todo'] } } }),
  )
  await open('/pagesTarget/index')
  await evaluations(page)
  await expect(shown(page).getByRole('tab', { name: '团队评价', selected: true })).toBeVisible()
})

test.describe(() => {
  // The block confines this phone number to the one test in it; the others keep the user that they
  // start with.
  test.use({ phone: '13800000028' })
  test('the member finds his evaluation in the pending work, and may give himself 0', async ({ open }) => {
    const page = await open('/pagesTeam/work/work')
    await shown(page).getByText('目标评价').first().tap()
    const score = button(page, /^评分/)
    // A dash means that no score has been given, which is not the same as 0: it stops the
    // submission.
    await expect(score).toContainText('-')
    await button(page, '提交评价').tap()
    await told(page, '请先评分')
    // A tap at the far left of the slider sets its lowest value. That 0 has to count as a score,
    // so the next submission goes through.
    await shown(page)
      .getByRole('slider')
      .tap({ position: { x: 0, y: 1 } })
    await expect(score).toContainText('0')
    await button(page, '提交评价').tap()
    await told(page, '提交成功')
    await expect(shown(page).getByText('目标评价')).toHaveCount(0)
  })
})
