// How the payroll's figures, months and moments read.
import type { BatchRow } from '@/api/salary'

type Sent = number | string | null | undefined
const isGiven = (value: Sent) => value !== null && value !== undefined && value !== ''

/** Always with two decimals; nothing counts as 0. */
export const money = (value: Sent) => (Number(value) || 0).toFixed(2)
export const yuan = (value: Sent) => `¥ ${money(value)}`
export const moneyOrNone = (value: Sent) => (isGiven(value) ? money(value) : '-')

/** 2026-03 */
export const periodOf = ({ year, month }: { year?: number; month?: number }) =>
  year || month ? `${year || '-'}-${month ? String(month).padStart(2, '0') : '-'}` : '-'
/** As employees read it. */
export const monthOf = ({ year, month }: { year?: number; month?: number }) => `${year ?? '-'} 年 ${month ?? '-'} 月`
export const schemeOf = ({ schemeName, schemeVersion }: BatchRow) =>
  (schemeName || '-') + (isGiven(schemeVersion) ? `（v${schemeVersion}）` : '')
/** To the minute. */
export const momentOf = (time?: string | null) => (time ?? '').replace('T', ' ').slice(0, 16)
