/*
 * Checks which calendar days an event is counted on; each row gives a start, an end and the
 * expected days.
 */
import { expect, test } from 'vitest'
import { daysOf } from './month'

// From 09:00 to 09:00 two days on, the end is cut back to midnight of the 5th, which drops out;
// 13:00 to 12:00 keeps it.
test.each([
  ['an afternoon', '2024-02-03 13:00', '2024-02-03 18:00', ['2024-02-03']],
  ['ending at its own time of day', '2024-02-03 09:00', '2024-02-05 09:00', ['2024-02-03', '2024-02-04']],
  ['ending earlier in the day', '2024-02-03 13:00', '2024-02-05 12:00', ['2024-02-03', '2024-02-04', '2024-02-05']],
  ['until midnight', '2024-02-03 13:00', '2024-02-05 00:00', ['2024-02-03', '2024-02-04']],
  ['over a leap day', '2024-02-28 09:00', '2024-03-01 18:00', ['2024-02-28', '2024-02-29', '2024-03-01']],
  ['as the service may write it', '2024/12/31 22:00:00', '2025/01/01 23:00:00', ['2024-12-31', '2025-01-01']],
  ['without an end', '2024-02-03 09:00', undefined, ['2024-02-03']],
  ['with an empty one', '2024-02-03 09:00', null, ['2024-02-03']],
])('%s', (_, start, end, days) => {
  expect(daysOf({ start, end })).toEqual(days)
})
