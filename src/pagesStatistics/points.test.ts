/*
 * Covers both signs, the limit itself, and rounding: 1.125 becomes 1.13.
 */
import { expect, test } from 'vitest'
import { inTenThousands } from './points'

test.each([
  [10000, 10000],
  [-10000, -10000],
  [30000, '3.00万'],
  [-30000, '-3.00万'],
  [99999, '10.00万'],
  [11250, '1.13万'],
])('%s points read %s', (points, text) => {
  expect(inTenThousands(points)).toBe(text)
})
