import * as achievementApi from '@/api/achievement'
import * as medalApi from '@/api/medal'
import type { Envelope } from '@/service/request'

export type Award = achievementApi.Achievement & { isDepartment?: boolean }

/** Turns a medal into an achievement with a single level, so that both are shown in the same way. */
const withLevel = ({ ruleList, ruleMatchMode: matchMode, reward, ...medal }: medalApi.Medal): Award => ({
  ...medal,
  currentLevel: Number(medal.receiveStatus > 0),
  currentLevelIndex: 0,
  progress: 0,
  levelList: [{ level: 1, ruleList, matchMode, reward }],
})
async function getMedal(data: { id: string }): Promise<Envelope<Award>> {
  const answer = await medalApi.getDetail(data)
  return { ...answer, data: answer.statusCode === 100 ? withLevel(answer.data) : (answer.data as never) }
}

export const KINDS = {
  medal: { ...medalApi, name: '奖章', getDetail: getMedal, hasLevels: false },
  achievement: { ...achievementApi, name: '成就', hasLevels: true },
}
export type AwardKind = keyof typeof KINDS
