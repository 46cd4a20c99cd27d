// Scores and notes while they are written.
import type { Assessment, GivenScore, ScoreRole, ScoreRow } from '@/api/performance'
import { figureOf } from './numbers'
import { configOf } from './roles'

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
/** What a colleague himself has given for an indicator so far. */
export function peerMarkOf({ myPeerEvaluations }: Assessment, { indicatorId }: ScoreRow): ScoreDraft {
  const own = myPeerEvaluations.find((row) => String(row.indicatorId) === String(indicatorId))
  return { score: figureOf(own?.score) ?? '', note: own?.comment ?? '' }
}
/** What the user has given in a role. Of colleagues, the indicator's own row may hold what all of them have. */
export const markOf = (review: Assessment, role: ScoreRole, row: ScoreRow) =>
  role === 'peer' && review.myPeerEvaluations.length ? peerMarkOf(review, row) : draftOf(row, configOf(review, role))
/** Such a mark isn't sent: it would count as 0. */
export const isEmpty = ({ score, note }: ScoreDraft) => score === '' && !note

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
