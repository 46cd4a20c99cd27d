/*
 * Plays the life of tasks through the service's own paths and checks the states, messages and
 * points that follow. Each test founds its own company, usually makes a task with newTask and
 * moves it with step, which answers either the new state's name or the text of a refusal, so that
 * both are compared in the same way. Where time matters, the clock is faked and tick is called by
 * hand, since setting the clock alone sets nothing going. One test is repeated for each cell of
 * STATES that names buttons.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { MessageDays } from '../../src/api/message'
import type { TaskRecord } from '../../src/api/task'
import { idOf } from '../company'
import { company as played } from '../played'
import { pointsOf } from '../points'
import { tick } from '../shares'
import { inDays, momentOf } from '../time'
import { type Part, STATES, type StateName } from './states'
import { findTask } from './store'

// Runs after a failed test too, so a clock set to 2030 can't reach the next one.
afterEach(() => vi.useRealTimers())

/** A company of its own, in which people ask the service and hear what concerns them. */
function company() {
  const { world, ask, told } = played()
  const heard: string[] = []
  // Everybody listens, and each event adds the listener's name, so the same name may stand in
  // heard several times.
  for (const { id, name } of world.people) world.host.listeners.add({ userId: id, send: () => heard.push(name) })
  return {
    world,
    host: world.host,
    heard,
    ask,
    told,
    /** One step of a task, which must be accepted; answers the state that it leads to. */
    step: (name: string, path: string, data: { id: string; [key: string]: unknown }) => {
      // Any code but 100 is a refusal, and its message takes the place of the state.
      const { statusCode, msg } = ask(name, `/task/taskInfo/${path}`, data)
      if (statusCode !== 100) return msg
      // Asks as the same person who took the step: if he can't open the task any more, the answer
      // is '没有了'.
      const answer = ask<TaskRecord>(name, '/task/taskInfo/detail', { id: data.id })
      return answer.statusCode === 100 ? answer.data.statusStr : '没有了'
    },
    detail: (name: string, id: string) => ask<TaskRecord>(name, '/task/taskInfo/detail', { id }).data,
  }
}

const [CREATOR, EXECUTOR, CHECKER] = ['陈志远', '李思涵', '赵敏'] as const
/**
 * What is given in more replaces the usual values, as it is spread last: { checkerId: '' } makes a
 * task without a checker.
 */
function newTask(ask: ReturnType<typeof company>['ask'], more: object = {}) {
  const form = {
    title: '整理展会线索',
    priority: 3,
    score: 10,
    exeIds: [idOf(EXECUTOR)],
    checkerId: idOf(CHECKER),
    closingTime: inDays(2),
    checkItems: [{ name: '导入名单' }, { name: '分配给销售' }],
    ...more,
  }
  return ask<{ id: string }>(CREATOR, '/task/taskInfo/add', form).data.id
}
/**
 * The score goes out as text and the reason encoded; the detail must later show 12 and '线索很准'.
 */
const judgement = { score: '12.00', judgeId: 'level-1', reason: encodeURIComponent('线索很准') }

test('a task is received, reported on, completed, fails its review, is done again and judged', () => {
  const { ask, step, detail, heard } = company()
  const id = newTask(ask)
  // Compared as sets, because only who hears counts here, not how often.
  expect(new Set(heard)).toEqual(new Set([CREATOR, EXECUTOR, CHECKER]))
  // Receiving is the executor's step. The refusal must leave the task as it was, or the next line
  // would fail.
  expect(step(CREATOR, 'receive', { id })).toContain('状态已变化')
  expect(step(EXECUTOR, 'receive', { id })).toBe('执行中')

  const [first] = detail(EXECUTOR, id).checkItems!
  // One of two items is ticked off, hence the progress of 0.5 in the report below.
  ask(EXECUTOR, '/task/taskInfo/changeCheckItem', { id: first!.id, taskId: id })
  ask(EXECUTOR, '/task/proceed/submit', { taskId: id, id: '', takeTime: 2, confidenceValue: 4, contents: '名单已导入' })
  expect(ask(CREATOR, '/task/proceed/info', { taskId: id }).data).toMatchObject({
    totalTakeTime: 2,
    detailList: [{ list: [{ contents: '名单已导入', currentProgress: 0.5 }] }],
  })

  expect(step(EXECUTOR, 'complete', { id, reason: '', attachs: [] })).toBe('待审核')
  // While a checker is named, the executor can't judge his own work.
  expect(step(EXECUTOR, 'auditComplete', { id, ...judgement })).toContain('状态已变化')
  // '% ' is no valid URI encoding, and decoding it would throw. Such a reason has to arrive as it
  // was written.
  expect(
    step(CHECKER, 'overrule', { id, reason: '缺少负责人', checkItems: [{ id: first!.id, reason: '100% 重复' }] }),
  ).toBe('审核不通过')
  expect(ask(EXECUTOR, '/task/taskInfo/confirmOverruleInit', { id }).data).toMatchObject({
    reason: '缺少负责人',
    checkItems: [{ name: '导入名单', reason: '100% 重复' }],
  })
  expect(step(EXECUTOR, 'complain', { id, reason: '' })).toBe('申诉中')
  expect(step(CHECKER, 'rejectComplain', { id })).toBe('审核不通过')
  // With the complaint turned down, the reason of the failed review must be shown again, not the
  // complaint's empty one.
  expect(detail(EXECUTOR, id).operateAlert?.infoList).toContainEqual({ name: '原因', value: '缺少负责人' })
  expect(step(EXECUTOR, 'confirmOverrule', { id })).toBe('执行中')
  expect(step(EXECUTOR, 'complete', { id, reason: '' })).toBe('待审核')
  // At level-1 an empty comment is refused; at level-2 a later test sends one and it is accepted.
  expect(step(CHECKER, 'auditComplete', { id, ...judgement, reason: '' })).toBe('评语不能为空')
  expect(step(CHECKER, 'auditComplete', { id, ...judgement })).toBe('已完成')
  // The one failed review stays counted after the task has passed.
  expect(detail(CREATOR, id)).toMatchObject({ score1: 12, reason: '线索很准', noPassCount: 1, operateAlert: null })

  // Doing it again is first a question to the executor. The new deadline is checked once he has
  // confirmed.
  expect(step(CREATOR, 'changeToIng', { id, closingTime: inDays(4), reason: '' })).toBe('申请重做')
  expect(step(EXECUTOR, 'confirmToIng', { id })).toBe('执行中')
  expect(detail(CREATOR, id).closingTime).toBe(inDays(4))
})

test('a task is refused and sent again, handed on, suspended and started, and taken back', () => {
  const { ask, step, detail } = company()
  const id = newTask(ask)
  expect(step(EXECUTOR, 'refuse', { id, reason: encodeURIComponent('排期已满') })).toBe('已拒收')
  const reworded = { id, reason: encodeURIComponent('本周<排期>已满'), isEdit: true }
  // Only the author may reword his reason, and the creator didn't write this one. For the executor
  // the state stays the same.
  expect(step(CREATOR, 'refuse', reworded)).toContain('状态已变化')
  expect(step(EXECUTOR, 'refuse', reworded)).toBe('已拒收')
  // The '<' comes back as typed: the step keeps the raw reason, and only the task's record gets it
  // escaped.
  expect(detail(CREATOR, id).operateAlert?.infoList).toContainEqual({ name: '原因', value: '本周<排期>已满' })
  // Two refusals in a row, for a past deadline and for a missing remark. Neither may change
  // anything, as the third attempt starts from the same state.
  expect(step(CREATOR, 'repeat', { id, closingTime: inDays(-1) })).toContain('截止时间')
  expect(step(CREATOR, 'repeat', { id, closingTime: inDays(3) })).toBe('请输入备注')
  expect(step(CREATOR, 'repeat', { id, closingTime: inDays(3), reason: '下周再开始' })).toBe('待确认')

  expect(step(EXECUTOR, 'relay', { id, executorId: idOf('张伟') })).toBe('已转发')
  // A refused handover leads back to the first executor, who can then hand the task on again.
  expect(step('张伟', 'relayRefuse', { id, reason: '' })).toBe('待确认')
  expect(step(EXECUTOR, 'relay', { id, executorId: idOf('张伟') })).toBe('已转发')
  expect(step('张伟', 'relayReceive', { id })).toBe('执行中')
  expect(detail(CREATOR, id).exeUser?.name).toBe('张伟')

  // The executor merely asks for a pause, so the task keeps running until the creator agrees.
  // Starting again works the same way.
  expect(step('张伟', 'hang', { id, reason: '' })).toBe('执行中')
  expect(step(CREATOR, 'passHang', { id })).toBe('挂起')
  expect(step('张伟', 'firingApply', { id, reason: '' })).toBe('挂起')
  expect(step(CREATOR, 'firingApplyPass', { id })).toBe('执行中')

  // A running task can't simply be deleted: the creator applies, the executor agrees, and then
  // nobody finds it, hence '没有了'.
  expect(step(CREATOR, 'delete', { id })).toContain('需要负责人同意')
  expect(step(CREATOR, 'cancelTaskApply', { id, reason: '' })).toBe('执行中')
  expect(step('张伟', 'passCancelTaskApply', { id })).toBe('没有了')
})

test('who hands a task on still follows it, and hears of the answer', () => {
  // Only Date is faked; timers stay real.
  vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2030-03-01 10:00') })
  const { ask, step, detail, told } = company()
  const id = newTask(ask)
  step(EXECUTOR, 'relay', { id, executorId: idOf('张伟') })
  const rows = (name: string) => ask(name, '/task/taskInfo/list', { keyword: '整理展会线索' }).rows
  expect(rows(CREATOR)).toMatchObject([{ relayUserName: '张伟' }])
  step('张伟', 'relayReceive', { id })
  expect(told(EXECUTOR)[0]).toBe('接收了转发的任务「整理展会线索」')
  // The task has gone to 张伟, yet it still stands in the former executor's list and opens for him.
  expect([rows(EXECUTOR).length, detail(EXECUTOR, id).role]).toEqual([1, 4])

  // The initiator agrees, and the colleague doesn't.
  step('张伟', 'relay', { id, executorId: idOf('王建国') })
  // Handing on a task that is already running needs the creator's consent first. The messages
  // expected below are latest first, so the refusal precedes the consent.
  step(CREATOR, 'relayExamPass', { id })
  step('王建国', 'refuse', { id, reason: '' })
  expect(told('张伟').slice(0, 2)).toEqual(['拒收了任务「整理展会线索」', '同意了转发「整理展会线索」'])
})

test('an executor who isn’t approved leaves the task, with its receipt, to the one before', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2030-03-01 10:00') })
  const { ask, step, detail } = company()
  const id = newTask(ask, { score: 50 })
  // 25 minutes after creation, the number that receiveDuration must still show at the end.
  vi.setSystemTime(momentOf('2030-03-01 10:25'))
  step(EXECUTOR, 'receive', { id })
  // Type 7 names another executor. When 王建国 objects, the task must return to the one before, still
  // running.
  ask(CREATOR, '/task/taskInfo/singleEdit', { id, type: 7, content: idOf(CHECKER) })
  expect(step('王建国', 'rebut', { id, reason: '太忙' })).toBe('执行中')
  expect(detail(CREATOR, id)).toMatchObject({ exeUser: { name: EXECUTOR }, receiveDuration: 25 })
})

test('a redone task keeps what standards brought, unless others are named', () => {
  const { ask, step, world } = company()
  const id = newTask(ask, { checkerId: '' })
  step(EXECUTOR, 'receive', { id })
  // Plays a whole round, from completion to being redone, and answers what the executor holds for
  // this task. Sorted, so the order of the entries doesn't matter.
  const judge = (standardList: object[]) => {
    step(EXECUTOR, 'complete', { id, reason: '' })
    step(CREATOR, 'auditComplete', { id, score: 10, judgeId: 'level-2', reason: '', standardList })
    step(CREATOR, 'changeToIng', { id, closingTime: inDays(4), reason: '' })
    step(EXECUTOR, 'confirmToIng', { id })
    const own = pointsOf(world, { userId: idOf(EXECUTOR) }).filter(({ recordId }) => recordId === id)
    return own.map(({ kind, score }) => `${kind} ${score}`).sort()
  }
  const named = (score: number) => [{ id: 'standard-1', score }]
  // The rounds run in this order on the same task, each building on the last. Naming nothing keeps
  // the 3, naming 5 replaces it instead of adding up to 8, and the task's own 10 never doubles.
  expect([judge(named(3)), judge([]), judge(named(5))]).toEqual([
    ['behaviour 3', 'task 10'],
    ['behaviour 3', 'task 10'],
    ['behaviour 5', 'task 10'],
  ])
})

test('without anybody to do it, a task stays where it is; its receipt counts from the day on which it goes out', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2030-03-01 10:00') })
  const { ask, step, detail, host, world } = company()
  const id = newTask(ask, { sendTime: '2030-03-02 08:30' })
  // Writes straight into the stored task, past the service, to bring about a task without an
  // executor.
  const executor = (to: string) => Object.assign(findTask(world, id)!, { executorId: to })
  executor('')
  expect(step(CREATOR, 'sendDraft', { id })).toBe('请先设置负责人')
  vi.setSystemTime(momentOf('2030-03-03 09:00'))
  // The time to send has passed, but without an executor tick must leave the task unsent.
  tick(host)
  expect(detail(CREATOR, id).statusStr).toBe('待发送')
  ask(CREATOR, '/task/taskInfo/singleEdit', { id, type: 7, content: idOf(EXECUTOR) })
  expect(step(CREATOR, 'sendDraft', { id })).toBe('待确认')
  vi.setSystemTime(momentOf('2030-03-03 09:25'))
  step(EXECUTOR, 'receive', { id })
  // Counted from 09:00, when it was sent, not from its creation two days earlier.
  expect(detail(CREATOR, id).receiveDuration).toBe(25)
})

test('on one’s own task the work itself comes first', () => {
  const { ask, detail } = company()
  const id = newTask(ask, { exeIds: [idOf(CREATOR)], checkerId: '' })
  expect(
    detail(CREATOR, id)
      .operateBtns!.slice(0, 2)
      .map(({ title }) => title),
  ).toEqual(['完成任务', '提交进展'])
})

test('the executor asks for more points and time; the initiator changes them at once', () => {
  const { ask, step, detail } = company()
  const id = newTask(ask)
  step(EXECUTOR, 'receive', { id })
  // The executor may not set the points himself; his way is a request through exeSingleEdit.
  expect(step(EXECUTOR, 'singleEdit', { id, type: 3, content: '{"score":20}' })).toContain('权限')
  const wanted = { id, type: 3, contents: '20', reasonType: '工作量变化', reason: '' }
  // '其他原因' says nothing by itself, so it needs a written reason, while '工作量变化' does without.
  expect(step(EXECUTOR, 'exeSingleEdit', { ...wanted, reasonType: '其他原因' })).toBe('请输入原因')
  expect(step(EXECUTOR, 'exeSingleEdit', wanted)).toBe('执行中')
  // Until the creator agrees, the old 10 holds and the wanted 20 stands beside it.
  expect(detail(CREATOR, id)).toMatchObject({ score: 10, exeEditType: 3, exeEditNew: '20' })
  step(CREATOR, 'exeEditPass', { id })
  expect(detail(EXECUTOR, id)).toMatchObject({ score: 20, isExeEdit: false })
  step(CREATOR, 'singleEdit', { id, type: 3, content: '{"score":30}' })
  expect(detail(EXECUTOR, id).score).toBe(30)
})

test('a task waits for those before it, and starts once the last one is finished', () => {
  const { ask, step, detail } = company()
  const before = [newTask(ask, { checkerId: '' }), newTask(ask, { checkerId: '' })]
  const id = newTask(ask, { preTaskIds: before })
  const setBefore = (task: string, ids: string[]) =>
    step(CREATOR, 'singleEdit', { id: task, type: 52, content: JSON.stringify(ids) })
  // id already waits for before[0]; the other way round as well, neither could ever start. Waiting
  // for itself is refused likewise.
  expect(setBefore(before[0]!, [id])).toContain('自己的前置任务')
  expect(setBefore(id, [id])).toContain('自己的前置任务')
  expect(step(EXECUTOR, 'receive', { id })).toBe('待开始')
  for (const [at, one] of before.entries()) {
    // Checked in both rounds: after the first task is finished, the second still holds this one
    // back.
    expect(detail(CREATOR, id).statusStr).toBe('待开始')
    step(EXECUTOR, 'receive', { id: one })
    expect(step(EXECUTOR, 'complete', { id: one, reason: '' })).toBe('待审核')
    // Nobody was named to judge it.
    expect(step(CREATOR, 'auditComplete', { id: one, score: 5 + at, judgeId: 'level-2', reason: '' })).toBe('已完成')
  }
  expect(detail(EXECUTOR, id).statusStr).toBe('执行中')
})

test('a scheduled task goes out at its time, and is unseen before', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2030-03-01 10:00') })
  const { ask, host } = company()
  const id = newTask(ask, { sendTime: '2030-03-02 08:30' })
  const isSeenAt = (time: string) => {
    vi.setSystemTime(momentOf(time))
    tick(host)
    return ask(EXECUTOR, '/task/taskInfo/detail', { id }).statusCode === 100
  }
  // The calls run from left to right, so the clock moves forward: unseen one minute before, seen
  // on the minute.
  expect([isSeenAt('2030-03-02 08:29'), isSeenAt('2030-03-02 08:30')]).toEqual([false, true])
})

test('people are reminded as they prefer: of a deadline, and of what waits for them', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2030-03-01 10:00') })
  const { ask, step, host } = company()
  const id = newTask(ask, { closingTime: '2030-03-01 18:00' })
  let other = ''
  const toldAt = (time: string) => {
    vi.setSystemTime(momentOf(time))
    // Ticks twice at the same time, so that a reminder sent twice would show in the count.
    tick(host)
    tick(host)
    const { todayNotice } = ask<MessageDays>(EXECUTOR, '/message/notice/getNoticeList', { type: 1, page: 1 }).data
    return todayNotice.filter(({ businessId }) => [id, other].includes(businessId)).length
  }
  // One message from the creation, and a second exactly an hour later because the task hasn't been
  // received.
  expect([toldAt('2030-03-01 10:59'), toldAt('2030-03-01 11:00')]).toEqual([1, 2])
  expect(step(EXECUTOR, 'receive', { id })).toBe('执行中')
  // Nothing new at 15:59; the deadline at 18:00 is announced two hours before and again half an
  // hour before.
  expect(['15:59', '16:00', '17:30'].map((clock) => toldAt(`2030-03-01 ${clock}`))).toEqual([2, 3, 4])
  ask(EXECUTOR, '/user/userManage/editUserSetting', { type: 2, item: 'ExeCloseReminder', value: '{"isOpen":false}' })
  other = newTask(ask, { closingTime: '2030-03-01 19:00' })
  step(EXECUTOR, 'receive', { id: other })
  // The four from before and the news of the second task make 5. With the reminder switched off,
  // its deadline at 19:00 adds none.
  expect(toldAt('2030-03-01 18:45')).toBe(5)
})

/**
 * Turns the table into rows of state, part, button names and status. Parts that hold no text are
 * left out.
 */
const cells = Object.entries(STATES).flatMap(([state, { status, ...parts }]) =>
  Object.entries(parts).flatMap(([part, names]) =>
    typeof names === 'string' ? [[state as StateName, part as Part, names, status] as const] : [],
  ),
)
test.each(cells)('the first user has a task that is %s as its %s: %s', (state, part, names, status) => {
  const { detail } = company()
  // Relies on a ready-made task for each row, with an id built from state and part.
  const task = detail('陈志远', `task-${state}-${part}`)
  expect(task.status).toBe(status)
  const offered = [...task.operateBtns!, ...(task.operateAlert?.operateBtns ?? [])].map((one) => one.name)
  const wanted = names.split(' ').filter((name) => name !== 'EditReason_exeClosingTime')
  // The buttons may stand in the row or in the alert, and further ones are allowed.
  expect(offered).toEqual(expect.arrayContaining(wanted))
})

test('what is written into a task stays in its own world', () => {
  const [first, second] = [company(), company()]
  const id = 'task-running-executor'
  // The result group comes last, and its first field is field-summary.
  const resultOf = ({ detail }: typeof first) => detail('陈志远', id).customItemList?.at(-1)?.itemList[0]?.value
  const itemList = [
    { id: 'field-summary', value: '3 人到岗' },
    { id: 'field-count', value: '3' },
  ]
  first.step('陈志远', 'complete', { id, reason: '', customItem: [{ id: 'fields-result', itemList }] })
  expect([resultOf(first), resultOf(second)]).toEqual(['3 人到岗', ''])
})

test('lists are filtered, searched and paged, and hold what concerns the user', () => {
  const { ask } = company()
  const list = (more: object, name = '陈志远') =>
    ask(name, '/task/taskInfo/list', { taskClass: -100, status: -100, offset: 0, limit: 10, ...more })
  expect(list({})).toMatchObject({ total: expect.any(Number), rows: { length: 10 } })
  // A floor and not an exact number, so adding sample tasks doesn't break it.
  expect(list({}).total).toBeGreaterThan(1050)
  expect(list({ offset: 10 }).rows[0]?.id).not.toBe(list({}).rows[0]?.id)
  expect(list({ status: 23 }).rows.map((row) => row.id)).toEqual(['task-paused-creator', 'task-paused-executor'])
  expect(list({ taskClass: 1, status: 2 }).rows).toHaveLength(3)
  expect(list({ keyword: '登录流程' }).total).toBe(1)
  // 苏晴 has no part in that task, so the same search finds nothing for her.
  expect(list({ keyword: '登录流程' }, '苏晴').total).toBe(0)
})
