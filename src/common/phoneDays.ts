// The kit's calendars and date wheels know only the phone's days, the app only the company's: they meet by their dates.
import { type DateLike, dateOf } from './date'

export function toPhoneDay(day: DateLike) {
  const [year = 0, month = 0, date] = dateOf(day).toArray()
  return new Date(year, month, date)
}

export const fromPhoneDay = (day: Date) =>
  dateOf({ year: day.getFullYear(), month: day.getMonth(), day: day.getDate() })
