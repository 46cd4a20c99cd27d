// What the forms are about: a record as a form holds it, and what it says, in whosever words.

export interface Row {
  id?: string
  key?: string
  /** Begins with what tells the row apart in a life, such as "甲1". */
  name: string
  count: string
}
export interface Draft {
  title: string
  price: string
  remark: string
  isTight: boolean
  rows: Row[]
  /** The decision of a step: 1 passes. */
  pass?: number
}

export interface Kind {
  name: string
  options: { isShared?: true; isEdit?: true; decides?: (keyof Draft)[] }
  /** All that the service gives back. */
  gives: (keyof Draft)[]
  blank: () => Draft
}
const blank = (): Draft => ({ title: '', price: '', remark: '', isTight: true, rows: [] })
export const NEW: Kind = { name: 'something new', options: {}, gives: ['price'], blank }
export const SHARED: Kind = {
  name: 'an edit of a whole shared record',
  options: { isShared: true, isEdit: true },
  gives: ['title', 'price', 'rows'],
  blank,
}
export const STEP: Kind = {
  name: 'a step that can be taken once',
  options: { isEdit: true, decides: ['pass'] },
  gives: ['price'],
  blank: () => ({ ...blank(), pass: 1 }),
}

/** A tree of words, in which rows have names. Undefined is what isn't there. */
export type Said = string | undefined | { [name: string]: Said }
export type Fields = { [name: string]: Said }

/** "36.00" says 36, and "R&amp;D " says "R&D". */
function plain(value: unknown) {
  const text = String(value).replaceAll('&amp;', '&').replace(/\s+/g, ' ').trim()
  return /^\d+(\.\d+)?$/.test(text) ? String(Number(text)) : text
}
export const tagOf = ({ name }: Row) => /^.\d+/.exec(name)?.[0] ?? name
function rowsSaid(rows: Row[]) {
  const all: Fields = {}
  for (const row of rows) {
    const tag = tagOf(row)
    all[tag in all ? `${tag} once more` : tag] = { name: plain(row.name), count: plain(row.count) }
  }
  return all
}
export const said = (draft: Partial<Draft>): Fields =>
  Object.fromEntries(
    Object.entries(draft).map(([key, value]) => [key, Array.isArray(value) ? rowsSaid(value) : plain(value)]),
  )

const isTree = (value: Said): value is Fields => typeof value === 'object'
const namesIn = (...trees: Said[]) => [...new Set(trees.flatMap((tree) => (isTree(tree) ? Object.keys(tree) : [])))]
const at = (tree: Said, name: string) => (isTree(tree) ? tree[name] : undefined)

export interface Difference {
  /** The field, or the row. */
  name: string
  path: string
  one: Said
  other: Said
}
export function differences(one: Said, other: Said, path: string[] = []): Difference[] {
  if (isTree(one) && isTree(other))
    return namesIn(one, other).flatMap((name) => differences(one[name], other[name], [...path, name]))
  return isSame(one, other) ? [] : [{ name: path[1] ?? path[0] ?? '', path: path.join(' '), one, other }]
}
export const isSame = (one: Said, other: Said): boolean =>
  isTree(one) && isTree(other) ? namesIn(one, other).every((name) => isSame(one[name], other[name])) : one === other

/** What is known of a record: as the service gave it last, and what the user has sent since. */
export interface Known {
  read: Said
  sent: Said[]
}
/**
 * What must stand in a form once the service has given the record as it is `now`. The user's own is what differs from
 * what he has read, or was sent since; everything else follows the service. `clashes` names what a colleague has changed
 * as well: there `winner` says whose stays.
 */
export function unite(
  { read, sent }: Known,
  own: Said,
  now: Said,
  winner: 'own' | 'theirs',
  path: string[] = [],
): { value: Said; clashes: string[] } {
  const clashes: string[] = []
  const isOwn = [own, ...sent].some((one) => !isSame(one, read))
  const isTheirs = [read, ...sent].every((one) => !isSame(one, now))
  let value = isOwn ? own : now
  if (isOwn && isTheirs && isTree(own) && isTree(now)) {
    const parts = namesIn(own, now).map((name) => {
      const known = { read: at(read, name), sent: sent.map((one) => at(one, name)) }
      const part = unite(known, own[name], now[name], winner, [...path, name])
      clashes.push(...part.clashes)
      return [name, part.value] as const
    })
    value = Object.fromEntries(parts.filter(([, part]) => part !== undefined))
  } else if (isOwn && isTheirs && !isSame(own, now)) {
    clashes.push(path[1] ?? path[0] ?? '')
    if (winner === 'theirs') value = now
  }
  return { value, clashes }
}
