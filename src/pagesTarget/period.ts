// The period in which a target is to be reached: as much of a year, a quarter, a month and a week as its cycle has.
import type { Period, PeriodNode } from '@/api/target'

/** Its first and last days may come with a time. */
export const dayOf = (moment?: string | null) => moment?.slice(0, 10) ?? ''

export const NONE: Period = [0, 0, 0, 0]
/** How many of the four numbers count, by the cycle's type. Of type 5 none: it has days of its own. */
const DEPTHS: Record<number, number> = { 1: 4, 2: 3, 3: 2, 4: 1 }
export const depthOf = (type = 5) => DEPTHS[type] ?? 0

/** What is left of a period when its target gets another cycle. */
export const cutTo = (type: number | undefined, period: Period) =>
  period.map((number, at) => (at < depthOf(type) ? number : 0)) as Period

export const isWhole = (type: number | undefined, period: Period) =>
  period.slice(0, depthOf(type)).every((number) => number > 0)

export type Column = { value: number; label: string; children?: Column[] }
/** The tree for a picker: no deeper than the cycle goes. */
export const columnsOf = (tree: PeriodNode[], depth: number): Column[] =>
  tree.map(({ value, label, children }) =>
    depth > 1 && children?.length ? { value, label, children: columnsOf(children, depth - 1) } : { value, label },
  )

/** Such as 2025年第2季度6月第2周; empty without a year. */
export function wordsOf(tree: PeriodNode[], [year, ...parts]: Period) {
  if (!year) return ''
  const words = [`${year}年`]
  let nodes = tree.find(({ value }) => value === year)?.children
  for (const part of parts.filter(Boolean)) {
    const node = nodes?.find(({ value }) => value === part)
    words.push(node?.label ?? '')
    nodes = node?.children
  }
  return words.join('')
}
