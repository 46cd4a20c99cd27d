/*
 * Checks the marks of value axes, the places of figures and the path of smooth lines, with results
 * worked out by hand.
 */
import { expect, test } from 'vitest'
import { curve, marksFor, placeFigures, quartersFor } from './axes'

// For 137, a fifth is 27.4, which rounds up to steps of 30 and ends the axis at 150.
test.each([
  [[], undefined, [0, 1, 2, 3, 4, 5]],
  [[0, 0], undefined, [0, 1, 2, 3, 4, 5]],
  [[1], undefined, [0, 1]],
  [[3, 8], undefined, [0, 2, 4, 6, 8]],
  [[137], undefined, [0, 30, 60, 90, 120, 150]],
  [[120, -35], undefined, [-40, 0, 40, 80, 120]],
  [[-2], undefined, [-2, -1, 0]],
  [[0.29], undefined, [0, 0.06, 0.12, 0.18, 0.24, 0.3]],
  [[0], 1.2, [0, 0.24, 0.48, 0.72, 0.96, 1.2]],
])('the axis for %j that ends at %s is marked %j', (values, max, marks) => {
  expect(marksFor(values, max)).toEqual(marks)
})

// For 41, a quarter is 10.25, so the step is 20 and the top 60, which is then cut into four steps
// of 15.
test.each([
  [[], [0, 2.5, 5, 7.5, 10]],
  [[0], [0, 2.5, 5, 7.5, 10]],
  [[7], [0, 2, 4, 6, 8]],
  [
    [12, 37],
    [0, 10, 20, 30, 40],
  ],
  [[41], [0, 15, 30, 45, 60]],
  [[1234], [0, 375, 750, 1125, 1500]],
  [
    [37, -4],
    [-20, 0, 20, 40],
  ],
  [[-3], [-3, -2, -1, 0]],
])('from afar the axis for %j is marked %j', (values, marks) => {
  expect(quartersFor(values)).toEqual(marks)
})

// At 50 and 54, the lower figure goes to 54 + 14 = 68. At 100 that would pass the floor, so it
// stands above, at 94.
test.each([
  ['far apart', [20, 80], [74, 14]],
  ['close', [50, 54], [68, 44]],
  ['close to the foot', [96, 100], [94, 82]],
  ['of three lines', [50, 52, 54], [68, 46, 34]],
])('figures %s never cover each other', (_, heights, places) => {
  const points = heights.map((y) => ({ x: 0, y, value: y }))
  expect(placeFigures(points, 100).map(({ y }) => y)).toEqual(places)
})

test('a line between two equal values stays level, also beside a peak', () => {
  const line = curve([100, 100, 0].map((y, at) => ({ x: 30 * at, y, value: 0 })))
  expect(line).toBe('M0 100C10 100 20 100 30 100C40 100 50 0 60 0')
})
