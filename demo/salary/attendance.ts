// How long people were at work in a month, for their pay.
import { leaves } from '../areas/holiday'
import { attendanceOf as calendarOf } from '../areas/holidayCalendar'
import { isWorkday, STANDARD } from '../areas/holidayTime'
import { DAY, dayNumber, momentOf } from '../time'
import type { World } from '../world'

export interface Attendance {
  shouldDays: number
  actualDays: number
  leaveHours: number
  extraHours: number
}
const round = (value: number) => Math.round(value * 100) / 100

/** Holidays are slow to tell, and the same for everybody. */
const known = new Map<string, number>()
function workingDays(year: number, month: number, name: string) {
  const first = dayNumber(momentOf(`${name}-01 00:00`))
  const length = new Date(Date.UTC(year, month, 1) - DAY).getUTCDate()
  const days = known.get(name) ?? Array.from({ length }, (_, at) => first + at).filter(isWorkday).length
  known.set(name, days)
  return days
}

/** Time off in exchange for overtime counts as work. */
export function attendanceOf(world: World, userId: string, year: number, month: number): Attendance {
  const name = `${year}-${String(month).padStart(2, '0')}`
  const shouldDays = workingDays(year, month, name)
  const hasApplied = leaves(world).some(
    (one) => one.userId === userId && one.startDate.slice(0, 7) <= name && one.endDate.slice(0, 7) >= name,
  )
  const { offDay, extraDay } = hasApplied ? calendarOf(world, userId, name) : { offDay: 0, extraDay: 0 }
  return {
    shouldDays,
    actualDays: round(Math.max(0, shouldDays - offDay)),
    leaveHours: round(offDay * STANDARD),
    extraHours: round(extraDay * STANDARD),
  }
}
