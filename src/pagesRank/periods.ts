import type { Period } from '@/api/rank'
import { dateOf } from '@/common/date'
import { getDateRange } from '@/common/mapp/format'
import type { FilterField } from '@/components/comm/filterFields'

const inDays = (days: number) => dateOf().add(days, 'day').format('YYYY-MM-DD')

/** By their codes. Yesterday and today end on the day after. */
const PERIODS: Record<number, [text: string, range: () => string[]]> = {
  1: ['总排行', () => ['2017-1-1', inDays(0)]],
  2: ['上月排行', () => getDateRange(4)],
  3: ['本月排行', () => getDateRange(3)],
  4: ['本周排行', () => getDateRange(1)],
  5: ['昨日排行', () => [inDays(-1), inDays(0)]],
  6: ['今日排行', () => [inDays(0), inDays(1)]],
}
export const [ALL_TIME, THIS_MONTH, THIS_WEEK] = [1, 3, 4]

/** The first and the last day, counted from today. */
export const rangeOf = (code: number) => PERIODS[code]?.[1]() ?? []
export function periodOf(code: number): Period {
  const [startTime = '', endTime = ''] = rangeOf(code)
  return { startTime, endTime }
}

/** What the user chooses a ranking by. */
export const PERIOD = {
  kind: 'choice',
  title: '周期',
  options: Object.entries(PERIODS).map(([value, [label]]) => ({ label, value: Number(value) })),
} satisfies FilterField
export const DEPARTMENT = {
  kind: 'departments',
  title: '部门',
  placeholder: '选择部门',
  scope: { type: 'selectDep', remembers: true },
} satisfies FilterField
