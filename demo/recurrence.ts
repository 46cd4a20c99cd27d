// When something that recurs is due next. A day is a number, as in `time`.
import { DAY, dayNumber, dayOf, HOUR, momentOf, startOf, weekday } from './time'

export interface Recurrence {
  /** 1 daily, 2 weekly, 3 monthly, 4 yearly */
  cycleType: number
  /** Weekdays from 1, days of the month, or such as 3_15 for 15 March. A daily one has none. */
  days?: string[]
  /** The times of such a day: hour and minute. */
  times: [hour: number, minute: number][]
  /** Every so many days, weeks, months or years, counted from those of the first day. */
  interval?: number
  /** The first and the last day, YYYY-MM-DD. */
  startDate?: string
  endDate?: string
  skipSaturdays?: boolean
  skipSundays?: boolean
  skipHolidays?: boolean
}

const partsOf = (day: number) =>
  dayOf(startOf(day)).split('-').map(Number) as [year: number, month: number, date: number]
/** The 31st is the last day of a shorter month, and 29 February that of any February. */
const isDate = (date: number, wanted: string, year: number, month: number) =>
  date === Math.min(Number(wanted), new Date(Date.UTC(year, month, 0)).getUTCDate())

/** How each cycle counts, and which days it takes. */
const CYCLES: Record<number, { count: (day: number) => number; takes: (day: number, wanted: string) => boolean }> = {
  1: { count: (day) => day, takes: () => true },
  2: {
    count: (day) => Math.floor((day + 3) / 7), // from Monday
    takes: (day, wanted) => weekday(day) + 1 === Number(wanted),
  },
  3: {
    count(day) {
      const [year, month] = partsOf(day)
      return 12 * year + month
    },
    takes(day, wanted) {
      const [year, month, date] = partsOf(day)
      return isDate(date, wanted, year, month)
    },
  },
  4: {
    count: (day) => partsOf(day)[0],
    takes(day, wanted) {
      const [year, month, date] = partsOf(day)
      const [wantedMonth, wantedDate = ''] = wanted.split('_')
      return month === Number(wantedMonth) && isDate(date, wantedDate, year, month)
    },
  },
}

const lunar = new Intl.DateTimeFormat('en-u-ca-chinese', { month: 'numeric', day: 'numeric', timeZone: 'UTC' })
const lunarDates = new Map<number, string>() // a year of them takes a tenth of a second
function lunarDate(day: number) {
  const known = lunarDates.get(day) ?? lunar.format(day * DAY)
  lunarDates.set(day, known)
  return known
}
const HOLIDAYS = ['1-1', '5-1', '5-2', '10-1', '10-2', '10-3']
const LUNAR_HOLIDAYS = ['1/1', '1/2', '1/3', '5/5', '8/15']
/** The statutory ones. Which days are worked in exchange is another matter. */
export function isHoliday(day: number) {
  const [year, month, date] = partsOf(day)
  const qingming = Math.floor((year % 100) * 0.2422 + 4.81) - Math.floor((year % 100) / 4)
  return (
    [...HOLIDAYS, `4-${qingming}`].includes(`${month}-${date}`) ||
    LUNAR_HOLIDAYS.includes(lunarDate(day)) ||
    lunarDate(day + 1) === '1/1'
  )
}

const isSkipped = (day: number, { skipSaturdays, skipSundays, skipHolidays }: Recurrence) =>
  (skipSaturdays && weekday(day) === 5) || (skipSundays && weekday(day) === 6) || (skipHolidays && isHoliday(day))

/** What hasn't found a day by then never will. */
const HORIZON = 100 * 366

/** The first moment after the given one; none where the rule has ended, or skips all of its days. */
export function nextRun(rule: Recurrence, after: number): number | undefined {
  const { cycleType, days = [], times, interval = 1, startDate, endDate } = rule
  const cycle = CYCLES[cycleType] ?? CYCLES[1]!
  const today = dayNumber(after)
  const first = startDate ? dayNumber(momentOf(`${startDate} 00:00`)) : today
  const last = endDate ? dayNumber(momentOf(`${endDate} 00:00`)) : Math.max(first, today) + HORIZON
  const start = cycle.count(first)
  const wanted = cycleType === 1 ? [''] : days
  const inDay = times.map(([hour, minute]) => (hour + minute / 60) * HOUR).sort((one, other) => one - other)
  for (let day = Math.max(first, today); day <= last; day++) {
    const time = inDay.find((one) => startOf(day) + one > after)
    if (time === undefined || (cycle.count(day) - start) % interval) continue
    if (wanted.some((one) => cycle.takes(day, one)) && !isSkipped(day, rule)) return startOf(day) + time
  }
}
