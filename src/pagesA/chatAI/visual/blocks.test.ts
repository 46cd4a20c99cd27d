/*
 * Sends hand-made blocks through `normalizeVisualizationBlocks`, so the metric, table and chart
 * readers are checked only by way of that one entry. `table` and `chart` wrap their arguments in a
 * single block and hand back the first result, undefined where the block was dropped. Where
 * `toMatchObject` is used, fields that aren't named can change without failing a test.
 */
import { expect, test } from 'vitest'
import { normalizeVisualizationBlocks } from './blocks'

const read = (...blocks: unknown[]) => normalizeVisualizationBlocks({ blocks })
const table = (labels: string[], rows: unknown[], more: object = {}) => {
  // Keys come from the position, so a row gives its second column as `k1`.
  const columns = labels.map((label, at) => ({ key: `k${at}`, label }))
  return read({ type: 'Table', table: { columns, rows, ...more } })[0]
}
const chart = (chartType: string, data: unknown, categories: unknown[] = ['一', '二', '']) =>
  read({ type: 'chart', chart: { chartType, categories, series: [{ name: '点', data }] } })[0]

test.each([
  ['', []],
  ['[{}]', []],
  ['{', []],
  [null, []],
  [{ blocks: 3 }, []],
])('%j shows nothing', (source, blocks) => {
  expect(normalizeVisualizationBlocks(source)).toEqual(blocks)
})

// The metric without a label is dropped, yet the last one keeps key 2, its place in the source.
// Its value 0 counts as a figure.
test('figures keep their place among blocks that can’t be shown', () => {
  const metric = { label: '贡献', value: 0, trend: 'UP' }
  const shown = read({ type: 'x' }, { type: 'metric', metric: { label: '', value: 1 } }, { type: 'metric', metric })
  expect(shown).toEqual([
    {
      key: 'visualization_block_2',
      type: 'metric',
      metric: { label: '贡献', value: '0', unit: '', trendText: '上升' },
    },
  ])
})

// The bare 5 is no record, so three rows give a total of 2.
test('rows that are records become cards', () => {
  const shown = table(['名称', '状态', '数量'], [{ k0: '核对合同', k1: '执行中', id: '7' }, { k2: 0 }, 5])
  expect(shown).toMatchObject({
    table: {
      cardMode: true,
      total: 2,
      cards: [
        { title: '核对合同', tag: '执行中', raw: { id: '7' }, fields: [{ label: '数量', value: '' }] },
        { title: '未命名记录', tag: '', fields: [{ value: '0' }] },
      ],
    },
  })
  expect(table(['名称', '状态'], [], { displayMode: 'data-table', total: 40 })).toMatchObject({
    table: { cardMode: false, total: 40, cards: [] },
  })
  expect(table([], [{}])).toBeUndefined()
})

// Two values fit although the third category is blank; one value doesn't.
test.each([
  ['bar', [1, null], { type: 'chart', chart: { chartType: 'column', series: [{ data: [1, null] }] } }],
  ['pie', [1, null], { type: 'unsupportedChart', title: '图表' }],
  ['line', ['2', 3], { type: 'chart', chart: { series: [{ data: [2, 3] }] } }],
  ['line', [1], { type: 'unsupportedChart' }],
  ['line', [1, ''], { type: 'unsupportedChart' }],
  ['radar', [1, 2], { type: 'unsupportedChart' }],
])('a %s of %j', (type, data, expected) => {
  expect(chart(type, data)).toMatchObject(expected)
})
