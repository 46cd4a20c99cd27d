import { plainText } from './richText/plainText'
import { normalizeTaskClosingTime } from './task/format'

const DATED = /^(\d{4}[-/]\d{1,2}[-/]\d{1,2}([ T]\d{1,2}:\d{2}[\d:.]*(Z|[+-][\d:]+)?)?|\/Date\(-?\d+\)\/)$/
/** Longer ones are the numbers of accounts and the like. */
const FIGURE = /^-?\d{1,12}(\.\d+)?$/

/** A value as it reads, whether it came as HTML or as a text, and however a moment is written. */
export function textOf(value: unknown, isMoment = false) {
  const text = String(value ?? '')
  return isMoment || DATED.test(text) ? normalizeTaskClosingTime(text) : plainText(text)
}

/** The service stores texts in its own way: "36.00" is 36, and blanks and line breaks are no difference. */
export function isSameText(one: unknown, other: unknown) {
  if (one === other) return true
  const isMoment = [one, other].some((value) => DATED.test(String(value)))
  const [first, second] = [textOf(one, isMoment), textOf(other, isMoment)]
  return first === second || (FIGURE.test(first) && FIGURE.test(second) && Number(first) === Number(second))
}
