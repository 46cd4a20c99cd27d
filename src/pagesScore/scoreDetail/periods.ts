import { dateOf, type Unit } from '@/common/date'
import { getCurrentWeek } from '@/common/mapp/format'

const today = () => dateOf().format()
const since = (unit: Unit) => () => [dateOf().startOf(unit).format(), today()]

/** The first and the last day of each; none for all time. */
export const PERIODS: { name: string; value: string; days: () => string[] }[] = [
  { name: '本周', value: 'week', days: getCurrentWeek },
  { name: '本月', value: 'month', days: since('month') },
  { name: '本季', value: 'quarter', days: since('quarter') },
  { name: '本年', value: 'year', days: since('year') },
  { name: '全部', value: 'all', days: () => [] },
]
