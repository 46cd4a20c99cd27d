// The working hours of the company, and how much of them lies between two moments.
import type { LeaveType } from '../../src/api/holiday'
import { isHoliday } from '../recurrence'
import { DAY, dayNumber, HOUR, startOf, weekday } from '../time'

/** Hours of a working day. */
export const STANDARD = 8
const SHIFTS = [
  [9, 12],
  [13, 18],
]
const LONGEST = 366 * DAY

export const isWorkday = (day: number) => weekday(day) < 5 && !isHoliday(day)

const round = (hours: number) => Math.round(hours * 10) / 10
/** The same length as the app knows it. */
export const lengthOf = (hours: number) => {
  const duration = round(hours)
  const day = Math.floor(duration / STANDARD)
  return { duration, day, hour: round(duration - day * STANDARD) }
}
export const hoursOf = ({ day, hour }: { day: number | string; hour: number | string }) =>
  Number(day) * STANDARD + Number(hour)

/** Overtime is what lies beyond the working hours, at most a working day of it each day; anything else what lies within. */
export function hoursBetween(from: number, to: number, type: LeaveType) {
  let hours = 0
  for (let day = dayNumber(from); startOf(day) < to; day++) {
    const within = (start: number, end: number) =>
      Math.max(0, Math.min(to, startOf(day) + end * HOUR) - Math.max(from, startOf(day) + start * HOUR)) / HOUR
    const working = isWorkday(day) ? SHIFTS.reduce((sum, [start = 0, end = 0]) => sum + within(start, end), 0) : 0
    hours += type === 1 ? Math.min(STANDARD, within(0, 24) - working) : working
  }
  return round(hours)
}

/** What is wrong with these dates. */
export function faultOf(from: number, to: number) {
  if (Number.isNaN(from) || Number.isNaN(to)) return '请选择开始时间和结束时间'
  if (to < from) return '结束时间不能早于开始时间'
  return to - from > LONGEST ? '一次最多申请一年' : ''
}
