// What a page of figures consists of: its requests, and the sections that each answer fills.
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
  /** What stands under it. */
  caption?: string
}
interface Place {
  id: string
  name: string
}
/** What can stand in a section, from top to bottom. */
export type Drawing =
  /** Figures over their names, three in a row. */
  | { counts: Count[] }
  | { texts: string[] }
  /** One row for each of several people or the like, with its name in front. */
  | { columns: string[]; rows: (string | number)[][] }
  /** `pick` learns which slice or category was tapped. */
  | { chart: ChartDrawing; pick?: (at: number) => void }
  /** Small charts side by side. */
  | { charts: ChartDrawing[] }
  /** Where the user is, and the way back. */
  | { path: Place[]; go: (id: string) => void }
  | { empty: string }

interface SectionOf<Name, Answer> {
  /** The request that fills it. */
  of: Name
  title: string
  show: (answer: Answer) => Drawing[]
}
export type FigureSection = SectionOf<string, never>
export interface FigureTable<Query> {
  /** In the order in which they are asked. */
  steps: Record<string, Step<Query>>
  /** In the order of the page. */
  sections: FigureSection[]
}

type AnswerOf<S> = S extends Step<never, infer Answer> ? Answer : never
export const figureTable = <Steps extends Record<string, Step<never>>>(
  steps: Steps,
  sections: { [Name in keyof Steps]: SectionOf<Name, AnswerOf<Steps[Name]>> }[keyof Steps][],
) => ({ steps, sections }) as unknown as FigureTable<Parameters<Steps[keyof Steps]>[0]>

/** One table of several, in this order. */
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

/** A ring with a slice for each share; the legend tells the figures. */
export const ring = (shares: Share[], unit = '个', options: ChartOptions = {}): ChartDrawing => ({
  type: 'ring',
  series: shares.map(({ name, count, color }, at) => {
    return { name, data: count, color: color ?? getRandomColor(at), legendText: `${name ?? ''}(${count}${unit})` }
  }),
  options,
})
/** A ring of those that were counted, or what stands there when none was. */
export const ringOrEmpty = (shares: Share[], empty: string, unit?: string): Drawing =>
  counted(shares).length ? { chart: ring(counted(shares), unit) } : { empty }

/** Lines by day, under names of their own. They open at the last days. */
export const daily = (categories: string[], series: ChartSeries[], options: ChartOptions = {}): Drawing[] => [
  {
    chart: { type: 'line', categories, series, options: { itemCount: 6, legend: 'bottom', fromEnd: true, ...options } },
  },
]

const FEW = 4
/** The look of a department's charts: so many categories in sight, the others by scrolling. */
export const wide = (options: ChartOptions = {}): ChartOptions => {
  return { itemCount: FEW, dataLabel: false, disableGrid: true, legend: 'bottom', ...options }
}
/** Columns made of parts, in these colours or by their places. */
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

/** A line for each of several values, by day. It opens at the last days. */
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
