import { answerOf, type Envelope, type PageWanted } from '@/service/request'

/** The service sends some lists in `data` instead of `rows`. */
type Answer<Row> = Envelope<unknown, Row> | Envelope<Row[]>
const rowsOf = <Row>({ rows, data }: Answer<Row>): Row[] => (rows?.length || !Array.isArray(data) ? (rows ?? []) : data)
/** Some services go on after a certain row instead of an offset. `last` is the row before the wanted ones. */
export type LoadRows<Row> = (wanted: PageWanted, last?: Row) => Promise<Answer<Row>>

const idOf = (row: unknown) => (row as { id?: string }).id
/**
 * Tells which rows aren't shown yet. Rows that are added meanwhile push others to the next page, which repeats them.
 */
const isNew = (shown: unknown[]) => {
  const known = new Set(shown.map(idOf).filter(Boolean))
  return (row: unknown) => !known.has(idOf(row))
}

/** Returns the rows of `now`. Unchanged ones are taken from `before`, so that only changed rows are drawn again. */
export function keepSame<Row>(before: Row[], now: Row[]) {
  const old = new Map(before.map((row) => [idOf(row), row]))
  return now.map((row) => {
    const same = old.get(idOf(row))
    return same && JSON.stringify(same) === JSON.stringify(row) ? same : row
  })
}

interface Part<Row> {
  /** The rows that have already been loaded before this part. */
  before: Row[]
  offset: number
  count: number
  /** Rows per page. */
  limit: number
  pageByPage?: boolean
  /** Whether the part is still needed. If not, no further request is sent. */
  isWanted: () => boolean
}

/**
 * Loads a part of a list, with several requests if the service sends fewer rows than wanted. If a request fails,
 * returns the reason as a text.
 */
export async function loadPart<Row>(load: LoadRows<Row>, part: Part<Row>) {
  const { before, offset, count, limit, pageByPage, isWanted } = part
  let rows = before
  let at = offset
  let asked = pageByPage ? limit : count
  while (true) {
    const answer = await answerOf(load({ offset: at, limit: asked }, rows.at(-1)))
    if (answer.statusCode !== 100) return answer.msg || '加载失败'
    const found = rowsOf(answer)
    const added = found.filter(isNew(rows))
    rows = [...rows, ...added]
    // The service may send fewer rows than were asked for. The first answer shows how many, and each further request
    // asks for that many, in whole pages.
    if (at === offset) asked = found.length < limit ? limit : Math.min(asked, limit * Math.floor(found.length / limit))
    at += asked
    const { total } = answer
    // If the service sends the total, only that tells whether the list has ended: any page may be short.
    const isWhole = total
      ? rows.length >= total || (!added.length && at >= total)
      : !added.length || found.length < limit
    const ended = isWhole || !found.length || at === Number.POSITIVE_INFINITY
    if (ended || at >= offset + count || !isWanted()) return { rows, total: total ?? rows.length, at, ended }
  }
}
