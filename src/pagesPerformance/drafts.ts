// Scores and notes while they are written.
import type { GivenScore, ScoreRow } from '@/api/performance'
import { figureOf } from './numbers'
import type { configOf } from './roles'

type Keys = Pick<ReturnType<typeof configOf>, 'scoreKey' | 'commentKey'>

export interface ScoreDraft {
  /** Empty while nobody has scored. */
  score: number | ''
  note: string
}
export const draftOf = (row: ScoreRow, { scoreKey, commentKey }: Keys): ScoreDraft => ({
  score: figureOf(row[scoreKey]) ?? '',
  note: String(row[commentKey] ?? ''),
})
export const isChanged = (now: ScoreDraft, before: ScoreDraft) => now.score !== before.score || now.note !== before.note

/** Where nobody has scored, no score is sent: it would count as 0. */
export const givenOf = (
  indicatorId: string,
  { score, note }: ScoreDraft,
  { scoreKey, commentKey }: Keys,
): GivenScore => ({
  indicatorId,
  ...(score !== '' && { [scoreKey]: score }),
  [commentKey]: note,
})
