/*
 * Plays whole stories of a task in which two or three people have the same task open, each on a
 * page of their own. One person acts, and the expectation is often on another's page, which is
 * never reloaded, so the stories also prove that changes arrive there by themselves. Waiting for a
 * state or a button on the other page keeps the steps in order: the next person acts only once the
 * previous step has come through. Forms are filled in by `give`, and questions are confirmed by
 * `agree`.
 */
import { agree, button, choosePeople, expect, loseAnswer, type Page, shown, test, told } from '../../../tests/app'
import { CHECKER, CREATOR, choose, EXECUTOR, more, nextYear, row, state, taskPage } from '../../../tests/task'

/**
 * This must be the account of the person picked in the test that hands a task on; with another
 * number the last steps would run as somebody who was not chosen.
 */
const RECEIVER = '13800000030' // 曹颖

/**
 * It sends the form without waiting for the outcome, so a caller has to follow it with an
 * expectation. The label is a parameter because the pause form calls its field 原因 and the others
 * 备注.
 */
async function give(page: Page, label: string, reason: string) {
  await shown(page).getByLabel(label).fill(reason)
  await button(page, '确定').click()
}

test('a task is received, worked on, completed and judged', async ({ open, openAs }) => {
  const address = taskPage('task-toConfirm-executor')
  const page = await open(address)
  const creator = await openAs(CREATOR, address)
  await button(page, '接收').click()
  await agree(page)
  // The creator's page was opened before the task was accepted, so the new state has to reach it
  // without a reload.
  await expect(state(creator)).toContainText('执行中')

  await shown(creator).getByRole('tab', { name: '任务进展' }).click()
  await button(page, '提交进展').click()
  await shown(page).getByPlaceholder('请输入时间').fill('2')
  await shown(page).getByPlaceholder('请输入内容').fill('付款条款已核对')
  await button(page, '提交').click()
  await expect(shown(creator).getByRole('article')).toContainText('付款条款已核对')

  await button(page, '完成任务').click()
  // This has to be in place before the form is sent: the completion then reaches the service, but
  // the page doesn't learn of it.
  await loseAnswer(page, '**/taskInfo/complete')
  await give(page, '备注', '三处条款需要修改')
  // After the lost answer the form is still open, and the user naturally presses again. Instead of
  // completing the task twice, the page then offers to go and look.
  await button(page, '确定').click()
  await page.getByRole('button', { name: '去查看' }).click() // it has arrived after all
  await expect(state(page)).toContainText('待审核')
  const checker = await openAs(CHECKER, address)
  await expect(checker.getByRole('region', { name: '负责人提交了完成结果' })).toContainText('三处条款需要修改')
  await button(checker, '审核').click()
  await button(checker, '确定').click()
  // Neither of these two pages did the judging, so both must learn the result from outside.
  for (const one of [page, creator]) await expect(state(one)).toContainText('已完成')
})

test('a refused task is sent again; the refusal outlives a lost network and goes out once', async ({
  open,
  openAs,
}) => {
  const address = taskPage('task-toConfirm-executor')
  const page = await open(address)
  const creator = await openAs(CREATOR, address)

  await button(page, '拒收').click()
  const reason = shown(page).getByLabel('备注')
  await reason.fill('本周没有空档')
  // Offline comes after the form has loaded, so only the sending fails; the typed reason must
  // survive that.
  await page.context().setOffline(true)
  await button(page, '确定').click()
  await told(page, '提交失败，请重试')
  await expect(reason).toHaveValue('本周没有空档')
  await page.context().setOffline(false)
  let sent = 0
  // Counting starts after the failed attempt, so that one isn't included. `endsWith` leaves out
  // longer addresses such as the one ending in refuseInit.
  page.on('request', (request) => {
    if (request.url().endsWith('/taskInfo/refuse')) sent += 1
  })
  // Two quick clicks stand for an impatient user. The count is compared only after the new state
  // has appeared, and it must be 1.
  await button(page, '确定').dblclick()
  await expect(state(page)).toContainText('已拒收')
  expect(sent).toBe(1)

  await expect(creator.getByRole('region', { name: '负责人拒收了任务' })).toContainText('本周没有空档')
  await button(creator, '重发').click()
  await choose(creator, '截止时间', `${nextYear}年`)
  // The deadline is already set, so this attempt fails for the missing reason alone.
  await button(creator, '确定').click()
  await told(creator, '请输入备注')
  await shown(creator).getByLabel('备注').fill('改到下周')
  await button(creator, '确定').click()
  await expect(state(page)).toContainText('待确认')
})

test('a task is handed on and received', async ({ open, openAs }) => {
  const address = taskPage('task-toConfirm-executor')
  const page = await open(address)
  await more(page, '转发')
  await button(page, '确认').click()
  await told(page, '请选择负责人')
  await button(page, '请选择负责人').click()
  await choosePeople(page, '曹颖')
  // Looking at the original task and coming back must not lose the person who was chosen; the
  // check after 返回 covers this.
  await button(page, '原始任务').click()
  await expect(state(page)).toContainText('待确认')
  await button(page, '返回').click()
  await expect(shown(page).getByText('曹颖')).toBeVisible()
  await button(page, '确认').click()
  // The same task now reads differently by person: handed on for the one who gave it away, still
  // to be accepted for the receiver. Once accepted, both see it running.
  await expect(state(page)).toContainText('已转发')

  const receiver = await openAs(RECEIVER, address)
  await button(receiver, '接收').click()
  await agree(receiver)
  await expect(state(page)).toContainText('执行中')
})

test('a pause has a type, and a reason where its type wants one; then the work goes on', async ({ open, openAs }) => {
  const address = taskPage('task-running-executor')
  const page = await open(address)
  const creator = await openAs(CREATOR, address)
  await more(page, '暂停')
  // The form asks for one thing at a time: first the type, then, because 其他原因 demands it, the
  // reason.
  await button(page, '确定').click()
  await told(page, '请选择类型')
  await choose(page, '类型', '其他原因')
  await button(page, '确定').click()
  await told(page, '请输入原因')
  await give(page, '原因', '等待编制批复')
  await expect(state(creator)).toContainText('暂停')
  await button(page, '恢复执行').click()
  await agree(page)
  await expect(state(creator)).toContainText('执行中')
})

test('a task is suspended and started again, each on request', async ({ open, openAs }) => {
  const address = taskPage('task-running-executor')
  const page = await open(address)
  const creator = await openAs(CREATOR, address)
  await more(page, '申请挂起')
  await give(page, '备注', '等待客户资料')
  // Granting the suspension takes this press only, while granting the restart further down needs a
  // confirmation as well.
  await button(creator, '同意').click()
  await expect(state(page)).toContainText('挂起')
  await button(page, '申请启动').click()
  await give(page, '备注', '资料已到')
  await button(creator, '同意启动').click()
  await agree(creator)
  await expect(state(page)).toContainText('执行中')
})

test('a withdrawal is asked for and granted', async ({ open, openAs }) => {
  const address = taskPage('task-running-creator')
  const page = await open(address)
  const executor = await openAs(EXECUTOR, address)
  await button(page, '撤回').click()
  await give(page, '备注', '客户取消了订单')
  await button(executor, '同意撤回').click()
  await agree(executor)
  // A granted withdrawal removes the task, so the detail must close for the one who agreed and for
  // the one who had asked.
  for (const one of [executor, page]) await expect(one.getByRole('heading', { name: '任务详情' })).toHaveCount(0)
})

test('the executor gets more time and more points on request', async ({ open, openAs }) => {
  const address = taskPage('task-running-executor')
  const page = await open(address)
  const creator = await openAs(CREATOR, address)
  // A locator is looked up anew at each use, so this one can serve before, during and after the
  // change.
  const deadline = row(page, '截止时间')
  await deadline.click()
  // The checks come in a fixed order, deadline, type, reason, and each attempt supplies just what
  // the previous message asked for.
  await button(page, '保存修改').click()
  await told(page, '截止时间不能为空')
  await choose(page, '截止时间', `${nextYear}年`)
  await button(page, '保存修改').click()
  await told(page, '修改类型不能为空')
  await choose(page, '修改类型', '其他原因')
  await button(page, '保存修改').click()
  await told(page, '修改原因不能为空')
  await shown(page).getByLabel('输入原因').fill('测试环境周五才就绪')
  await button(page, '保存修改').click()

  await expect(deadline).toContainText('测试环境周五才就绪')
  await button(creator, '同意修改').click()
  await agree(creator)
  // The reason is visible in the row only while the request is open. Its disappearance together
  // with the new year shows that the change was applied and not merely requested.
  await expect(deadline).not.toContainText('测试环境周五才就绪')
  await expect(deadline).toContainText(nextYear)

  const points = row(page, '贡献点')
  await points.click()
  await shown(page).getByLabel('贡献点').fill('40')
  // This type of change needs no reason, unlike 其他原因 above, so the form is saved without one.
  await choose(page, '修改类型', '工作量变化')
  await button(page, '保存修改').click()
  await expect(points).toContainText('变更为 40点')
  await button(creator, '同意修改').click()
  await agree(creator)
  // Only white space may stand between label and number, so the pending wording 变更为 40点 can't
  // satisfy this.
  await expect(points).toHaveText(/贡献点\s*40/)
})

test('a failed review is appealed against; the task passes after all and is done again', async ({ open, openAs }) => {
  const address = taskPage('task-inReview-checker')
  const checker = await open(address)
  const executor = await openAs(EXECUTOR, address)
  const creator = await openAs(CREATOR, address)
  await button(checker, '审核不通过').click()
  await give(checker, '备注', '3 号泵房的编号有误')
  await button(executor, '申诉').click()
  await give(executor, '备注', '编号以新图纸为准')
  await expect(checker.getByRole('region', { name: '负责人对审核结果提出申诉' })).toContainText('编号以新图纸为准')
  // The checker reviews again after the appeal, and sending the form unchanged lets the task pass;
  // only then can the creator ask for it to be redone.
  await button(checker, '审核').click()
  await button(checker, '确定').click()
  await button(creator, '激活重做').click()
  await give(creator, '备注', '新增了两个点位')
  await button(executor, '确认重做').click()
  await agree(executor)
  for (const one of [checker, creator]) await expect(state(one)).toContainText('执行中')
})
