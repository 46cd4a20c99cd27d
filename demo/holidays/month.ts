// What a month consists of for somebody: days of work, overtime, leave and time off.
import type { WorkMonth } from '../../src/api/holiday'
import { cents } from '../numbers'
import { dayNumber, momentOf, startOf } from '../time'
import type { World } from '../world'
import { hoursBetween, isWorkday, STANDARD } from './hours'
import { type Leave, leaves, TYPES } from './leaves'

export const granted = (world: World, userId: string) =>
  leaves(world).filter((one) => one.userId === userId && one.status > 0)
const inDays = (hours: number) => cents(hours / STANDARD)

/** The part of an application that lies between two moments. The approver may have changed its length. */
function hoursWithin({ startDate, endDate, type, hours }: Leave, from: number, to: number) {
  const [start, end] = [momentOf(startDate), momentOf(endDate)]
  if (start >= to || end <= from) return 0
  const whole = hoursBetween(start, end, type)
  return whole ? (hours * hoursBetween(Math.max(start, from), Math.min(end, to), type)) / whole : hours
}

/** `month` is YYYY-MM. All figures are days; those of work end today. */
export function attendanceOf(world: World, userId: string, month: string): Required<WorkMonth> {
  const [year = 0, number = 0] = month.split('-').map(Number)
  const first = (at: number) =>
    momentOf(`${year + Math.floor(at / 12)}-${String((at % 12) + 1).padStart(2, '0')}-01 00:00`)
  const [from, to] = [first(number - 1), first(number)]
  const tomorrow = startOf(dayNumber(Date.now()) + 1)
  const own = granted(world, userId)
  const sum = (type: number, until = to) =>
    own.filter((one) => one.type === type).reduce((total, one) => total + hoursWithin(one, from, until), 0)
  let days = 0
  const last = Math.min(to, tomorrow)
  for (let day = dayNumber(from); startOf(day) < last; day++) if (isWorkday(day)) days++
  return {
    workDay: Math.max(0, inDays(days * STANDARD - sum(2, last) - sum(3, last))),
    extraDay: inDays(sum(1)),
    offDay: inDays(sum(2)),
    changeDay: inDays(sum(3)),
    eventList: own
      .filter((one) => hoursWithin(one, from, to) > 0)
      .map(({ id, type, startDate: start, endDate: end }) => ({ id, title: TYPES[type], start, end })),
  }
}
