// What an answer shows beside its text. The models write it, so nothing is taken for granted.
import { type Chart, readChart } from './chart'
import { isRecord, type Row, textIn } from './loose'
import { readTable, type Table } from './table'

export interface Metric {
  label: string
  value: string
  unit: string
  trendText: string
}
export type DisplayBlock = { key: string } & (
  | { type: 'markdown'; content: string }
  | { type: 'metric'; metric: Metric }
  | { type: 'table'; table: Table }
  | { type: 'chart'; chart: Chart }
  | { type: 'unsupportedChart'; title: string; message: string }
)
/**
 * Goes through the union member by member: a plain `Omit` on the whole union would keep only
 * `type`, the one other field they share.
 */
type Shown = DisplayBlock extends infer Block ? (Block extends unknown ? Omit<Block, 'key'> : never) : never

const TRENDS: Record<string, string> = { up: '上升', down: '下降', flat: '持平' }
const UNSUPPORTED = '图表数据格式不受支持，已保留文字分析结果'

function readMetric(metric: Row): Metric | undefined {
  const { value } = metric
  const label = textIn(metric.label)
  // Zero and false are values and pass; null, undefined, objects and arrays make the metric
  // disappear.
  if (!label || value == null || typeof value === 'object') return
  const trend = TRENDS[textIn(metric.trend).toLowerCase()]
  // The model's own `trendText` counts only beside a known trend: "UP" without a text gives 上升, an
  // unknown trend gives nothing.
  return {
    label,
    value: String(value),
    unit: textIn(metric.unit),
    trendText: trend ? textIn(metric.trendText) || trend : '',
  }
}

/**
 * Keyed by the block's type in lower case. Undefined drops the block, but a chart that can't be
 * read still leaves a notice under its title.
 */
const READERS: Record<string, (block: Row) => Shown | undefined> = {
  markdown: ({ content }) => (content ? { type: 'markdown', content: String(content) } : undefined),
  metric({ metric: given }) {
    const metric = isRecord(given) && readMetric(given)
    return metric ? { type: 'metric', metric } : undefined
  },
  table({ table: given }) {
    const table = isRecord(given) && readTable(given)
    return table ? { type: 'table', table } : undefined
  },
  chart({ chart: given }) {
    const chart = isRecord(given) && readChart(given)
    const title = (isRecord(given) && textIn(given.title)) || '图表'
    return chart ? { type: 'chart', chart } : { type: 'unsupportedChart', title, message: UNSUPPORTED }
  },
}

/**
 * Text that isn't JSON becomes undefined, which the caller reads as no blocks.
 */
function sourceIn(source: unknown): unknown {
  if (typeof source !== 'string') return source
  try {
    return JSON.parse(source)
  } catch {
    return
  }
}
export function normalizeVisualizationBlocks(given: unknown): DisplayBlock[] {
  const source = sourceIn(given)
  const blocks = isRecord(source) && Array.isArray(source.blocks) ? source.blocks : []
  // `at` counts the dropped blocks too, so a key tells the place in the source, not among what is
  // shown.
  return blocks.flatMap((block: unknown, at) => {
    const type = isRecord(block) ? textIn(block.type).toLowerCase() : ''
    // Without `hasOwn`, a type such as "constructor" would find a function that every object
    // inherits.
    const shown = isRecord(block) && Object.hasOwn(READERS, type) && READERS[type]!(block)
    return shown ? [{ ...shown, key: `visualization_block_${at}` } as DisplayBlock] : []
  })
}
