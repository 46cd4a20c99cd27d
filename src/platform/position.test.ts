/*
 * Checks the conversion to nine decimals for a point in Beijing; longitude 2.35 lies west of the
 * converted area and returns unchanged.
 */
import { expect, test } from 'vitest'
import { toChineseMap } from './position'

test('a place in Beijing is moved as Chinese maps have it, one abroad stays', () => {
  const beijing = toChineseMap({ latitude: 39.915, longitude: 116.404 })
  expect(beijing.latitude).toBeCloseTo(39.91640428150164, 9)
  expect(beijing.longitude).toBeCloseTo(116.41024449916938, 9)
  expect(toChineseMap({ latitude: 48.85, longitude: 2.35 })).toEqual({ latitude: 48.85, longitude: 2.35 })
})
