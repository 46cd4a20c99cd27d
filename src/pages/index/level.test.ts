/*
 * Tables of examples pin down the arithmetic of levels: the share of the way to the next level,
 * kept between 10 and 100, and the number of conditions still open.
 */
import { expect, test } from 'vitest'
import type { TitleLevel } from '@/api/user'
import { levelProgress, openConditions } from './level'

// Of the 100 points between 100 and 200, a score of 150 has 50, which gives 50 per cent. A score
// of 101 would give 1 and is raised to 10; 250 would give 150 and is cut to 100.
test.each([
  ['half of the way', { score: 150, nowLevelScore: 100, nextScore: 200 }, 50],
  ['a start that can be seen', { score: 101, nowLevelScore: 100, nextScore: 200 }, 10],
  ['no more than the whole', { score: 250, nowLevelScore: 100, nextScore: 200 }, 100],
  ['the last level reached', { score: 201, nowLevelScore: 200, nextScore: 200 }, 100],
  ['the last level not reached', { score: 200, nowLevelScore: 200, nextScore: 200 }, 10],
  ['no next level', { score: 150, nowLevelScore: 100 }, 10],
])('progress: %s', (_, user, percent) => {
  expect(levelProgress(user)).toBe(percent)
})

test('conditions that are open: those not met, and the score', () => {
  const nextTitle = {
    minValue: 100,
    requireAchievementList: [{ complete: 1 }],
    requireMedalList: [{ complete: 0 }],
    requireBaseIdentifyList: [],
  } as unknown as TitleLevel
  // The medal is open and 150 reaches the minimum of 100, which makes 1; with 99 the score counts
  // too, which makes 2.
  expect(openConditions({ score: 150, nextTitle })).toBe(1)
  expect(openConditions({ score: 99, nextTitle })).toBe(2)
  expect(openConditions({ score: 99 })).toBe(0)
  expect(openConditions({ score: 99, nextTitle: { minValue: 100 } as TitleLevel })).toBe(1)
})
