import { isRecord } from '@/common/merge'

interface Row {
  id: string
  quantity?: unknown
}
const rowIn = (list: unknown, { id }: Row) =>
  Array.isArray(list) ? (list as Row[]).find((one) => one.id === id) : undefined

/** Whatever is stored as it was sent, as the user has it at present. */
function withOwn(stored: unknown, sent: unknown, present: unknown): unknown {
  if (Array.isArray(stored))
    return stored.flatMap((row: Row) => {
      const own = rowIn(sent, row)
      return own && String(own.quantity) === String(row.quantity) ? (rowIn(present, row) ?? []) : row
    })
  if (!isRecord(stored) || !isRecord(sent) || !isRecord(present))
    return String(stored) === String(sent) ? present : stored
  return Object.fromEntries(
    Object.entries(stored).map(([key, value]) => [key, withOwn(value, sent[key], present[key])]),
  )
}

/**
 * For a form that loads its record once more before it is sent. What an earlier sending has stored there, without an
 * answer, is no colleague's: the user may have changed it, or taken it back, since.
 */
export function useOwnSending<T>(filled: () => T) {
  const copy = (): T => JSON.parse(JSON.stringify(filled()))
  const sendings: T[] = []
  let present: T | undefined
  return {
    /** Before the record loads again. */
    begin() {
      present = copy()
    },
    sending() {
      sendings.push(copy())
    },
    ownIn: (stored: T) => sendings.reduce((all, sent) => withOwn(all, sent, present) as T, stored),
  }
}
