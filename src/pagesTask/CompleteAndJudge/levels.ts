import type { JudgeLevel } from '@/api/taskOperate'

export type ScoredLevel = JudgeLevel & { score: string }

/** What the task earns at each level. */
export const scoreLevels = (score: number, levels?: JudgeLevel[] | null): ScoredLevel[] =>
  (levels ?? []).map((level) => ({ ...level, score: (Number(score) * level.value).toFixed(2) }))

/** The level that gives the task's own points, or else one that needs no comment. */
export const usualLevel = (levels: ScoredLevel[]) =>
  levels.find(({ value }) => value === 1) ?? levels.find(({ commentMust }) => !commentMust)
