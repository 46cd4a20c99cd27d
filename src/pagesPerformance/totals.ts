// What each role has given in all, and the result.
import type { AdjustmentKey, Assessment, ScoreRole, Template } from '@/api/performance'
import { figureOf, isGiven, scoreText, shareText, signed } from './numbers'
import { configOf, isCompleted, stepsOf, visibleRoles } from './roles'

/**
 * Calibration gives no total of its own; it adjusts those of the other three.
 */
export type TotalRole = Exclude<ScoreRole, 'calibration'>
/**
 * The order here is that of the totals on the page. The keys also tell hasInput which adjustments
 * to look for.
 */
export const ADJUSTMENTS: { role: TotalRole; key: AdjustmentKey; name: string }[] = [
  { role: 'self', key: 'selfTotalCalibrationAdjust', name: '自评' },
  { role: 'peer', key: 'peerTotalCalibrationAdjust', name: '同级' },
  { role: 'supervisor', key: 'supervisorTotalCalibrationAdjust', name: '上级' },
]

/** The result, once it is there, or one that is proposed. */
export const finalOf = (review: Assessment, isProposed = false) =>
  (isCompleted(review) || (isProposed && isGiven(review.finalScore))) && {
    score: isGiven(review.finalScore) ? `${scoreText(review.finalScore)}分` : '-',
    grade: review.finalGradeName || '',
  }

export interface Total {
  role: ScoreRole
  name: string
  value: string
  /** Its share of the result. */
  weight: string
}
/**
 * Roles that this user may not see are left out, so the list can be empty.
 */
export function totalsOf(review: Assessment, template?: Template): Total[] {
  const visible = visibleRoles(review, template)
  return ADJUSTMENTS.filter(({ role }) => visible.includes(role)).map(({ role, key }) => {
    const { scoreKey, displayName } = configOf(review, role)
    const adjusted = figureOf(review[key]) ?? 0
    // A missing score or adjustment counts as 0. A score of 80 with an adjustment of 5 shows 85
    // and a note on the 5; a sum of 0 shows a dash without a note.
    const total = (figureOf(review[scoreKey]) ?? 0) + adjusted
    const note = adjusted ? `（含校准${signed(adjusted)}）` : ''
    // Stays undefined if the review has no step of that role, and shareText gets it as it is.
    const weight = stepsOf(review, template).find(({ type }) => type === role)?.scoreWeight
    return {
      role,
      name: displayName ?? '',
      value: total ? `${scoreText(total)}分${note}` : '-',
      weight: shareText(weight),
    }
  })
}
