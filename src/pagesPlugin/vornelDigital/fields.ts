import type { ListedFile } from '@/api/res'
import type { GasOrder } from '@/api/vornelDigital'
import type { ContactLine } from '@/components/comm/ContactCard.vue'
import type { OrderKind } from './kinds/kind'

/** What an order says under a name that only some kinds have. */
export const fieldOf = (order: GasOrder, name: string): unknown => (order as unknown as Record<string, unknown>)[name]
export const textOf = (order: GasOrder, name: string) => String(fieldOf(order, name) ?? '')
export function listOf<T>(order: GasOrder, name: string) {
  const list = fieldOf(order, name)
  return Array.isArray(list) ? (list as T[]) : []
}

/** Whom an order is for. */
export const nameOf = ({ userName, companyName, certificationCompanyName }: GasOrder) =>
  userName || companyName || certificationCompanyName || ''
/** With what the colleague who has entered the order wants the fitter to know. */
export function customerOf({ customer }: OrderKind, order: GasOrder) {
  const lines = customer.map(([label, field, what]): ContactLine => [label, textOf(order, field), what])
  const remark = textOf(order, 'remark')
  return remark ? [...lines, ['备注', remark] satisfies ContactLine] : lines
}

/** Pictures go to the service by their addresses. */
export const urlsOf = (files: ListedFile[]) => files.map(({ url }) => url)

/** Where single lines take no dictation. */
export const unspoken = <Row extends { kind: string }>(rows: Row[]): Row[] =>
  rows.map((row) => (row.kind === 'text' || row.kind === 'number' ? { ...row, hideSpeech: true } : row))
