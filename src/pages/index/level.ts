import type { UserRecord } from '@/api/user'

const numberOf = (value?: number | null) => Number(value ?? Number.NaN)

/** How much of the present level lies behind the user, in per cent. A start is always seen. */
export function levelProgress({ score, nowLevelScore, nextScore }: Partial<UserRecord>) {
  const [reached, from, to] = [numberOf(score), numberOf(nowLevelScore), numberOf(nextScore)]
  if (![reached, from, to].every(Number.isFinite)) return 10
  if (to <= from) return reached > from ? 100 : 10
  return Math.min(100, Math.max(10, ((reached - from) / (to - from)) * 100))
}

/** How many conditions of the next level the user has yet to meet. */
export function openConditions({ score = 0, nextTitle }: Partial<UserRecord>) {
  if (!nextTitle) return 0
  const { minValue, requireAchievementList, requireMedalList, requireBaseIdentifyList } = nextTitle
  const conditions = [
    ...(requireAchievementList ?? []),
    ...(requireMedalList ?? []),
    ...(requireBaseIdentifyList ?? []),
  ]
  return conditions.filter((one) => !one.complete).length + Number(minValue > score)
}
