import { getRandomColor } from '@/common/mapp/format'

export type ChartType = 'line' | 'area' | 'column' | 'mount' | 'ring' | 'pie' | 'arcbar' | 'funnel'

export interface ChartSeries {
  name: string
  /** A value for each category, or the single value of a slice, layer, mountain or gauge (0 to 1). */
  data: number | (number | null)[]
  color?: string
  /** The text in the legend, in place of the name. */
  legendText?: string
}

interface CentreText {
  name: string
  color?: string
  fontSize?: number
}

/** Lengths in px. */
export interface ChartOptions {
  /** The height of the drawing, without the legend. */
  height?: number
  /** The colours of series that have none of their own, in their order. */
  color?: string[]
  /** A tap on an entry hides or shows its series. */
  legend?: 'top' | 'bottom' | false
  /** Writes the values into the drawing. */
  dataLabel?: boolean
  /** How many categories stand side by side; the others are reached by scrolling. */
  itemCount?: number
  /** If not all categories are in sight, starts with the last ones. */
  fromEnd?: boolean
  /** In column charts, puts the columns of a category on top of each other. */
  stack?: boolean
  columnWidth?: number
  /** Leaves out the upright grid lines. */
  disableGrid?: boolean
  /** Where the value axis ends, if not at a round number. `tofix` is the number of decimals of its marks. */
  max?: number
  tofix?: number
  /** The text in the middle of a ring or gauge. */
  title?: CentreText
  subtitle?: CentreText
  ringWidth?: number
  /** A gauge that leaves a quarter open at its foot. */
  open?: boolean
  /**
   * For charts that are read from afar. The chart fills its box, scrolls by itself if not all is in sight, keeps its
   * place when new figures come, and writes 1500 as 1.5k.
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

/** Returns a series' colour. The first one isn't repeated, so that the last slice of a ring differs from the first. */
export const colourOf = (index: number) => (index ? getRandomColor(1 + ((index - 1) % 8)) : '#268bff')

export const figure = (value: number | null | undefined) => String(Number(Number(value ?? 0).toFixed(2)))
const shortFigure = (value: number | null | undefined = 0) =>
  Math.abs(value ?? 0) < 1000 ? String(Math.round((value ?? 0) * 10) / 10) : `${Math.round(value! / 100) / 10}k`
export const figureOf = ({ live }: ChartOptions) => (live ? shortFigure : figure)
