// The types of a page of statistics: its requests, and the sections that are filled with their answers.
import type { Course, Spread } from '@/api/statistics'
import type { Step } from '@/common/figures'
import { getRandomColor } from '@/common/mapp/format'
import type { ChartOptions, ChartSeries, ChartType } from '../chart/options'

export interface Count {
  name: string
  value: number | string
  color?: string
}
export interface ChartDrawing {
  type: ChartType
  series: ChartSeries[]
  categories?: (string | number)[]
  options?: ChartOptions
  /** The text below the chart. */
  caption?: string
}
interface Place {
  id: string
  name: string
}
/** One part of a section. A section shows its parts from top to bottom. */
export type Drawing =
  /** Figures over their names, three in a row. */
  | { counts: Count[] }
  | { texts: string[] }
  /** One row for each of several people or the like, with its name in front. */
  | { columns: string[]; rows: (string | number)[][] }
  /** `pick` is called with the index of the tapped slice or category. */
  | { chart: ChartDrawing; pick?: (at: number) => void }
  /** Small charts side by side. */
  | { charts: ChartDrawing[] }
  /** The path to what is shown. A tap on a name leads back there. */
  | { path: Place[]; go: (id: string) => void }
  | { empty: string }

interface SectionOf<Name, Answer> {
  /** The name of the request that fills the section. */
  of: Name
  title: string
  show: (answer: Answer) => Drawing[]
}
export type FigureSection = SectionOf<string, never>
export interface FigureTable<Query> {
  /** The requests, in the order in which they are sent. */
  steps: Record<string, Step<Query>>
  /** The sections, in their order on the page. */
  sections: FigureSection[]
}

type AnswerOf<S> = S extends Step<never, infer Answer> ? Answer : never
export const figureTable = <Steps extends Record<string, Step<never>>>(
  steps: Steps,
  sections: { [Name in keyof Steps]: SectionOf<Name, AnswerOf<Steps[Name]>> }[keyof Steps][],
) => ({ steps, sections }) as unknown as FigureTable<Parameters<Steps[keyof Steps]>[0]>

/** Joins several tables to one, in this order. */
export const joined = <Query>(...tables: FigureTable<Query>[]): FigureTable<Query> => ({
  steps: Object.assign({}, ...tables.map(({ steps }) => steps)),
  sections: tables.flatMap(({ sections }) => sections),
})

export interface Share {
  name: string
  count: number
  color?: string
}
export const counted = (shares: Share[]) => shares.filter(({ count }) => count)

/** Returns a ring with a slice for each share. The legend shows the numbers. */
export const ring = (shares: Share[], unit = '个', options: ChartOptions = {}): ChartDrawing => ({
  type: 'ring',
  series: shares.map(({ name, count, color }, at) => {
    return { name, data: count, color: color ?? getRandomColor(at), legendText: `${name ?? ''}(${count}${unit})` }
  }),
  options,
})
/** Returns a ring of all shares that aren't 0, or the text `empty` if there are none. */
export const ringOrEmpty = (shares: Share[], empty: string, unit?: string): Drawing =>
  counted(shares).length ? { chart: ring(counted(shares), unit) } : { empty }

/** Returns a line chart by day, which starts with the last days in sight. */
export const daily = (categories: string[], series: ChartSeries[], options: ChartOptions = {}): Drawing[] => [
  {
    chart: { type: 'line', categories, series, options: { itemCount: 6, legend: 'bottom', fromEnd: true, ...options } },
  },
]

const FEW = 4
/** Returns the options of a department's charts. `FEW` categories are in sight, the others are reached by scrolling. */
export const wide = (options: ChartOptions = {}): ChartOptions => {
  return { itemCount: FEW, dataLabel: false, disableGrid: true, legend: 'bottom', ...options }
}
/** Returns a chart of stacked columns. A part without a colour in `colours` gets one by its index. */
export const stacked = ({ xData, yData }: Spread, empty: string, colours: string[] = []): Drawing[] =>
  xData.length
    ? [
        {
          chart: {
            type: 'column',
            categories: xData,
            series: yData.map(({ name, value }, at) => ({
              name,
              data: value,
              color: colours[at] ?? getRandomColor(at),
            })),
            options: wide({ stack: true, columnWidth: 30 }),
          },
        },
      ]
    : [{ empty }]

/** Returns a chart with a line for each value by day, which starts with the last days in sight. */
export const courses = ({ dateList, dataList }: Course, empty: string): Drawing[] =>
  dataList.length
    ? [
        {
          chart: {
            type: 'line',
            categories: dateList,
            series: dataList.map((one, at) => ({ name: one.name, data: one.dataList, color: getRandomColor(at) })),
            options: wide({ fromEnd: true }),
          },
        },
      ]
    : [{ empty }]
