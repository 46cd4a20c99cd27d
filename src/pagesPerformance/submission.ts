// What the user hands in at a step of a review, and whether there is enough of it.
import type { AdjustmentKey, Assessment, GivenScore, ScoreRole, ScoreRow } from '@/api/performance'
import { draftOf, peerMarkOf, type ScoreDraft } from './drafts'
import { figureOf, isGiven } from './numbers'
import { configOf, editableRole, mayScore, textOf, visibleRoles } from './roles'
import { ADJUSTMENTS } from './totals'

export type Calibration = Record<AdjustmentKey, number | ''> & { calibrationComment: string }
export const calibrationOf = (review?: Assessment): Calibration => ({
  selfTotalCalibrationAdjust: review?.selfTotalCalibrationAdjust ?? 0,
  peerTotalCalibrationAdjust: review?.peerTotalCalibrationAdjust ?? 0,
  supervisorTotalCalibrationAdjust: review?.supervisorTotalCalibrationAdjust ?? 0,
  calibrationComment: review?.calibrationComment ?? '',
})
export const adjustmentsOf = (given: Calibration) => ({
  selfTotalCalibrationAdjust: Number(given.selfTotalCalibrationAdjust),
  peerTotalCalibrationAdjust: Number(given.peerTotalCalibrationAdjust),
  supervisorTotalCalibrationAdjust: Number(given.supervisorTotalCalibrationAdjust),
})

export interface Handed extends Calibration {
  signature: string
  /** A colleague's, in the order of the indicators. */
  marks: ScoreDraft[]
}

export const peerMarks = (review: Assessment) => review.scores.map((row) => peerMarkOf(review, row))

/** A step is submitted under these names, whatever the service calls its columns. */
const keysOf = (role: ScoreRole) => ({ scoreKey: `${role}Score`, commentKey: `${role}Comment` })
const isPeer = ({ currentNodeType }: Assessment) => currentNodeType === 'peer'
const ownMarks = (review: Assessment, role: ScoreRole, { marks }: Handed) =>
  isPeer(review) ? marks : review.scores.map((row) => draftOf(row, keysOf(role)))
const isFilled = ({ score, note }: ScoreDraft) => Number(score) > 0 || !!note.trim()

export function hasInput(review: Assessment, handed: Handed) {
  const role = editableRole(review)
  if (!role) return true // who confirms a result gives no more than his signature
  if (textOf(review.currentNodeSummary) || handed.signature) return true
  if (role !== 'calibration') return ownMarks(review, role, handed).some(isFilled)
  const isAdjusted = ADJUSTMENTS.some(({ key }) => Number(handed[key]))
  return review.scores.length > 0 && (isAdjusted || !!handed.calibrationComment.trim())
}

/** Of a colleague, the service hears what he has given, and what he takes back, as it would keep that. */
function isSent(review: Assessment, { marks }: Handed, at: number) {
  return !isPeer(review) || isFilled(marks[at]!) || isFilled(peerMarks(review)[at]!)
}
export const peerScores = (review: Assessment, handed: Handed) =>
  review.scores.flatMap(({ indicatorId }, at) => {
    const { score, note } = handed.marks[at]!
    return isSent(review, handed, at) ? { indicatorId, score: Number(score), comment: note } : []
  })

export function stepScores(review: Assessment, handed: Handed): GivenScore[] {
  const role = editableRole(review)
  const own = handed.calibrationComment
  // Who writes nothing leaves the note that is there.
  const calibrationComment = own.trim() ? own : (review.calibrationComment ?? '')
  const calibrated = { ...adjustmentsOf(handed), calibrationComment }
  return review.scores.map((row) => {
    const { indicatorId } = row
    if (!role) return { indicatorId }
    if (role === 'calibration') return { indicatorId, ...calibrated }
    const { scoreKey, commentKey } = keysOf(role)
    return { indicatorId, [scoreKey]: figureOf(row[scoreKey]) ?? 0, [commentKey]: String(row[commentKey] ?? '') }
  })
}

/** What has been given so far, by the roles that this user may see: the columns that the service names. */
export function givenScores(review: Assessment, row: ScoreRow) {
  if (!review.process?.stepList) return []
  return visibleRoles(review)
    .filter((role) => review.roleDisplayConfigs[role])
    .map((role) => {
      const { columnTitle, displayName, scoreKey, commentKey } = configOf(review, role)
      const score = row[scoreKey]
      const isDue = role !== 'calibration' && mayScore(review, role) && !isGiven(score)
      return { role, title: columnTitle || displayName || '', score, comment: textOf(row[commentKey]), isDue }
    })
}
