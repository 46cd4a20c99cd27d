/*
 * Turns the choice of a period or a month into what the service is asked, and its answer into
 * chart data. The number and the month always go together, so both ways of choosing build the pair
 * here.
 */
import type { TrendPoint } from '@/api/contribution'
import { dateOf } from '@/common/date'

/** As the service numbers them. */
export const PERIODS = ['全部', '本周', '本月', '本季', '本年'].map((name, value) => ({ name, value }))
export const THIS_MONTH = 2
/** A month of the user's own choice. */
const OWN = -1
const NO_MONTH = '选择月份'

interface TrendAsked {
  val: number
  month: string
}
export const monthNow = () => dateOf().format('YYYY-MM')
export const ofPeriod = (val: number): TrendAsked => ({ val, month: val === THIS_MONTH ? monthNow() : NO_MONTH })
/**
 * Choosing the current month equals choosing 本月: in May 2026, '2026-05' gives 2 and '2026-04'
 * gives -1.
 */
export const ofMonth = (month: string): TrendAsked => ({ val: month === monthNow() ? THIS_MONTH : OWN, month })

const MONTH = 31
/** Days within a month need no year. */
export function chartOf(points: TrendPoint[]) {
  // Decided by the number of points, not by their dates.
  const format = points.length > MONTH ? 'YY/MM/DD' : 'MM/DD'
  return {
    categories: points.map(({ time }) => (time ? dateOf(time).format(format) : '')),
    series: [{ name: '', color: '#1890ff', data: points.map(({ sumScore }) => Number((sumScore ?? 0).toFixed(2))) }],
  }
}
