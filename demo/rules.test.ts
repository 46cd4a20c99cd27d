// The rules that all areas ask: who judges, who is told, and what becomes of work when people come and go.
import { expect, test, vi } from 'vitest'
import type { MessageDetail } from '../src/api/message'
import type { Payslip } from '../src/api/salary'
import type { TaskRecord } from '../src/api/task'
import { departmentIdOf, idOf } from './company'
import { medals } from './honours/medals'
import { identities } from './identities'
import { promote } from './levels'
import { fansOf } from './likes'
import { messagesOf } from './messages'
import { waitingFor } from './pending'
import { company } from './played'
import { pointsOf, sum } from './points'
import { projectOf } from './projects/store'
import { batches } from './salary/batches'
import { shared } from './shares'
import { standards } from './standards'
import { inDays } from './time'
import { userRecord } from './userRecord'

const [MEMBER, LEADER, ABOVE, HEAD, HR] = ['张伟', '李思涵', '王建国', '陈志远', '潘悦'] as const

/** Somebody has set himself a task without a checker. */
function ownTask(name: string, score: number) {
  // Gives the task and helpers bound to it, all working on the one company made here; a second
  // call has its own task and helpers.
  const { world, ask, told } = company()
  const form = { title: '整理代码', score, exeIds: [idOf(name)], closingTime: inDays(2) }
  const { id } = ask<{ id: string }>(name, '/task/taskInfo/add', form).data
  // With room for up to 100 points, this standard lets a test go far beyond what somebody may give
  // himself.
  const { id: standard } = standards(world).find(({ maxScore }) => maxScore === 100)!
  // Judges at 1.2 times the task's score, so 10 becomes 12 and 20 becomes 24; each further number
  // adds an entry for the standard.
  const judge = (by: string, ...scores: number[]) =>
    ask(by, '/task/taskInfo/auditComplete', {
      ...{ id, score: score * 1.2, judgeId: 'level-1', reason: '好' },
      standardList: scores.map((one) => ({ id: standard, score: one })),
    })
  // The sum of all the person's points, not just this task's, so tests compare it with an earlier
  // value.
  const points = () => sum(pointsOf(world, { userId: idOf(name) }))
  const waitsFor = (other: string) =>
    waitingFor(world, world.people.find((one) => one.name === other)!).some(({ work }) => work.task?.id === id)
  const state = () => ask<TaskRecord>(name, '/task/taskInfo/detail', { id }).data.statusStr
  return { ask, told, id, judge, points, waitsFor, state }
}

test.each([
  ['a little', MEMBER, 10, [], ''],
  ['much by a standard', MEMBER, 10, [50], LEADER],
  ['much by itself', MEMBER, 20, [], LEADER],
  ['much for the head of the company', HEAD, 20, [], HR],
])('who judges himself may give himself a little: %s', (_, name, score, given, judgeName) => {
  const { judge, points, waitsFor, state, told } = ownTask(name, score)
  // Taken before the judgement, since the person already has other points and messages.
  const before = points()
  const messages = told(name).length
  // Accepted in every case: too high a judgement isn't refused but passed on to somebody else, as
  // the state below shows.
  expect(judge(name, ...given).statusCode).toBe(100)
  expect(told(name)).toHaveLength(messages) // he knows what he has done
  if (!judgeName) {
    // 10 × 1.2 is added to a sum of fractions, hence the comparison by closeness.
    expect([state(), points() - before]).toEqual(['已完成', expect.closeTo(12)])
    return
  }
  // Until the second judgement no point is booked, not even the part he might have given himself.
  expect([state(), points()]).toEqual(['待审核', before])
  expect(told(judgeName)[0]).toContain('等待您审核')
  expect([waitsFor(judgeName), waitsFor(name)]).toEqual([true, false])
  judge(judgeName)
  // The second judgement replaces the first and isn't added to it: where 50 came by a standard,
  // the judge gives none, and the gain is 12, not 62.
  expect(points() - before).toBeCloseTo(score * 1.2)
})

test('nobody awards himself points as the judge of his own project, or by a medal', () => {
  const { world, ask, told } = company()
  const give = (medalId: string, name: string) =>
    ask(ABOVE, '/medal/publish', { medalId, userIds: [idOf(name)], remark: '季度冠军' }).statusCode
  // A medal without points would prove nothing here, and one for departments can't go to a single
  // person.
  const worth = medals(world).find((one) => one.score && !one.isDepartment)!
  expect([give(worth.id, ABOVE), give(worth.id, MEMBER)]).toEqual([101, 100])

  const { id } = ask<{ id: string }>(ABOVE, '/project/add', { title: '搬迁', endTime: inDays(9) }).data
  const proposed = { title: '清点设备', score: 5, planId: id, exeIds: [idOf(MEMBER)], closingTime: inDays(2) }
  ask(MEMBER, '/project/task/add', proposed)
  expect(told(ABOVE)[0]).toBe('提议了项目任务「清点设备」，请审批')
  // Set in the store directly, which spares the test the requests that would bring the project to
  // the point of being judged.
  projectOf(world, id)!.status = 3
  const judge = (maxScore: number, score: number) => {
    const { id: standard } = standards(world).find((one) => one.maxScore === maxScore)!
    return ask(ABOVE, '/project/judge', { id, reason: '', standardList: [{ id: standard, score }] }).msg
  }
  // The refused judgement comes first and must leave the project open, or the second couldn't
  // succeed.
  expect([judge(100, 50), judge(10, 7)]).toEqual(['您也是责任人，贡献点超过您可以自评的范围', '评定成功'])
})

test('what a new level brings is in the record of points, also for those who had just risen', () => {
  const { world } = company()
  // Yields the score of each reward for a new level and drops other entries, so a reward given
  // twice would show as two numbers.
  const rewards = (name: string) =>
    pointsOf(world, { userId: idOf(name) }).flatMap(({ reason, score }) => (reason.startsWith('晋级奖励') ? score : []))
  promote(world)
  expect([rewards('周启明'), rewards(HEAD)]).toEqual([[50], []])
  // Moves only the date five minutes on; other timers stay real. It goes back before the
  // expectation, so a failure there doesn't leave a false clock to later tests.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 5 * 60000 })
  promote(world)
  vi.useRealTimers()
  // The second run brings the reward that was still missing and doesn't repeat the one already
  // given.
  expect([rewards('周启明'), rewards(HEAD)]).toEqual([[50], [50]])
})

test('what a task is worth decides whether somebody else must judge it', () => {
  const needs = ({ ask, id }: ReturnType<typeof ownTask>) =>
    ask<{ isNeedJudge: boolean }>(MEMBER, '/task/taskInfo/CompleteInit', { id }).data.isNeedJudge
  // 20 is still within the limit, 21 is beyond it. Here the task's own score counts; above, 20
  // went to another judge because it was judged at 24.
  expect([needs(ownTask(MEMBER, 20)), needs(ownTask(MEMBER, 21))]).toEqual([false, true])
})

test('whoever must act learns of it, and where', () => {
  const { world, ask, told } = company()
  const [FINANCE, CLERK] = ['薛宝珍', '叶青'] as const
  // Opens the first message in somebody's list, so it must be called before another message
  // reaches that person.
  const opened = (name: string) => {
    const [latest] = messagesOf(world, world.people.find((one) => one.name === name)!)
    return ask<MessageDetail>(name, '/message/notice/detail', { id: latest!.businessId }).data.contents
  }
  const draft = batches(world).find(({ id }) => id === 'batch-rejected')!
  // Every record is marked as reviewed and given an amount before the batch is handed in; `typed`
  // is replaced as a whole, not merged.
  for (const record of draft.records) Object.assign(record, { isReviewed: true, typed: { Basic: 8000 } })
  expect(ask(CLERK, '/salary/batch/submit', { batchId: draft.id }).msg).toBe('已提交审核')
  expect(told(FINANCE)[0]).toContain('工资批次，请审核')
  expect(opened(FINANCE)).toContain('“工资条”的“工资批次”')
  // The clerk handed it in himself, so he gets no message about it; he hears only of the decision.
  expect(told(CLERK)[0]).not.toContain('工资批次')
  // `pass` travels as text, and 'false' has to be read as a refusal although a non-empty string is
  // truthy.
  ask(FINANCE, '/salary/batch/approve', { batchId: draft.id, pass: 'false', reason: '奖金有误' })
  expect(told(CLERK)[0]).toMatch(/^驳回了.*请修改：奖金有误$/)

  const [slip] = ask(MEMBER, '/salary/slip/list', { offset: 0, limit: 1 }).rows as unknown as Payslip[]
  ask(MEMBER, '/salary/appeal/submit', { recordId: slip!.id, content: '少了餐补' })
  // An appeal goes to all three, not just to whoever approves the batches.
  for (const name of [FINANCE, CLERK, HR]) expect(told(name)[0]).toContain('提出了申诉')
  expect(opened(FINANCE)).toContain('“工资条”的“申诉处理”')

  // Three entries, all naming the same successor, sent as one JSON string.
  const workData = JSON.stringify([1, 2, 3].map(() => ({ userId: idOf(LEADER) })))
  expect(ask(MEMBER, '/user/userManage/dimissionApply', { reason: '另有安排', workData }).statusCode).toBe(100)
  expect(told(ABOVE)[0]).toBe('提交了离职申请，请处理')
  expect(opened(HR)).toContain('“团队管理”的“离职申请”')
})

test('who is named in a form but has left by then is named in the refusal', () => {
  const { ask } = company()
  const gone = '姜大卫' // an inspector and a driver
  // He has to leave before the forms are sent; each of them then names somebody who is no longer
  // there.
  ask(HR, '/user/userManage/dimission', { ids: [idOf(gone)], remark: '合同到期' })
  const id = idOf(gone)
  const load = { driverId: id, carId: 'car-1', goodsSourceType: 1, goodsSourceId: 'factory-1', goodsId: 'goods-1' }
  // One form for each area that lets a person be chosen. The one for points names two people, and
  // the refusal must pick out the one who left.
  const forms: [path: string, data: object][] = [
    ['/equipmentInspection/plan/edit', { id: 'inspection-plan-1', type: 'executor', value: id }],
    ['/employeeInterview/task/transfer', { taskId: 'interview-3', newInterviewerId: id, reason: '出差' }],
    ['/performance/assessment/create', { name: '', templateId: 'template-1', employeeIds: [id] }],
    ['/score/apply/add', { userIds: [idOf(MEMBER), id], type: 1, score: 10, detail: '救火' }],
    ['/transport/carOrder/add', { ...load, customerId: 'customer-1', factoryWeight: 30 }],
    ['/secretary/identityAuth/add', { userId: id, type: 1 }],
  ]
  // The path is passed as the message of the expectation, so a failure tells which form it was.
  for (const [path, data] of forms) expect(ask(HEAD, path, data).msg, path).toBe(`${gone}已离职，请选择其他人`)
})

test('who joins finds nothing done, liked or received in his name', () => {
  const { world, ask, told } = company()
  const place = { company: world.company.id, department: departmentIdOf('前端组') }
  ask(HEAD, '/comm/comm/join', { ...place, name: '白露', phone: '13711112222' })
  expect(told(ABOVE)[0]).toBe('申请加入团队，请审核')
  // Relies on the newest applicant being last in the list.
  const { id } = ask(HEAD, '/user/userManage/tempUserList', { offset: 0, limit: 10 }).rows.at(-1)!
  ask(HEAD, '/user/userManage/tempUserPass', { ids: JSON.stringify([id]) })
  // Looked up only after the approval, as the checks below need the person as an entry of
  // `world.people`.
  const me = world.people.find(({ name }) => name === '白露')!
  expect(userRecord(world, me)).toMatchObject({ likeCount: 0, honourCount: 0, score: 0 })
  expect([told('白露'), waitingFor(world, me)]).toEqual([[], []])
  // Goes through the messages of the first person in the company and keeps those that count the
  // newcomer among their fans; there must be none.
  const liked = messagesOf(world, world.people[0]!).filter(({ businessId }) => fansOf(world, businessId).has(me.id))
  expect(liked).toEqual([])
})

/** Reports, points, leave, certifications, welfare and the evaluation of targets, as pending work numbers them. */
const DECIDED = [1, 2, 6, 7, 8, 15]
test('nobody is asked to decide what was for somebody who has left; his pay goes on', () => {
  const { world, ask } = company()
  const gone = '李思涵' // has claimed goods, is evaluated, and a contribution of hers waits
  const leave = { type: 2, startDate: inDays(20, '09:00'), endDate: inDays(23), reason: '旅行' }
  // This and the next requests leave something of hers undecided; the kinds not made here have to
  // be waiting in the demo data already.
  expect(ask(gone, '/user/nonWorking/apply', leave).statusCode).toBe(100)
  // Takes the first certification without a status and makes it hers.
  Object.assign(identities(world).find(({ status }) => !status)!, { userId: idOf(gone) })
  ask(ABOVE, '/score/apply/add', { userIds: [idOf(gone)], type: 1, score: 10, detail: '救火' })
  const [slip] = ask(gone, '/salary/slip/list', { offset: 0, limit: 1 }).rows
  ask(gone, '/salary/appeal/submit', { recordId: slip!.id, content: '少了餐补' })
  // Collects the pending work of everybody still employed that concerns her. A contribution is
  // matched by who receives the points, since `fromUser` may be whoever applied for them.
  const asked = () =>
    world.people
      .filter(({ status }) => status === 1)
      .flatMap((one) => waitingFor(world, one))
      .filter(({ work }) => DECIDED.includes(work.type) && (work.scoreApply?.user ?? work.fromUser).name === gone)
  // Every kind must really be waiting before she leaves, or the empty list afterwards would prove
  // nothing.
  expect(new Set(asked().map(({ work }) => work.type))).toEqual(new Set(DECIDED))
  ask(ABOVE, '/user/userManage/dimission', { ids: [idOf(gone)], remark: '合同到期' })
  expect(asked()).toEqual([])
  // Her appeal about pay is the exception: it stays open for a decision after she has gone.
  const open = ask(HR, '/salary/appeal/list', { offset: 0, limit: 10, keyword: gone, status: 1 })
  expect(open.rows).toHaveLength(1)
})

test('a task that a leaver was handing on to his successor is simply the successor’s', () => {
  const { world, ask } = company()
  const form = { title: '整理代码', score: 5, exeIds: [idOf(MEMBER)], closingTime: inDays(2) }
  const { id } = ask<{ id: string }>(ABOVE, '/task/taskInfo/add', form).data
  // The handover is asked for but not yet approved when he leaves, which is the case under test.
  ask(MEMBER, '/task/taskInfo/relay', { id, executorId: idOf(LEADER) })
  ask(ABOVE, '/user/userManage/dimission', { ids: [idOf(MEMBER)], remark: '合同到期' })
  const task = ask<TaskRecord>(LEADER, '/task/taskInfo/detail', { id }).data
  // The successor is already the executor but still has to accept the task.
  expect(task).toMatchObject({ statusStr: '待确认', exeUser: { name: LEADER } })
  const buttons = (name: string) =>
    ask<TaskRecord>(name, '/task/taskInfo/detail', { id }).data.operateBtns!.map((one) => one.name)
  // With the handover settled by the departure, the one who gave the task has nothing left to
  // approve.
  expect(buttons(ABOVE)).not.toContain('relayPass')
  // Asks each registered source of unfinished work whether it still holds anything of the
  // leaver's; together they must give nothing.
  expect(shared('unfinished').flatMap((held) => held(world, world.people.find((one) => one.name === MEMBER)!))).toEqual(
    [],
  )
})
