/*
 * Turns a level from the service into what the pages show: its conditions and rewards, a one-line
 * summary of the rewards, and how it stands to the user's own level. The functions share no state
 * and work just from their arguments. Lists that are null or left out count as empty.
 */
import type { TitleLevel, UserRecord } from '@/api/user'

export interface Promotion {
  /** Those that are met come first. */
  conditions: { id: string; name: string; desc: string; completed: boolean }[]
  rewards: { icon: string; title: string; value: string; desc: string }[]
}

/**
 * A gift without a name is still listed, as 礼品.
 */
const giftsIn = (list: TitleLevel['rightsWelfareList'] | null) => (list ?? []).map(({ name }) => name || '礼品')

/** What a level takes and brings, with the progress that the user has made. */
export function promotionTo(level: TitleLevel, score: number): Promotion {
  const { rightsScore, rightsGoldCoin, rightsWelfareList } = level
  // Null becomes 0 here, so that both the text and the comparison below have a number.
  const minValue = level.minValue || 0
  // The points condition is always there, so the list is never empty. The two filters below split
  // it by `completed` and keep this order within each half: with 499 of 500 points and a passed
  // certification, the certification comes first.
  const all = [
    { id: '1', name: '贡献点', desc: `贡献点达到${minValue}点`, completed: score >= minValue },
    ...(level.requireAchievementList ?? []).map(({ id, name, level, complete }) => {
      // `level` is the achievement's own level here and hides the parameter of the same name;
      // without one it reads Lv.1.
      return { id, name: name || '成就', desc: `获得成就【${name ?? ''} Lv.${level ?? 1}】`, completed: !!complete }
    }),
    ...(level.requireMedalList ?? []).map(({ id, name, count, complete }) => {
      return { id, name: name || '奖章', desc: `获得奖章【${name ?? ''}】${count ?? 1}次`, completed: !!complete }
    }),
    ...(level.requireBaseIdentifyList ?? []).map(({ id, typeName, name, complete }) => {
      // Empty parts are dropped before joining, so a missing type gives 中级专员 and not a leading
      // slash.
      const what = [typeName, name].filter(Boolean).join(' / ')
      return { id, name: `${typeName ?? ''}认证`, desc: `通过【${what}】认证`, completed: !!complete }
    }),
  ]
  // Built in any case, but listed only when the level brings more than 0 points; the same goes for
  // the coins.
  const points = { icon: '💎', title: '贡献点奖励', value: `+${rightsScore}`, desc: `奖励贡献点${rightsScore}` }
  const coins = { icon: '💰', title: '金币奖励', value: `+${rightsGoldCoin}`, desc: '奖励的金币兑换福利商城礼品' }
  return {
    conditions: [...all.filter(({ completed }) => completed), ...all.filter(({ completed }) => !completed)],
    rewards: [
      ...(rightsScore > 0 ? [points] : []),
      ...(rightsGoldCoin > 0 ? [coins] : []),
      ...giftsIn(rightsWelfareList).map((name) => {
        return { icon: '🎁', title: '实物奖励', value: name, desc: `奖励福利商城礼品【${name}】一件` }
      }),
    ],
  }
}

/** What a level brings, in a line. */
export const rewardsText = ({ rightsScore, rightsGoldCoin, rightsWelfareList }: TitleLevel) =>
  [
    rightsScore > 0 && `+${rightsScore}贡献点`,
    rightsGoldCoin > 0 && `+${rightsGoldCoin}金币`,
    ...giftsIn(rightsWelfareList).map((name) => `+${name}`),
  ]
    .filter(Boolean)
    .join('，')

/** How a level stands to the one that the user has. */
export function statusOf({ level }: TitleLevel, { designLevel }: Pick<UserRecord, 'designLevel'>) {
  // Equality is settled first, so the comparison below only tells lower levels from higher ones.
  if (level === designLevel) return { name: 'current', text: '当前等级' }
  return level < designLevel ? { name: 'past', text: '已完成' } : { name: 'future', text: '待解锁' }
}
