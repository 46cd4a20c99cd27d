/*
 * Plays inspections through the same calls that the pages make, from the plan to the finished
 * repair, and checks states, buttons, messages and points. `played` sets up a company with one
 * daily plan and its first task, and hands out helpers that act in a person's name. The clock
 * stands still at a fixed date, and time passes where a test hands a later moment to passTime or
 * sets the clock itself. Statuses are compared as numbers: 1 is running, 3 in audit, 6 waiting for
 * the responsible person, 8 in repair, 9 done and 10 withdrawn.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { FillIn, InspectionPlan, InspectionTask } from '../../src/api/equipmentInspection'
import { applications } from '../applications/store'
import { idOf } from '../company'
import { company } from '../played'
import { pointsOf, sum } from '../points'
import { DAY, momentOf } from '../time'
import { passTime } from './clock'
import { heldBy } from './leavers'
import { Status } from './record'
import { nextAfter } from './schedule'
import { inspections, plans } from './store'

/**
 * In order: who makes the plan, who inspects, who is responsible for the device, and who audits.
 */
const [MANAGER, INSPECTOR, OWNER, AUDITOR] = ['汪洋', '范思哲', '田野', '姜大卫'] as const
const PATH = '/equipmentInspection'

// The first inspection comes a day later: still in the same month.
beforeEach(() => vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2030-03-01 10:00') }))
// Without this the fixed date would stay in force after the test.
afterEach(() => vi.useRealTimers())

/** A company with a daily plan, whose first inspection has been issued. */
function played({ isAudited = true } = {}) {
  // Each call starts from a company of its own, so tests don't see each other's tasks.
  const { world, ask, told } = company()
  // Daily at 08:30, issued 120 minutes ahead. The auditor is missing here and is added by an edit
  // below.
  const made = {
    title: '水泵日检',
    checkItems: [
      { name: '压力正常', mustSubmitContent: false },
      { name: '没有滴漏', mustSubmitContent: false },
    ],
    cycleType: 1,
    sendTime: 120,
    cycleTime: [['08', '30']],
    executorId: idOf(INSPECTOR),
    superintendentId: idOf(OWNER),
  }
  expect(ask(MANAGER, `${PATH}/plan/create`, made).msg).toBe('创建成功')
  const plan = plans(world)[0]!
  // The edit call takes its value as text: strings go as they are, anything else as JSON. The
  // message is returned, so that tests can compare refusals.
  const edit = (type: string, value: unknown) =>
    ask(MANAGER, `${PATH}/plan/edit`, {
      id: plan.id,
      type,
      value: typeof value === 'string' ? value : JSON.stringify(value),
    }).msg
  edit('auditor', idOf(AUDITOR))
  // The settings are read, changed and sent back as a whole. The third one belongs to level 3:
  // when the second item fails, the level must be at least that.
  const all = ask<InspectionPlan>(MANAGER, `${PATH}/plan/detail`, { id: plan.id }).data.resultSettings
  all[2]!.checkItemList = [{ id: plan.checkItems[1]!.id, name: '' }]
  for (const one of all) one.mustCreatorAudit = isAudited
  edit('resultSettings', all)
  // It is past 08:30 on 1 March, so the first inspection is due on 2 March at 08:30. passTime is
  // told that moment, while the clock itself stays at 1 March, 10:00.
  passTime(world, nextAfter(plan, Date.now())!)
  const task = inspections(world).find(({ planId }) => planId === plan.id)!
  const { id } = task

  const seenBy = (name: string) => ask<InspectionTask>(name, `${PATH}/task/detail`, { id }).data
  const buttons = (name: string) => seenBy(name).btnList!.map((one) => one.name)
  // Returns the whole answer, for tests that look at its status code.
  const step = (name: string, path: string, more: object = {}) => ask(name, `${PATH}/task/${path}`, { id, ...more })
  /** With what each item has come to. */
  const submit = (issueLevel: number, ...passed: boolean[]) => {
    // The form has to be opened first, because the answers refer to the ids of its items. Items
    // without a value count as passed: `submit(3, true, false)` fails the second, `submit(1)`
    // none.
    const { checkItemList } = ask<FillIn>(INSPECTOR, `${PATH}/task/submitInit`, { id }).data
    const items = checkItemList.map((item, at) => ({ id: item.id, value: passed[at] ?? true }))
    return step(INSPECTOR, 'submit', { issueLevel, reason: '见附件', checkItemList: items }).msg
  }
  return { world, ask, told, plan, edit, task, seenBy, buttons, step, submit }
}

test('a task goes from one to the other until its device is repaired, and each has only his own buttons', () => {
  const { task, buttons, step, submit, seenBy, told } = played()
  // While the task runs, the inspector can submit it or ask to give it up, and the responsible
  // person can abort it.
  expect(buttons(INSPECTOR)).toEqual(['submit', 'cancelApply'])
  expect(buttons(OWNER)).toEqual(['abort'])
  // The two refusals have different reasons: level 2 is too low for the second item, and level 1
  // allows no failed item at all, not even the first, which has no minimum of its own.
  expect(submit(2, true, false)).toBe('检查项「没有滴漏」不通过时，设备状态至少为需维修')
  expect(submit(1, false)).toBe('设备状态为正常时，检查项应为全部通过')
  expect(submit(3, true, false)).toBe('提交成功')
  expect([task.status, buttons(INSPECTOR), buttons(OWNER)]).toEqual([3, ['cancelSubmit'], []])
  // Passing a submission is up to the auditor, so the responsible person is refused.
  expect(step(OWNER, 'submitPass').statusCode).toBe(101)

  // The reason is sent encoded and must come back readable, with its `&` and spaces.
  step(AUDITOR, 'submitRejected', { reason: encodeURIComponent('没有照片 & 时间') })
  expect(seenBy(INSPECTOR).submitRejectedReason).toBe('没有照片 & 时间')
  expect(told(INSPECTOR)[0]).toBe('审核不通过巡检结果「水泵日检」，等待您处理')
  // The appeal brings the rejected result back before the auditor, who can then pass it without a
  // new submission.
  step(INSPECTOR, 'auditAppeal')
  step(AUDITOR, 'submitPass')
  expect([task.status, buttons(OWNER)]).toEqual([6, ['superintendentConfirm', 'resultAppeal']])
  step(OWNER, 'confirmResult')
  // Level 3 asks for a repair, so confirming leads to 8 and not straight to 9.
  expect([task.status, buttons(OWNER)]).toEqual([8, ['complete']])
  step(OWNER, 'complete', { reason: '已更换密封' })
  expect([task.status, seenBy(INSPECTOR).completedReason, buttons(OWNER)]).toEqual([9, '已更换密封', []])
  expect(told(AUDITOR)[0]).toBe('完成了维修「水泵日检」')
})

test('what is appealed against with success is inspected again', () => {
  const { task, step, submit, seenBy } = played({ isAudited: false })
  // Without an audit, the submission skips 3 and goes to the responsible person at once.
  submit(2)
  expect(task.status).toBe(6)
  step(OWNER, 'resultAppeal', { reason: '仪表坏了' })
  step(AUDITOR, 'resultAppealPass')
  const { status, issueLevel, resultAppealPassReason } = seenBy(INSPECTOR)
  // The level is back at 0 for the new inspection. The reason shown is the one given with the
  // appeal, as the auditor sent none.
  expect([status, issueLevel, resultAppealPassReason]).toEqual([1, 0, '仪表坏了'])
  submit(1)
  step(OWNER, 'confirmResult')
  // A device in order needs no repair, so confirming ends the task.
  expect(task.status).toBe(9)
})

test('a task is given up when the responsible person agrees', () => {
  const { task, step, seenBy } = played()
  step(INSPECTOR, 'cancelApply', { reason: '停电' })
  step(OWNER, 'cancelRejected', { reason: '下午来电' })
  // After a refusal the task runs again, which is why the inspector can apply a second time.
  expect([task.status, seenBy(INSPECTOR).cancelRejectedReason]).toEqual([1, '下午来电'])
  step(INSPECTOR, 'cancelApply', { reason: '仍停电' })
  step(OWNER, 'cancelPass')
  expect([task.status, seenBy(OWNER).cancelReason, seenBy(OWNER).statusStr]).toEqual([10, '仍停电', '已撤回'])
})

test('a plan issues each inspection once, ahead of its time, and none while it is stopped', () => {
  const { world, ask, plan } = played()
  const count = () => inspections(world).filter(({ planId }) => planId === plan.id).length
  expect(count()).toBe(1)
  const next = inspections(world).find(({ planId }) => planId === plan.id)!.time + DAY
  // With 120 minutes of lead, 121 before the time is one too early and 119 is late enough.
  passTime(world, next - 121 * 60000)
  expect(count()).toBe(1)
  passTime(world, next - 119 * 60000)
  expect(count()).toBe(2)
  ask(MANAGER, `${PATH}/plan/setStatus`, { id: plan.id, status: 2 })
  // Three more inspections would have fallen due by then, had the plan been running.
  passTime(world, next + 3 * DAY)
  expect(count()).toBe(2)
})

test('what a new plan would have missed goes out at its time, when the plan is complete', () => {
  const { world, ask } = played()
  const made = { title: '新计划', checkItems: [{ name: '正常' }], cycleType: 1, cycleTime: [['08', '30']] }
  const staff = { executorId: idOf(INSPECTOR), superintendentId: idOf(OWNER) }
  // 3000 minutes are 50 hours, but the first inspection is only 22.5 hours away. Its issue would
  // lie before the plan was made, so it waits for the time itself.
  ask(MANAGER, `${PATH}/plan/create`, { ...made, ...staff, sendTime: 3000 })
  const plan = plans(world)[0]!
  const issued = () => inspections(world).filter(({ planId }) => planId === plan.id)
  const time = nextAfter(plan, Date.now())!
  // One millisecond before, nothing may be out; the device is added in between and has to be on
  // the task.
  passTime(world, time - 1)
  expect(issued()).toHaveLength(0)
  ask(MANAGER, `${PATH}/plan/edit`, { id: plan.id, type: 'equipment', value: 'device-1' })
  passTime(world, time)
  expect(issued().map(({ equipmentId }) => equipmentId)).toEqual(['device-1'])
})

test('an inspection goes on as it was when its plan and its device are deleted', () => {
  const { ask, plan, edit, task, submit, seenBy } = played()
  ask(MANAGER, `${PATH}/equipment/add`, { name: '旧水泵', displayOrder: 99 })
  const { data } = ask<{ value: string }[]>(MANAGER, `${PATH}/equipment/selectList`)
  const device = data.at(-1)!.value
  edit('equipment', device)
  // The task was issued before the plan got this device, so it is set by hand.
  task.equipmentId = device
  ask(MANAGER, `${PATH}/plan/delete`, { id: plan.id })
  expect(ask(MANAGER, `${PATH}/equipment/delete`, { id: device }).msg).toBe('删除成功')
  submit(1)
  // The audit setting and the device's name still work, although the plan and the device are gone.
  expect([task.status, seenBy(INSPECTOR).equipment]).toEqual([Status.inAudit, '旧水泵'])
})

test('who takes over from an inspector inspects what is to come; what was reported stays where it was', () => {
  const { world, task, submit, step } = played()
  const person = world.people.find(({ name }) => name === INSPECTOR)!
  const held = () => heldBy(world, person).filter(({ id }) => id === task.id)
  // `except` names those who already have another part in this task, and so can't take it over.
  expect(held().map(({ except }) => except)).toEqual([[idOf(OWNER), idOf(AUDITOR)]])
  submit(1)
  // Once submitted, there is nothing left for a successor to inspect; the rejection below brings
  // it back.
  expect(held()).toEqual([])
  step(AUDITOR, 'submitRejected')
  expect(held()).toHaveLength(1)
})

test('a plan’s code lets its inspector do what is due, and a colleague a reward task', () => {
  const { world, ask, plan, task } = played()
  const scan = (name: string) => {
    // An empty id with a scanId asks for whatever the plan's code means to this person.
    const { checkItemList } = ask<FillIn>(name, `${PATH}/task/submitInit`, { id: '', scanId: plan.id }).data
    const items = checkItemList.map(({ id }) => ({ id, value: true }))
    return ask(name, `${PATH}/task/submit`, { scanId: plan.id, issueLevel: 1, reason: '', checkItemList: items }).msg
  }
  // The array is filled from left to right, so the status is read after the scan. It shows that
  // the task already issued was used, and no new one made.
  expect([scan(INSPECTOR), task.status]).toEqual(['提交成功', 3])
  expect(scan('李思涵')).toBe('提交成功')
  expect(inspections(world)[0]).toMatchObject({
    isReward: true,
    executorId: idOf('李思涵'),
    superintendentId: idOf(OWNER),
  })
})

test('what was begun by a scan stays the same until it is submitted, or the day ends', () => {
  const { ask, plan } = played()
  const scanned = () => ask<FillIn>('李思涵', `${PATH}/task/submitInit`, { id: '', scanId: plan.id }).data.checkItemList
  const items = scanned()
  // Opening the form again gives the same item ids, so answers to the first form still fit.
  expect(scanned()).toEqual(items)
  const checkItemList = items.map(({ id }) => ({ id, value: true }))
  ask('李思涵', `${PATH}/task/submit`, { scanId: plan.id, issueLevel: 1, checkItemList })
  const next = scanned()
  expect(next).not.toEqual(items)
  // passTime would not do here: the scan goes by the clock, so the clock itself is moved to the
  // next day.
  vi.setSystemTime(momentOf('2030-03-02 10:00'))
  expect(scanned()).not.toEqual(next)
})

test('an auditor hears of a submission that is withdrawn before he has seen it', () => {
  const { submit, step, told } = played()
  submit(1)
  step(INSPECTOR, 'cancelSubmit')
  expect(told(AUDITOR)[0]).toBe('取消了提交「水泵日检」')
})

test('points that a plan gives to its own maker wait for approval', () => {
  const { world, plan, edit, step, submit } = played({ isAudited: false })
  // Role 2 rewards the responsible person, who becomes the plan's maker in the next two steps.
  edit('scoreSettings', { role: 2, type: 4, levelList: [{ id: 1 }], cycle: 1, method: 1, score: 3 })
  edit('superintendent', idOf(MANAGER))
  // The edit reaches the plan, but the task was issued before it and keeps its own responsible
  // person.
  inspections(world).find(({ planId }) => planId === plan.id)!.superintendentId = idOf(MANAGER)
  const points = () => sum(pointsOf(world, { userId: idOf(MANAGER) }))
  const before = points()
  submit(1)
  step(MANAGER, 'confirmResult')
  // The points stay as they were, and an application with status 0 waits in their place.
  expect([points(), applications(world)[0]]).toMatchObject([before, { userId: idOf(MANAGER), score: 3, status: 0 }])
})

test('contribution settings give points for each result, and for what was counted in a month', () => {
  const { world, edit, step, submit } = played({ isAudited: false })
  const setting = {
    role: 1,
    type: 1,
    cycle: 1,
    timesType: 0,
    method: 1,
    mustApprove: false,
    includeReward: false,
    levelList: [],
  }
  const points = (name: string) => sum(pointsOf(world, { userId: idOf(name) }))
  // The company's samples may bring points of their own, so only differences are compared.
  const before = [points(INSPECTOR), points(OWNER)]
  expect(edit('scoreSettings', { ...setting, score: 3 })).toBe('修改成功')
  // Method 2 takes points away: the responsible person ends up with 5 fewer.
  edit('scoreSettings', { ...setting, role: 2, type: 4, levelList: [{ id: 2 }], method: 2, score: 5 })
  edit('scoreSettings', { ...setting, cycle: 4, times: 1, timesType: 2, score: 10 })
  submit(2)
  step(OWNER, 'confirmResult')
  // The monthly setting has given nothing yet, since its month isn't over.
  expect([points(INSPECTOR) - before[0]!, points(OWNER) - before[1]!]).toEqual([3, -5])
  // 32 days after 1 March is 2 April, so March is settled: 3 for the result and 10 for the month
  // make 13.
  passTime(world, Date.now() + 32 * DAY)
  expect(points(INSPECTOR) - before[0]!).toBe(13)
})

test.each([
  ['title', ' ', '请输入自动化名称'],
  ['checkItem', [], '请至少添加一个检查项！'],
  ['checkItem', [{ id: '', name: '' }], '检查项内容不能为空！'],
  ['cycleTime', [], '请选择巡检时间点'],
  ['cycleType', { cycleType: 2, cycleDay: [] }, '请选择巡检日期'],
  ['executor', '', '请选择巡检人！'],
  ['scoreSettings', { role: 1, type: 2, cycle: 1, method: 1, score: 1, levelList: [] }, '请选择问题等级'],
  ['scoreSettings', { role: 1, type: 1, cycle: 2, times: 2, timesType: 0, method: 1, score: 1 }, '请选择次数比较方式'],
])('an edit that leaves the plan incomplete is refused: %s', (type, value, msg) => {
  // Each row edits a plan of its own, so one refused edit can't influence the next.
  expect(played().edit(type, value)).toBe(msg)
})

test('two settings with the same condition are one too many', () => {
  const { edit } = played()
  const setting = { role: 1, type: 1, cycle: 1, method: 1, score: 1 }
  edit('scoreSettings', setting)
  // The score is no part of the condition, so a different one doesn't make it another setting.
  expect(edit('scoreSettings', { ...setting, score: 9 })).toBe('相同条件的奖罚只能设置一个')
})
