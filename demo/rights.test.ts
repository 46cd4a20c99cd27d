/*
 * Checks who may change, hand out, judge, label or look up what, by sending requests as different
 * people of the demo company. Each test calls `company()` for itself and then works through `ask`,
 * which takes a name, a path and the data; 100 is the code of a request that went through, 101
 * that of a refused one. The requests of a test build on each other, as ids from an earlier answer
 * go into later ones, so their order matters. Where an answer isn't enough, `told` gives the
 * messages somebody got, or the stores are read and set directly through `world`.
 */
import { expect, test } from 'vitest'
import type { LabelGroup } from '../src/api/label'
import type { TaskRecord } from '../src/api/task'
import { idOf } from './company'
import { company } from './played'
import { pointsOf } from './points'
import { findProject } from './projects/store'
import { findTarget } from './targets/store'
import { inDays } from './time'

/**
 * The first test relies on the second being the one who has to approve points for tasks of the
 * third.
 */
const [HEAD, MANAGER, EXECUTOR] = ['陈志远', '王建国', '赵敏'] as const
/**
 * Shared by several tests, which spread it and override fields. The reward test also searches by
 * this title and judges with these 10 points.
 */
const task = { title: '梳理接口', priority: 3, score: 10, exeIds: [idOf(EXECUTOR)], closingTime: inDays(2) }

test('points that are raised above the limit wait for the department’s manager, or stay as they were', () => {
  const { ask, told } = company()
  const { id } = ask<{ id: string }>(HEAD, '/task/taskInfo/add', task).data
  // Asks for the details anew each time, so every expectation sees what the latest request has
  // left.
  const state = () => {
    const { statusStr, score } = ask<TaskRecord>(HEAD, '/task/taskInfo/detail', { id }).data
    return [statusStr, score]
  }
  const raise = () => ask(HEAD, '/task/taskInfo/singleEdit', { id, type: 3, content: JSON.stringify({ score: 50 }) })
  // Received first, so that the task is under way and has the state 执行中 to return to after the
  // decision.
  ask(EXECUTOR, '/task/taskInfo/receive', { id })
  raise()
  // The raised score shows at once while approval is pending; the refusal below has to bring the
  // 10 back.
  expect(state()).toEqual(['待审批', 50])
  expect(told(MANAGER)[0]).toContain('请您审批任务「梳理接口」')
  ask(MANAGER, '/task/taskInfo/rebut', { id, reason: '超出预算' })
  expect(state()).toEqual(['执行中', 10])
  // The same raise again, now to be approved: only then do the 50 points stay.
  raise()
  ask(MANAGER, '/task/taskInfo/pass', { id })
  expect(state()).toEqual(['执行中', 50])
})

test('so do those of a recurring task', () => {
  const { ask } = company()
  // `inDays` gives a date with a time; the first ten characters are the date alone.
  const rule = { cycleType: 1, cycle: '', sendHour: 9, sendMinute: 0, duration: 8, startDate: inDays(0).slice(0, 10) }
  const { id } = ask<{ id: string }>(HEAD, '/task/autoTask/add', { ...task, ...rule }).data
  const status = () => ask<{ status: number }>(HEAD, '/task/autoTask/detail', { id }).data.status
  expect(status()).toBe(1)
  ask(HEAD, '/task/autoTask/singleEdit', { id, type: 3, content: JSON.stringify({ score: 50 }) })
  expect(status()).toBe(0)
})

test('a locked total stays as it is until it is unlocked', () => {
  const { world, ask } = company()
  const target = findTarget(world, 'target-1')
  const project = findProject(world, 'project-1')
  // Sets the lock on the stored objects themselves. The last expectation reads these same two
  // objects, so it also shows that the edits reach the store.
  for (const one of [target, project]) one.isLockScore = true
  // One helper for both paths: for a project the second `id` overrides that of the target, and the
  // content is sent under both names, `value` and `content`.
  const change = (path: string, type: number, content: string) =>
    ask(HEAD, path, {
      id: 'target-1',
      ...(path.includes('project') && { id: 'project-1' }),
      type,
      value: content,
      content,
    })
  expect(change('/objective/edit', 2, '5').msg).toContain('已锁定')
  expect(change('/project/singleEdit', 3, '5').msg).toContain('已锁定')
  // The lock refuses a new total but not its own removal; otherwise nothing could ever be changed
  // again.
  expect(change('/objective/edit', 10, 'false').statusCode).toBe(100)
  expect(change('/project/singleEdit', 18, 'false').statusCode).toBe(100)
  expect(change('/objective/edit', 2, '5').statusCode).toBe(100)
  expect(change('/project/singleEdit', 3, '5').statusCode).toBe(100)
  expect([target.score, project.totalScore]).toEqual([5, 5])
})

test('nobody from outside is given a task of a private project, on no way', () => {
  const { ask } = company()
  const [project, outsider] = ['project-2', idOf('林晓雯')]
  const given = { ...task, planId: project, exeIds: [outsider] }
  // A task within the project, given to a member, so that the second attempt below has something
  // to hand to the outsider.
  const { id } = ask<{ id: string }>(MANAGER, '/project/task/add', { ...given, exeIds: [idOf('张伟')] }).data
  // Outside the project the outsider may well be given a task; the third attempt tries to move
  // this one in.
  const { data: own } = ask<{ id: string }>(MANAGER, '/task/taskInfo/add', { ...task, exeIds: [outsider] })
  // The three ways in: a new task, another executor for an existing one, and moving a task into
  // the project. All must meet the same refusal.
  for (const { msg } of [
    ask(MANAGER, '/project/task/add', given),
    ask(MANAGER, '/project/task/singleEdit', { id, type: 7, content: outsider }),
    ask(MANAGER, '/task/taskInfo/singleEdit', { id: own.id, type: 20, content: project }),
  ])
    expect(msg).toBe('负责人不是项目成员')
})

test('a claimed reward is judged by its publisher', () => {
  const { ask } = company()
  const terms = { rewardDepIds: '[1]', peopleNumber: 1, count: 1, duration: 8, cancelTime: inDays(1) }
  // `exeIds` is emptied after the spread, as a reward has no executor until somebody claims it.
  const { id } = ask<{ id: string }>(HEAD, '/task/rewardTask/add', { ...task, exeIds: [], ...terms }).data
  ask(EXECUTOR, '/task/rewardTask/get', { id })
  // The claimed task has an id of its own, not that of the reward, so it is looked up by title in
  // the claimer's list.
  const [claimed] = ask(EXECUTOR, '/task/taskInfo/list', { keyword: task.title, limit: 10 }).rows
  const judgement = { id: claimed!.id, score: '10.00', judgeId: 'level-2', reason: '' }
  // The one who does the work is refused as judge; the same judgement passes from the publisher
  // once the work is reported complete.
  expect(ask(EXECUTOR, '/task/taskInfo/auditComplete', judgement).statusCode).toBe(101)
  ask(EXECUTOR, '/task/taskInfo/complete', { id: claimed!.id, reason: '' })
  expect(ask(HEAD, '/task/taskInfo/auditComplete', judgement).statusCode).toBe(100)
})

test('who may only view a note labels it for himself, and can’t delete it by sending it', () => {
  const { ask } = company()
  const { groupList, labelList } = ask<{ groupList: LabelGroup[]; labelList: { id: string }[] }>(
    '张伟',
    '/settings/label/GetLabelList',
  ).data
  const put = (id: string) => ask('张伟', '/settings/label/select', { id, businessId: 'note-1' }).statusCode
  // The first label is from his own list, the second from a group's; only his own may be put on
  // the note.
  expect([put(labelList[0]!.id), put(groupList[0]!.labelList[0]!.id)]).toEqual([100, 101])
  ask(HEAD, '/note/note/singleEdit', { id: 'note-1', type: 7, content: JSON.stringify([idOf('赵敏')]) })
  ask(HEAD, '/note/note/singleEdit', { id: 'note-1', type: 5, content: inDays(2) })
  const send = (isRemove: boolean) => ask(HEAD, '/note/note/send', { id: 'note-1', isRemove }).statusCode
  // The refused sending comes first, so that the second one also shows that the note is still
  // there.
  expect([send(true), send(false)]).toEqual([101, 100])
})

test('a deletion stands where the note lay, and whose notes go with a package hears of it', () => {
  const { ask, told } = company()
  // The `id` sent is that of the package the note goes into; the one returned is the note's.
  const { id } = ask<{ id: string }>('张伟', '/note/note/add', { title: '留给搬家公司的电话', id: 'note-bag-2' }).data
  ask(HEAD, '/note/note/delete', { id: 'note-4' })
  // The deletion is looked for under the package, since the deleted note can no longer be opened
  // to show it.
  const records = ask(HEAD, '/task/taskInfo/getOperateList', { id: 'note-bag-2' })
  expect(JSON.stringify(records)).toContain('删除了便签：通知各部门打包时间')
  ask(HEAD, '/note/package/delete', { id: 'note-bag-2' })
  expect(told('张伟')[0]).toContain('留给搬家公司的电话')
  expect(ask(HEAD, '/note/note/detail', { id }).statusCode).toBe(101)
})

test('an anonymous applicant is found by no filter', () => {
  const { world, ask } = company()
  const given = { userIds: [idOf('李思涵')], score: 5, detail: '热心', isAnonymous: true }
  const sent = ask('张伟', '/score/apply/add', given)
  expect(sent.msg).toContain('申请成功')
  const [{ id }] = ask<[{ id: string }]>(MANAGER, '/score/apply/pendingList').data
  // Approval and the receiver's confirmation both come before the look at the points, which then
  // have this application as their first entry.
  ask(MANAGER, '/score/apply/audit', { id })
  ask('李思涵', '/score/apply/confirm', { id })
  expect(pointsOf(world, { userId: idOf('李思涵') })[0]?.recordId).toBe(id)
  const found = (creater: string) =>
    ask<{ businessId: string }[]>(MANAGER, '/score/apply/historyList', { creater, limit: 100 }).data
  expect(found(idOf('张伟')).map(({ businessId }) => businessId)).not.toContain(id)
  // Shows that the entry is in the history, so its absence above is due to the name that was asked
  // for.
  expect(found('').map(({ businessId }) => businessId)).toContain(id)
})

test('who sees the statistics of the own department sees no other', () => {
  const { ask } = company()
  // This path gets its dates with slashes: 2024-05-17 becomes 2024/05/17.
  const days = { startTime: '2020/01/01', endTime: inDays(0).slice(0, 10).replaceAll('-', '/') }
  const of = (userId: string) =>
    ask('张伟', '/user/statistics/getTaskStaDataFirst', { userId: idOf(userId), type: 0, depId: '', ...days })
      .statusCode
  // The first is in the department he may look at, the second isn't.
  expect(['李思涵', '许晴'].map(of)).toEqual([100, 101])
})
