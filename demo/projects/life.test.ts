import { expect, test } from 'vitest'
import type { ProjectRecord } from '../../src/api/project'
import type { ProjectTaskGroup } from '../../src/api/projectTask'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { pointsOf, sum } from '../points'
import { findKeyResult } from '../targets/progress'
import { findTask, tasks } from '../tasks/store'
import { inDays } from '../time'
import { getWorld, type World } from '../world'
import { letPass } from './send'
import { projectOf, unsent } from './store'

interface Answer<T> {
  statusCode: number
  msg: string
  data: T
  rows: { id: string }[]
  total: number
}
const asker =
  (world: World) =>
  <T = null>(who: string, path: string, data: object = {}) => {
    const me = world.people.find(({ id }) => id === idOf(who))!
    return answerTo(`/project/${path}`, data, { world, me, token: '', files: [], origin: '' }) as Answer<T>
  }
const buttonsOf = ({ data }: Answer<ProjectRecord>) => data.operateBtns?.map(({ name }) => name)

test('a forced start sends what can go out; the others say why, and follow', () => {
  const world = getWorld('forced start')
  const ask = asker(world)
  const id = 'project-4'
  expect(buttonsOf(ask('潘悦', 'detail', { id }))).toEqual(['edit', 'pass'])
  expect(ask('潘悦', 'mustStart', { id, content: '赶工期' }).msg).toBe('状态已有变化，或您没有此操作的权限')
  expect(ask('陈志远', 'mustStart', { id, content: ' ' }).msg).toBe('原因不能为空')
  expect(ask('陈志远', 'mustStart', { id, content: '赶工期' }).statusCode).toBe(100)

  const rows = ask<ProjectTaskGroup[]>('潘悦', 'task/getPlanTask', { id, type: '2' }).data[0]!.taskList
  expect(Object.fromEntries(rows.map((one) => [one.title, [one.statusStr, ...(one.sendFailReason ?? [])]]))).toEqual({
    比选装修供应商: ['待确认'],
    签订装修合同: ['等待发出', '前置任务「比选装修供应商」还没有完成'],
    发布搬迁通知: ['等待发出', `将于${inDays(30, '09:00')}发出`],
    清点并打包各部门的资料: ['发送失败', '没有设置负责人'],
    把机房的服务器迁到新办公区: ['待通过'],
  })

  ask('潘悦', 'task/singleEdit', { id: 'plan-task-9', type: '7', content: idOf('夏天') })
  expect(ask('潘悦', 'task/send', { id: 'plan-task-9' }).msg).toBe('已发送')
  Object.assign(findTask(world, 'plan-task-6')!, { status: 3 })
  letPass(world)
  expect(findTask(world, 'plan-task-7')).toMatchObject({ status: 0, executorId: idOf('戴维') })
})

test('once all is done the project waits for its judge, who brings points and values', () => {
  const world = getWorld('judgement')
  const ask = asker(world)
  const project = projectOf(world, 'project-1')!
  project.keyResultIds = ['target-1-key-1']
  for (const { id } of tasks(world).filter(({ planId }) => planId === project.id))
    Object.assign(findTask(world, id)!, { status: 3 })
  letPass(world)
  expect(buttonsOf(ask('陈志远', 'detail', { id: project.id }))).toEqual(['edit', 'examine'])

  const points = () => sum(pointsOf(world, { userId: idOf('沈悦') }))
  const before = points()
  const keyResultCompleteNumList = [{ id: 'target-1-key-1', value: '77' }]
  const judge = (score: string) =>
    ask('陈志远', 'judge', {
      id: project.id,
      reason: '',
      standardList: [{ id: 'standard-1', score }],
      keyResultCompleteNumList,
    })
  expect(judge('11').msg).toBe('行为标准的贡献点不正确')
  expect(judge('7').statusCode).toBe(100)
  expect(points() - before).toBeCloseTo(7, 2)
  expect(findKeyResult(world, 'target-1-key-1')?.keyResult.completeNum).toBe(77)
  expect(judge('7').statusCode).toBe(101)
})

test('a project that is filled task by task goes on with each, until somebody ends it', () => {
  const world = getWorld('task by task')
  const ask = asker(world)
  const { id } = ask<{ id: string }>('陈志远', 'add', { title: '客户回访', endTime: inDays(9) }).data
  const add = () => ask<{ id: string }>('陈志远', 'task/add', { planId: id, title: '回访', exeIds: [idOf('沈悦')] })
  const status = () => projectOf(world, id)!.status
  for (const _ of [1, 2]) {
    const added = add()
    expect([added.statusCode, status()]).toEqual([100, 2])
    const task = unsent(world).find((one) => one.id === added.data.id)!
    Object.assign(task, { status: 3 })
    letPass(world)
    expect(status()).toBe(3)
  }
  add()
  ask('陈志远', 'mustFinish', { id, type: '0', content: '不再需要' })
  letPass(world)
  expect([status(), add().msg]).toEqual([3, '项目已结束，不能添加任务'])
})

const [SENT, WAITING] = ['task-toStart-creator', 'plan-task-new']
test.each<[type: string, sent: object | undefined, waiting: object | undefined]>([
  ['0', { status: 22, planId: 'project-1' }, undefined],
  ['1', undefined, { isNote: true, planId: '' }],
  ['2', undefined, undefined],
  ['3', { status: 22, planId: '', type: 2 }, { status: 10, planId: '', type: 2 }],
  ['4', { status: 22, planId: 'project-4' }, undefined],
  ['5', { status: 3, planId: 'project-1' }, undefined],
])('a forced end in way %s', (type, sent, waiting) => {
  const world = getWorld(`finish ${type}`)
  const ask = asker(world)
  const id = 'project-1'
  const form = { planId: id, title: '还没有发出', groupId: 'project-1-group-2' }
  expect(ask('陈志远', 'task/add', form).statusCode).toBe(100)
  const [added] = unsent(world)
  added!.id = WAITING
  expect(ask('陈志远', 'mustFinish', { id, type: '4', content: '合并', projectId: id }).msg).toBe('请选择项目')
  const finish = { id, type, content: '合并', projectId: 'project-4', reserveGroup: 'true' }
  expect(ask('陈志远', 'mustFinish', finish).statusCode).toBe(100)
  const known = (taskId: string) => tasks(world).find((one) => one.id === taskId)
  if (sent) expect(known(SENT)).toMatchObject(sent)
  else expect(findTask(world, SENT)).toBeUndefined()
  if (waiting) expect(known(WAITING)).toMatchObject(waiting)
  const left = unsent(world).find((one) => one.id === WAITING)
  expect(left?.planId).toBe({ '0': id, '4': 'project-4', '5': id }[type])
  const moved = projectOf(world, 'project-4')!.groups.find(({ name }) => name === '实施')?.id
  if (type === '4') expect([left?.groupId, known(SENT)?.groupId]).toEqual([moved, moved])
  letPass(world)
  expect(buttonsOf(ask('陈志远', 'detail', { id }))).toContain('examine')
})

test('who has no part in a private project learns nothing of it', () => {
  const ask = asker(getWorld('private'))
  const listed = (who: string) => ask(who, 'list', { planStatus: '2' }).rows.map(({ id }) => id)
  expect(listed('陈志远')).toContain('project-2')
  expect(listed('赵敏')).not.toContain('project-2')
  expect(ask('赵敏', 'detail', { id: 'project-2' }).msg).toBe('您没有查看该项目的权限')
  expect(ask('赵敏', 'task/detail', { id: 'plan-task-2' }).msg).toBe('您没有查看该任务的权限')
  expect(ask<string[]>('陈志远', 'memberCheck', { id: 'project-2', mIds: [idOf('赵敏'), idOf('刘洋')] }).data).toEqual([
    idOf('刘洋'),
  ])
})
