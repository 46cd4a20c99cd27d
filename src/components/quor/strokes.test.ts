/*
 * Checks the turning and shrinking of signature strokes on bare x and y pairs, which `stroke`
 * packs into one group and `pointsOf` unpacks.
 */
import type { PointGroup } from 'signature_pad'
import { expect, test } from 'vitest'
import { toFit, toSideways, toUpright } from './strokes'

const stroke = (...points: [x: number, y: number][]) =>
  [{ points: points.map(([x, y], time) => ({ x, y, time, pressure: 0 })) }] as PointGroup[]
const pointsOf = ([first]: PointGroup[]) => first!.points.map(({ x, y }) => [x, y])

test('what was written down a screen 300 wide reads from left to right, and turns back unchanged', () => {
  const down = stroke([200, 0], [200, 400])
  const upright = toUpright(down, 300)
  // Both points have x = 200, so y becomes 300 - 200 = 100, and the old y is the new x.
  expect(pointsOf(upright)).toEqual([
    [0, 100],
    [400, 100],
  ])
  expect(toSideways(upright, 300)).toEqual(down)
})

test('only what would reach out is made smaller, in both directions alike', () => {
  // The width allows (200 - 5) / 395 and the height (300 - 5) / 100; the smaller factor applies to
  // both axes.
  expect(pointsOf(toFit(stroke([10, 20], [395, 100]), 200, 300))).toEqual([
    [10 * (195 / 395), 20 * (195 / 395)],
    [195, 100 * (195 / 395)],
  ])
  expect(pointsOf(toFit(stroke([10, 20], [150, 100]), 200, 300))).toEqual([
    [10, 20],
    [150, 100],
  ])
  // Only the right and bottom ends are measured, so negative coordinates stay as they are.
  const beyond = stroke([-10, -20], [150, 100])
  expect(toFit(beyond, 200, 300)).toEqual(beyond)
})
