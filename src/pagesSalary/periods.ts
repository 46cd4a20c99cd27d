import { dateOf } from '@/common/date'
import type { FilterFields } from '@/components/comm/filterFields'

const all = { label: '全部', value: '' as const }
const yearOption = (year: number) => ({ label: `${year}年`, value: year })
const thisYear = () => dateOf().year()
export const MONTHS = Array.from({ length: 12 }, (_, at) => ({ label: `${at + 1}月`, value: at + 1 }))

/** For what is new: last year, this year and the next. */
export const yearsAround = () => [-1, 0, 1].map((more) => yearOption(thisYear() + more))

/** What lists of pay are asked for. */
export const periodFields = () => {
  const years = Array.from({ length: 7 }, (_, at) => yearOption(thisYear() + 1 - at))
  return {
    year: { kind: 'choice', title: '年份', options: [all, ...years] },
    month: { kind: 'choice', title: '月份', options: [all, ...MONTHS] },
  } satisfies FilterFields
}
