import { NetworkError } from '@/platform/http'

/**
 * The values that replace missing ones. A list is `[]`, or holds one row that describes them all. Fields that aren't
 * named here stay as they are.
 */
export type Empty<T> = T extends readonly (infer Row)[]
  ? [] | [Empty<Row>]
  : T extends object
    ? { [Name in keyof T]?: Empty<NonNullable<T[Name]>> }
    : T

type Fields = Record<string, unknown>
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

function fill(sent: unknown, empty: unknown): unknown {
  if (Array.isArray(empty)) {
    const rows = Array.isArray(sent) ? sent : []
    return empty.length ? rows.map((row) => fill(row, empty[0])) : rows
  }
  if (!isRecord(empty)) return sent ?? empty
  const record: Fields = isRecord(sent) ? { ...sent } : {}
  for (const [name, value] of Object.entries(empty)) record[name] = fill(record[name], value)
  return record
}

/** Fills the gaps in what the service sent. Throws if the whole record is missing. */
export function complete<T>(sent: T, empty: Empty<T>): T {
  if (isRecord(empty) && !isRecord(sent)) throw new NetworkError('an answer without its record')
  return fill(sent, empty) as T
}
