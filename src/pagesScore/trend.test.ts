/*
 * Checks which number and month are sent for a choice of period, and how the days of a chart are
 * named.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { chartOf, ofMonth, ofPeriod } from './trend'

// Only `Date` is faked, so real timers go on running; the clock stands at 2026-05-31, which makes
// 2026-05 the current month.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-05-31T12:00') }))
afterEach(() => void vi.useRealTimers())

test.each([
  [() => ofPeriod(0), { val: 0, month: '选择月份' }],
  [() => ofPeriod(2), { val: 2, month: '2026-05' }],
  [() => ofMonth('2026-05'), { val: 2, month: '2026-05' }],
  [() => ofMonth('2026-04'), { val: -1, month: '2026-04' }],
])('%s is asked as %j', (choose, sent) => {
  expect(choose()).toEqual(sent)
})

const days = (count: number) => Array.from({ length: count }, () => ({ time: '2026-05-01', sumScore: -0.005 }))
// Both sides of the limit: 31 points go without a year, the 32nd brings it in.
test.each([
  [31, '05/01'],
  [32, '26/05/01'],
])('%i days are named such as %s', (count, name) => {
  expect(chartOf(days(count)).categories[0]).toBe(name)
})
