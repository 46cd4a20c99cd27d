/*
 * Freezes the clock on chosen days and compares the named ranges with the expected ones, as month
 * and day only.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { periodsOfToday } from './periods'

afterEach(() => vi.useRealTimers())

test.each([
  ['2026-03-15', '上周 03/02 03/08，本周 03/09 03/15，上月 02/01 02/28，本月 03/01 03/15'], // a Sunday
  ['2027-01-01', '上周 12/21 12/27，本周 12/28 01/01，上月 12/01 12/31，本季 01/01 01/01，本年 01/01 01/01'],
  ['2028-03-31', '上月 02/01 02/29，本季 01/01 03/31'],
])('on %s: %s', (today, expected) => {
  // Without a zone this is local noon, so the local date matches in any time zone.
  vi.useFakeTimers({ now: new Date(`${today}T12:00`) })
  const periods = periodsOfToday().map(({ name, start, end }) => [name, start.slice(5), end.slice(5)].join(' '))
  expect(periods).toEqual(expect.arrayContaining(expected.split('，')))
})
