import type { Area, Shares } from './area'

export type { Area, Call, Handler } from './area'

/** What an area answers to each path, as form values arrive: texts. And what it adds where all areas are asked. */
export const area = (handlers: Area['handlers'], shares: Shares = {}): Area => ({ handlers, shares })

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

export class Refusal extends Error {
  constructor(readonly answer: ReturnType<typeof refuse>) {
    super(answer.msg)
  }
}
/** Ends the call with a refusal, from wherever it is called: `findTask(world, id) ?? stop()`. */
export function stop(msg = '记录不存在或已被删除'): never {
  throw new Refusal(refuse(msg))
}
/** The record with this id, or the call ends there. Ids are compared as texts, since forms send no numbers. */
export const find = <T extends { id: string | number }>(list: T[], id: unknown, gone?: string): T =>
  list.find((one) => String(one.id) === String(id)) ?? stop(gone)
export const remove = <T>(list: T[], one: T) => list.splice(list.indexOf(one), 1)

export type PageAsked = { offset?: string; limit?: string; page?: string }
/** One page of a list, asked for by offset and limit, or by a page that counts from 1. Only its own records are shown. */
export function page<T>(
  list: T[],
  { offset, limit = '10', page: number = '1' }: PageAsked,
  show: (one: T) => unknown = (one) => one,
) {
  const from = offset === undefined ? (Number(number) - 1) * Number(limit) : Number(offset)
  return rows(list.slice(from, from + Number(limit)).map(show), list.length)
}
/** The same for the lists that answer in `data`. */
export function pageInData<T>(...given: Parameters<typeof page<T>>) {
  const { rows: data, ...answer } = page(...given)
  return { ...answer, data }
}
