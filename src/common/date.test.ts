/*
 * Pins down the behaviour of the date type through texts in and formatted texts out: changing, ISO
 * weeks, reading, writing and comparing. Changes happen in place and return the same object, so a
 * caller that needs the old value must copy it with `dateOf` first.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { type DateLike, type DateValue, dateOf } from './date'

const FULL = 'YYYY-MM-DD HH:mm:ss'

// Months count from 0, and a day that the new month lacks becomes its last: January 31 plus a
// month is February 29. Setting the year differs from adding one: February 29 becomes March 1 by
// `year(2025)`, but February 28 by `add`. Weeks begin on Monday, so Sunday, August 18 belongs to
// the week of August 12.
test.each<[string, (date: DateValue) => DateValue, string]>([
  ['2024-01-31', (date) => date.add(1, 'M'), '2024-02-29 00:00:00'],
  ['2024-03-31', (date) => date.month(1), '2024-02-29 00:00:00'],
  ['2024-11-30', (date) => date.month(13), '2025-02-28 00:00:00'],
  ['2024-02-29', (date) => date.add(1, 'year'), '2025-02-28 00:00:00'],
  ['2024-02-29', (date) => date.year(2025), '2025-03-01 00:00:00'],
  ['2024-08-15', (date) => date.quarter(1), '2024-02-15 00:00:00'],
  ['2024-08-15', (date) => date.endOf('quarter'), '2024-09-30 23:59:59'],
  ['2024-02-15 10:00', (date) => date.endOf('month'), '2024-02-29 23:59:59'],
  ['2024-08-15', (date) => date.startOf('Y'), '2024-01-01 00:00:00'],
  ['2024-08-18 09:30', (date) => date.startOf('week'), '2024-08-12 00:00:00'],
  ['2024-08-18 09:30', (date) => date.endOf('weeks'), '2024-08-18 23:59:59'],
  ['2024-08-18 09:30', (date) => date.endOf('hour'), '2024-08-18 09:30:00'],
  ['2024-08-18 09:30', (date) => date.weekday(0), '2024-08-12 09:30:00'],
  ['2024-12-31 23:50', (date) => date.add('20', 'm'), '2025-01-01 00:10:00'],
  ['2024-03-01', (date) => date.date(0), '2024-02-29 00:00:00'],
  ['2024-01-10', (date) => date.week(1).subtract(1, 'd'), '2024-01-02 00:00:00'],
])('%s, then %s', (text, change, result) => {
  const date = dateOf(text)
  expect(change(date)).toBe(date)
  expect(date.format(FULL)).toBe(result)
})

// A week belongs to the year of its Thursday. December 31, 2024 is therefore in week 1 of 2025,
// and January 1, 2021 still in week 53 of 2020.
test.each([
  ['2024-12-31', 1],
  ['2021-01-01', 53],
  ['2024-07-07', 27],
  ['2024-12-29', 52],
])('the ISO week of %s is %i', (text, week) => {
  expect(dateOf(text).week()).toBe(week)
})

// In a list of formats, the first that fits is used. A day that doesn't exist, such as February
// 31, is invalid and doesn't roll over into March.
test.each<[DateLike, string | string[] | undefined, string]>([
  ['2024/5/1 8:05', undefined, '2024-05-01 08:05:00'],
  ['2024-05-01T08:05:09', undefined, '2024-05-01 08:05:09'],
  ['0001-01-01 00:00:00', undefined, '0001-01-01 00:00:00'],
  ['2024-05', 'YYYY-MM', '2024-05-01 00:00:00'],
  ['5月3日 2024', ['YYYY-MM-DD', 'M月D日 YYYY'], '2024-05-03 00:00:00'],
  ['2024-05', ['YYYY-MM-DD', 'HH:mm'], 'Invalid date'],
  [{ year: 2024, month: 1, hour: 7 }, undefined, '2024-02-01 07:00:00'],
  [new Date(2024, 1, 3), undefined, '2024-02-03 00:00:00'],
  ['2024-02-31', undefined, 'Invalid date'],
  ['明天', undefined, 'Invalid date'],
  ['', undefined, 'Invalid date'],
  [null, undefined, 'Invalid date'],
  [Number.NaN, undefined, 'Invalid date'],
])('reads %j by %j', (value, format, result) => {
  expect(dateOf(value, format).format(FULL)).toBe(result)
})

test('writes a date by tokens and copies everything else', () => {
  const sunday = dateOf('2024-03-03 15:05:09')
  expect(sunday.format('YY/M/D h:mm:ss hh 第E天 YYYY年MM月')).toBe('24/3/3 15:05:09 15 第7天 2024年03月')
})

test('a difference is whole unless it is to be precise', () => {
  const later = dateOf('2024-05-01 10:30')
  expect(later.diff('2024-05-01 09:00', 'hours')).toBe(1)
  expect(later.diff('2024-05-01 09:00', 'h', true)).toBe(1.5)
  // The difference is -10.5 hours and is cut towards zero; rounding down would give -11.
  expect(dateOf('2024-05-01').diff(later, 'hour')).toBe(-10)
  expect(later.isAfter('2024-05-01 10:29')).toBe(true)
  expect(later.isBefore(later)).toBe(false)
})

test('a copy leaves its original alone, and a ref follows what changes in place', () => {
  const month = ref(dateOf('2024-05-01'))
  dateOf(month.value).add(1, 'month')
  expect(month.value.format()).toBe('2024-05-01')
  month.value.add(1, 'month')
  expect(month.value.format()).toBe('2024-06-01')
})
