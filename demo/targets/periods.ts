// When targets are to be reached: a year, or a quarter, month or week of it.
import type { Period, PeriodNode, TargetCycle } from '../../src/api/target'
import { DAY, dayOf } from '../time'
import { kept } from '../world'

const thisYear = () => Number(dayOf(Date.now()).slice(0, 4))
const pad = (number: number) => String(number).padStart(2, '0')

export const cycles = kept('targetCycles', (): TargetCycle[] => {
  const year = thisYear()
  const cycle = (type: number, name: string) => {
    return { id: `cycle-${type}`, name, type, startDate: `${year}-01-01`, endDate: `${year}-12-31` }
  }
  const [startDate, endDate] = [-20, 80].map((days) => dayOf(Date.now() + days * DAY)) as [string, string]
  return [
    cycle(3, '季度目标'),
    cycle(4, '年度目标'),
    cycle(2, '月度目标'),
    cycle(1, '周目标'),
    { ...cycle(5, '新品上市百日冲刺'), startDate, endDate },
  ]
})

const monthOf = ([, quarter, month]: Period) => 3 * (quarter - 1) + month
const lengthOf = (year: number, month: number) => new Date(Date.UTC(year, month, 0)).getUTCDate()

/** The first and the last day. */
export function rangeOf({ type, startDate, endDate }: TargetCycle, period: Period): [string, string] {
  const [year, quarter, , week] = period
  const month = monthOf(period)
  const days = lengthOf(year, month)
  const between = (first: number, last: number, from = 1, to = lengthOf(year, last)): [string, string] => [
    `${year}-${pad(first)}-${pad(from)}`,
    `${year}-${pad(last)}-${pad(to)}`,
  ]
  if (type === 4) return between(1, 12)
  if (type === 3) return between(3 * quarter - 2, 3 * quarter)
  if (type === 2) return between(month, month)
  if (type === 1) return between(month, month, 7 * week - 6, Math.min(7 * week, days))
  return [startDate, endDate]
}

/** How many of the four numbers a cycle of this type takes. */
const DEPTH: Record<number, number> = { 1: 4, 2: 3, 3: 2, 4: 1, 5: 0 }
export const isWhole = (type: number, period: Period) => period.slice(0, DEPTH[type] ?? 0).every((one) => one > 0)
/** Without numbers that the type doesn't have. */
export const cut = (type: number, period: Period) =>
  period.map((one, at) => (at < (DEPTH[type] ?? 0) ? one : 0)) as Period

export function wordsOf({ type, name }: TargetCycle, period: Period) {
  const [year, quarter, , week] = period
  const month = `${year}年${monthOf(period)}月`
  return { 1: `${month}第${week}周`, 2: month, 3: `${year}年第${quarter}季度`, 4: `${year}年` }[type] ?? name
}

/** The period of this type that a day lies in. */
export function periodAt(type: number, time = Date.now()) {
  const [year, month, day] = dayOf(time).split('-').map(Number) as [number, number, number]
  return cut(type, [year, Math.ceil(month / 3), ((month - 1) % 3) + 1, Math.ceil(day / 7)])
}

const nodes = (count: number, nodeOf: (value: number) => PeriodNode) =>
  Array.from({ length: count }, (_, at) => nodeOf(at + 1))
/** All that can be chosen, as deep as the type goes. */
export function periodTree(type: number): PeriodNode[] {
  const depth = DEPTH[type] ?? 0
  // The picker begins with the first one.
  const years = [0, 1, 2, -1, -2, -3].map((by) => thisYear() + by)
  return nodes(depth ? years.length : 0, (at) => {
    const year = years[at - 1]!
    const weeks = (month: number) =>
      nodes(Math.ceil(lengthOf(year, month) / 7), (value) => ({ value, label: `第${value}周` }))
    const months = (quarter: number) =>
      nodes(3, (value) => {
        const month = 3 * quarter - 3 + value
        return { value, label: `${month}月`, children: depth > 3 ? weeks(month) : [] }
      })
    const quarters = nodes(4, (value) => {
      return { value, label: `第${value}季度`, children: depth > 2 ? months(value) : [] }
    })
    return { value: year, label: `${year}年`, children: depth > 1 ? quarters : [] }
  })
}
