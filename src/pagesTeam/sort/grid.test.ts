/*
 * Checks where a dragged tile lands and how the others give way, in rows of four.
 */
import { expect, test } from 'vitest'
import { shiftOf, targetOf } from './grid'

// From the middle of column 0, 0.6 reaches 1.1 and so column 1; 0.4 reaches only 0.9.
test.each([
  ['one to the right', 0, 8, [0.6, 0], 1],
  ['not far enough', 0, 8, [0.4, 0.4], 0],
  ['a row down', 1, 8, [0, 1], 5],
  ['past the end of the last row', 0, 5, [2, 1], 4],
  ['out at the bottom right', 2, 8, [9, 9], 7],
  ['out at the top left', 6, 8, [-9, -9], 0],
])('a tile lands: %s', (_, from, count, [across = 0, down = 0], place) => {
  expect(targetOf(from, count, across, down)).toBe(place)
})

test('the tiles between make room, over the end of a row too', () => {
  // Place 4 moves to 3: three across, one up.
  expect([0, 1, 2, 3, 4, 5].map((place) => shiftOf(place, { from: 1, to: 4 }))).toEqual([
    { across: 0, down: 0 },
    { across: 0, down: 0 },
    { across: -1, down: 0 },
    { across: -1, down: 0 },
    { across: 3, down: -1 },
    { across: 0, down: 0 },
  ])
  expect(shiftOf(3, { from: 5, to: 2 })).toEqual({ across: -3, down: 1 })
})
