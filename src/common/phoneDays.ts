// Converts days for the kit's calendars and date wheels, which use the phone's time zone; the app uses the company's.
// The calendar date stays the same.
import { type DateLike, dateOf } from './date'

export function toPhoneDay(day: DateLike) {
  const [year = 0, month = 0, date] = dateOf(day).toArray()
  return new Date(year, month, date)
}

export const fromPhoneDay = (day: Date) =>
  dateOf({ year: day.getFullYear(), month: day.getMonth(), day: day.getDate() })
