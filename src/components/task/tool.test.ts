/*
 * Checks the points proposed from hours and from cost, rounded to two decimals.
 */
import { expect, test } from 'vitest'
import { scoreOfCost, scoreOfHours } from './tool'

const tool = {
  workingScore: 10,
  difficultyList: [
    { name: '简单', value: 1 },
    { name: '困难', value: 1.2 },
  ],
  priorityList: [{ value: 1 }, { value: 1.5 }],
}

// The first row is 8 * 10 * 1.2 * 1.5 = 144. Positions count from 1, so 0 and 3 miss the lists of
// two and give 0.
test.each([
  [8, 2, 2, 144],
  [0.333, 1, 1, 3.33],
  [8, 0, 2, 0],
  [8, 3, 2, 0],
  [8, 2, 3, 0],
])('%s hours of difficulty %i and priority %i are worth %s', (hours, difficulty, priority, points) => {
  expect(scoreOfHours(hours, tool, difficulty, priority)).toBe(points)
})

test.each([
  [333, 1, 3.33],
  [250, 3, 7.5],
])('a cost of %i at %i points for 100 yuan is worth %s', (cost, moneyScore, points) => {
  expect(scoreOfCost(cost, { ...tool, moneyScore })).toBe(points)
})
