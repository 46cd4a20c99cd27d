// The indicators of a review, as its template groups them.
import type { Assessment, ScoreRow, Template } from '@/api/performance'
import { figureOf } from './numbers'

export interface Dimension {
  id: string
  name: string
  score: number
  rows: ScoreRow[]
}
const OTHERS = { id: 'ungrouped', name: '指标明细', score: 0 }

/** What the template says of an indicator holds over the review's own row, where it says anything. */
function merged(row: ScoreRow, given: Template['dimensions'][0]['indicators'][0], place: number): ScoreRow {
  return {
    ...row,
    indicatorName: given.indicatorName || row.indicatorName,
    standard: given.standard || row.standard,
    remark: given.remark || row.remark,
    weight: given.weight ?? row.weight,
    sort: given.sort || place,
  }
}

/** In the template's order; what it doesn't know comes last. An indicator in two dimensions stands in the later one. */
export function dimensionsOf({ scores }: Assessment, template?: Template): Dimension[] {
  const places = new Map<string, { dimension: number; row: ScoreRow }>()
  const rows = new Map(scores.map((row) => [String(row.indicatorId), row]))
  const dimensions = template?.dimensions ?? []
  dimensions.forEach(({ indicators }, dimension) => {
    indicators.forEach((given, at) => {
      const id = String(given.indicatorId)
      const row = rows.get(id)
      if (row) places.set(id, { dimension, row: merged(row, given, at + 1) })
    })
  })
  const bySort = (one: ScoreRow, other: ScoreRow) => (figureOf(one.sort) ?? 0) - (figureOf(other.sort) ?? 0)
  const groups = dimensions.map(({ id, name, score }, at): Dimension => {
    const own = [...places.values()].filter(({ dimension }) => dimension === at).map(({ row }) => row)
    return { id: id || `dim_${at + 1}`, name: name || '考核维度', score: figureOf(score) ?? 0, rows: own.sort(bySort) }
  })
  const left = scores.filter(({ indicatorId }) => !places.has(String(indicatorId)))
  return [...groups, { ...OTHERS, rows: left.sort(bySort) }].filter((one) => one.rows.length)
}
