/*
 * Checks by names alone how a batch of lines is merged into existing check items.
 */
import { expect, test } from 'vitest'
import { addLines, newCheckItem } from './checkItems'

const names = (before: string[], lines: string[]) =>
  addLines(
    before.map((name) => newCheckItem(name)),
    lines,
  ).map((item) => item.name)

test('a batch fills empty items first, adds nothing twice and leaves no empty item', () => {
  expect(names(['B', ' ', ''], ['A', 'A', 'B'])).toEqual(['B', 'A'])
  // 'B ' is compared trimmed but keeps its space; C finds no empty item left and is appended.
  expect(names(['', 'B '], ['A', 'B', 'C'])).toEqual(['A', 'B ', 'C'])
})
