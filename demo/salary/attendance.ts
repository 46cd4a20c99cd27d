// How long people were at work in a month, for their pay.

import { isWorkday, STANDARD } from '../holidays/hours'
import { leaves } from '../holidays/leaves'
import { attendanceOf as calendarOf } from '../holidays/month'
import { cents } from '../numbers'
import { dayNumber } from '../time'
import type { World } from '../world'

/**
 * Formulas read these fields by name, as in `attendance.actualDays`, and so does an item's
 * `attendanceField`, so renaming one breaks the schemes that mention it.
 */
export interface Attendance {
  shouldDays: number
  actualDays: number
  leaveHours: number
  extraHours: number
}

function workingDays(year: number, month: number) {
  // `month` counts from 1 and `Date.UTC` from 0, so this is the first of the month itself, and the
  // next line's is the first of the month after; December rolls over into January.
  const first = dayNumber(Date.UTC(year, month - 1))
  const length = dayNumber(Date.UTC(year, month)) - first
  return Array.from({ length }, (_, at) => first + at).filter(isWorkday).length
}

/** Time off in exchange for overtime counts as work. */
export function attendanceOf(world: World, userId: string, year: number, month: number): Attendance {
  const name = `${year}-${String(month).padStart(2, '0')}`
  const shouldDays = workingDays(year, month)
  // The padded month name makes comparing strings the same as comparing time: leave from
  // 2024-02-28 to 2024-03-02 touches both 2024-02 and 2024-03.
  const hasApplied = leaves(world).some(
    (one) => one.userId === userId && one.startDate.slice(0, 7) <= name && one.endDate.slice(0, 7) >= name,
  )
  const { offDay, extraDay } = hasApplied ? calendarOf(world, userId, name) : { offDay: 0, extraDay: 0 }
  return {
    shouldDays,
    actualDays: cents(Math.max(0, shouldDays - offDay)),
    leaveHours: cents(offDay * STANDARD),
    extraHours: cents(extraDay * STANDARD),
  }
}
