/*
 * Opens the forms under /pagesTask/operate directly by address, sends them, and compares what the
 * service holds afterwards. The forms that need no more than a reason share one scenario, driven
 * by the rows of PLAIN; the tests after it deal with a traffic light, a new deadline, a reminder,
 * and answers that fail or differ. Most results are read back through `ask`, so a success message
 * alone doesn't pass a test. The success message is awaited before that reading, because an
 * earlier one could still find the old state.
 */
import { button, expect, type Page, test, told } from '../../../tests/app'
import { ask, choose, nextYear } from '../../../tests/task'

/**
 * The percent sign, the plus and the full-width comma are there to be damaged by wrong encoding: a
 * plus that is decoded as a space, for instance, would fail the exact comparison with the stored
 * remark.
 */
const REASON = '已核对 100%+1 项，见附件'
const confirm = (page: Page) => button(page, '确定')
const form = (name: string, id: string, more = '') => `/pagesTask/operate/${name}?id=${id}${more}`

/** The task's state, and what was done last, with its reason. */
async function stateOf(page: Page, id: string) {
  const { statusInfo } = (await ask(page, 'detail', { id })).data
  // The newest entry is taken to be the first one in the first row. Without a record `last` is
  // undefined, and reading its title throws, which fails the calling test.
  const [last] = (await ask(page, 'getOperateList', { id })).rows[0].recordList
  return [statusInfo, last.title, last.content[0].remark]
}

/**
 * The task goes without its `task-` prefix, which the test adds. `state` and `done` are compared
 * as whole strings, whereas `title` needs only to occur in the heading.
 */
type Case = [form: string, task: string, state: string, done: string, title: string]
const PLAIN: Case[] = [
  ['refuse', 'toConfirm-executor', '已拒收，负责人拒收了任务', '拒收了任务', '拒收任务'],
  ['rebut', 'inApproval-approver', '待审批，审批不通过', '审批没有通过', '审批不通过'],
  ['pass', 'inApproval-approver', '待确认', '审批通过了任务', '审批通过'],
  ['complain', 'failedReview-executor', '申诉中，负责人对审核结果提出申诉', '对审核结果提出申诉', '申诉'],
  ['toIngComplain', 'redoAsked-executor', '已完成', '没有同意重做', '申诉'],
  ['cancelToIng', 'redoAsked-creator', '已完成', '取消了重做', '取消重做'],
  ['hang', 'running-executor', '执行中，负责人申请挂起任务', '申请挂起任务', '申请挂起'],
  ['noPassHang', 'hangAsked-creator', '执行中', '没有同意挂起', '不同意挂起'],
  ['hangFiringApply', 'suspended-executor', '挂起，负责人申请启动任务', '申请启动任务', '申请启动'],
  ['hangFiringApplyNoPass', 'restartAsked-creator', '挂起', '没有同意启动', '不同意启动'],
  ['cancelTask', 'running-creator', '执行中，发起人申请撤回任务', '申请撤回任务', '申请撤回'],
  ['cancelTaskNoPass', 'cancelAsked-executor', '执行中', '没有同意撤回', '不通过撤销申请'],
  ['relayRefuse', 'relayed-receiver', '待确认', '拒收了转发的任务', '转发拒收'],
  ['relayNoPass', 'relayed-creator', '待确认', '没有同意转发', '转发审批不通过'],
  ['checkerNoPass', 'running-askedChecker', '执行中', '没有接受审核委托', '拒绝成为审核人'],
  ['executorEditNoPass', 'changeAsked-creator', '执行中', '没有同意修改申请', '不通过申请'],
]
// Each row becomes a test of its own, so form names must stay distinct: Playwright refuses two
// tests with the same title. The first row opens refuse?id=task-toConfirm-executor and ends with
// that row's state and record title.
for (const [name, task, state, done, title] of PLAIN)
  test(`${name} takes a reason and moves the task on`, async ({ open }) => {
    const page = await open(form(name, `task-${task}`))
    await expect(page.getByRole('heading', { name: title })).toBeVisible()
    await expect(page.getByRole('button', { name: '添加附件' })).toBeVisible()
    const reason = page.getByLabel('备注')
    await expect(reason).toHaveAttribute('placeholder', '请输入备注')
    await reason.fill(REASON)
    await confirm(page).click()
    await told(page, '操作成功')
    expect(await stateOf(page, `task-${task}`)).toEqual([state, done, REASON])
  })

test('a traffic light is explained and asked for', async ({ open }) => {
  const page = await open(form('confidenceIndicator', 'task-running-executor'))
  // This text is visible before a light is picked, so the form opens with a light already chosen;
  // picking 黄灯 must exchange the explanation.
  await expect(page.getByText('进展顺利，可以按时完成。')).toBeVisible()
  await page.getByRole('radio', { name: '黄灯' }).click()
  await expect(page.getByText('有风险，需要关注。')).toBeVisible()
  await page.getByLabel('原因').fill(REASON)
  await confirm(page).click()
  await told(page, '已提交申请，等待发起人确认')
  const { data } = await ask(page, 'detail', { id: 'task-running-executor' })
  // The task stays 执行中 with the request added to its state, and the chosen light is kept as the
  // string '1' until the request is decided. Other fields of the detail are ignored here.
  expect(data).toMatchObject({ statusInfo: '执行中，负责人申请挂灯', exeEditNew: '1', operateReason: REASON })
})

for (const [name, task, hint, state] of [
  ['repeat', 'refused', '请输入备注(必填)', '待确认'],
  ['changeToIng', 'finished', '请输入备注', '申请重做，发起人申请激活重做'],
  ['mustToDo', 'suspended', '请输入备注', '执行中'],
] as const)
  test(`${name} sets a new deadline`, async ({ open }) => {
    const id = `task-${task}-creator`
    const page = await open(form(name, id))
    // The match has to be exact, because 请输入备注 is also contained in 请输入备注(必填), and the wrong hint
    // would go unnoticed.
    const reason = page.getByPlaceholder(hint, { exact: true })
    await reason.fill(REASON)
    // Of the three forms, this one is also sent before a deadline is chosen. It must refuse and
    // keep the reason that was typed.
    if (name === 'repeat') {
      await confirm(page).click()
      await told(page, '请选择一个未来的截止时间')
      await expect(reason).toHaveValue(REASON)
    }
    await choose(page, '截止时间', `${nextYear}年`)
    const moment = new RegExp(`${nextYear}-\\d\\d-\\d\\d \\d\\d:\\d\\d`)
    await expect(button(page, /截止时间/)).toHaveText(moment)
    // The day and time are read from the button instead of being fixed here, as only the year is
    // chosen by the test. The line before has waited for a match, so `exec` finds one.
    const [deadline] = moment.exec(await button(page, /截止时间/).innerText())!
    await confirm(page).click()
    await told(page, '操作成功')
    const { data } = await ask(page, 'detail', { id })
    expect(data.statusInfo).toBe(state)
    // Searching the serialised detail finds the deadline in whichever field carries it.
    expect(JSON.stringify(data)).toContain(deadline)
  })

test('a reminder asks for a receipt and leaves the task alone', async ({ open }) => {
  const page = await open(form('urge', 'task-running-creator'))
  await expect(page.getByText('附件')).toHaveCount(0)
  await page.getByLabel('备注').fill('请今天更新进度')
  await page.getByRole('switch', { name: '需要回执' }).click()
  // The wait starts before the click and is awaited after it; started later, it could miss a quick
  // request.
  const sent = page.waitForRequest('**/taskInfo/urge')
  await confirm(page).click()
  // The body is form-encoded, so the switch arrives as the text 'true' and not as a boolean.
  const body = new URLSearchParams((await sent).postData() ?? '')
  expect(body.get('needReceipt')).toBe('true')
  await told(page, '操作成功')
  expect(await stateOf(page, 'task-running-creator')).toEqual(['执行中', '发出了提醒', '请今天更新进度'])
})

test('nothing replaces an open request before it has been seen; then it can be worded anew', async ({ open, page }) => {
  // The route is set before the form opens, so that its very first load fails.
  await page.route('**/refuseInit', (route) => route.abort())
  await open(form('refuse', 'task-refused-executor', '&isEdit=1'))
  await told(page, '加载失败，请重试')
  // Sending now would overwrite a reason that the user has not been shown, hence the button stays
  // disabled until a retry succeeds.
  await expect(confirm(page)).toBeDisabled()
  await page.unrouteAll()
  await page.getByRole('button', { name: '加载失败，点击重试' }).click()
  const reason = page.getByLabel('备注')
  await expect(reason).toHaveValue('本周已排满两个紧急需求，建议交给后端组处理。')
  await reason.fill('下周三以后可以接手。')
  await confirm(page).click()
  await told(page, '修改成功')
  // Rewording changes the reason inside the alert, while the state remains the refusal that was
  // there before.
  const { operateAlert, statusInfo } = (await ask(page, 'detail', { id: 'task-refused-executor' })).data
  expect(statusInfo).toBe('已拒收，负责人拒收了任务')
  expect(operateAlert.infoList).toContainEqual({ name: '原因', value: '下周三以后可以接手。' })
})

test('a form of a task that is gone says so and closes', async ({ open }) => {
  const page = await open(form('refuse', 'task-unknown'))
  await told(page, '记录不存在或已被删除')
  await expect(page.getByLabel('备注')).toHaveCount(0)
})

test('a withdrawal that is to be approved first counts as sent', async ({ open }) => {
  const page = await open(form('cancelTask', 'task-running-creator'))
  // The answer is replaced after the form has loaded, so only the sending meets code 1001. The
  // form must show the message of that answer and close as it does on success.
  await page.route('**/cancelTaskApply', (route) => route.fulfill({ json: { statusCode: 1001, msg: '已提交审批' } }))
  // No reason is filled in: this form can be sent without one.
  await confirm(page).click()
  await told(page, '已提交审批')
  await expect(page.getByRole('heading', { name: '申请撤回' })).toHaveCount(0)
})
