// The tasks of people on duty: when each is to begin and to end, and how it stands.
import { idOf } from '../company'
import { dayNumber, HOUR, startOf } from '../time'
import { records, type World } from '../world'
import { OBJECTS } from './objects'

export interface Item {
  id: string
  name: string
  /** At least so many photos prove it. */
  photos: number
  isDone: boolean
}
export interface Task {
  id: string
  title: string
  type: string
  shift: string
  objectId: string
  executorId: string
  leaderId: string
  needScan: boolean
  items: Item[]
  remark: string
  /** What it brings; half as much again when it is done in time. */
  score: number
  /** The day that has brought it. */
  day: number
  startBy: number
  deadline: number
  startedAt: number
  /** Another one may go on with it. */
  startedById: string
  completedAt: number
  /** The executor has been told that it should have begun, and has read it. */
  isTold: boolean
  isAcknowledged: boolean
}

/** An item with photos ends with their number. */
const TYPES: Record<string, string> = {
  巡查: '门窗和锁具完好；照明正常；现场照片 2',
  值守: '交接记录已签字；通讯设备正常；监控画面清晰 1',
  保养: '设备已断电挂牌；滤网已清洁 1；恢复运行正常',
}

type Sample = [
  title: string,
  type: string,
  object: number,
  executor: string,
  /** From now, in hours. */
  startBy: number,
  deadline: number,
  more?: { needScan?: true; startedBefore?: number; doneBefore?: number },
]
const SAMPLES: Sample[] = [
  ['配电房夜间值守', '值守', 1, '陈志远', -2, 5, { startedBefore: 3 }],
  ['配电房开班巡查', '巡查', 1, '陈志远', 1, 2, { needScan: true }],
  ['车库出入口巡查', '巡查', 2, '陈志远', 2, 4],
  ['车库道闸保养', '保养', 2, '陈志远', -3, 6, { startedBefore: 1 }],
  ['机房空调滤网保养', '保养', 3, '陈志远', -1, 7],
  ['东门岗交接', '值守', 5, '陈志远', -5, -1, { startedBefore: 6, doneBefore: 2 }],
  ['东门岗晚间值守', '值守', 5, '姜大卫', -4, -1, { startedBefore: 5 }],
  ['燃气间安全巡查', '巡查', 6, '范思哲', 2, 5, { needScan: true }],
  ['电梯厅巡查', '巡查', 7, '姜大卫', -1, 3, { startedBefore: 2 }],
  ['机房早间巡查', '巡查', 3, '范思哲', -6, -2, { startedBefore: 7, doneBefore: 3 }],
]

function itemsOf(type: string, task: string): Item[] {
  return TYPES[type]!.split('；').map((text, at) => {
    const [name = '', photos = 0] = text.split(' ')
    return { id: `${task}-item-${at + 1}`, name, photos: Number(photos), isDone: false }
  })
}

/** Who answers for the duty. */
export const LEADER = '汪洋'

/** `from`: what its hours are counted from. */
function taskOf([title, type, object, executor, startBy, deadline, more = {}]: Sample, id: string, from: number): Task {
  return {
    id,
    title,
    type,
    shift: '白班',
    objectId: OBJECTS[object - 1]!.id,
    executorId: idOf(executor),
    leaderId: idOf(LEADER),
    needScan: !!more.needScan,
    items: itemsOf(type, id),
    remark: '',
    score: 2,
    day: dayNumber(Date.now()),
    startBy: from + startBy * HOUR,
    deadline: from + deadline * HOUR,
    startedAt: 0,
    startedById: '',
    completedAt: 0,
    isTold: from + startBy * HOUR < Date.now(),
    isAcknowledged: false,
  }
}

export const tasks = records('assuranceTasks', () => {
  const now = Date.now()
  return SAMPLES.map((sample, at) => {
    const { startedBefore, doneBefore } = sample[6] ?? {}
    const task = taskOf(sample, `assurance-${at + 1}`, now)
    if (startedBefore) Object.assign(task, { startedAt: now - startedBefore * HOUR, startedById: task.executorId })
    if (!doneBefore) return task
    const items = task.items.map((item) => ({ ...item, isDone: true }))
    return { ...task, items, remark: '现场一切正常', completedAt: now - doneBefore * HOUR }
  })
})

/** Each day brings the same tasks anew, around noon. */
export function planToday(world: World) {
  const today = dayNumber(Date.now())
  if (!world.hasSamples || tasks(world).some(({ day }) => day === today)) return
  const noon = startOf(today) + 12 * HOUR
  tasks(world).unshift(...SAMPLES.map((one, at) => taskOf(one, `assurance-${today}-${at + 1}`, noon)))
}

export const isOpen = ({ completedAt }: Task) => !completedAt
export function statusOf({ startedAt, completedAt, startBy, deadline }: Task, now = Date.now()) {
  if (completedAt) return 4
  if (deadline < now) return 7
  if (startedAt) return 2
  return startBy < now ? 5 : 1
}
/** Those of today, and what still runs from the day before. */
export const isDue = ({ day, deadline, completedAt }: Task) =>
  day === dayNumber(Date.now()) ||
  (completedAt ? dayNumber(completedAt) === dayNumber(Date.now()) : deadline > Date.now())

/** It began too late, or should have begun, and the executor hasn't said yet that he knows. */
export const isNoticed = (task: Task) =>
  isOpen(task) && !task.isAcknowledged && (task.startedAt || Date.now()) > task.startBy

/** What is due next comes first, and last what is done. */
export const byDeadline = (one: Task, other: Task) =>
  Number(!isOpen(one)) - Number(!isOpen(other)) || one.deadline - other.deadline
