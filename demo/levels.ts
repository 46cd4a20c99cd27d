// The growth route: what each level takes and brings, and how far somebody has come.
import type { TitleChange } from '../src/api/title'
import type { TitleLevel } from '../src/api/user'
import { idOf } from './company'
import { achievements, gains } from './honours/achievements'
import { awardsOf, medals } from './honours/medals'
import { isCertified } from './identities'
import { atWork } from './people'
import { givePoints, pointsOf, sum } from './points'
import { HOUR } from './time'
import { kept, type World } from './world'

interface Level {
  name: string
  /** The points it takes. */
  minValue: number
  description: string
  certificate?: string
  /** An achievement at this level, and a medal so many times. */
  achievement?: [id: string, level: number]
  medal?: [id: string, count: number]
  score: number
  coins: number
  gift?: string
}
const LEVELS: Level[] = [
  { name: '崭露头角', minValue: 0, description: '每一位同事的起点', score: 0, coins: 0 },
  { name: '初露锋芒', minValue: 500, description: '能独立完成岗位工作', score: 0, coins: 20 },
  { name: '进取之星', minValue: 1200, description: '', score: 50, coins: 100, gift: '带薪休假半天' },
  {
    name: '中流砥柱',
    minValue: 3500,
    description: '带动身边的同事一起进步',
    certificate: '中级专员',
    achievement: ['achievement-1', 1],
    medal: ['medal-1', 3],
    score: 100,
    coins: 200,
    gift: '带薪休假一天',
  },
  { name: '行业先锋', minValue: 8000, description: '', certificate: '高级专员', score: 300, coins: 0 },
]
const POST = '岗位'

/** What a level asks for besides points, and whether this person has it. */
function needsOf(world: World, userId: string, { achievement, medal, certificate }: Level) {
  const [achievementId, level = 0] = achievement ?? []
  const [medalId, count = 0] = medal ?? []
  const wanted = achievements(world).filter(({ id }) => id === achievementId)
  const reached = gains(world).some(
    (one) => one.userId === userId && one.achievementId === achievementId && one.level >= level,
  )
  return {
    requireAchievementList: wanted.map(({ id, name }) => ({ id, name, level, complete: reached })),
    requireMedalList: medals(world)
      .filter(({ id }) => id === medalId)
      .map(({ id, name }) => ({ id, name, count, complete: awardsOf(world, userId, id).length >= count })),
    requireBaseIdentifyList: certificate
      ? [
          {
            id: certificate,
            name: certificate,
            typeName: POST,
            complete: isCertified(world, userId, POST, certificate),
          },
        ]
      : [],
  }
}

/** All levels as this person sees them. */
export const levelsFor = (world: World, userId: string) =>
  LEVELS.map(
    (one, at): TitleLevel => ({
      id: `title-${at + 1}`,
      level: at + 1,
      name: one.name,
      description: one.description,
      minValue: one.minValue,
      ...needsOf(world, userId, one),
      rightsScore: one.score,
      rightsGoldCoin: one.coins,
      rightsWelfareList: one.gift ? [{ name: one.gift }] : [],
    }),
  )

/** Each level must be earned, and so must those below it. */
function reached(levels: TitleLevel[], score: number) {
  const missing = levels.findIndex(({ minValue, level, ...needs }) => {
    const others = [needs.requireAchievementList, needs.requireMedalList, needs.requireBaseIdentifyList].flat()
    return level > 1 && (score < minValue || others.some(({ complete }) => !complete))
  })
  return missing < 0 ? levels.length : missing
}

export function standing(world: World, userId: string, score = sum(pointsOf(world, { userId }))) {
  const levels = levelsFor(world, userId)
  const level = reached(levels, score)
  return { now: levels[level - 1]!, next: levels[level] ?? null }
}

export interface Promotion extends TitleChange {
  id: string
  userId: string
  /** Some things are only decided on minutes after the company has been opened. */
  time: number
  isRead?: boolean
  /** Its points stand in the ledger. */
  isPaid?: boolean
}
const promotion = (level: TitleLevel, beforeLevel = level.level - 1) => ({
  beforeLevel,
  titleLevel: level.level,
  title: level.name,
  rightsScore: level.rightsScore,
  rightsGoldCoin: level.rightsGoldCoin,
  rightsWelfareList: level.rightsWelfareList,
})
export const promotions = kept('promotions', (world): Promotion[] => {
  const [, , third] = levelsFor(world, '')
  const bare = { ...levelsFor(world, '')[1]!, rightsGoldCoin: 0 }
  if (!world.hasSamples || !third) return []
  return [
    { id: 'promotion-1', userId: idOf('周启明'), time: Date.now() - 4 * HOUR, ...promotion(third) },
    { id: 'promotion-2', userId: '', time: 0, ...promotion(bare) },
    { id: 'promotion-3', userId: idOf('陈志远'), time: Date.now() + HOUR / 20, ...promotion(third) },
  ]
})

/** What a new level brings stands in the ledger from its time on. */
function pay(world: World) {
  for (const one of promotions(world)) {
    const { id: recordId, userId, time, title, rightsScore: score } = one
    if (one.isPaid || time > Date.now()) continue
    one.isPaid = true
    if (score) givePoints(world, { userId, time, score, kind: 'other', reason: `晋级奖励：${title}`, recordId })
  }
}

const levelsSeen = kept('levelsSeen', () => new Map<string, number>())
/** Whoever has risen since the last look is told, and gets what the new level brings. */
export function promote(world: World) {
  pay(world)
  const scores = new Map<string, number>()
  for (const { userId, score } of pointsOf(world)) scores.set(userId, (scores.get(userId) ?? 0) + score)
  for (const { id: userId } of atWork(world)) {
    const { now } = standing(world, userId, scores.get(userId) ?? 0)
    const before = levelsSeen(world).get(userId) ?? now.level
    levelsSeen(world).set(userId, Math.max(before, now.level))
    if (now.level <= before) continue
    promotions(world).push({ id: crypto.randomUUID(), userId, time: Date.now(), ...promotion(now, before) })
  }
  pay(world)
}
