import { getRandomColor } from '@/common/mapp/format'

export type ChartType = 'line' | 'area' | 'column' | 'mount' | 'ring' | 'pie' | 'arcbar' | 'funnel'

export interface ChartSeries {
  name: string
  /** A value for each category, or the one value of a slice, layer, mountain or gauge (from 0 to 1). */
  data: number | (number | null)[]
  color?: string
  /** What the legend says in place of the name. */
  legendText?: string
}

interface CentreText {
  name: string
  color?: string
  fontSize?: number
}

/** Lengths in px. */
export interface ChartOptions {
  /** Of the drawing; the legend takes its own place. */
  height?: number
  /** For the series in order, where they have none of their own. */
  color?: string[]
  /** A tap on an entry hides or shows its series. */
  legend?: 'top' | 'bottom' | false
  /** Writes the values into the drawing. */
  dataLabel?: boolean
  /** How many categories stand side by side; the others are reached by scrolling. */
  itemCount?: number
  /** Where not all are in sight, begins with the last ones. */
  fromEnd?: boolean
  /** Columns: the series of a category on top of each other. */
  stack?: boolean
  columnWidth?: number
  /** Leaves out the upright grid lines. */
  disableGrid?: boolean
  /** The value axis: where it ends, if not at a round figure, and the decimals of its marks. */
  max?: number
  tofix?: number
  /** In the middle of a ring or gauge. */
  title?: CentreText
  subtitle?: CentreText
  ringWidth?: number
  /** A gauge that leaves a quarter open at its foot. */
  open?: boolean
  /**
   * For those who look on from afar: it fills its box, moves on by itself where not all is in sight, keeps its place when
   * new figures come, and writes 1500 as 1.5k.
   */
  live?: boolean
}

export type ShownSeries = ChartSeries & { index: number; color: string; values: (number | null)[] }

export const DEFAULTS: Record<ChartType, ChartOptions> = {
  line: { dataLabel: true },
  area: { dataLabel: true },
  column: { dataLabel: true, columnWidth: 20 },
  mount: { dataLabel: true, legend: 'bottom' },
  ring: { dataLabel: true, legend: 'bottom', ringWidth: 20 },
  pie: { dataLabel: true, legend: 'bottom' },
  arcbar: { ringWidth: 6 },
  funnel: { color: ['#268bff'] },
}

/** The first colour never comes again, so that the last slice of a ring differs from the first. */
export const colourOf = (index: number) => (index ? getRandomColor(1 + ((index - 1) % 8)) : '#268bff')

export const figure = (value: number | null | undefined) => String(Number(Number(value ?? 0).toFixed(2)))
const shortFigure = (value: number | null | undefined = 0) =>
  Math.abs(value ?? 0) < 1000 ? String(Math.round((value ?? 0) * 10) / 10) : `${Math.round(value! / 100) / 10}k`
export const figureOf = ({ live }: ChartOptions) => (live ? shortFigure : figure)
