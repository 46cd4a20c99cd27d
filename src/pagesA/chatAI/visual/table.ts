/*
 * Turns a loosely typed answer into a table and, where its columns look like those of records,
 * into cards as well. Columns are settled first, as cells are built in their order and a card
 * finds its title and tag by the same index. Rows, raw rows and cards share one order too, so an
 * index leads from a card back to its row.
 */
import { isRecord, type Row, textIn, wordsIn } from './loose'

interface Cell {
  key: string
  label: string
  value: string
}
export interface RecordCard {
  key: string
  title: string
  tag: string
  /** The row as it came: it names the record. */
  raw: Row
  fields: Cell[]
}
export interface Table {
  columns: { key: string; label: string }[]
  rows: { key: string; cells: Cell[] }[]
  /** Each row is a record of the company's. */
  cardMode: boolean
  cards: RecordCard[]
  page: number
  /**
   * Not below the number of rows: 12 rows with a total of 5 give 12.
   */
  total: number
}

const TITLES =
  /任务|项目|目标|便签|汇报|网盘|文件|贡献|评分|名称|标题|title|name|task|project|target|note|report|file|folder|score/i
const ATTRIBUTES =
  /状态|优先|截止|负责人|创建|发送|进度|来源|时间|类型|贡献点|评分|status|priority|deadline|owner|create|progress|source|type|point|score/i
const TAGS = /状态|优先|进度|status|priority|progress/i

export function readTable({ columns: given, rows: found, displayMode, page, total }: Row): Table | undefined {
  if (!Array.isArray(given) || !Array.isArray(found)) return
  const columns = given
    .filter(isRecord)
    .map(({ key, label }) => ({ key: textIn(key), label: textIn(label) }))
    .filter(({ key, label }) => key && label)
  if (!columns.length) return
  // Looser than isRecord: a row that is an array passes, and is read by column keys such as '0'
  // and '1'.
  const raws = found.filter((row): row is Row => typeof row === 'object' && row !== null)
  const rows = raws.map((row, at) => ({
    key: `row_${at}`,
    cells: columns.map((column) => ({ ...column, value: wordsIn(row[column.key]) })),
  }))

  const mode = textIn(displayMode).toLowerCase()
  const says = (words: RegExp) => (column: (typeof columns)[0]) => words.test(`${column.key} ${column.label}`)
  // The first column can't prove both by itself, though a word like score is in both patterns.
  const areRecords = columns.some(says(TITLES)) && columns.slice(1).some(says(ATTRIBUTES))
  const cardMode = mode === 'business-list' || (mode !== 'data-table' && columns.length > 1 && areRecords)
  const title = columns.find(says(TITLES)) ?? columns[0]!
  // A title such as 任务进度 fits the tags too, but isn't shown twice.
  const tag = columns.find((column) => column !== title && says(TAGS)(column))
  const cards = rows.map(({ cells }, at) => {
    const valueIn = (column?: (typeof columns)[0]) => (column ? (cells[columns.indexOf(column)]?.value ?? '') : '')
    return {
      key: `card_${at}`,
      title: valueIn(title) || '未命名记录',
      tag: valueIn(tag),
      raw: raws[at]!,
      fields: cells.filter((_, index) => columns[index] !== title && columns[index] !== tag),
    }
  })
  return {
    columns,
    rows,
    cardMode,
    cards: cardMode ? cards : [],
    page: Number(page) || 1,
    total: Math.max(rows.length, Number(total) || 0),
  }
}
