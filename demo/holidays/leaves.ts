// Overtime, leave and time off: the applications, and who may do what with them.
import type { LeaveType } from '../../src/api/holiday'
import { type Call, find, stop } from '../answer'
import { note } from '../changes'
import { idOf, type Person } from '../company'
import { superiorOf } from '../people'
import { dayNumber, dayOf, HOUR, momentOf, startOf, textOf } from '../time'
import { records, type World } from '../world'
import { hoursBetween, isWorkday } from './hours'

export interface Leave {
  id: string
  userId: string
  /**
   * Decides who is offered the approver's steps in `buttonsFor`.
   */
  auditorId: string
  type: LeaveType
  /** 0 waits, 1 passed, 2 rated, -1 rejected, -2 withdrawn. */
  status: -2 | -1 | 0 | 1 | 2
  /** YYYY-MM-DD HH:mm */
  startDate: string
  endDate: string
  /** As applied for, or as the approver has set it. */
  hours: number
  reason: string
  /**
   * When it was applied for.
   */
  time: number
  /** 0 until then. */
  decidedAt: number
  /** Why it was rejected, or rated so. */
  answer?: string
  /** Hours of time off that the rating of an overtime has brought. */
  granted?: number
  trusteeId?: string
}
export const TYPES = { 1: '加班', 2: '请假', 3: '调休' }

/** The working day so many before or after today. */
function workday(from: number) {
  let day = dayNumber(Date.now())
  // Counts working days only: from a Friday, 1 leads to Monday if that is no holiday. With 0 the
  // loop doesn't run and today is returned, even on a day off.
  for (let left = Math.abs(from); left; ) {
    day += Math.sign(from)
    if (isWorkday(day)) left--
  }
  return dayOf(startOf(day))
}
type Sample = [
  name: string,
  type: LeaveType,
  status: Leave['status'],
  from: [day: number, clock: string],
  to: [day: number, clock: string],
  reason: string,
  more?: Partial<Leave>,
]
/**
 * The place in this list makes the id, so the third row is `holiday-3`; add new rows at the end.
 * Days count as in `workday`, and the last part overrides what `sampleOf` works out.
 */
const SAMPLES: Sample[] = [
  ['陈志远', 3, 1, [3, '09:00'], [4, '18:00'], '陪家人外出两天'],
  ['周启明', 2, 0, [1, '09:00'], [2, '18:00'], '家中有事，需回老家一趟', { trusteeId: idOf('林晓雯') }],
  ['王建国', 1, 1, [-2, '18:00'], [-2, '22:00'], '版本上线，值守到发布完成'],
  ['林晓雯', 1, 0, [-1, '18:00'], [-1, '21:00'], '准备董事会材料'],
  ['陈志远', 2, -1, [-9, '13:00'], [-9, '18:00'], '个人事务', { answer: '当天有重要客户来访，请改期' }],
  ['陈志远', 1, 2, [-12, '18:00'], [-11, '23:00'], '季度经营分析会', { answer: '准备充分，结论清楚', granted: 12 }],
  ['陈志远', 2, 0, [8, '09:00'], [8, '12:00'], '年度体检'],
  ['陈志远', 1, 2, [-16, '18:00'], [-16, '22:00'], '接待来访团队', { answer: '按时完成', granted: 16 }],
  ['李思涵', 1, 2, [-7, '18:00'], [-6, '22:00'], '重构登录流程', { answer: '质量不错', granted: 10 }],
  ['李思涵', 2, 1, [-4, '09:00'], [-4, '18:00'], '参加孩子的家长会'],
  ['谢雨欣', 3, 0, [5, '09:00'], [5, '18:00'], '上月加班调休'],
  ['谢雨欣', 1, 2, [-18, '18:00'], [-18, '22:00'], '配合客户验收', { answer: '验收一次通过', granted: 8 }],
]
const sampleOf = (world: World, [name, type, status, from, to, reason, more]: Sample, at: number): Leave => {
  const startDate = `${workday(from[0])} ${from[1]}`
  const endDate = `${workday(to[0])} ${to[1]}`
  // A leave may start in the future, but its application and decision must lie in the past, so
  // both are counted back from the start or from now, whichever is earlier. The third row (`at` is
  // 2) is applied for 32 hours before that and decided 5 hours before.
  const begun = Math.min(momentOf(startDate), Date.now())
  return {
    id: `holiday-${at + 1}`,
    userId: idOf(name),
    auditorId: superiorOf(world, idOf(name)),
    type,
    status,
    startDate,
    endDate,
    hours: hoursBetween(momentOf(startDate), momentOf(endDate), type),
    reason,
    time: begun - (30 + at) * HOUR,
    decidedAt: status ? begun - (3 + at) * HOUR : 0,
    ...more,
  }
}
const DECISIONS = { 1: '通过', 2: '评定', [-1]: '驳回' }
/**
 * Writes the history that a sample would have had: the application, then the decision if there was
 * one. Somebody who isn't among the people of this world leaves no note.
 */
function noteSample(world: World, { id, userId, auditorId, type, status, time, decidedAt }: Leave) {
  const say = (byId: string, at: number, action: string, done = action) => {
    const me = world.people.find((one) => one.id === byId)
    if (me) note({ world, me }, id, { action, title: `${done}了${TYPES[type]}申请`, time: at })
  }
  say(userId, time, '申请', '提交')
  // Waiting and withdrawn samples have no entry in `DECISIONS` and so no second note. A rated one
  // gets only the note of its rating. The cast merely satisfies the index type.
  if (status in DECISIONS) say(auditorId, decidedAt, DECISIONS[status as 1])
}
/**
 * The notes are written while the samples are made, so that the records and their history come
 * into being together.
 */
export const leaves = records('leaves', (world) => {
  const all = SAMPLES.map((sample, at) => sampleOf(world, sample, at))
  for (const one of all) noteSample(world, one)
  return all
})

/** Hours of time off that somebody may still take. */
export const hoursLeft = (world: World, userId: string) =>
  leaves(world)
    .filter((one) => one.userId === userId)
    .reduce((sum, { type, status, hours, granted = 0 }) => sum + granted - (type === 3 && status >= 0 ? hours : 0), 0)

const button = (name: string, title: string, color = '#58c4bd') => ({ name, title, color })
/**
 * Compares text, which works because YYYY-MM-DD HH:mm has a fixed width and runs from the largest
 * unit to the smallest.
 */
const isOver = ({ endDate }: Leave) => endDate <= textOf(Date.now())
const hasBegun = ({ startDate }: Leave) => startDate <= textOf(Date.now())
/**
 * These conditions are also the permissions, as `leaveFor` goes by them. Waiting applications can
 * be decided or changed; a passed one can be withdrawn until it starts, and a passed overtime
 * rated once it is over. Rejected, withdrawn and rated ones offer nothing.
 */
export function buttonsFor(leave: Leave, { id }: Person) {
  const { userId, auditorId, status, type } = leave
  return [
    ...(auditorId === id && !status ? [button('overrule', '驳回', '#fc6f6f'), button('pass', '通过')] : []),
    ...(auditorId === id && status === 1 && type === 1 && isOver(leave) ? [button('judge', '评定')] : []),
    ...(userId === id && !status ? [button('edit', '修改'), button('cancel', '撤销', '#ff0000')] : []),
    ...(userId === id && status === 1 && !hasBegun(leave) ? [button('cancelApply', '撤销申请', '#ff0000')] : []),
  ]
}
/** The application, for a step that this person is offered, or the call ends. */
export function leaveFor({ world, me }: Call, id: unknown, steps: string[]) {
  const leave = find(leaves(world), id)
  // Worked out again at the time of the call, so a button still on an old page no longer helps:
  // after a rating the status is 2 and 'judge' is gone.
  const isOffered = buttonsFor(leave, me).some(({ name }) => steps.includes(name))
  return isOffered ? leave : stop('该申请已处理，或您没有此操作的权限')
}
