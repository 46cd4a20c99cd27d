// The values of a form: copied, compared, filled in, and brought up to date.
import { nextTick } from 'vue'

export type Values = Record<string, unknown>

const isRecord = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Copies the values. JSON alone would leave out the fields that are undefined. */
export const valuesOf = (draft: object): Values => ({ ...draft, ...JSON.parse(JSON.stringify(draft)) })

/** An empty field may hold "" or null, and a figure may be a text. */
function plain(_: string, value: unknown) {
  if (value === null || value === '') return
  return typeof value === 'number' ? String(value) : value
}
export const isSame = (one: unknown, other: unknown) => JSON.stringify(one, plain) === JSON.stringify(other, plain)

/**
 * Changes the draft's objects in place, as the page may hold one of them. Records that the user has chosen (they have
 * an `id`) are replaced instead: they belong to the list that they were chosen from.
 */
function put(draft: Values, values: Values) {
  for (const [key, value] of Object.entries(values)) {
    const present = draft[key]
    if (!isRecord(present) || !isRecord(value) || 'id' in present) draft[key] = value
    else {
      for (const gone of Object.keys(present)) if (!(gone in value)) delete present[gone]
      put(present, value)
    }
  }
}

/** Sets the form's values, twice: some pages clear a field when another one changes. */
export async function fill(draft: object, values: Values) {
  put(draft as Values, valuesOf(values))
  await nextTick()
  put(draft as Values, valuesOf(values))
}

const idsOf = (list: unknown[]) => list.map((row) => (isRecord(row) ? row.id : undefined))
/** The rows of `list` in the order of `ids`, if it has just these rows. */
function rowsOf(list: unknown, ids: unknown[]) {
  if (!Array.isArray(list) || list.length !== ids.length) return
  const own = idsOf(list)
  const rows = ids.map((id) => list[own.indexOf(id)])
  return ids.every((id) => id && own.includes(id)) ? rows : undefined
}

/**
 * Gives the present value `now` to everything that the user hasn't touched, and leaves the rest as he has `typed` it.
 * `before`: all versions that the service may have had until now. Lists that have the same rows, by `id`, are compared
 * field by field; any other list counts as one value.
 */
export function upToDate(typed: unknown, before: unknown[], now: unknown): unknown {
  if (before.every((one) => isSame(one, typed))) return now
  if (isRecord(typed) && isRecord(now) && typed.id === now.id) {
    const parts = before.map((one) => (isRecord(one) ? one : {}))
    const keys = Object.keys({ ...now, ...typed })
    return Object.fromEntries(
      keys.map((key) => [
        key,
        upToDate(
          typed[key],
          parts.map((part) => part[key]),
          now[key],
        ),
      ]),
    )
  }
  if (!Array.isArray(typed)) return typed
  const ids = idsOf(typed)
  const [present, ...earlier] = [now, ...before].map((list) => rowsOf(list, ids))
  if (!present || !earlier.every((list) => list)) return typed
  return typed.map((row, at) =>
    upToDate(
      row,
      earlier.map((list) => list?.[at]),
      present[at],
    ),
  )
}
