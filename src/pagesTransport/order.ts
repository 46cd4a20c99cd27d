// What lists and forms of both kinds of order have in common.
type Value = string | number | null | undefined

/** Where a load comes from. */
export enum Source {
  factory = 1,
  ship = 2,
}

/** What an order is about, and which part of it is corrected. */
export enum Side {
  purchase = 1,
  sale = 2,
}

/** A figure with its unit, which says nothing alone. */
const counted = (unit: string) => (value: Value) => (String(value ?? '') ? `${value}${unit}` : '')
export const tons = counted('吨')
export const yuan = counted('元')
export const yuanPerTon = counted('元/吨')

/** The year 1 stands for no date. */
export const dateText = (date: Value) => (String(date ?? '').startsWith('0001') ? '' : String(date ?? ''))
export const aYearAgo = () => Date.now() - 365 * 24 * 3600000

/** How all forms are sent. */
export const SENDING = { sending: '提交中...', offline: '出现错误！' }

/** What the user is told while a field holds no figure: for `fault` of a row. */
export const noFigure = (value: Value, message: string) =>
  (!String(value ?? '').trim() || Number.isNaN(Number(value))) && message

/** The figures of a record, for the draft of its form. */
export const figuresOf = <Key extends string>(record: Partial<Record<Key, Value>>, keys: readonly Key[]) =>
  Object.fromEntries(keys.map((key) => [key, record[key] ?? ''])) as Record<Key, string | number>
