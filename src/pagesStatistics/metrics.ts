import type { MetricQuery, Spread, StatisticsQuery } from '@/api/statistics'
import { asking } from '@/common/figures'
import { type Drawing, figureTable, stacked } from '@/components/quor/figures/table'
import type { Envelope } from '@/service/request'

/** Asks for one thing about a department. */
export const metric = (type: string) => (query: StatisticsQuery) => ({ ...query, type })

/** A section of stacked columns for each metric, by its title. */
export const columnsFor = (
  ask: (query: MetricQuery) => Promise<Envelope<Spread>>,
  titles: Record<string, string>,
  draw: (spread: Spread, empty: string) => Drawing[] = stacked,
) =>
  figureTable(
    Object.fromEntries(Object.keys(titles).map((type) => [type, asking(ask, metric(type))])),
    Object.entries(titles).map(([of, title]) => ({
      of,
      title,
      show: (answer: Spread) => draw(answer, `暂无${title}数据`),
    })),
  )
