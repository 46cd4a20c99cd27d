/*
 * Checks what one person's request causes elsewhere: messages to others, points, progress and
 * project figures. A test starts from its own `company()`, sends requests in somebody's name
 * through `ask`, and then reads the outcome through `told`, through another request or from the
 * world itself. Where nothing should happen, the state is read beforehand and compared afterwards.
 */
import { expect, test } from 'vitest'
import type { ProjectRecord } from '../src/api/project'
import type { ExecuteInfo } from '../src/api/standard'
import { idOf } from './company'
import { messagesOf } from './messages'
import { company } from './played'
import { pointsOf, sum } from './points'
import { shared } from './shares'
import { findKeyResult, pushedOf } from './targets/progress'
import { remindOfTargets } from './targets/reminders'
import { findTarget } from './targets/store'
import { inDays } from './time'

const [HEAD, EXECUTOR, CHECKER] = ['陈志远', '李思涵', '赵敏'] as const
/**
 * The smallest task these tests need. They spread it and add or replace fields, so a change here
 * reaches the tests for reminders, points and rewards too.
 */
const given = { title: '核对合同', priority: 3, score: 5, exeIds: [idOf(EXECUTOR)], closingTime: inDays(2) }

test('each hears what others do with his task, and what he is to do', () => {
  const { ask, told } = company()
  const { id } = ask<{ id: string }>(HEAD, '/task/taskInfo/add', { ...given, checkerId: idOf(CHECKER) }).data
  // Sends a step for the one task made above. The steps below build on each other: a refusal, a
  // new deadline, acceptance, completion and then the check.
  const step = (name: string, path: string, more: object = {}) =>
    ask(name, `/task/taskInfo/${path}`, { id, ...more }).msg
  step(EXECUTOR, 'refuse', { reason: '排期已满' })
  expect(told(HEAD)[0]).toBe('拒收了任务「核对合同」：排期已满，等待您处理')
  step(HEAD, 'repeat', { closingTime: inDays(3), reason: '改到下周' })
  step(EXECUTOR, 'receive')
  step(EXECUTOR, 'complete', { reason: '已核对' })
  // One completion is worded in two ways: only the checker, whose turn comes next, reads that
  // something waits for him.
  expect([told(HEAD)[0], told(CHECKER)[0]]).toEqual([
    '完成了任务「核对合同」：已核对',
    '完成了任务「核对合同」：已核对，等待您审核',
  ])
  // The full 5 points of the task are granted, and the message shows them without decimals.
  step(CHECKER, 'auditComplete', { score: '5.00', judgeId: 'level-2', reason: '' })
  expect(told(EXECUTOR)[0]).toBe('审核通过了任务「核对合同」：优秀，5点')
})

test('nobody reminds himself', () => {
  const { ask } = company()
  // Giver and executor are the same person here, so urging would address the sender.
  const { id } = ask<{ id: string }>(HEAD, '/task/taskInfo/add', { ...given, exeIds: [idOf(HEAD)] }).data
  expect(ask(HEAD, '/task/taskInfo/urge', { id }).msg).toBe('该任务正等待您自己处理')
})

test.each([
  ['a task', 0, 'task-1'],
  ['a note', 1, 'note-4'],
  ['a project task', 2, 'plan-task-2'],
  ['a leave application', 3, 'holiday-2'],
])('a mention reaches the person: %s', (_, type, taskId) => {
  const { ask, told } = company()
  // The line break in the markup has to arrive as a space, which the expected text shows.
  const content = encodeURIComponent('@李思涵 请看<br>第三页')
  const comment = { taskId, type, content, atUserId: JSON.stringify([idOf(EXECUTOR)]) }
  ask(HEAD, '/task/taskInfo/sendTaskNotice', comment)
  expect(told(EXECUTOR)[0]).toBe('在评论中提到了您：@李思涵 请看 第三页')
})

test('new people of a project or a target are told, those who were there before aren’t', () => {
  const { ask, told } = company()
  const ids = (...names: string[]) => JSON.stringify(names.map(idOf))
  // 王建国 already belongs to both the project and the target. His latest message must therefore stay
  // what it was, while 赵敏, new to both, gets an invitation each time.
  const before = told('王建国')[0]
  ask(HEAD, '/project/singleEdit', { id: 'project-1', type: 8, content: ids('王建国', CHECKER) })
  expect([told('王建国')[0], told(CHECKER)[0]]).toEqual([before, '邀请您参与项目「智慧园区二期」'])
  ask(HEAD, '/objective/edit', { id: 'target-1', type: 7, value: ids('王建国', CHECKER) })
  expect([told('王建国')[0], told(CHECKER)[0]]).toEqual([before, '邀请您参与目标「年度合同收入同比增长百分之三十」'])
})

test('on the days that a target sets, those named for them are reminded, once', () => {
  const { world, told } = company()
  const daily = { cycleType: 1, cycleData: '', cycleDataStr: '每天' }
  Object.assign(findTarget(world, 'target-1'), { reviewerIds: [idOf(CHECKER)], reviewSettings: daily })
  remindOfTargets(world)
  expect(told(CHECKER)[0]).toContain('今天需要提交复盘')
  // Month and day of the day after tomorrow, joined by an underscore: a date beginning 2026-05-20
  // gives 05_20. It is never today, so no report is due.
  const never = { cycleType: 4, cycleData: inDays(2).slice(5, 10).replace('-', '_'), cycleDataStr: '' }
  Object.assign(findTarget(world, 'target-1'), { reporterIds: [idOf(EXECUTOR)], reportSettings: never })
  // Counts the messages because a second reminder could read just like the first, and comparing
  // only the latest text would miss it.
  const count = () => messagesOf(world, world.people.find(({ name }) => name === CHECKER)!).length
  const before = [told(EXECUTOR)[0], count()]
  // The reviewer's daily setting is still in place, so this second run would remind 赵敏 again if
  // reminders weren't limited to one.
  remindOfTargets(world)
  expect([told(EXECUTOR)[0], count()]).toEqual(before)
})

test('what is expected of leaders counts what they do, and who has met it gets the points that it names, once', () => {
  const { world, ask } = company()
  const expected = () =>
    ask<ExecuteInfo[]>(HEAD, '/score/systemStandard/myExecuteInfo').data.map(({ itemList, reward, deduct }) => {
      return [itemList[0]!.progress, reward, deduct]
    })
  // The third expectation has nothing to do with handing out tasks, so it must read the same
  // before and after.
  const talks = [0, 50, 0]
  expect(expected()).toEqual([[0, 20, 10], [0, 10, 0], talks])
  const standards = ask(HEAD, '/score/systemStandard/list', { key: '派发任务' }).rows
  expect(standards).toMatchObject([{ remark: '达标 +10' }])
  const total = () => sum(pointsOf(world, { userId: idOf(HEAD) }))
  const before = total()
  // The tenth task meets the expectation and brings 10 points; the eleventh is there to show that
  // they aren't given twice. Progress goes on past the goal, to 11 / 10 = 1.1.
  for (let count = 1; count <= 11; count++) {
    ask(HEAD, '/task/taskInfo/add', given)
    // The points come from the `tick` work, not from adding the task, so it has to run in each
    // round before the total is read.
    for (const act of shared('tick')) act(world)
    expect(total() - before).toBeCloseTo(count < 10 ? 0 : 10)
  }
  expect(expected()).toEqual([[0, 20, 10], [1.1, 10, 0], talks])
})

test('what one key result pushes on to another ends with their alignment', () => {
  const { world, ask } = company()
  // Looks the key result up anew at each call, so the second reading sees the edit.
  const pushed = () => pushedOf(world, findKeyResult(world, 'target-1-key-2')!.keyResult)
  expect(pushed()).toBeGreaterThan(0)
  // An empty value removes the alignment of target-4, and with it what was pushed on to
  // target-1-key-2.
  ask('邓超', '/objective/edit', { id: 'target-4', type: 8, value: '' })
  expect(pushed()).toBe(0)
})

test('a withdrawn reward stays with those that its publisher has offered', () => {
  const { ask } = company()
  const terms = { rewardDepIds: '[1]', peopleNumber: 1, count: 1, duration: 8, cancelTime: inDays(1) }
  const { id } = ask<{ id: string }>(HEAD, '/task/rewardTask/add', { ...given, ...terms }).data
  ask(HEAD, '/task/rewardTask/cancel', { id })
  expect(ask<{ id: string }[]>(HEAD, '/task/rewardTask/myList').data.map((one) => one.id)).toContain(id)
})

test('what was ended by force with its project isn’t done, and the project reads as ended', () => {
  const { ask } = company()
  const counts = () => ask<{ count: number[] }>(HEAD, '/project/getCountSta', { id: 'project-1' }).data.count
  const project = () => ask<ProjectRecord>(HEAD, '/project/detail', { id: 'project-1' }).data
  // Gives the project a state of its own first; otherwise the `ingStatus` of 0 at the end would
  // prove little.
  ask(HEAD, '/project/singleEdit', { id: 'project-1', type: 24, content: JSON.stringify({ status: 2 }) })
  expect(project().ingStatusStr).toBe('失控')
  const before = counts()
  expect(ask(HEAD, '/project/mustFinish', { id: 'project-1', content: '客户取消', type: 5 }).statusCode).toBe(100)
  // Equal counts mean that the tasks ended along with the project weren't added to those done.
  expect(counts()).toEqual(before)
  expect(project()).toMatchObject({ ingStatus: 0, statusStr: '待评定' })
})

test('the ideal line of a burn-down reaches zero at the deadline', () => {
  const { ask } = company()
  // With the deadline a day off, the last point of the line must still be above zero; moved to
  // today, that same point must be zero.
  ask(HEAD, '/project/singleEdit', { id: 'project-1', type: 5, content: inDays(1) })
  const late = ask<{ count: number[] }>(HEAD, '/project/getMinusSta', { id: 'project-1' }).data.count
  expect(late.at(-1)).toBeGreaterThan(0)
  ask(HEAD, '/project/singleEdit', { id: 'project-1', type: 5, content: inDays(0) })
  expect(ask<{ count: number[] }>(HEAD, '/project/getMinusSta', { id: 'project-1' }).data.count.at(-1)).toBe(0)
})
