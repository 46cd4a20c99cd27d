// One record as several have it: as the service gave it, as the user has changed and sent it, and as it stands by now,
// when colleagues may have changed it as well.
import { isSameText, textOf } from './sameText'

type Fields = Record<string, unknown>

/** What is known of a record, beside what the user has made of it. */
export interface Known<T = unknown> {
  /** As the service gave it last. */
  read: T
  /** The same as the user has it, where the service has stored his words in its own way. By default as it was read. */
  safe?: T
  /** What he has sent since. It may be stored by now, in the words of the service. */
  sent?: T[]
  /** The last of it is stored, and hasn't been read since. */
  isStored?: boolean
}

/** Both have changed the same. Undefined stands for what one of them has removed. */
export interface Clash {
  /** The way there: names of fields, and rows of lists. */
  path: unknown[]
  typed: unknown
  now: unknown
}
type Side = 'typed' | 'now'

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const MARKED = /<[a-z/]/i
/** A format that somebody has given to a text is a change. */
const readsSame = (one: unknown, other: unknown) =>
  [one, other].some((value) => MARKED.test(String(value))) ? one === other : isSameText(one, other)
const lettersIn = (value: unknown) =>
  String(value).match(/\p{L}/u) ? textOf(value).replace(/[^\p{L}\p{N}]/gu, '') : ''
/** What was sent, and what the service has made of it: it may store an emoji as "?", or leave out a format. */
export const soundsSame = (one: unknown, other: unknown) =>
  isSameText(one, other) || (!!lettersIn(one) && lettersIn(one) === lettersIn(other))

/** One side may leave out what the other has, such as the id of a row that is new. */
export function isSame(one: unknown, other: unknown, isSameLeaf = readsSame): boolean {
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((row, at) => isSame(row, other[at], isSameLeaf))
  if (isRecord(one) && isRecord(other))
    return Object.keys(one).every((key) => {
      const values = [one[key], other[key]]
      if (key === 'key' || (key === 'id' && !values.every(Boolean))) return true
      return values.includes(undefined) || isSame(values[0], values[1], isSameLeaf)
    })
  if ([one, other].some((value) => typeof value === 'object' && value !== null)) return false
  return isSameLeaf(one, other)
}

/** What tells a row of a list apart; plain values do so by themselves. `key` is that of a row without an id as yet. */
const idOf = (row: unknown) => (isRecord(row) ? row.id || row.key : row)
/** Nothing where rows can't be told apart. Only the user's own may be new, and without an id. */
function byId(list: unknown[], mayBeNew: boolean) {
  let added = 0
  const rows = new Map<unknown, unknown>(
    list.map((row) => [idOf(row) || (mayBeNew ? `new ${added++}` : undefined), row]),
  )
  return rows.size === list.length && !rows.has(undefined) ? rows : undefined
}
type Rows = Map<unknown, unknown>
/** The company's own questions in a form: the user answers them, and only the company adds and removes any. */
const isGiven = (path: unknown[]) => path.at(-1) === 'itemList'
/** Beside a person's name, and only where somebody has just chosen him. */
const isPicture = (path: unknown[]) => ['img', 'headImg'].includes(String(path.at(-1)))
/** A field for one person or one department holds a list too, which never gets a second row. */
const isChoice = (row: unknown) =>
  !isRecord(row) || (!!row.id && Object.keys(row).every((key) => ['id', 'name', 'img', 'headImg'].includes(key)))
const isOneChoice = (lists: unknown[][]) => lists.every((list) => list.length < 2 && list.every(isChoice))

/** Each id of both lists, in the order of `first`; the others stand before what they stood before. */
function placed(first: unknown[], second: unknown[]) {
  const order = [...first]
  for (const [at, id] of [...second.entries()].reverse())
    if (!order.includes(id)) {
      const next = order.indexOf(second[at + 1])
      order.splice(next < 0 ? order.length : next, 0, id)
    }
  return order
}

/** One thing as each side has it. */
interface Sides<T = unknown> {
  read: T
  safe: T
  sent: T[]
  typed: T
  now: T
}
const each = <T, Part>(sides: Sides<T>, part: (side: T) => Part): Sides<Part> => ({
  read: part(sides.read),
  safe: part(sides.safe),
  sent: sides.sent.map(part),
  typed: part(sides.typed),
  now: part(sides.now),
})
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/**
 * The user's own is what he has changed or sent, and it stays as he has it. All else is as it stands now. Where a
 * colleague has changed the same, that is told, and `winner` says whose is taken. Rows are told apart by their ids.
 */
export function merge<T>(known: Known<T>, typed: T, now: T, winner: Side = 'typed'): { merged: T; clashes: Clash[] } {
  const { read, safe = read, sent = [], isStored } = known
  const clashes: Clash[] = []

  /** What can only be taken as a whole. */
  function choose(path: unknown[], { read, safe, sent, typed, now }: Sides) {
    if (isSame(read, now) || sent.some((one) => isSame(one, now, soundsSame))) return typed
    if (isSame(typed, safe) && (!sent.length || isSame(sent.at(-1), safe))) return now
    if (isSame(typed, now)) return typed
    if (!isPicture(path)) clashes.push({ path, typed, now })
    return winner === 'typed' ? typed : now
  }

  /** A new row has got an id from the service: it is known by its content, or by its place among those just accepted. */
  function withOwnIds(now: Rows, { read, sent, typed }: Sides<Rows | undefined>): Rows {
    const isNew = (id: unknown) => !now.has(id) && !read?.has(id)
    const own = new Map(sent.flatMap((rows) => [...(rows ?? [])].filter(([id]) => isNew(id))))
    const strangers = [...now].filter(
      ([id]) => !read?.has(id) && !typed?.has(id) && !sent.some((rows) => rows?.has(id)),
    )
    const names = new Map<unknown, unknown>()
    const ways = [(one: unknown, row: unknown) => isSame(one, row, soundsSame), () => isStored]
    for (const isFound of ways)
      for (const [id, row] of strangers) {
        const mine = names.has(id) ? undefined : [...own].find(([, one]) => isFound(one, row))
        if (!mine) continue
        names.set(id, mine[0])
        own.delete(mine[0])
      }
    return new Map([...now].map(([id, row]) => [names.get(id) ?? id, row]))
  }

  function mergeLists(path: unknown[], sides: Sides<unknown[]>) {
    const isTheirs = (list: unknown[]) => list === sides.read || list === sides.now
    const rows = each(sides, (list) => byId(list, !isTheirs(list)))
    const { read, typed } = rows
    if (!read || !typed || !rows.now) {
      const { length } = sides.typed
      const isAligned = sides.read.length === length && sides.now.length === length
      return isAligned
        ? sides.typed.map((row, at) =>
            mergeValue(
              [...path, row],
              each(sides, (list) => list[at]),
              true,
            ),
          )
        : choose(path, sides)
    }
    const now = withOwnIds(rows.now, rows)
    const all = { ...rows, now }
    const ids = each(all, (one) => [...(one ?? []).keys()])
    if (isOneChoice([sides.read, sides.typed, sides.now]) && !isSame(ids.typed, ids.now)) return choose(path, sides)

    const isEverywhere = (id: unknown) => typed.has(id) && now.has(id) && (read.has(id) || !!rows.safe?.has(id))
    const orders = each(ids, (list) => list.filter(isEverywhere).join())
    let isOwnOrder = orders.typed !== orders.safe
    if (isOwnOrder && ![orders.read, orders.typed, ...orders.sent].includes(orders.now))
      isOwnOrder = choose(path, sides) === sides.typed
    const [first, second] = isOwnOrder ? [ids.typed, ids.now] : [ids.now, ids.typed]
    const order = isGiven(path) ? ids.now : placed(first, second)
    return order.flatMap((id) => {
      const row = typed.get(id) ?? now.get(id)
      const merged = mergeValue(
        [...path, row],
        each(all, (one) => one?.get(id)),
        true,
      )
      return merged === undefined ? [] : [merged]
    })
  }

  function mergeValue(path: unknown[], sides: Sides, isRow = false): unknown {
    const { typed, now } = sides
    if (Array.isArray(typed) && Array.isArray(now)) return mergeLists(path, each(sides, listOf))
    // A record that was chosen is taken as a whole.
    if (!isRecord(typed) || !isRecord(now) || !(isRow || typed.id === now.id)) return choose(path, sides)
    const merged = Object.keys({ ...now, ...typed }).map((key) => {
      const own = each(sides, (side) => (isRecord(side) ? side[key] : undefined))
      if (key === 'id') return [key, own.now || own.typed]
      if (key === 'key') return [key, own.typed ?? own.now]
      const isTheirs = own.typed === undefined && own.safe === undefined
      return [key, isTheirs ? own.now : mergeValue([...path, key], own)]
    })
    return Object.fromEntries(merged)
  }

  return { merged: mergeValue([], { read, safe, sent, typed, now }) as T, clashes }
}
