// How single scores become a result.
import type { AdjustmentKey, ScoreRole } from '../../src/api/performance'
import { cents } from '../numbers'
import { isScoring, type Review, type Sheet, type StoredTemplate } from './record'

export const FULL = 100

/** Weights that are all 0 count alike. */
function mean(list: { value: number; weight: number }[]) {
  const total = list.reduce((sum, { weight }) => sum + weight, 0)
  const weighed = total ? list : list.map(({ value }) => ({ value, weight: 1 }))
  return weighed.reduce((sum, { value, weight }) => sum + value * weight, 0) / (total || list.length || 1)
}
/** At most 1 is a fraction of the whole. */
const percentOf = (weight: number) => (weight <= 1 ? weight * 100 : weight)

/** Each indicator once: one that several dimensions hold stands, and counts, in the last of them. */
export function dimensionsOf({ dimensions }: Pick<StoredTemplate, 'dimensions'>) {
  const last = new Map(dimensions.flatMap(({ indicators }) => indicators.map((one) => [one.indicatorId, one])))
  return dimensions
    .map((one) => ({ ...one, indicators: one.indicators.filter((own) => last.get(own.indicatorId) === own) }))
    .filter(({ indicators }) => indicators.length)
}

/** Of everything that one person has given; what has no score counts as 0. */
export const totalOf = (template: StoredTemplate, { marks }: Pick<Sheet, 'marks'>) =>
  mean(
    dimensionsOf(template).map(({ score: weight, indicators }) => ({
      weight,
      value: mean(
        indicators.map((one) => ({ value: marks[one.indicatorId]?.score ?? 0, weight: percentOf(one.weight) })),
      ),
    })),
  )

export const submitted = ({ sheets }: Review, type: string) =>
  sheets.filter((one) => one.type === type && one.submittedAt > 0)

/** What the examiner has scored himself counts in place of what anybody gave. */
function calibrated(review: Review) {
  const [calibration] = submitted(review, 'calibration')
  return Object.fromEntries(Object.entries(calibration?.marks ?? {}).filter(([, { score }]) => score !== null))
}
/** Of all who have scored in this role: the result is reckoned from it, and shown beside it. */
export function roleTotal(review: Review, role: ScoreRole) {
  const instead = calibrated(review)
  return mean(
    submitted(review, role).map(({ marks }) => ({
      value: totalOf(review.template, { marks: { ...marks, ...instead } }),
      weight: 1,
    })),
  )
}

export const ADJUSTMENTS: Partial<Record<ScoreRole, AdjustmentKey>> = {
  self: 'selfTotalCalibrationAdjust',
  peer: 'peerTotalCalibrationAdjust',
  supervisor: 'supervisorTotalCalibrationAdjust',
}

export function resultOf(review: Review) {
  const { steps, template, adjustments } = review
  const totals = steps.flatMap(({ type }) => {
    const key = isScoring(type) && ADJUSTMENTS[type]
    if (!key) return []
    const weight = template.process.stepList.find((one) => one.type === type)?.scoreWeight ?? 0
    return [{ value: roleTotal(review, type) + adjustments[key], weight: percentOf(weight) }]
  })
  const score = cents(Math.min(FULL, Math.max(0, mean(totals))))
  const reached = template.process.gradeSettings.filter((grade) => score >= grade.score)
  const grade = reached.sort((one, other) => other.score - one.score)[0]?.name ?? ''
  return { score, grade }
}
