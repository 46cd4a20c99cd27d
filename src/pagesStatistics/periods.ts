import { dateOf, type Unit } from '@/common/date'

/** The service knows nothing from before. */
const FIRST_DAY = '2017/04/01'
const PERIODS: [name: string, unit?: Unit, back?: number][] = [
  ['全部'],
  ['上周', 'week', 1],
  ['本周', 'week'],
  ['上月', 'month', 1],
  ['本月', 'month'],
  ['本季', 'quarter'],
  ['本年', 'year'],
]
export const THIS_MONTH = 4

const dayText = (date = dateOf()) => date.format('YYYY/MM/DD')
export const lastDayOf = (unit: Unit, date = dateOf()) => dayText(date.clone().endOf(unit))

/** The periods as they are today. Those that are under way end today. */
export const periodsOfToday = () =>
  PERIODS.map(([name, unit, back = 0]) => {
    if (!unit) return { name, start: FIRST_DAY, end: dayText() }
    const date = dateOf().subtract(back, unit)
    return { name, start: dayText(date.clone().startOf(unit)), end: back ? lastDayOf(unit, date) : dayText() }
  })
