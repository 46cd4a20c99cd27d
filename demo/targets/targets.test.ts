/*
 * Asks the service for targets as the app would, by a person's name and a path, and checks the
 * answers, above all the refusals. Each test that asks starts from a company of its own, so it may
 * change the sample targets freely and rely on their ids. Within a test the order of the requests
 * matters, as later ones build on what earlier ones have changed. The last test asks no service
 * and calculates progress directly.
 */
import { expect, test } from 'vitest'
import { formEncode } from '../../src/service/form'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { readForm } from '../form'
import { getWorld } from '../world'
import { progressOf } from './progress'
import { newKeyResult } from './target'

/**
 * `data` is `never` because its shape differs from path to path: each test can cast it to the
 * shape that it expects.
 */
interface Answer {
  statusCode: number
  msg: string
  data: never
  rows: { id: string }[]
}
/** A company of its own, in which people ask the service. */
function company() {
  const world = getWorld(crypto.randomUUID())
  return (name: string, path: string, data: object = {}) => {
    const me = world.people.find((one) => one.name === name)!
    const call = { world, me, token: '', files: [], origin: '' }
    // The form is encoded and read back, so the service gets what a real request would carry. That
    // is why lists are given as JSON text.
    return answerTo(`/objective/${path}`, readForm(formEncode(data)), call) as Answer
  }
}
const ME = '陈志远'

test('no target stands below itself, over however many others', () => {
  const ask = company()
  expect(ask(ME, 'edit', { id: 'target-1', type: 8, value: 'target-5' }).msg).toContain('下级目标') // its child
  expect(ask(ME, 'relationSub', { id: 'target-5', subIds: ['target-1'] }).msg).toContain('上级目标')
  // Makes a line of three, target-1 over target-5 over target-7, which the list of offers below
  // depends on.
  expect(ask(ME, 'relationSub', { id: 'target-5', subIds: ['target-7'] }).statusCode).toBe(100)
  const offered = ask(ME, 'alignList', { targetId: 'target-7', page: 1, limit: 100 }).rows.map(({ id }) => id)
  expect(offered).toContain('target-6')
  // The target itself and everything above it must be missing, not just its direct parent.
  for (const above of ['target-7', 'target-5', 'target-1']) expect(offered).not.toContain(above)
})

/**
 * The first row fails for the person, the others for the value: they are asked by somebody who may
 * edit target-1.
 */
const REFUSED: [who: string, type: number, value: string, why: string][] = [
  ['李思涵', 1, '新名称', '权限'],
  [ME, 1, ' ', '名称不能为空'],
  [ME, 3, '2', '请选择部门'],
  [ME, 4, '{"cycleId":"cycle-3","date":[2027,0,0,0]}', '周期范围'],
  [ME, 19, '100.5', '权重'],
]
test.each(REFUSED)('%s may not change field %i to "%s"', (who, type, value, why) => {
  const ask = company()
  // Kept to show that a refused change leaves the target as it was, with no part of it applied.
  const before = ask(ME, 'detail', { id: 'target-1' }).data
  expect(ask(who, 'edit', { id: 'target-1', type, value }).msg).toContain(why)
  expect(ask(ME, 'detail', { id: 'target-1' }).data).toEqual(before)
})

test('who has no part in a target that is for its people alone learns nothing of it', () => {
  const ask = company()
  expect(ask(ME, 'detail', { id: 'target-8' }).statusCode).toBe(100)
  expect(ask('卢俊', 'detail', { id: 'target-8' }).statusCode).toBe(101)
  // Searching the whole answer as text also finds the id where it is nested, for example as the
  // target that another one serves.
  const names = JSON.stringify(ask('卢俊', 'list', { group: 5, page: 1, limit: 100 }).data)
  // Without this, an empty list would pass the next check as well.
  expect(names).toContain('target-2')
  expect(names).not.toContain('target-8')
})

test('an automated task brings the target what it issues, until that is taken away', () => {
  const ask = company()
  const tasks = () =>
    (ask(ME, 'executeList', { id: 'target-6' }).data as { taskList: { id: string; cycleStr: string }[] }).taskList
  const autoTaskList = JSON.stringify([{ id: 'auto-task-2', cycleNumber: 1 }])
  expect(ask(ME, 'addProject', { id: 'target-6', type: 5, autoTaskList }).statusCode).toBe(100)
  const [issued] = tasks()
  expect(issued?.cycleStr).toContain('每天')
  // What is taken away is named by the issued task's id, though the automated task was what had
  // been added.
  ask(ME, 'removeProject', { id: 'target-6', projectIds: '[]', taskIds: JSON.stringify([issued!.id]) })
  expect(tasks()).toEqual([])
  // The same request passes again, so taking the task away has really undone the link.
  expect(ask(ME, 'addProject', { id: 'target-6', type: 5, autoTaskList }).statusCode).toBe(100)
})

test('what serves another target is neither offered nor taken until it was let go there', () => {
  const ask = company()
  const [task] = (ask(ME, 'executeList', { id: 'target-1' }).data as { taskList: { id: string }[] }).taskList
  const link = () => ask(ME, 'addProject', { id: 'target-6', type: 4, ids: JSON.stringify([task!.id]) })
  expect(link().msg).toContain('已关联其他目标')
  // Adding everything at once passes over a task that serves another target, where naming it is
  // refused: the task must still be with target-1 afterwards.
  ask(ME, 'addProject', { id: 'target-6', type: 4, isAll: true, allType: 2 })
  const { taskList } = ask(ME, 'executeList', { id: 'target-1' }).data as { taskList: { id: string }[] }
  expect(taskList.map(({ id }) => id)).toContain(task!.id)
  ask(ME, 'removeProject', { id: 'target-1', projectIds: '[]', taskIds: JSON.stringify([task!.id]) })
  expect(link().statusCode).toBe(100)
  expect(ask(ME, 'relationSub', { id: 'target-6', subIds: ['target-4'] }).msg).toContain('已有上级目标')
})

test('a new target belongs to its department, and its owners may hand it work', () => {
  const ask = company()
  // The `date` has four parts, but only the year comes back below; the remark is encoded by itself
  // so that its `&` and line break survive.
  const form = {
    name: '缩短首单周期',
    level: 2,
    depId: 9,
    cycleId: 'cycle-4',
    date: '[2027,3,1,2]',
    score: 20,
    responsibleIds: JSON.stringify([idOf('许晴')]),
    remark: encodeURIComponent('含 A&B 两类\n客户'),
  }
  expect(ask(ME, 'create', { ...form, depId: 0 }).msg).toBe('请选择部门')
  expect(ask(ME, 'create', form).statusCode).toBe(100)
  const [target] = ask('许晴', 'list', { group: 2, page: 1, limit: 10 }).data as { id: string }[]
  // She is responsible for the target without having created it: she may add work but not delete
  // it.
  expect(ask('许晴', 'detail', { id: target!.id }).data).toMatchObject({
    departmentName: '销售部',
    dateObject: [2027, 0, 0, 0],
    remark: '含 A&B 两类\n客户',
    permission: { addProject: true, delete: false },
  })
})

test.each([
  [0, 0, 0, 1],
  [0, 0, 1, 0],
  [10, 0, 4, 0.6],
  [5, 5, 5, 1],
])(
  'a key result on its way from %i to %i, now at %i, has come so far: %f',
  (startingValue, targetNum, completeNum, progress) => {
    // From 10 to 0, now at 4, is (4 - 10) / (0 - 10) = 0.6, so a falling value counts as well.
    // Where start and target are the same there is no way to divide: being at the target gives 1,
    // and the row that is off it gives 0.
    const one = newKeyResult({ name: '', startingValue, targetNum, completeNum })
    expect(progressOf(getWorld('key results'), one)).toBe(progress)
  },
)
