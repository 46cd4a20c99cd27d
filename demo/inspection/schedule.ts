// When a plan issues its inspections, as the app sends it and is told of it.
import type { PlanSchedule } from '../../src/api/equipmentInspection'
import { stop } from '../answer'
import { nextRun } from '../recurrence'
import { dayNames } from '../recurring/rule'
import type { Plan, Schedule } from './record'

/**
 * Reads what a form sends about a plan's days, times and minutes, and turns a stored plan back
 * into the numbers and wording that the app shows. The read functions stop with a message at a bad
 * value, so what they return is in range. Lead and duration are kept as plain minutes; `split`
 * takes them apart only on the way out. The Chinese wording is put together here as well, from the
 * same schedule.
 */
const LONGEST = 366 * 1440

/** Dates of the year arrive as [3,15]. */
const readDay = (day: unknown) => String(day).replace(/^\[(\d+),\s*(\d+)\]$/, '$1_$2')
const isDay: Record<number, (day: string) => boolean> = {
  2: (day) => Number(day) >= 1 && Number(day) <= 7,
  3: (day) => Number(day) >= 1 && Number(day) <= 31,
  4: (day) => /^([1-9]|1[0-2])_([1-9]|[12]\d|3[01])$/.test(day),
}
/**
 * A daily cycle drops whatever days were sent. For the others each day becomes text first:
 * '[3,15]' turns into '3_15', while 5 just becomes '5'.
 */
export function readDays(given: { cycleType?: unknown }, days: unknown[] = []): Pick<Schedule, 'cycleType' | 'days'> {
  const cycleType = Number(given.cycleType)
  if (![1, 2, 3, 4].includes(cycleType)) stop('请选择巡检周期')
  if (cycleType === 1) return { cycleType, days: [] }
  const read = days.map(readDay)
  // An empty list needs its own check, since `every` is true of it.
  if (!read.length || !read.every(isDay[cycleType]!)) stop('请选择巡检日期')
  return { cycleType, days: read }
}
export function readTimes(times: unknown[][] = []): Schedule['times'] {
  if (!times.length) stop('请选择巡检时间点')
  return times.map(([hour, minute]) => {
    const time: [number, number] = [Number(hour), Number(minute)]
    // Put as a negated range so that NaN, which fails every comparison, is refused too.
    if (!(time[0] >= 0 && time[0] < 24 && time[1] >= 0 && time[1] < 60)) stop('巡检时间点不正确')
    return time
  })
}
export function readMinutes(minutes: unknown, what: string) {
  const read = Number(minutes)
  // Both ends count: 0 is allowed, and so is 366 * 1440 = 527040.
  if (!(Number.isInteger(read) && read >= 0 && read <= LONGEST)) stop(`${what}须在0到366天之间`)
  return read
}

/**
 * 1530 minutes give [1, 1, 30], which `spanOf` words as 1天1小时30分钟. Parts that are 0 are left out
 * there, so 0 minutes give an empty text.
 */
const split = (minutes: number) =>
  [Math.floor(minutes / 1440), Math.floor((minutes % 1440) / 60), minutes % 60] as const
const two = (value: number) => String(value).padStart(2, '0')
const spanOf = (minutes: number) =>
  ['天', '小时', '分钟'].flatMap((unit, at) => (split(minutes)[at] ? `${split(minutes)[at]}${unit}` : [])).join('')

const CYCLES = ['每天', '每周', '每月', '每年']
const cycleOf = ({ cycleType, days }: Schedule) => {
  const names = dayNames({ cycleType, cycle: days.join('|') }).join('、')
  return cycleType === 2 ? `每${names}` : [CYCLES[cycleType - 1], names].filter(Boolean).join(' ')
}
const timesOf = ({ times }: Schedule) => times.map((time) => time.map(two).join(':')).join('、')
export const wordingOf = ({ schedule }: Plan) => `${cycleOf(schedule)} ${timesOf(schedule)}`

export function scheduleOf({ schedule, lead, duration }: Plan): PlanSchedule {
  const [day, hour, minute] = split(lead)
  const [durationDay, durationHour, durationMinute] = split(duration)
  return {
    cycleType: schedule.cycleType,
    cycleDay: schedule.days.map((one) => {
      // '3_15' goes back as [3, 15]. A plain '15' has no second part and goes back as the number
      // 15.
      const [month = 0, date] = one.split('_').map(Number)
      return date ? [month, date] : month
    }),
    cycleTime: schedule.times,
    day,
    hour,
    minute,
    durationDay,
    durationHour,
    durationMinute,
    cycleTypeStr: cycleOf(schedule),
    cycleTimeStr: timesOf(schedule),
    sendTimeStr: lead ? `提前${spanOf(lead)}` : '到时间发出',
    durationStr: spanOf(duration),
  }
}

export const nextAfter = ({ schedule }: Pick<Plan, 'schedule'>, time: number) => nextRun(schedule, time)
