import type { Person } from './company'
import type { World } from './world'

export interface Call {
  world: World
  /** Who asks; before signing in, nobody (an empty record). */
  me: Person
  token: string
  files: File[]
}

/** One area of the service: what it answers to each path. Form values arrive as texts. */
export type Area = Record<string, (data: never, call: Call) => unknown>
export const area = (handlers: Area) => handlers

export const ok = (data: unknown = null, msg = '操作成功', more: object = {}) => ({
  statusCode: 100,
  msg,
  data,
  ...more,
})
export const rows = (list: unknown[], total = list.length) => ({
  statusCode: 100,
  msg: '',
  data: null,
  rows: list,
  total,
})
export const refuse = (msg: string, statusCode = 101) => ({ statusCode, msg, data: null })

/** One page of a list, asked for by offset and limit, or by a page that counts from 1. */
export function page<T>(
  list: T[],
  { offset, limit = '10', page: number }: { offset?: string; limit?: string; page?: string },
) {
  const from = offset === undefined ? (Number(number ?? 1) - 1) * Number(limit) : Number(offset)
  return rows(list.slice(from, from + Number(limit)), list.length)
}
