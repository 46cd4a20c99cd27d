import { plainText } from './richText/plainText'
import { normalizeTaskClosingTime } from './task/format'

const DATED = /^(\d{4}[-/]\d{1,2}[-/]\d{1,2}([ T]\d{1,2}:\d{2}[\d:.]*(Z|[+-][\d:]+)?)?|\/Date\(-?\d+\)\/)$/
/** Longer numbers are those of accounts and the like, and are compared as texts. */
const FIGURE = /^-?\d{1,12}(\.\d+)?$/

/** A value as plain text, whether it is HTML or not. All ways to write the same moment give the same text. */
export function textOf(value: unknown, isMoment = false) {
  const text = String(value ?? '')
  return isMoment || DATED.test(text) ? normalizeTaskClosingTime(text) : plainText(text)
}

/** Whether two values read the same. The service may store "36.00" as 36, and change blanks and line breaks. */
export function isSameText(one: unknown, other: unknown) {
  if (one === other) return true
  const isMoment = [one, other].some((value) => DATED.test(String(value)))
  const [first, second] = [textOf(one, isMoment), textOf(other, isMoment)]
  return first === second || (FIGURE.test(first) && FIGURE.test(second) && Number(first) === Number(second))
}
