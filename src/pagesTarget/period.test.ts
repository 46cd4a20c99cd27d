/*
 * Checks the period helpers against a small tree of two years, in which all quarters share the
 * same months and all months the same weeks.
 */
import { expect, test } from 'vitest'
import type { Period, PeriodNode } from '@/api/target'
import { type Column, columnsOf, cutTo, depthOf, isWhole, wordsOf } from './period'

const week: PeriodNode[] = [
  { value: 1, label: '第1周' },
  { value: 2, label: '第2周' },
]
/**
 * A month's value is its place in the quarter, not in the year: 3 reads 6月 here, in either
 * quarter.
 */
const months = [4, 5, 6].map((month, at) => ({ value: at + 1, label: `${month}月`, children: week }))
const quarters = [1, 2].map((value) => ({ value, label: `第${value}季度`, children: months }))
const tree = [2026, 2025].map((value) => ({ value, label: `${value}`, children: quarters }))

/**
 * Type 5 counts no numbers, so even four zeros are whole. A year missing from the tree still gets
 * its words, because the year is written from the number itself.
 */
const CASES: [type: number, given: Period, cut: Period, whole: boolean, words: string][] = [
  [1, [2025, 2, 3, 2], [2025, 2, 3, 2], true, '2025年第2季度6月第2周'],
  [2, [2025, 2, 3, 2], [2025, 2, 3, 0], true, '2025年第2季度6月'],
  [3, [2025, 2, 3, 2], [2025, 2, 0, 0], true, '2025年第2季度'],
  [4, [2025, 2, 3, 2], [2025, 0, 0, 0], true, '2025年'],
  [5, [2025, 2, 3, 2], [0, 0, 0, 0], true, ''],
  [3, [2025, 0, 0, 0], [2025, 0, 0, 0], false, '2025年'],
  [1, [0, 0, 0, 0], [0, 0, 0, 0], false, ''],
  [4, [1999, 0, 0, 0], [1999, 0, 0, 0], true, '1999年'], // no longer offered
]
test.each(CASES)('a period of type %i: %j', (type, given, cut, whole, words) => {
  expect(cutTo(type, given)).toEqual(cut)
  expect(isWhole(type, cut)).toBe(whole)
  expect(wordsOf(tree, cut)).toBe(words)
})

test('a picker has a column for each number that counts', () => {
  // Follows the first branch down, one column a level: type 3 has depth 2, so year and quarter
  // give 2.
  const columns = ([first]: Column[] = []): number => (first ? 1 + columns(first.children) : 0)
  expect([1, 2, 3, 4].map((type) => columns(columnsOf(tree, depthOf(type))))).toEqual([4, 3, 2, 1])
})
