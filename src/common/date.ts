/*
 * Reads, formats, compares and moves moments. A DateValue holds a plain count of milliseconds; for
 * calendar parts, the code shifts it by ZONE into a temporary Date, uses that Date's UTC getters
 * and setters, and shifts the result back. The setters, `add` and `startOf` go through `change`
 * for this, so they alter the object they are called on. `dateOf` turns numbers, dates, fields and
 * text into a moment, with NaN for one that can't be read.
 */
import { ZONE } from '@/service/values'

type Name = 'year' | 'quarter' | 'month' | 'week' | 'day' | 'hour' | 'minute' | 'second' | 'millisecond'
export type Unit = Name | `${Name}s` | 'y' | 'Y' | 'q' | 'M' | 'w' | 'd' | 'h' | 'm' | 's'
type Fields = { year: number } & Partial<Record<'month' | 'day' | 'hour' | 'minute' | 'second' | 'millisecond', number>>
export type DateLike = DateValue | Date | Fields | number | string | null

/**
 * 'minute' stands before 'month', so the search by first letter gives 'm' to the minute. 'M' has
 * to be caught before the text is put in lower case.
 */
const UNITS = ['year', 'quarter', 'week', 'day', 'hour', 'minute', 'second', 'month'] as const
const PERIODS: Partial<Record<Name, [number, 'month' | 'day']>> = {
  year: [12, 'month'],
  quarter: [3, 'month'],
  month: [1, 'month'],
  week: [7, 'day'],
  day: [1, 'day'],
}
const SIZES: Partial<Record<Name, number>> = {
  week: 604_800_000,
  day: 86_400_000,
  hour: 3_600_000,
  minute: 60_000,
  second: 1000,
}
const MOVES: Partial<Record<Name, (at: Date, by: number) => unknown>> = {
  year: (at, by) => setMonth(at, at.getUTCMonth() + 12 * by),
  month: (at, by) => setMonth(at, at.getUTCMonth() + by),
  week: (at, by) => at.setUTCDate(at.getUTCDate() + 7 * by),
  day: (at, by) => at.setUTCDate(at.getUTCDate() + by),
  hour: (at, by) => at.setUTCHours(at.getUTCHours() + by),
  minute: (at, by) => at.setUTCMinutes(at.getUTCMinutes() + by),
  second: (at, by) => at.setUTCSeconds(at.getUTCSeconds() + by),
}

function nameOf(unit = ''): Name {
  if (unit === 'M') return 'month'
  const small = unit.toLowerCase()
  return UNITS.find((name) => [name, `${name}s`, name[0]].includes(small)) ?? 'millisecond'
}

/** Sets the month. In a shorter month, the 31st becomes the last day. */
function setMonth(at: Date, month: number) {
  const last = new Date(at)
  // Day 0 of the next month is the last day of this one. From 31 January 2023 with month 1, that
  // is 28 February, so the smaller of 31 and 28 is set.
  last.setUTCMonth(month + 1, 0)
  // Month and day go in one call: with the month alone, 31 January would roll into March.
  at.setUTCMonth(month, Math.min(at.getUTCDate(), last.getUTCDate()))
}

/** A date whose UTC fields show the company's time. The phone's time zone has no influence. */
const clockAt = (ms: number) => new Date(ms + ZONE)
const momentAt = (clock: Date) => clock.getTime() - ZONE

/**
 * `by` changes a copy, and `date.ms` keeps its old value until that is done, which `startOf`
 * relies on when it reads the weekday.
 */
function change(date: DateValue, by: (at: Date) => unknown) {
  const at = clockAt(date.ms)
  by(at)
  date.ms = momentAt(at)
  return date
}

/** A moment in the company's time. Methods that change the date do so in place, and return it. */
export class DateValue {
  // `ms` is a plain field, so that Vue notices when a date in a ref is changed.
  constructor(public ms: number) {}

  valueOf() {
    return this.ms
  }
  isValid() {
    return !Number.isNaN(this.ms)
  }
  clone() {
    return new DateValue(this.ms)
  }
  /** Year, month, day, hour, minute, second and millisecond. The month counts from 0. */
  toArray() {
    const at = clockAt(this.ms)
    const day = [at.getUTCFullYear(), at.getUTCMonth(), at.getUTCDate()]
    return [...day, at.getUTCHours(), at.getUTCMinutes(), at.getUTCSeconds(), at.getUTCMilliseconds()]
  }
  format(text = 'YYYY-MM-DD') {
    if (!this.isValid()) return 'Invalid date'
    const [Y, month, D, H, m, s] = this.toArray()
    const values: Record<string, number> = { Y, M: month + 1, D, H, h: H, m, s, E: this.isoWeekday() }
    // The longer tokens come first, or 'MM' would be read as two single ones. In March, 'MM' gives
    // 03 and 'M' gives 3; 'hh' uses the 24-hour clock, like 'HH'.
    return text.replace(/YYYY|YY|MM|DD|HH|hh|mm|ss|[MDHhE]/g, (token) => {
      const value = String(values[token[0]]).padStart(token.length, '0')
      return token === 'YY' ? value.slice(-2) : value
    })
  }

  /**
   * Here and in the methods below, a call without a value, or with null, reads; a call with one
   * changes this object and returns it.
   */
  year(): number
  year(value: number): DateValue
  year(value?: number) {
    return value == null ? this.toArray()[0] : change(this, (at) => at.setUTCFullYear(value))
  }
  month(): number
  month(value: number): DateValue
  month(value?: number) {
    return value == null ? this.toArray()[1] : change(this, (at) => setMonth(at, value))
  }
  date(): number
  date(value: number): DateValue
  date(value?: number) {
    return value == null ? this.toArray()[2] : change(this, (at) => at.setUTCDate(value))
  }
  /**
   * Only a type: with `declare`, no field is created on the instances that could hide the method
   * set on the prototype below the class.
   */
  declare dateValue: DateValue['date']
  hour(): number
  hour(value: number): DateValue
  hour(value?: number) {
    return value == null ? this.toArray()[3] : change(this, (at) => at.setUTCHours(value))
  }
  minute(): number
  minute(value: number): DateValue
  minute(value?: number) {
    return value == null ? this.toArray()[4] : change(this, (at) => at.setUTCMinutes(value))
  }
  /** 0 Monday to 6 Sunday */
  weekday(): number
  weekday(value: number): DateValue
  weekday(value?: number) {
    // getUTCDay counts from Sunday as 0, so Sunday becomes (0 + 6) % 7 = 6 and Monday 0.
    const weekday = (clockAt(this.ms).getUTCDay() + 6) % 7
    return value == null ? weekday : this.add(value - weekday, 'day')
  }
  /** 1 Monday to 7 Sunday */
  isoWeekday(): number
  isoWeekday(value: number): DateValue
  isoWeekday(value?: number) {
    return value == null ? this.weekday() + 1 : this.weekday(value - 1)
  }
  /** The number of the ISO week. A week belongs to the year that has its Thursday. */
  week(): number
  week(value: number): DateValue
  week(value?: number) {
    // `weekday` and `startOf` change in place, hence the clones. For Sunday 1 January 2023 the
    // Thursday is 29 December 2022, 362 days after 1 January 2022, which gives floor(362 / 7) + 1
    // = week 52.
    const thursday = this.clone().weekday(3).startOf('day')
    const days = Math.round(thursday.diff(thursday.clone().startOf('year'), 'day', true))
    const week = Math.floor(days / 7) + 1
    return value == null ? week : this.add(value - week, 'week')
  }
  quarter(): number
  quarter(value: number): DateValue
  quarter(value?: number) {
    const quarter = Math.floor(this.month() / 3) + 1
    // Keeps the place within the quarter: from August, quarter 1 is 3 * (1 - 3) = -6 months away,
    // in February.
    return value == null ? quarter : this.add(3 * (value - quarter), 'month')
  }

  startOf(unit: Unit) {
    const [length, part] = PERIODS[nameOf(unit)] ?? []
    if (!length) return this
    return change(this, (at) => {
      // In August, month 7, the quarter starts at 7 - 7 % 3 = 6, which is July. For a single day
      // the length is 1, so the remainder in the other branch is 0 and the date stays.
      if (part === 'month') at.setUTCMonth(at.getUTCMonth() - (at.getUTCMonth() % length), 1)
      else at.setUTCDate(at.getUTCDate() - (this.weekday() % length))
      at.setUTCHours(0, 0, 0, 0)
    })
  }
  /**
   * Goes one millisecond back from the start of the next period: for February 2024, from 1 March
   * to 29 February 23:59:59.999.
   */
  endOf(unit: Unit): DateValue {
    const period = PERIODS[nameOf(unit)]
    return period
      ? this.startOf(unit)
          .add(...period)
          .subtract(1)
      : this
  }
  add(amount: number | string, unit?: Unit) {
    const move = MOVES[nameOf(unit)] ?? ((at, by) => at.setTime(at.getTime() + by))
    return change(this, (at) => move(at, Number(amount) || 0))
  }
  subtract(amount: number | string, unit?: Unit) {
    return this.add(-amount, unit)
  }

  /** The difference in whole units, rounded towards zero; with `precise` as a fraction. */
  diff(other: DateLike, unit?: Unit, precise = false) {
    const units = (this.ms - dateOf(other).ms) / (SIZES[nameOf(unit)] ?? 1)
    return precise ? units : Math.trunc(units)
  }
  isBefore(other: DateLike) {
    // With an invalid date on either side, this and `isAfter` are both false, because of how NaN
    // compares.
    return this.ms < dateOf(other).ms
  }
  isAfter(other: DateLike) {
    return this.ms > dateOf(other).ms
  }
}

DateValue.prototype.dateValue = DateValue.prototype.date

function fromFields({ year, month = 0, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0 }: Fields) {
  const at = new Date(0)
  at.setUTCFullYear(year, month, day) // Date.UTC would take the year 1 for 1901
  at.setUTCHours(hour, minute, second, millisecond)
  return momentAt(at)
}

/**
 * From the longest to the shortest, because `fromText` ties only the start of the text to the
 * pattern: 'YYYY-MM-DD' would also accept a text with a time, and drop that time.
 */
const USUAL = ['YYYY-MM-DD HH:mm:ss', 'YYYY-MM-DD HH:mm', 'YYYY-MM-DD']
const MILLISECONDS = /^(?:\/Date\((-?\d+)\)\/|(-?\d{10,13}))$/
const ZONED = /(Z|[+-]\d\d:?\d\d)$/i

function fromText(text: string, format: string) {
  const pattern = format.replace(/YYYY|MM|DD|HH|hh|mm|ss|[MDHhms]/g, (token) =>
    token === 'YYYY' ? '(?<Y>\\d{4})' : `(?<${token[0].replace('h', 'H')}>\\d\\d?)`,
  )
  // Parts that the format lacks become the first of the month or year, and midnight. If the text
  // doesn't match, Y is missing, so the year and with it the result become NaN.
  const { Y, M = '1', D = '1', H = '0', m = '0', s = '0' } = text.match(`^${pattern}`)?.groups ?? {}
  const [year, month, day, hour, minute, second] = [Y, Number(M) - 1, D, H, m, s].map(Number)
  const exists = new DateValue(fromFields({ year, month, day })).month() === month // 31 February would be a day in March
  return exists ? fromFields({ year, month, day, hour, minute, second }) : Number.NaN
}

function read(value: DateLike, formats: string[]) {
  if (value instanceof Date || value instanceof DateValue || typeof value === 'number') return Number(value)
  if (typeof value !== 'string') return value ? fromFields(value) : Number.NaN
  const [, wrapped, bare] = MILLISECONDS.exec(value) ?? []
  if (wrapped || bare) return Number(wrapped ?? bare)
  // Without a zone, Date.parse would use the device's own, so +08:00 is added:
  // '2024-05-01T08:00:00' is midnight UTC on that day.
  if (value[10] === 'T') return Date.parse(ZONED.test(value) ? value : `${value}+08:00`)
  // Text and format both get hyphens, so '2024/3/5' fits the usual formats.
  const text = value.replaceAll('/', '-')
  for (const format of formats) {
    const ms = fromText(text, format.replaceAll('/', '-'))
    if (!Number.isNaN(ms)) return ms
  }
  return Number.NaN
}

/** Reads a moment. Without a value, it is the present one. A value that can't be read gives an invalid date. */
export const dateOf = (value?: DateLike, format: string | string[] = USUAL) =>
  new DateValue(value === undefined ? Date.now() : read(value, [format].flat()))
