import { expect, test } from 'vitest'
import type { TaskRecord } from '../../src/api/task'
import { formEncode } from '../../src/service/form'
import type { Area } from '../answer'
import { readForm } from '../form'
import { getWorld } from '../world'
import { type Part, STATES, type StateName } from './states'
import { idOf } from './task'
import { inDays } from './time'

const areas = import.meta.glob<Area>('../areas/*.ts', { eager: true, import: 'default' })
const handlers = Object.assign({}, ...Object.values(areas)) as Area

interface Answer {
  statusCode: number
  msg: string
  data: never
  rows: { id: string }[]
  total: number
}

/** A company of its own, in which people ask the service and hear what concerns them. */
function company() {
  const world = getWorld(crypto.randomUUID())
  const heard: string[] = []
  for (const { id, name } of world.people) world.listeners.add({ userId: id, send: () => heard.push(name) })
  const ask = (name: string, path: string, data: object = {}) => {
    const me = world.people.find((one) => one.name === name)!
    return handlers[path]!(readForm(formEncode(data)) as never, { world, me, token: '', files: [] }) as Answer
  }
  return {
    heard,
    ask,
    /** One step of a task, which must be accepted; answers the state that it leads to. */
    step: (name: string, path: string, data: { id: string; [key: string]: unknown }) => {
      const { statusCode, msg } = ask(name, `/task/taskInfo/${path}`, data)
      if (statusCode !== 100) return msg
      const answer = ask(name, '/task/taskInfo/detail', { id: data.id })
      return answer.statusCode === 100 ? (answer.data as TaskRecord).statusStr : '没有了'
    },
    detail: (name: string, id: string) => ask(name, '/task/taskInfo/detail', { id }).data as TaskRecord,
  }
}

const [CREATOR, EXECUTOR, CHECKER] = ['陈志远', '李思涵', '赵敏'] as const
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
  return (ask(CREATOR, '/task/taskInfo/add', form).data as { id: string }).id
}
const judgement = { score: '12.00', judgeId: 'level-1', reason: encodeURIComponent('线索很准') }

test('a task is received, reported on, completed, fails its review, is done again and judged', () => {
  const { ask, step, detail, heard } = company()
  const id = newTask(ask)
  expect(heard).toEqual(expect.arrayContaining([CREATOR, EXECUTOR, CHECKER]))
  expect(heard).toHaveLength(3)
  expect(step(CREATOR, 'receive', { id })).toContain('状态已变化')
  expect(step(EXECUTOR, 'receive', { id })).toBe('执行中')

  const [first] = detail(EXECUTOR, id).checkItems!
  ask(EXECUTOR, '/task/taskInfo/changeCheckItem', { id: first!.id, taskId: id })
  ask(EXECUTOR, '/task/proceed/submit', { taskId: id, id: '', takeTime: 2, confidenceValue: 4, contents: '名单已导入' })
  expect(ask(CREATOR, '/task/proceed/info', { taskId: id }).data).toMatchObject({
    totalTakeTime: 2,
    detailList: [{ list: [{ contents: '名单已导入', currentProgress: 0.5 }] }],
  })

  expect(step(EXECUTOR, 'complete', { id, reason: '', attachs: [] })).toBe('待审核')
  expect(step(EXECUTOR, 'auditComplete', { id, ...judgement })).toContain('状态已变化')
  expect(
    step(CHECKER, 'overrule', { id, reason: '缺少负责人', checkItems: [{ id: first!.id, reason: '100% 重复' }] }),
  ).toBe('审核不通过')
  expect(ask(EXECUTOR, '/task/taskInfo/confirmOverruleInit', { id }).data).toMatchObject({
    reason: '缺少负责人',
    checkItems: [{ name: '导入名单', reason: '100% 重复' }],
  })
  expect(step(EXECUTOR, 'complain', { id, reason: '' })).toBe('申诉中')
  expect(step(CHECKER, 'rejectComplain', { id })).toBe('审核不通过')
  expect(detail(EXECUTOR, id).operateAlert?.infoList).toContainEqual({ name: '原因', value: '缺少负责人' })
  expect(step(EXECUTOR, 'confirmOverrule', { id })).toBe('执行中')
  expect(step(EXECUTOR, 'complete', { id, reason: '' })).toBe('待审核')
  expect(step(CHECKER, 'auditComplete', { id, ...judgement, reason: '' })).toBe('评语不能为空')
  expect(step(CHECKER, 'auditComplete', { id, ...judgement })).toBe('已完成')
  expect(detail(CREATOR, id)).toMatchObject({ score1: 12, reason: '线索很准', noPassCount: 1, operateAlert: null })

  expect(step(CREATOR, 'changeToIng', { id, closingTime: inDays(4), reason: '' })).toBe('申请重做')
  expect(step(EXECUTOR, 'confirmToIng', { id })).toBe('执行中')
  expect(detail(CREATOR, id).closingTime).toBe(inDays(4))
})

test('a task is refused and sent again, handed on, suspended and started, and taken back', () => {
  const { ask, step, detail } = company()
  const id = newTask(ask)
  expect(step(EXECUTOR, 'refuse', { id, reason: encodeURIComponent('排期已满') })).toBe('已拒收')
  const reworded = { id, reason: encodeURIComponent('本周<排期>已满'), isEdit: true }
  expect(step(CREATOR, 'refuse', reworded)).toContain('状态已变化')
  expect(step(EXECUTOR, 'refuse', reworded)).toBe('已拒收')
  expect(detail(CREATOR, id).operateAlert?.infoList).toContainEqual({ name: '原因', value: '本周<排期>已满' })
  expect(step(CREATOR, 'repeat', { id, closingTime: inDays(-1) })).toContain('截止时间')
  expect(step(CREATOR, 'repeat', { id, closingTime: inDays(3) })).toBe('待确认')

  expect(step(EXECUTOR, 'relay', { id, executorId: idOf('张伟') })).toBe('已转发')
  expect(step('张伟', 'relayRefuse', { id, reason: '' })).toBe('待确认')
  expect(step(EXECUTOR, 'relay', { id, executorId: idOf('张伟') })).toBe('已转发')
  expect(step('张伟', 'relayReceive', { id })).toBe('执行中')
  expect(detail(CREATOR, id).exeUser?.name).toBe('张伟')

  expect(step('张伟', 'hang', { id, reason: '' })).toBe('执行中')
  expect(step(CREATOR, 'passHang', { id })).toBe('挂起')
  expect(step('张伟', 'firingApply', { id, reason: '' })).toBe('挂起')
  expect(step(CREATOR, 'firingApplyPass', { id })).toBe('执行中')

  expect(step(CREATOR, 'delete', { id })).toContain('需要负责人同意')
  expect(step(CREATOR, 'cancelTaskApply', { id, reason: '' })).toBe('执行中')
  expect(step('张伟', 'passCancelTaskApply', { id })).toBe('没有了')
})

test('the executor asks for more points and time; the initiator changes them at once', () => {
  const { ask, step, detail } = company()
  const id = newTask(ask)
  step(EXECUTOR, 'receive', { id })
  expect(step(EXECUTOR, 'singleEdit', { id, type: 3, content: '{"score":20}' })).toContain('权限')
  const wanted = { id, type: 3, contents: '20', reasonType: '工作量变化', reason: '' }
  expect(step(EXECUTOR, 'exeSingleEdit', { ...wanted, reasonType: '其他原因' })).toBe('请输入原因')
  expect(step(EXECUTOR, 'exeSingleEdit', wanted)).toBe('执行中')
  expect(detail(CREATOR, id)).toMatchObject({ score: 10, exeEditType: 3, exeEditNew: '20' })
  step(CREATOR, 'exeEditPass', { id })
  expect(detail(EXECUTOR, id)).toMatchObject({ score: 20, isExeEdit: false })
  step(CREATOR, 'singleEdit', { id, type: 3, content: '{"score":30}' })
  expect(detail(EXECUTOR, id).score).toBe(30)
})

const cells = Object.entries(STATES).flatMap(([state, { status, ...parts }]) =>
  Object.entries(parts).flatMap(([part, names]) =>
    typeof names === 'string' ? [[state as StateName, part as Part, names, status] as const] : [],
  ),
)
test.each(cells)('the first user has a task that is %s as its %s: %s', (state, part, names, status) => {
  const { detail } = company()
  const task = detail('陈志远', `task-${state}-${part}`)
  expect(task.status).toBe(status)
  const offered = [...task.operateBtns!, ...(task.operateAlert?.operateBtns ?? [])].map((one) => one.name)
  const wanted = names.split(' ').filter((name) => name !== 'EditReason_exeClosingTime')
  expect(offered).toEqual(expect.arrayContaining(wanted))
})

test('what is written into a task stays in its own world', () => {
  const [first, second] = [company(), company()]
  const id = 'task-running-executor'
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
  expect(list({}).total).toBeGreaterThan(1050)
  expect(list({ offset: 10 }).rows[0]?.id).not.toBe(list({}).rows[0]?.id)
  expect(list({ status: 23 }).rows.map((row) => row.id)).toEqual(['task-paused-creator', 'task-paused-executor'])
  expect(list({ taskClass: 1, status: 2 }).rows).toHaveLength(3)
  expect(list({ keyword: '登录流程' }).total).toBe(1)
  expect(list({ keyword: '登录流程' }, '苏晴').total).toBe(0)
})
