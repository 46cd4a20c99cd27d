/*
 * Checks the arithmetic between the service's figures and what a dashboard shows, mostly as tables
 * of cases with one row for each edge. The clock is frozen at noon of one day before each test, so
 * that spans of time come out the same on every run, and real timers return afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { chartOf, percentOf, renewed, sharesOf, timeAgo, timeLeft, timeLeftBegun, totalOf } from './figures'
import { durationOf, intervalOf } from './interval'
import { trendOf } from './strategy'

// A name without a count becomes 0, but without any countList there are no shares at all. Values
// aren't rounded here: 2.25 stays.
test.each([
  [undefined, []],
  [{ nameList: ['绿灯', '红灯'], countList: [4] }, [4, 0]],
  [{ nameList: ['绿灯'] }, []],
  [{ legend: [], series: [{ name: 'A', value: 4 }, {}] }, [4, 0]],
  [{ xAxis: ['一', '二'], series: [{ data: [1, 2.25] }] }, [1, 2.25]],
  [[{ name: 'A', data: 7 }], [7]],
  [{}, []],
])('of shares sent as %j the values are %j', (sent, values) => {
  expect(sharesOf(sent as never).map(({ data }) => data)).toEqual(values)
})
test('a chart that the service leaves out has nothing to draw', () => {
  expect(chartOf(null)).toEqual({ categories: [], series: [] })
})
test('an answer that says nothing of a figure leaves it as it was, where that is wanted', () => {
  const before = { count: [1], list: [1], chart: [1] }
  // Both count and list come empty, but only count is among the kept names, so list is emptied.
  expect(renewed({ count: [], list: [], chart: [2] }, before, ['count', 'chart'])).toEqual({
    count: [1],
    list: [],
    chart: [2],
  })
})

test('a total has one decimal at most', () => {
  expect(totalOf(sharesOf([{ name: 'A', data: 12.34 }] as never))).toBe(12.3)
})

beforeEach(() => vi.useFakeTimers({ now: new Date('2027-03-05T12:00:00') }))
afterEach(() => void vi.useRealTimers())
// With 25 hours left, whole units give 1 day and begun ones 2. Thirty seconds are less than the
// smallest unit, so the fallback of one minute steps in.
test.each([
  ['2027-03-05 12:20:00', '剩余 20分钟', '剩余 1小时'],
  ['2027-03-06 13:00:00', '剩余 1天', '剩余 2天'],
  ['2027-03-05 12:00:30', '剩余 1分钟', '剩余 1小时'],
  ['2027-03-02 12:00:00', '已超期 72小时', '已超期 72小时'],
  ['', '--', '--'],
  [undefined, '--', '--'],
])('a task that closes at %s has %s, or %s where what has begun counts', (closing, whole, begun) => {
  expect([timeLeft(closing), timeLeftBegun(closing)]).toEqual([whole, begun])
})
// 59 seconds fill no unit, and neither does a moment still to come, whose span is negative.
test.each([
  ['2027-03-05 11:59:01', '刚刚'],
  ['2027-03-05 10:59:00', '1小时前'],
  ['2027-03-04 11:00:00', '1天前'],
  ['2027-03-09 11:00:00', '刚刚'],
])('%s was %s', (moment, words) => {
  expect(timeAgo(moment)).toBe(words)
})

// Exactly 1 is read as the whole, so it gives 100 and not 1 per cent.
test.each([
  [0.456, 45.6],
  [45, 45],
  [1, 100],
  [130, 130],
  [undefined, undefined],
])('progress of %s is %s per cent', (progress, percent) => {
  expect(percentOf(progress)).toBe(percent)
})
test.each([
  [84, 80, 5],
  [76, 80, -5],
  [84, 0, 0],
  [undefined, 80, 0],
])('an index of %s after %s has changed by %s per cent', (value, before, trend) => {
  expect(trendOf(value, before)).toBe(trend)
})
// A quarter of the stay, within 300 and 1000 ms: 1000 / 4 = 250 is raised to 300, 30000 / 4 = 7500
// cut to 1000. An interval of 0 falls back to 30, while -5 is raised to 1.
test.each([
  [{ intervalValue: 30, intervalUnit: 0 }, 30000, 1000],
  [{ intervalValue: 1, intervalUnit: 0 }, 1000, 300],
  [{ intervalValue: 2, intervalUnit: 1 }, 120000, 1000],
  [{ intervalValue: 0, intervalUnit: 0 }, 30000, 1000],
  [{ intervalValue: -5, intervalUnit: 1 }, 60000, 1000],
])('in a set with %j each stays for %s ms and moves in %s', (group, interval, duration) => {
  expect([intervalOf(group), durationOf(intervalOf(group))]).toEqual([interval, duration])
})
