/*
 * Checks where a dragged row lands, also exactly where two middles meet.
 */
import { expect, test } from 'vitest'
import { targetOf } from './dragSort'

// Three rows of 40, a tall one and a last one, 10 apart.
const places = [0, 50, 100, 150, 260].map((top, index) => ({ top, height: index === 3 ? 100 : 40 }))

// The middles are 20, 70, 120, 200 and 280. Row 2 moved by 79 reaches 199 and stays; by 80 it
// reaches 200 and passes.
test.each([
  ['a trembling finger moves nothing', 2, -3, 2],
  ['a trembling finger moves nothing', 2, 3, 2],
  ['down to the middle of the second next', 0, 100, 2],
  ['up to the middle of the one before', 2, -51, 1],
  ['a tall row gives way at its own middle', 2, 79, 2],
  ['a tall row gives way at its own middle', 2, 80, 3],
  ['beyond the end', 1, 5000, 4],
  ['above the top', 3, -5000, 0],
])('%s', (_, from, offset, to) => {
  expect(targetOf(places, from, offset)).toBe(to)
})
