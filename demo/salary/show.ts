// How the payroll's records read in the app.
import type { BatchRow, SalaryRecord } from '../../src/api/salary'
import { departmentsOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import { mayCorrect } from './appeals'
import { isOpen, isOut, mayReview, payOf, type StoredBatch, type StoredRecord, warningsOf } from './batches'
import { groupOf, linesOf, round } from './pay'
import { STATES } from './steps'

/**
 * An absent time and a time of 0 both read as an empty string, so textOf is spared an undefined.
 */
export const timeOf = (time?: number) => (time ? textOf(time) : '')

/**
 * The total isn't stored with the batch: payOf is worked out again for each record here, and the
 * sum is rounded once at the end. A batch without records starts from 0 and needs no special case.
 */
export function rowOf(batch: StoredBatch): BatchRow {
  const { id, year, month, schemeName, schemeVersion, state, records, failed, unmatched, rejectReason } = batch
  return {
    id,
    year,
    month,
    schemeName,
    schemeVersion,
    statusStr: STATES[state],
    totalCount: records.length,
    totalAmount: round(records.reduce((total, one) => total + payOf(batch, one).totalActual, 0)),
    failedCount: failed.length,
    unmatchedCount: unmatched.length,
    rejectReason,
    submitTime: timeOf(batch.submittedAt),
    payTime: timeOf(batch.paidAt),
  }
}

/**
 * Sums are kept by item code. A code for which no record has an amount is missing from summary
 * though it still stands in columns, so a reader must allow for columns without a sum.
 */
export function summaryOf({ items, records }: StoredBatch) {
  const summary: Record<string, number> = {}
  // An undefined amount is skipped, since adding it would turn the whole sum into NaN; an amount
  // of 0 still creates its entry. Rounding after each addition keeps binary remainders from piling
  // up over many records.
  for (const record of records)
    for (const { item, amount } of linesOf(items, record))
      if (amount !== undefined) summary[item.code] = round((summary[item.code] ?? 0) + amount)
  return { summary, columns: items.map(({ code, name }) => ({ code, name })) }
}

/** How far an employee has come with his payslip. */
export const confirmationOf = ({ state }: StoredBatch, { isConfirmed }: StoredRecord) =>
  isConfirmed ? '已确认' : state === 'archived' ? '未确认' : '待确认'

export function recordOf(world: World, batch: StoredBatch, record: StoredRecord): SalaryRecord {
  const { id, userId, before, isReviewed } = record
  // The person may no longer be found. Name, phone and department are then undefined, while the
  // amounts still show.
  const person = world.people.find((one) => one.id === userId)
  const { missing, change } = warningsOf(batch, record)
  const totals = payOf(batch, record)
  const isWaiting = isOpen(batch, record)
  // A previous amount of 0 or none means no comparison and an empty tip. With 8000 before and
  // 8250.5 now the tip says +250.50; with 7900 now it says -100.00, where toFixed brings the minus
  // sign itself.
  const more = before ? totals.totalActual - before : 0
  const buttons = { edit: '调整金额', confirmWarning: '复核告警', detail: '明细' }
  const names = [
    ...(mayCorrect(world, batch, record) ? ['edit' as const] : []),
    ...(mayReview(batch, record) ? ['confirmWarning' as const] : []),
    'detail' as const,
  ]
  // Waiting for review outranks the other two states. A record reads as reviewed only if it has a
  // change to warn of and was reviewed; one that was never conspicuous stays normal. The exact
  // amount is cut to four decimals, so 12.345678 shows as 12.3457.
  return {
    id,
    userName: person?.name,
    userAccount: person?.account.phone,
    depName: person && departmentsOf(world, person)[0]?.name,
    ...totals,
    confirmStatusStr: isOut(batch) ? confirmationOf(batch, record) : '未发放',
    warningStatus: isWaiting ? 1 : 0,
    warningStatusStr: isWaiting ? '待复核' : change.length && isReviewed ? '已复核' : '正常',
    warningReasonStr: [...missing, ...change].join('；'),
    fluctuationTip: more ? `较上月 ${more > 0 ? '+' : ''}${more.toFixed(2)} 元` : '',
    items: linesOf(batch.items, record).map(({ item, exact, amount }) => ({
      code: item.code,
      name: item.name,
      amount,
      originalAmount: exact === undefined ? undefined : Math.round(exact * 10000) / 10000,
      rounded: amount,
      groupTypeStr: groupOf(item),
    })),
    btnList: names.map((name) => ({ name, title: buttons[name] })),
  }
}
