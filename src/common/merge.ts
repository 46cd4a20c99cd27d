// Three versions of the same record: as somebody has read it, what he has made of it, and how it stands now, as colleagues
// may have changed it meanwhile.

type Fields = Record<string, unknown>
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

/** The order of a record's fields is no difference, nor is one that is left out instead of undefined. */
export function isSame(one: unknown, other: unknown): boolean {
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((row, at) => isSame(row, other[at]))
  if (isRecord(one) && isRecord(other))
    return Object.keys({ ...one, ...other }).every((key) => isSame(one[key], other[key]))
  return Object.is(one, other)
}

/** What tells a row of a list apart; plain values do so by themselves. `key` is that of a row without an id as yet. */
const idOf = (row: unknown) => (isRecord(row) ? row.id || row.key : row)
/** Nothing where rows can't be told apart. Only the user's own may be new, and without an id. */
function byId(list: unknown[], mayBeNew: boolean) {
  const rows = new Map<unknown, unknown>(list.map((row) => [idOf(row) || (mayBeNew ? Symbol('new') : undefined), row]))
  return rows.size === list.length && !rows.has(undefined) ? rows : undefined
}
/** The company's own questions in a form: the user answers them, and only the company adds and removes any. */
const isGiven = (path: unknown[]) => path.at(-1) === 'itemList'
/** Beside a person's name, and only where somebody has just chosen him. */
const isPicture = (path: unknown[]) => ['img', 'headImg'].includes(String(path.at(-1)))
/** A field for one person or one department holds a list too, which never gets a second row. */
const isOneChoice = (lists: unknown[][]) =>
  lists.every((list) => list.length < 2 && list.every((row) => !isRecord(row) || (row.id && 'name' in row)))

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

/**
 * What the user hasn't touched is as it stands now. Where both have changed the same, that is told, and `winner` says
 * whose is taken. Rows are told apart by their ids.
 */
export function merge<T>(read: T, typed: T, now: T, winner: Side = 'typed'): { merged: T; clashes: Clash[] } {
  const clashes: Clash[] = []
  function clash(path: unknown[], typed: unknown, now: unknown) {
    if (!isPicture(path)) clashes.push({ path, typed, now })
    return winner === 'typed' ? typed : now
  }

  function mergeLists(path: unknown[], lists: [unknown[], unknown[], unknown[]]) {
    const [read, typed, now] = lists
    const [before, own, others] = [byId(read, false), byId(typed, true), byId(now, false)]
    if (!before || !own || !others) {
      const isAligned = typed.length === read.length && now.length === read.length
      return isAligned
        ? typed.map((row, at) => mergeValue([...path, row], read[at], row, now[at]))
        : clash(path, typed, now)
    }
    const ids = [before, own, others].map((rows) => [...rows.keys()]) as [unknown[], unknown[], unknown[]]
    if (isOneChoice(lists) && !isSame(ids[1], ids[2])) return clash(path, typed, now)

    const everywhere = ids.map((list) => list.filter((id) => before.has(id) && own.has(id) && others.has(id)))
    const [old, ownOrder, othersOrder] = everywhere
    let isOwnOrder = !isSame(old, ownOrder)
    if (isOwnOrder && !isSame(old, othersOrder) && !isSame(ownOrder, othersOrder))
      isOwnOrder = clash(path, typed, now) === typed
    const [first, second] = isOwnOrder ? [ids[1], ids[2]] : [ids[2], ids[1]]
    const order = isGiven(path) ? ids[2] : placed(first, second)
    return order.flatMap((id) => {
      const row = own.get(id) ?? others.get(id)
      const merged = mergeValue([...path, row], before.get(id), own.get(id), others.get(id))
      return merged === undefined ? [] : [merged]
    })
  }

  function mergeValue(path: unknown[], read: unknown, typed: unknown, now: unknown): unknown {
    if (isSame(typed, read) || isSame(typed, now)) return now
    if (isSame(now, read)) return typed
    if (Array.isArray(typed) && Array.isArray(now))
      return mergeLists(path, [Array.isArray(read) ? read : [], typed, now])
    if (!isRecord(typed) || !isRecord(now)) return clash(path, typed, now)
    const before = isRecord(read) ? read : {}
    const keys = Object.keys({ ...now, ...typed })
    return Object.fromEntries(keys.map((key) => [key, mergeValue([...path, key], before[key], typed[key], now[key])]))
  }

  return { merged: mergeValue([], read, typed, now) as T, clashes }
}

/** Whether what the user has given is stored, whatever ids and fields the service adds. */
function isStored(sent: unknown, stored: unknown): boolean {
  if (Array.isArray(sent) && Array.isArray(stored))
    return sent.length === stored.length && sent.every((row, at) => isStored(row, stored[at]))
  if (isRecord(sent) && isRecord(stored))
    return Object.entries(sent).every(([key, value]) => ['id', 'key'].includes(key) || isStored(value, stored[key]))
  return !sent || wordsOf(sent) === wordsOf(stored)
}
const rowIn = (list: unknown[], row: unknown) => list.find((one) => idOf(one) === idOf(row))
const wordsOf = (value: unknown) => String(value ?? '').trim()

/**
 * What the user knows of a record: as he has read it and, as far as that is stored by now, as he has sent it without an
 * answer. The service keeps more of a row than a form sends.
 */
export function withSent<T>(read: T, sent: T, stored: T): T
export function withSent(read: unknown, sent: unknown, stored: unknown): unknown {
  if (Array.isArray(sent) && Array.isArray(stored)) {
    const hasNewIds = sent.some((row) => !rowIn(stored, row)) && isStored(sent, stored)
    if (hasNewIds) return sent
    const before = Array.isArray(read) ? read : []
    const gone = before.filter((row) => rowIn(sent, row) && !rowIn(stored, row))
    const there = stored.flatMap((row) => {
      const [old, own] = [rowIn(before, row), rowIn(sent, row)]
      return (own ? withSent(old, own, row) : old) ?? []
    })
    return [...there, ...gone]
  }
  if (!isRecord(sent) || !isRecord(stored)) return wordsOf(sent) === wordsOf(stored) ? stored : read
  const before = isRecord(read) ? read : {}
  return Object.fromEntries(
    Object.entries(stored).map(([key, now]) => [key, key in sent ? withSent(before[key], sent[key], now) : now]),
  )
}
