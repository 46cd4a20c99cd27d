// Merges the user's changes to a record with those of his colleagues. Each value comes in several versions: as it was
// read, as the user has sent it, as it stands on his screen, and as the service has it now.
import { idKey } from '@/service/ids'
import { isSameText, textOf } from './sameText'

type Fields = Record<string, unknown>

/** Earlier versions of a record. */
export interface Known<T = unknown> {
  /** As it was last loaded. */
  read: T
  /** The same in the user's own words, if the service has stored them differently. Defaults to `read`. */
  safe?: T
  /** All versions that the user has sent since. The service may have stored any of them. */
  sent?: T[]
  /** The service has accepted the last of `sent`, and the record hasn't been loaded since. */
  isStored?: boolean
}

/** The user and a colleague have changed the same value. Undefined: one of them has removed it. */
export interface Clash {
  /** Leads to the value: names of fields, and rows of lists. */
  path: unknown[]
  typed: unknown
  now: unknown
}
type Side = 'typed' | 'now'

export const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const MARKED = /<[a-z/]/i
/** Two texts of which one is formatted must be equal, as a new format is a change. */
const readsSame = (one: unknown, other: unknown) =>
  [one, other].some((value) => MARKED.test(String(value))) ? one === other : isSameText(one, other)
const lettersIn = (value: unknown) =>
  String(value).match(/\p{L}/u) ? textOf(value).replace(/[^\p{L}\p{N}]/gu, '') : ''
/** Compares a sent text with the stored one: the service may turn an emoji into "?", or drop formats. */
export const soundsSame = (one: unknown, other: unknown) =>
  isSameText(one, other) || (!!lettersIn(one) && lettersIn(one) === lettersIn(other))

/** Where a stored file lies, without the host. The service may say all else of it in other words. */
const fileAt = (value: unknown) =>
  isRecord(value) && 'fileName' in value ? String(value.url ?? '').replace(/^https?:\/\/[^/]+/, '') : ''

/** A missing `id` or `key` is no difference. Neither is any other missing field, unless `isWhole`. */
export function isSame(one: unknown, other: unknown, isSameLeaf = readsSame, isWhole = false): boolean {
  if (fileAt(one) && fileAt(other)) return fileAt(one) === fileAt(other)
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((row, at) => isSame(row, other[at], isSameLeaf, isWhole))
  if (isRecord(one) && isRecord(other))
    return Object.keys(one).every((key) => {
      const values = [one[key], other[key]]
      if (key === 'key') return true
      if (key === 'id') return !values.every(Boolean) || idKey(values[0]) === idKey(values[1])
      return (!isWhole && values.includes(undefined)) || isSame(values[0], values[1], isSameLeaf, isWhole)
    })
  if ([one, other].some((value) => typeof value === 'object' && value !== null)) return false
  return isSameLeaf(one, other)
}

/**
 * Identifies a row. New rows may have a `key` until the service gives them an `id`; plain values identify themselves.
 */
const idOf = (row: unknown) => (isRecord(row) ? idKey(row.id || row.key) : row)
/** The rows by id, or undefined if ids are missing or repeated. `mayBeNew`: rows without an id are new ones. */
function byId(list: unknown[], mayBeNew: boolean) {
  let added = 0
  const rows = new Map<unknown, unknown>(
    list.map((row) => [idOf(row) || (mayBeNew ? `new ${added++}` : undefined), row]),
  )
  return rows.size === list.length && !rows.has(undefined) ? rows : undefined
}
type Rows = Map<unknown, unknown>
/** The company's own fields: the user fills them in, but can't add or remove any. */
const isGiven = (path: unknown[]) => path.at(-1) === 'itemList'
/** A person's picture; only some versions have it. */
const isPicture = (path: unknown[]) => ['img', 'headImg'].includes(String(path.at(-1)))
/** Fields for one person or one department hold a list of one, which must not grow by merging. */
const isChoice = (row: unknown) =>
  !isRecord(row) || (!!row.id && Object.keys(row).every((key) => ['id', 'name', 'img', 'headImg'].includes(key)))
const isOneChoice = (lists: unknown[][]) => lists.every((list) => list.length < 2 && list.every(isChoice))

/**
 * The ids of both lists in the order of `first`. An id that only `second` has goes before the one that follows it
 * there.
 */
function placed(first: unknown[], second: unknown[]) {
  const order = [...first]
  for (const [at, id] of [...second.entries()].reverse())
    if (!order.includes(id)) {
      const next = order.indexOf(second[at + 1])
      order.splice(next < 0 ? order.length : next, 0, id)
    }
  return order
}

/** All versions of one value. */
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
 * Takes the values that the user has changed or sent from his screen, and all others from the service. Where a
 * colleague has changed the same value, `clashes` names it, and `winner` says whose is taken.
 */
export function merge<T>(known: Known<T>, typed: T, now: T, winner: Side = 'typed'): { merged: T; clashes: Clash[] } {
  const { read, safe = read, sent = [], isStored } = known
  const clashes: Clash[] = []

  /** Merges a value that can't be taken apart. */
  function choose(path: unknown[], { read, safe, sent, typed, now }: Sides) {
    if (isSame(read, now) || sent.some((one) => isSame(one, now, soundsSame))) return typed
    if (isSame(typed, safe) && (!sent.length || isSame(sent.at(-1), safe))) return now
    if (isSame(typed, now)) return typed
    if (!isPicture(path)) clashes.push({ path, typed, now })
    return winner === 'typed' ? typed : now
  }

  /**
   * The service gives new rows an id, and may give changed ones another. Finds the user's own row for each by its content
   * or, right after a save, a new one by its place, and returns all rows under the ids that the user's list has.
   */
  function withOwnIds(now: Rows, { read, sent, typed }: Sides<Rows | undefined>): Rows {
    const own = new Map(sent.flatMap((rows) => [...(rows ?? [])].filter(([id]) => !now.has(id))))
    const strangers = [...now].filter(
      ([id]) => !read?.has(id) && !typed?.has(id) && !sent.some((rows) => rows?.has(id)),
    )
    const names = new Map<unknown, unknown>()
    const ways = [
      (_: unknown, one: unknown, row: unknown) => isSame(one, row, soundsSame),
      (id: unknown) => isStored && !read?.has(id),
    ]
    for (const isFound of ways)
      for (const [id, row] of strangers) {
        const mine = names.has(id) ? undefined : [...own].find(([own, one]) => isFound(own, one, row))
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
    if (fileAt(typed) && isSame(typed, now)) return typed
    // A chosen record, such as a project, is taken as a whole.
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
