/*
 * Turns a loosely typed row into a chart that can be drawn, or into undefined. readChart settles
 * the type first, as that decides whether pointIn lets a null through as a gap or makes it NaN.
 * One NaN then drops its whole series, and a chart left without series or categories is dropped
 * too.
 */
import type { ChartType } from '@/components/quor/chart/options'
import { isRecord, type Row, textIn } from './loose'

export interface Chart {
  chartType: ChartType
  title: string
  unit: string
  categories: string[]
  series: { name: string; data: (number | null)[] }[]
}
const TYPES: Record<string, ChartType> = { bar: 'column', line: 'line', pie: 'pie', ring: 'ring' }

/** Not a number where the chart can't show it; a gap is one only along an axis. */
function pointIn(value: unknown, mayMiss: boolean) {
  if (value === null) return mayMiss ? null : Number.NaN
  // Number would make 0 of '' and 5 of [5], so both are turned away before it.
  return value === '' || typeof value === 'object' ? Number.NaN : Number(value)
}

export function readChart(chart: Row): Chart | undefined {
  const chartType = TYPES[textIn(chart.chartType).toLowerCase()]
  if (!chartType || !Array.isArray(chart.categories) || !Array.isArray(chart.series)) return
  // Blank categories go before lengths are compared: ['一', '', '二'] counts as two, so a series of
  // three points is left out.
  const categories = chart.categories.map(textIn).filter(Boolean)
  const mayMiss = chartType === 'column' || chartType === 'line'
  const series = chart.series.filter(isRecord).flatMap(({ name, data }) => {
    const points = Array.isArray(data) ? data.map((value: unknown) => pointIn(value, mayMiss)) : []
    const isWhole = points.length === categories.length && points.every((one) => one === null || Number.isFinite(one))
    return isWhole && textIn(name) ? [{ name: textIn(name), data: points }] : []
  })
  if (!categories.length || !series.length) return
  return { chartType, title: textIn(chart.title), unit: textIn(chart.unit), categories, series }
}
