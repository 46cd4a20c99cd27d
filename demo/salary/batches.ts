// The months' payrolls, and what each employee gets in them.
import type { SalaryItem } from '../../src/api/salary'
import { stop } from '../answer'
import { idOf } from '../company'
import { dayOf, lately } from '../time'
import { records, type World } from '../world'
import { attendanceOf } from './attendance'
import { FormulaError } from './formula'
import { type Given, linesOf, totalsOf } from './pay'
import { matched, type StoredScheme, schemes } from './schemes'

/**
 * Holds what the pay is worked out from, not the pay itself. Amounts come anew from `typed` and
 * `attendance` each time, and as it extends `Given`, a record can be handed to `linesOf` as it is.
 */
export interface StoredRecord extends Given {
  id: string
  userId: string
  /** What the employee got the last time. */
  before?: number
  /** Somebody has looked at the warning. */
  isReviewed?: boolean
  isConfirmed?: boolean
}
export type State = 'draft' | 'review' | 'approved' | 'paid' | 'archived'
export interface StoredBatch {
  id: string
  year: number
  month: number
  schemeId: string
  schemeName: string
  schemeVersion: number
  /** As they were when the records were made. */
  items: SalaryItem[]
  state: State
  records: StoredRecord[]
  /**
   * Those for whom a formula came to nothing; `unmatched` are those in the scheme's scope whom
   * this batch doesn't pay. Neither has a record in the batch.
   */
  failed: { userId: string; reason: string }[]
  unmatched: { userId: string; reason: string }[]
  rejectReason?: string
  submitterId?: string
  submittedAt?: number
  approvedAt?: number
  paidAt?: number
}

/**
 * Starts without records; `fill` makes them, and takes the items and the version from the scheme
 * once more. The clone keeps later edits of the scheme out of the batch.
 */
export const newBatch = (id: string, year: number, month: number, scheme: StoredScheme): StoredBatch => ({
  id,
  year,
  month,
  schemeId: scheme.id,
  schemeName: scheme.name,
  schemeVersion: scheme.version,
  items: structuredClone(scheme.items),
  state: 'draft',
  records: [],
  failed: [],
  unmatched: [],
})

/**
 * Uses the batch's own items, not the scheme's present ones, so an old payslip keeps its amounts
 * when the scheme changes.
 */
export const payOf = ({ items }: StoredBatch, record: StoredRecord) => totalsOf(linesOf(items, record))
/** Whether it has been paid. */
export const isOut = ({ state }: Pick<StoredBatch, 'state'>) => state === 'paid' || state === 'archived'
/**
 * One number for year and month, so that they compare across years: December 2024 is 24300 and
 * January 2025 is 24301.
 */
const monthOf = ({ year, month }: Pick<StoredBatch, 'year' | 'month'>) => 12 * year + month

/** Makes the records anew. What is typed each month begins with what was typed the last time. */
export function fill(world: World, batch: StoredBatch, scheme: StoredScheme, all: StoredBatch[]) {
  // `unmatched` is a new list made by `matched`, so more people can be added to it below without
  // touching the scheme.
  const { people: covered, unmatched } = matched(world, scheme)
  // Nobody is paid twice in a month.
  const sameMonth = all.filter((one) => one !== batch && monthOf(one) === monthOf(batch))
  // Whichever batch already has a record for the employee keeps him, whatever its state. A batch
  // that has been created but not filled holds nobody back.
  const people = covered.filter(({ id: userId }) => {
    const other = sameMonth.find(({ records }) => records.some((one) => one.userId === userId))
    if (other) {
      const name = `“${other.schemeName}”`
      unmatched.push({ userId, reason: isOut(other) ? `本月已由${name}发放` : `本月已在${name}的批次中` })
    }
    return !other
  })
  // The filter makes a new array, so sorting leaves `all` in its own order. With the latest paid
  // month first, the `find` below stops at the last batch that really paid the employee, even if
  // that was several months ago.
  const earlier = all
    .filter((one) => isOut(one) && monthOf(one) < monthOf(batch))
    .sort((a, b) => monthOf(b) - monthOf(a))
  // This has to come before the loop, because `faultOf` and the list of typed codes read the
  // batch's items, which must already be those of the scheme as it is now.
  Object.assign(batch, { items: structuredClone(scheme.items), schemeVersion: scheme.version, unmatched })
  batch.records = []
  batch.failed = []
  const byHand = batch.items.filter(({ itemType }) => itemType === 3).map(({ code }) => code)
  for (const { id: userId } of people) {
    const last = earlier.find(({ records }) => records.some((one) => one.userId === userId))
    const old = last?.records.find((one) => one.userId === userId)
    // Only items of type 3 are carried over. An amount typed over a formula was meant for its own
    // month and is left behind, while a typed 0 is kept, since the code is looked up with `in`.
    const typed = Object.fromEntries(
      byHand.flatMap((code) => (old && code in old.typed ? [[code, old.typed[code]!]] : [])),
    )
    const attendance = attendanceOf(world, userId, batch.year, batch.month)
    const before = last && old && payOf(last, old).totalActual
    // The number is the employee's place among the world's people, so making the records again
    // gives him the same id as long as that order holds. The third person in `batch-paid` gets
    // `batch-paid-3`.
    const id = `${batch.id}-${world.people.findIndex((one) => one.id === userId) + 1}`
    const record = { id, userId, typed, attendance, before }
    // Works the pay out once as a trial, so that no record is stored whose formulas can't be
    // evaluated.
    const reason = faultOf(batch, record)
    if (reason) batch.failed.push({ userId, reason })
    else batch.records.push(record)
  }
}

/** Why an employee's pay can't be worked out. */
export function faultOf({ items }: Pick<StoredBatch, 'items'>, given: Given) {
  try {
    linesOf(items, given)
  } catch (error) {
    // Only faults in the formulas become a reason to show; everything else is thrown on, so that a
    // programming error isn't listed as an employee's problem.
    if (error instanceof FormulaError) return error.message
    throw error
  }
}

const LARGE = 0.3
/** What somebody has to look at before the batch is submitted. */
export function warningsOf(batch: StoredBatch, record: StoredRecord) {
  // Only `undefined` is missing. A typed 0 is an amount and gives no warning.
  const missing = linesOf(batch.items, record).filter(({ amount }) => amount === undefined)
  const { before } = record
  // Without an earlier pay, or with one of 0, there is nothing to compare with and the change
  // counts as 0. From 10000 to 13500 it is 0.35, which is over `LARGE` and reads as 增加 35.0%.
  const change = before ? payOf(batch, record).totalActual / before - 1 : 0
  return {
    missing: missing.map(({ item }) => `待录入“${item.name}”`),
    change:
      Math.abs(change) > LARGE
        ? [`实发较上月${change > 0 ? '增加' : '减少'} ${Math.abs(100 * change).toFixed(1)}%`]
        : [],
  }
}
export function isOpen(batch: StoredBatch, record: StoredRecord) {
  const { missing, change } = warningsOf(batch, record)
  // Looking at a jump settles it, but a missing amount stays open until it is typed.
  return !!missing.length || (!!change.length && !record.isReviewed)
}
/** Nobody looks at them once the batch is on its way. */
export const mayReview = (batch: StoredBatch, record: StoredRecord) => batch.state === 'draft' && isOpen(batch, record)

export function thisMonth(back = 0) {
  const [year = 0, month = 0] = dayOf(Date.now()).split('-').map(Number)
  // Months are counted from zero here, so that going back crosses the year: January 2025 less one
  // is 24299, which gives 2024 and, with the remainder 11, month 12.
  const count = 12 * year + month - 1 - back
  return { year: Math.floor(count / 12), month: (count % 12) + 1 }
}

/**
 * Gives each employee a steady amount between 7000 and 17000. It needs an id that ends in three
 * digits: 014 leaves 5, which makes 13250.
 */
const basicOf = (userId: string) => 7000 + (Number(userId.slice(-3)) % 9) * 1250
/** One of each state, oldest first, as far back as `months` says. */
const SAMPLES: [id: string, schemeId: string, months: number, state: State, more?: Partial<StoredBatch>][] = [
  ['batch-archived', 'scheme-1', 4, 'archived'],
  ['batch-closed', 'scheme-1', 3, 'archived'],
  ['batch-paid', 'scheme-1', 2, 'paid'],
  ['batch-research', 'scheme-2', 2, 'paid'],
  ['batch-approved', 'scheme-3', 1, 'approved'],
  ['batch-review', 'scheme-2', 1, 'review'],
  ['batch-rejected', 'scheme-1', 1, 'draft', { rejectReason: '餐费补贴与考勤不符，请核对' }],
  ['batch-draft', 'scheme-2', 0, 'draft'],
]
/**
 * A state's place here tells how far a batch has come, and thereby which of its times are set.
 */
const ORDER: State[] = ['draft', 'review', 'approved', 'paid', 'archived']

/** Latest first. */
export const batches = records<StoredBatch>('salaryBatches', (world) => {
  // Grows from the oldest batch on, so each `fill` finds the ones before it and can take over
  // typed amounts and the earlier pay. Reordering the samples would lose that.
  const all: StoredBatch[] = []
  for (const [id, schemeId, months, state, more] of SAMPLES) {
    const { year, month } = thisMonth(months)
    const scheme = schemes(world).find((one) => one.id === schemeId) ?? stop()
    const batch = newBatch(id, year, month, scheme)
    // This one stays empty, so that there is a batch whose records are still to be generated.
    if (id !== 'batch-draft') fill(world, batch, scheme, all)
    for (const record of batch.records) {
      // What `fill` carried over comes last and wins over the sample amounts. A `false` spreads to
      // nothing, so `Sales` appears for scheme-3 alone.
      record.typed = {
        Basic: basicOf(record.userId),
        ...(schemeId === 'scheme-3' && { Sales: 120000 }),
        ...record.typed,
      }
      record.isConfirmed = state === 'archived'
    }
    const step = ORDER.indexOf(state)
    // A time is set only for steps the batch has reached. For `batch-archived`, four months back,
    // they lie 95, 94 and 93 days ago; `batch-approved` has 5 and 4, and no `paidAt`.
    const at = (needed: number) => (step >= needed ? lately(30 * Math.max(0, months - 1) + 6 - needed) : undefined)
    const times = { submittedAt: at(1), approvedAt: at(2), paidAt: at(3) }
    all.push({ ...batch, state, ...times, submitterId: step ? idOf('薛宝珍') : undefined, ...more })
  }
  // Comes after the loop, so that the changed amounts don't flow into another batch through
  // `fill`.
  surprise(all)
  return all.reverse()
})

/** Somebody's pay has jumped, and somebody's is still to be typed. */
function surprise(all: StoredBatch[]) {
  // Takes the second and third record of the batch. Tripling `Basic` brings up the warning about a
  // change, and emptying `typed` the one about a missing amount.
  const [first, second] = all.find(({ id }) => id === 'batch-rejected')?.records.slice(1) ?? []
  if (first) first.typed.Basic = 3 * basicOf(first.userId)
  if (second) second.typed = {}
}

/** Everybody's pay that has been published, latest first. */
export const slipsOf = (world: World, userId: string) =>
  batches(world)
    .filter(isOut)
    .flatMap((batch) => batch.records.filter((one) => one.userId === userId).map((record) => ({ batch, record })))
export const slipOf = (world: World, userId: string, id: string) =>
  slipsOf(world, userId).find(({ record }) => record.id === id) ?? stop('工资条不存在')
