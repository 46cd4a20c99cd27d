/*
 * Pins the wording of a score of 12: unit, spacing, and the empty text for an unknown `sortType`.
 */
import { expect, test } from 'vitest'
import { figureOf } from './customItem'

test.each([
  [{ sortType: 1, itemType: 2 }, '12 点'],
  [{ sortType: 1, itemType: 0 }, '12 点'],
  [{ sortType: 2, itemType: 1 }, '12金币'],
  [{ sortType: 3, itemType: 1 }, '12次'],
  [{ sortType: 4, itemType: 1 }, ''],
])('%j says %s', (item, text) => {
  expect(figureOf(item, 12)).toBe(text)
})
