import { answerOf, type Envelope, type PageWanted } from '@/service/request'

/** Some lists of the service answer in `data` in place of `rows`. */
type Answer<Row> = Envelope<unknown, Row> | Envelope<Row[]>
const rowsOf = <Row>({ rows, data }: Answer<Row>): Row[] => (rows?.length || !Array.isArray(data) ? (rows ?? []) : data)
/** Some services count from the row that stands last before those wanted, if there is any. */
export type LoadRows<Row> = (wanted: PageWanted, last?: Row) => Promise<Answer<Row>>

const idOf = (row: unknown) => (row as { id?: string }).id
/** Something that was added meanwhile moves the last rows of a page to the next one, which brings them again. */
const isNew = (shown: unknown[]) => {
  const known = new Set(shown.map(idOf).filter(Boolean))
  return (row: unknown) => !known.has(idOf(row))
}

/** Rows that read as before stay the same, so that only what has changed is drawn again. */
export function keepSame<Row>(before: Row[], now: Row[]) {
  const old = new Map(before.map((row) => [idOf(row), row]))
  return now.map((row) => {
    const same = old.get(idOf(row))
    return same && JSON.stringify(same) === JSON.stringify(row) ? same : row
  })
}

interface Part<Row> {
  /** What stands before it already. */
  before: Row[]
  offset: number
  count: number
  /** Rows a page. */
  limit: number
  pageByPage?: boolean
  /** Whether somebody still waits for it. */
  isWanted: () => boolean
}

/** Asks for a part of a list, in as many requests as the service needs for it. Without an answer it gives the reason. */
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
    // A service may give less than was asked for at once: the rest comes in parts of that size, all counted alike.
    if (at === offset) asked = found.length < limit ? limit : Math.min(asked, limit * Math.floor(found.length / limit))
    at += asked
    const { total } = answer
    // Only the total tells the last page: others may be short, too.
    const isWhole = total
      ? rows.length >= total || (!added.length && at >= total)
      : !added.length || found.length < limit
    const ended = isWhole || !found.length || at === Number.POSITIVE_INFINITY
    if (ended || at >= offset + count || !isWanted()) return { rows, total: total ?? rows.length, at, ended }
  }
}

/** A record of which the service tells only within a list: as it stands there by now, on whatever page. */
export async function findRow<Row extends { id: string }>(load: LoadRows<Row>, id: string, limit = 100) {
  let found: Row | undefined
  let latest: Answer<Row> | undefined
  async function look(wanted: PageWanted, last?: Row) {
    latest = await answerOf<Answer<Row>>(load(wanted, last))
    if (latest.statusCode === 100) found = rowsOf(latest).find((row) => row.id === id)
    return latest
  }
  const part = {
    before: [],
    offset: 0,
    count: Number.POSITIVE_INFINITY,
    limit,
    pageByPage: true,
    isWanted: () => !found,
  }
  await loadPart(look, part)
  return { ...latest, rows: [], data: found } as unknown as Envelope<Row | undefined>
}
