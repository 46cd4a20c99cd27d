// The achievements of a company, and how far everybody has come: level by level, as their conditions are met.

import type { Achievement as Shown } from '../../src/api/achievement'
import { plain } from '../changes'
import { notify, type Sent } from '../messages'
import { givePoints } from '../points'
import { DAY, textOf } from '../time'
import { records, type World } from '../world'
import type { Achievement, Gain } from './achievement'
import { sampleAchievements, sampleGains } from './achievementSamples'
import { progressOf, showConditions } from './conditions'
import { achievementPicture, awardDue, awardMedal, medalPicture, medals } from './medals'

export const achievements = records('achievements', sampleAchievements)
export const achievementTypes = { work: '工作', honour: '荣誉' }

export const gains = records('gains', sampleGains)
/**
 * Highest level first, so the first entry is how far somebody has come. `filter` has made a new
 * list, so sorting leaves the order of the kept one alone.
 */
const gainsOf = (world: World, userId: string, achievementId: string) =>
  gains(world)
    .filter((one) => one.userId === userId && one.achievementId === achievementId)
    .sort((one, other) => other.level - one.level)

/**
 * Used for new gains and for those of the samples, so both read alike.
 */
const messageOf = (world: World, { id, achievementId, level }: Gain) => {
  const name = achievements(world).find((one) => one.id === achievementId)?.name
  return { about: 'achievement' as const, id, text: `恭喜您达成成就「${plain(name ?? '')}」Lv.${level}`, operator: 20 }
}
/**
 * Only the last five days: of the samples, the two that wait, 1 and 55 hours old, get a message,
 * while the others are at least 20 days old.
 */
export const gainMessages = (world: World): Sent[] =>
  gains(world)
    .filter(({ time }) => time > Date.now() - 5 * DAY)
    .map((one) => ({ ...messageOf(world, one), to: [one.userId], time: one.time }))

/** The next level, once the last one has been received. */
export function rise(world: World, userId: string, { id, levels }: Achievement, isGranted = false) {
  const [last] = gainsOf(world, userId, id)
  // Levels count from 1 and the list from 0, so the last level is the index of the next: after
  // level 2 comes `levels[2]`, the third. Without a gain it is the first.
  const next = levels[last?.level ?? 0]
  // Ends at the top level, or while the last one waits to be received. Comparing with `false` lets
  // somebody without any gain pass.
  if (!next || last?.isReceived === false) return
  // A granted level skips the conditions, but not the rule above.
  if (!isGranted && progressOf(world, userId, next.conditions, next.enough) < 1) return
  const level = (last?.level ?? 0) + 1
  const state = { time: Date.now(), isReceived: false, isSeen: false }
  const reached: Gain = { id: crypto.randomUUID(), achievementId: id, userId, level, ...state }
  notify(world, [userId], messageOf(world, reached))
  gains(world).unshift(reached) // afterwards: the first message brings those of the samples
}
/** Whatever this person deserves by now. */
export function catchUp(world: World, userId: string) {
  awardDue(world, userId)
  // Brings at most one level of each achievement, since the new gain must be received before the
  // next can follow.
  for (const one of achievements(world)) rise(world, userId, one)
}

/**
 * Expects a gain that hasn't been received yet: the points are given on each call, without a look
 * at `isReceived`. They carry the gain's id as their record.
 */
export function receiveLevel(world: World, one: Gain, { name, levels }: Achievement) {
  one.isReceived = true
  const { userId, level, id: recordId } = one
  // If the achievement has no such level, the gain is marked as received and brings nothing.
  const { score = 0, medalIds = [] } = levels[level - 1] ?? {}
  const reason = `成就「${name}」Lv.${level}`
  if (score) givePoints(world, { userId, score, kind: 'other', reason, recordId })
  for (const medal of medals(world)) if (medalIds.includes(medal.id)) awardMedal(world, medal, [userId], '', reason)
}

/** An achievement as this person sees it. */
export function showAchievement(world: World, userId: string, achievement: Achievement): Shown {
  const { id, name, remark, levels } = achievement
  // Without a gain `receiveStatus` is 0, with one that waits 1, and once received 2; `receiveId`
  // is filled only for 1. `currentLevelIndex` is 0 both before the first level and on it. At the
  // top there is no next level, and the progress is 1.
  const [last] = gainsOf(world, userId, id)
  const currentLevel = last?.level ?? 0
  const next = levels[currentLevel]
  return {
    id,
    name,
    remark,
    imgUrl: achievementPicture(id),
    receiveStatus: last ? (last.isReceived ? 2 : 1) : 0,
    receiveId: last?.isReceived === false ? last.id : '',
    getTime: last ? textOf(last.time) : '',
    currentLevel,
    currentLevelIndex: Math.max(0, currentLevel - 1),
    progress: next ? progressOf(world, userId, next.conditions, next.enough) : 1,
    levelList: levels.map(({ conditions, enough = 0, score, medalIds = [] }, at) => ({
      level: at + 1,
      matchMode: enough,
      ruleList: showConditions(world, userId, conditions),
      reward: { score, medalIds: medalIds.map((one) => ({ id: one, img: medalPicture(one) })) },
    })),
  }
}
