import { afterEach, expect, test, vi } from 'vitest'
import { rangeOf } from './periods'

// Without this the faked date would leak into later tests.
afterEach(() => void vi.useRealTimers())

test.each([
  ['2027-03-01', 2, ['2027-02-01', '2027-02-28']],
  ['2027-01-31', 3, ['2027-01-01', '2027-01-31']],
  ['2027-01-03', 4, ['2026-12-28', '2027-01-03']], // a Sunday
  ['2027-01-04', 4, ['2027-01-04', '2027-01-10']],
  ['2027-01-01', 5, ['2026-12-31', '2027-01-01']],
  ['2026-12-31', 6, ['2026-12-31', '2027-01-01']],
  ['2026-12-31', 1, ['2017-1-1', '2026-12-31']],
])('on %s period %i is %j', (today, code, range) => {
  // Noon without a zone is local time, so the local day is the one named, wherever the tests run.
  vi.useFakeTimers({ now: new Date(`${today}T12:00`) })
  expect(rangeOf(code)).toEqual(range)
})
