// Reviews in a list.
import type { AssessmentRow, ScoreRole } from '../../src/api/performance'
import type { Person } from '../company'
import { cents } from '../numbers'
import { nameOf, peopleOf } from '../people'
import type { World } from '../world'
import type { Review } from './record'
import { dueStep, isRunning, learns, waitingFor } from './reviews'
import { givenBy } from './scores'
import { resultOf } from './sums'

export const namesOf = (world: World, ids: string[]) =>
  peopleOf(world, ids)
    .map(({ name }) => name)
    .join('、')
/**
 * Cancelled has to be asked first: isRunning is false for a cancelled review too, which would
 * otherwise be shown as completed.
 */
export const statusOf = (review: Review) => (review.isCancelled ? '已取消' : isRunning(review) ? '执行中' : '已完成')
export const isEnded = (review: Review) => !isRunning(review) && !review.isCancelled

/**
 * A row depends on who reads it. The final score appears only for a review that ended without
 * being cancelled, and only to the employee, the superior or the examiner.
 */
export function rowOf(world: World, review: Review, me: Person): AssessmentRow {
  const { id, name, template, employeeId, examinerId, planStartTime, planEndTime, steps } = review
  const score = (role: ScoreRole) => {
    const given = givenBy(review, role, me)
    // A draft has submittedAt 0, so the list shows null for it, even to its writer. A total of 0
    // that was handed in stays 0.
    return given?.submittedAt ? cents(given.total) : null
  }
  return {
    id,
    name,
    statusStr: statusOf(review),
    templateName: template.title,
    employeeName: nameOf(world, employeeId),
    examinerName: nameOf(world, examinerId),
    planStartTime,
    planEndTime,
    nextOperatorNames: namesOf(world, waitingFor(review)),
    enableSelfEvaluation: steps.some(({ type }) => type === 'self'),
    currentNodeType: dueStep(review)?.type ?? '',
    selfScore: score('self'),
    supervisorScore: score('supervisor'),
    finalScore: isEnded(review) && learns(review, me) ? resultOf(review).score : null,
  }
}
