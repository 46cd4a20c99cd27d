// What an employee's pay comes to under the items of a scheme.
import type { SalaryItem } from '../../src/api/salary'
import type { Attendance } from './attendance'
import { evaluate, FormulaError } from './formula'

export interface Given {
  /** What somebody has typed, by the items' codes; it holds over what a formula gives. */
  typed: Record<string, number>
  attendance: Attendance
}
export interface Line {
  item: SalaryItem
  /** Nothing until it has been typed. */
  exact?: number
  /**
   * Rounded for showing and for the totals; formulas go on with `exact`, so rounding doesn't add
   * up along a chain of items.
   */
  amount?: number
}

const GROUPS = ['', '应发', '代扣', '其他']
export const groupOf = ({ groupType }: SalaryItem) => GROUPS[groupType] ?? ''
/**
 * The tiny addition lifts halves that binary numbers store a little too low: 1.005 becomes 1.01,
 * not 1.
 */
export const round = (amount: number) => Math.round((amount + Number.EPSILON) * 100) / 100

/** Each item's amount; a formula that comes to nothing ends in a `FormulaError`. */
export function linesOf(items: SalaryItem[], { typed, attendance }: Given): Line[] {
  // Keeps `undefined` too, for an item not yet typed, which is why it is asked with `has`.
  const known = new Map<string, number | undefined>()
  // Items whose calculation has begun. One that is in here but not in `known` is needed by itself,
  // which is a loop.
  const under = new Set<string>()

  function read(name: string): number {
    if (name.startsWith('attendance.')) {
      const value = attendance[name.slice('attendance.'.length) as keyof Attendance]
      if (value === undefined) throw new FormulaError(`没有考勤数据“${name}”`)
      return value
    }
    // Items are found without regard to case, so `{basic}` reads `Basic`.
    const item = items.find(({ code }) => code.toLowerCase() === name.toLowerCase())
    if (!item) throw new FormulaError(`没有工资项“${name}”`)
    // An item still to be typed counts as 0 within a formula, though its own line stays empty.
    return exactOf(item) ?? 0
  }
  function calculate(item: SalaryItem) {
    if (item.itemType === 1) return Number(item.defaultAmount)
    if (item.itemType === 4) return attendance[item.attendanceField as keyof Attendance]
    return item.itemType === 2 ? evaluate(item.formula ?? '', read) : undefined
  }
  function exactOf(item: SalaryItem): number | undefined {
    const { code } = item
    if (known.has(code)) return known.get(code)
    if (under.has(code)) throw new FormulaError(`工资项“${code}”的公式循环引用`)
    under.add(code)
    // With a typed amount the formula isn't evaluated, so its faults don't matter either.
    const exact = typed[code] ?? calculate(item)
    known.set(code, exact)
    return exact
  }

  return items.map((item) => {
    const exact = exactOf(item)
    return { item, exact, amount: exact === undefined ? undefined : round(exact) }
  })
}

export function totalsOf(lines: Line[]) {
  // Adds the rounded amounts, so the totals agree with the lines shown. Deductions are positive
  // amounts, taken off only at the end.
  const sum = (isDeduction: boolean) =>
    round(
      lines
        .filter(({ item }) => item.includeInTotal && item.isDeduction === isDeduction)
        .reduce((total, { amount = 0 }) => total + amount, 0),
    )
  const totalEarnings = sum(false)
  const totalDeduction = sum(true)
  return { totalEarnings, totalDeduction, totalActual: round(totalEarnings - totalDeduction) }
}
