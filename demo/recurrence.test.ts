/*
 * Checks which moments `nextRun` finds for a rule and which days `isHoliday` takes. Each row of
 * the table names a rule, a moment to start from and the moments expected after it. A helper feeds
 * every result back in as the next start, so a row also shows that a moment is not found twice.
 * All dates are fixed, and the day of the test run plays no part.
 */
import { expect, test } from 'vitest'
import { isHoliday, nextRun, type Recurrence } from './recurrence'
import { dayNumber, momentOf, textOf } from './time'

/** The next moments from one on, one after the other. */
function runs(rule: Partial<Recurrence>, from: string, count: number) {
  const found: string[] = []
  for (let at = momentOf(from); found.length < count; ) {
    // Daily at nine unless the row says otherwise: its rule is spread last and wins.
    const next = nextRun({ cycleType: 1, times: [[9, 0]], ...rule }, at)
    // An empty text marks the end of a rule, and leaving here keeps the loop from asking the same
    // question for ever.
    if (next === undefined) return [...found, '']
    found.push(textOf(next))
    at = next
  }
  return found
}

/**
 * Writes the days as the form does: '1|7' becomes the weekdays 1 and 7, '3_15|12_1' two dates.
 */
const on = (cycleType: number, days: string, more?: Partial<Recurrence>) => ({
  cycleType,
  days: days.split('|'),
  ...more,
})
const [WEEKLY, MONTHLY, YEARLY] = [2, 3, 4] as const

// Intervals count whole cycles from that of `startDate`. 5 March 2026 is a Thursday, so its week
// gives Friday the 6th, the following week is left out, and Monday the 16th is next. With 20
// November as the first day and every second month, December is one month off and January two.
test.each<[name: string, rule: Partial<Recurrence>, from: string, next: string[]]>([
  ['today, if the time is still to come', {}, '2026-03-10 08:59', ['2026-03-10 09:00', '2026-03-11 09:00']],
  ['over the turn of the year', {}, '2026-12-31 10:00', ['2027-01-01 09:00']],
  [
    'several times a day, in any order',
    {
      times: [
        [18, 30],
        [0, 15],
      ],
    },
    '2026-03-10 12:00',
    ['2026-03-10 18:30', '2026-03-11 00:15'],
  ],
  ['not before its first day', { startDate: '2026-05-01' }, '2026-03-10 12:00', ['2026-05-01 09:00']],
  [
    'every third day, counted from the first one',
    { interval: 3, startDate: '2026-02-26' },
    '2026-02-27 00:00',
    ['2026-03-01 09:00', '2026-03-04 09:00'],
  ],
  [
    'on its last day, and never afterwards',
    { startDate: '2026-03-01', endDate: '2026-03-11' },
    '2026-03-10 10:00',
    ['2026-03-11 09:00', ''],
  ],
  ['on Monday and Sunday', on(WEEKLY, '1|7'), '2026-03-10 12:00', ['2026-03-15 09:00', '2026-03-16 09:00']],
  [
    'every other week, which begins on Monday',
    on(WEEKLY, '1|5', { interval: 2, startDate: '2026-03-05' }),
    '2026-03-05 12:00',
    ['2026-03-06 09:00', '2026-03-16 09:00', '2026-03-20 09:00'],
  ],
  [
    'on the 31st, or the last day of a shorter month',
    on(MONTHLY, '31'),
    '2026-01-31 10:00',
    ['2026-02-28 09:00', '2026-03-31 09:00', '2026-04-30 09:00'],
  ],
  ['once where two days are one', on(MONTHLY, '30|31'), '2026-02-01 00:00', ['2026-02-28 09:00', '2026-03-30 09:00']],
  [
    'every second month, over the turn of the year',
    on(MONTHLY, '15', { interval: 2, startDate: '2026-11-20' }),
    '2026-11-20 12:00',
    ['2027-01-15 09:00', '2027-03-15 09:00'],
  ],
  ['on a leap day', on(YEARLY, '2_29'), '2027-03-01 00:00', ['2028-02-29 09:00', '2029-02-28 09:00']],
  ['on two dates a year', on(YEARLY, '3_15|12_1'), '2026-03-15 10:00', ['2026-12-01 09:00', '2027-03-15 09:00']],
  [
    'neither on a holiday nor at the weekend',
    { skipSaturdays: true, skipSundays: true, skipHolidays: true },
    '2026-04-30 10:00',
    ['2026-05-04 09:00'],
  ],
  ['never, where all of its days are skipped', on(WEEKLY, '6', { skipSaturdays: true }), '2026-04-02 00:00', ['']],
])('what recurs is due %s', (_, rule, from, next) => {
  // The length of the expected list says how many moments to ask for, the empty one at the end
  // included.
  expect(runs(rule, from, next.length)).toEqual(next)
})

test('the statutory holidays follow both calendars', () => {
  // True or false for each of the dates in 2026, taken at noon.
  const days = (list: string) => list.split(' ').map((date) => isHoliday(dayNumber(momentOf(`2026-${date} 12:00`))))
  // New Year, the Spring Festival with its eve, Qingming, Labour Day, Dragon Boat, Mid-Autumn, the National Day.
  expect(days('01-01 02-16 02-17 02-19 04-05 05-02 06-19 09-25 10-03')).not.toContain(false)
  // The days right beside the holidays above, where a span that is one day too long would show.
  expect(days('01-02 02-15 02-20 04-04 05-03 06-18 09-26 10-04')).not.toContain(true)
})
