/*
 * Pins down the texts that the format functions give for dates, deadlines, durations, codes and
 * phone numbers. Tests whose result depends on the present first set a faked clock; the others
 * call the functions directly.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import * as format from './format'

// Only Date is faked, so real timers go on running. The clock is given back after each test, so no
// set time leaks into the next.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())
const at = (now: string) => vi.setSystemTime(new Date(now)) // without a zone it is local time

// Each row holds the present, the date sent and the expected text. Weeks begin on Monday: seen
// from Monday the 13th, Sunday the 12th belongs to last week and reads 上周日, not 昨天.
test.each([
  // a Wednesday
  ['2024-05-15T12:00', '2024-05-15 09:05:00', '今天 09:05'],
  ['2024-05-15T12:00', '2024-05-14 09:05:00', '昨天 09:05'],
  ['2024-05-15T12:00', '2024-05-16 09:05:00', '明天 09:05'],
  ['2024-05-15T12:00', '2024-05-19 09:05:00', '本周日 09:05'],
  ['2024-05-15T12:00', '2024-05-06 09:05:00', '上周一 09:05'],
  ['2024-05-15T12:00', '2024-05-26 09:05:00', '下周日 09:05'],
  ['2024-05-15T12:00', '2024-05-27 09:05:00', '05-27 09:05'],
  ['2024-05-15T12:00', '2023-05-15 09:05:00', '2023-05-15 09:05'],
  ['2024-05-13T12:00', '2024-05-12 09:05:00', '上周日 09:05'],
  // the last days of December lie in the first week of the next year
  ['2024-12-31T12:00', '2024-01-02 09:05:00', '01-02 09:05'],
  ['2024-12-31T12:00', '2024-12-24 09:05:00', '12-24 09:05'],
  ['2024-12-31T12:00', '2024-12-30 09:05:00', '昨天 09:05'],
  ['2021-01-01T12:00', '2021-12-31 09:05:00', '12-31 09:05'],
])('at %s, %s reads %s', (now, date, text) => {
  at(now)
  expect(format.timeFormatter(date)).toBe(text)
  expect(format.formatTime(date)).toBe(text)
})

test.each([undefined, null, '', '0001-01-01 00:00:00', '0001/01/01', '0001-01-01T00:00:00', '待定'])(
  'no date, sent as %j, shows nothing',
  (value) => {
    // timeFormatter answers a missing date with one space, while the functions below give an empty
    // string.
    expect(format.timeFormatter(value)).toBe(' ')
    expect(format.formatTime(value).trim()).toBe('')
    expect(format.timeFormatterPlus(value)).toBe('')
    expect(format.formatEndTimeClass(value)).toBe('time')
    expect(format.formatScoreTime(value) + format.formatHolidayTime(value) + format.timeFormatWeek(value)).toBe('')
  },
)

// Half a minute before the deadline counts as 0 minutes left, but one second after it the deadline
// has passed. The same moment may come with dashes, slashes, as /Date(…)/ or as milliseconds in a
// string.
test.each([
  ['2024-05-15 12:00:30', '剩余0分', 'time'],
  ['2024/05/16 13:00:00', '剩余1天1小时', 'time'],
  ['2024-05-15T11:59:59', '今天 11:59截止', 'over_time'],
  [`/Date(${+new Date('2024-05-15T13:01')})/`, '剩余1小时1分', 'time'],
  [String(+new Date('2024-05-15T13:01')), '剩余1小时1分', 'time'],
])('the deadline %s reads %s', (deadline, text, style) => {
  at('2024-05-15T12:00')
  expect(format.timeFormatterPlus(deadline)).toBe(text)
  expect(format.formatEndTimeClass(deadline)).toBe(style)
})

// A unit is used only above its size: 60 stays in minutes and 1440 in hours. 43201 leaves one
// minute over, which is less than a day and is dropped.
test.each([
  [-5, '-5分'],
  [60, '60分'],
  [61, '1小时1分'],
  ['120', '2小时'],
  [1440, '24小时'],
  [1500, '1天1小时'],
  [43200, '30天'],
  [43201, '1个月'],
  [61 * 1440, '2个月1天'],
])('%s minutes are %s', (minutes, text) => {
  expect(format.overTimeFormatter(minutes)).toBe(text)
})

// These calls run while the table is built, before beforeEach sets a clock, so only functions that
// don't depend on the present belong here. -0.29 gives 28% because 100 * 0.29 is slightly below 29
// in floating point and is cut, not rounded.
test.each([
  [format.formatRole(0), '发起人'],
  [format.formatRole(12), ''],
  [format.formatTaskType('3'), '项目'],
  [format.formatTaskType(null), ''],
  [format.formatPriority(5), 'fifth'],
  [format.formatPriority(1), 'first'],
  [format.formatScore(5), '+5'],
  [format.formatScore(0), 0],
  [format.formatScoreClass(0), 'minus'],
  [format.percentFormat(-0.29, '%'), '28%'],
  [format.formatScoreTime('2024-05-01 08:00:00'), '05月01日'],
  [format.formatHolidayTime('2024-5'), '2024年05月'],
  [format.timeFormatWeek('2024-05-19'), '2024-05-19 星期日'],
  [format.formatWeeks('7'), '周日'],
  [format.returnColor(-1), '#ff0000'],
  [format.returnColor(21), undefined],
  [format.phoneFormater('138'), '138'],
  [format.phoneFormater('1381234'), '138 1234'],
  [format.phoneFormater('138 1234 5678 9012'), '138 1234 5678'],
])('%j is shown as %j', (shown, text) => {
  expect(shown).toBe(text)
})

test('a chart has a colour for every index', () => {
  expect(format.getRandomColor(8)).toBe('#ea7ccc')
  expect(format.getRandomColor(30)).toMatch(/^#[0-9A-F]{6}$/)
})

describe('on Sunday, 31 March 2024', () => {
  // Runs after the outer beforeEach, which has to fake Date before the time can be set. Half an
  // hour before midnight on the last day of a month, week and quarter shows up ranges that slip by
  // a day.
  beforeEach(() => void at('2024-03-31T23:30'))

  test.each([
    [1, ['2024-03-25', '2024-03-31']],
    [2, ['2024-03-18', '2024-03-24']],
    [3, ['2024-03-01', '2024-03-31']],
    [4, ['2024-02-01', '2024-02-29']],
    [5, []],
  ])('period %i is %j', (kind, days) => {
    expect(format.getDateRange(kind)).toEqual(days)
  })

  test('the quarter and the year are written with slashes', () => {
    expect(format.getThisQuarter()).toEqual(['2024/01/01', '2024/03/31'])
    expect(format.getThisYear()).toEqual(['2024/01/01', '2024/12/31'])
  })
})
