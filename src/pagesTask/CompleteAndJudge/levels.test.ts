/*
 * Runs scoreLevels for a task worth 10 points and passes the result to usualLevel: the value 1
 * comes first, then a level that needs no comment, and with neither there is none.
 */
import { expect, test } from 'vitest'
import { scoreLevels, usualLevel } from './levels'

type Level = [value: number, commentMust: boolean]
// A value of 0.825 gives 8.25, so two decimals are kept.
test.each<[Level[], scores: string[], usual: number | undefined]>([
  [
    [
      [1.2, true],
      [1, true],
      [0.8, false],
    ],
    ['12.00', '10.00', '8.00'],
    1,
  ],
  [
    [
      [1.2, true],
      [0.825, false],
    ],
    ['12.00', '8.25'],
    0.825,
  ],
  [[[1.2, true]], ['12.00'], undefined],
])('of %j, worth %j, %s is usual', (levels, scores, usual) => {
  const scored = scoreLevels(
    10,
    levels.map(([value, commentMust]) => ({ id: String(value), name: '', value, commentMust })),
  )
  expect(scored.map(({ score }) => score)).toEqual(scores)
  expect(usualLevel(scored)?.value).toBe(usual)
})
