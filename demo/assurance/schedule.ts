// Who is on duty when. Months are planned until the end of the next one.
import type { DutySlot } from '../../src/api/assuranceTask'
import { idOf } from '../company'
import { notify } from '../messages'
import { atWork, hasLeft, nameOf } from '../people'
import { DAY, dayNumber, dayOf, momentOf, startOf } from '../time'
import { kept, type World } from '../world'
import { OBJECTS } from './objects'

interface Duty {
  id: string
  userId: string
  isCurrent: boolean
}
export interface Slot {
  id: string
  day: string
  shift: string
  /** An index of `PLANS`. */
  plan: number
  duties: Duty[]
}
interface Plan {
  name: string
  object: number
  shifts: string[]
  /** In turn, so many at a time. */
  staff: string[]
  together: number
  /** Every so many days. */
  interval: number
}
const PLANS: Plan[] = [
  {
    name: '东门岗值班',
    object: 5,
    shifts: ['早班 08:00-16:00', '晚班 16:00-24:00'],
    staff: ['陈志远', '姜大卫', '范思哲', '田野'],
    together: 1,
    interval: 1,
  },
  {
    name: '机房夜间值守',
    object: 3,
    shifts: ['夜班 20:00-08:00'],
    staff: ['陈志远', '汪洋', '孙立军'],
    together: 2,
    interval: 3,
  },
]

const months = kept('dutyMonths', () => new Map<string, Slot[]>())
const firstOf = (month: string) => momentOf(`${month}-01 00:00`)
export const monthAfter = (month: string) => dayOf(firstOf(month) + 32 * DAY).slice(0, 7)

/** Those next in turn, but nobody who is elsewhere at that time. */
function plan(month: string) {
  const all: Slot[] = []
  for (let number = dayNumber(firstOf(month)); number < dayNumber(firstOf(monthAfter(month))); number++)
    for (const plan of PLANS.filter(({ interval }) => number % interval === 0))
      for (const [at, shift] of plan.shifts.entries()) {
        const day = dayOf(startOf(number))
        const place = PLANS.indexOf(plan)
        const slot: Slot = { id: `duty-${day}-${place}-${at}`, day, shift, plan: place, duties: [] }
        const first = (number / plan.interval + at) % plan.staff.length
        const inTurn = [...plan.staff.slice(first), ...plan.staff.slice(0, first)].map(idOf)
        const busy = busyAt(slot, all)
        const free = inTurn.filter((id) => !busy.includes(id)).slice(0, plan.together)
        slot.duties = free.map((userId, one) => ({ id: `${slot.id}-${one}`, userId, isCurrent: true }))
        all.push(slot)
      }
  return all
}

export function slotsOf(world: World, month: string) {
  const present = dayOf(Date.now()).slice(0, 7)
  const isPlanned =
    /^\d{4}-\d{2}$/.test(month) && month <= monthAfter(present) && month >= `${Number(present.slice(0, 4)) - 1}`
  if (!world.hasSamples || !isPlanned) return []
  const all = months(world)
  if (!all.has(month)) {
    all.set(month, plan(month))
    relieve(world)
  }
  return all.get(month)!
}
export const slotWith = (world: World, id = '') => slotsOf(world, id.slice(5, 12)).find((one) => one.id === id)

/** When it begins and ends; a night shift on the next day. */
function hoursOf({ day, shift }: Slot) {
  const [from = 0, to = 0] = (shift.match(/\d\d:\d\d/g) ?? []).map((time) => momentOf(`${day} ${time}`))
  return [from, to > from ? to : to + DAY] as const
}
const isToCome = (slot: Slot) => hoursOf(slot)[1] > Date.now()
export const onDuty = ({ duties }: Slot) => duties.filter(({ isCurrent }) => isCurrent)
export const isOnDuty = (slot: Slot, userId: string) => onDuty(slot).some((one) => one.userId === userId)
/** Who is on duty may hand a shift over, until it has ended. */
export const maySwap = (slot: Slot, userId: string) => isToCome(slot) && isOnDuty(slot, userId)

export const planOf = ({ plan }: Slot) => PLANS[plan]!
/** As messages speak of it, and where it is found. */
export const shiftOf = (slot: Slot) => `「${planOf(slot).name}」${slot.day} ${slot.shift}`
export const PLACE = '“保障任务 → 值班表”'
const staffOf = (world: World, slot: Slot) =>
  atWork(world).filter(({ id }) => planOf(slot).staff.some((name) => idOf(name) === id))
/** Who can take a shift over. */
export const standIns = (world: World, slot: Slot) => staffOf(world, slot).filter(({ id }) => !isOnDuty(slot, id))

/** Who is on duty anywhere at the time of this shift. */
function busyAt(slot: Slot, all: Slot[]) {
  const [from, to] = hoursOf(slot)
  const meets = (one: Slot) => hoursOf(one)[0] < to && hoursOf(one)[1] > from
  return all.filter(meets).flatMap((one) => onDuty(one).map(({ userId }) => userId))
}
/** Where else this person is on duty that day. */
export const conflictOf = (world: World, slot: Slot, userId: string) =>
  slotsOf(world, slot.day.slice(0, 7)).find((one) => one !== slot && one.day === slot.day && isOnDuty(one, userId))

export function handOver(slot: Slot, duty: Duty, userId: string) {
  duty.isCurrent = false
  slot.duties.push({ id: `${slot.id}-${slot.duties.length}`, userId, isCurrent: true })
}

/** Who can take a shift over without being elsewhere at that time: whoever shares it, else somebody of another plan. */
function freeFor(world: World, slot: Slot, all: Slot[]) {
  const busy = busyAt(slot, all)
  const staff = PLANS.flatMap((plan) => plan.staff.map(idOf))
  const others = atWork(world).filter(({ id }) => staff.includes(id))
  return [...standIns(world, slot), ...others].find(({ id }) => !busy.includes(id))
}
/** Shifts to come don't wait for people who have left. */
export function relieve(world: World) {
  const all = [...months(world).values()].flat().filter(isToCome)
  const taken: { from: string; to: string; slot: Slot }[] = []
  for (const slot of all)
    for (const duty of onDuty(slot).filter(({ userId }) => hasLeft(world, userId))) {
      const next = freeFor(world, slot, all)
      if (!next) continue
      handOver(slot, duty, next.id)
      taken.push({ from: duty.userId, to: next.id, slot })
    }
  // One message of all that somebody takes over from the same colleague.
  for (const { from, to, slot } of new Map(taken.map((one) => [one.from + one.to, one])).values()) {
    const own = taken.filter((one) => one.from === from && one.to === to)
    const text = `离职，以下班次由您接替：${own.map((one) => shiftOf(one.slot)).join('；')}`
    notify(world, [to], { about: 'dutyShift', id: slot.id, text, from: nameOf(world, from), place: PLACE })
  }
}

function stateOf(slot: Slot) {
  const [from, to] = hoursOf(slot)
  if (to <= Date.now()) return '已结束'
  if (from <= Date.now()) return '值班中'
  return slot.day === dayOf(Date.now()) ? '今天' : '待值班'
}

export function slotView(slot: Slot, { world, me }: { world: World; me: { id: string } }): DutySlot {
  return {
    id: slot.id,
    dutyDate: slot.day,
    shiftTime: slot.shift,
    planName: planOf(slot).name,
    objectName: OBJECTS[planOf(slot).object - 1]?.name,
    statusText: stateOf(slot),
    assignments: slot.duties.map(({ id, userId, isCurrent }) => {
      return { id, userName: world.people.find((one) => one.id === userId)?.name, assignmentRole: 1, isCurrent }
    }),
    btnList: maySwap(slot, me.id) ? [{ name: 'swap', title: '换班' }] : [],
  }
}
