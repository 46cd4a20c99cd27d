// Who has which part in a review.
import type { StepType } from '../../src/api/performance'
import { type Call, find, stop } from '../answer'
import type { Person } from '../company'
import { DAY } from '../time'
import { records } from '../world'
import type { Review, Sheet } from './record'
import { reviewSamples } from './samples'

/** Latest first. */
export const reviews = records('performanceReviews', reviewSamples)

export const isRunning = ({ at, steps, isCancelled }: Review) => at < steps.length && !isCancelled
export const dueStep = (review: Review) => (isRunning(review) ? review.steps[review.at] : undefined)
export const isDone = ({ steps, at }: Review, type: string) => steps.findIndex((one) => one.type === type) < at

export const sheetOf = ({ sheets }: Review, { id }: Person, type?: string) =>
  sheets.find((one) => one.byId === id && one.type === type)
/** This person's, made when something is first written on it. */
export function openSheet(review: Review, me: Person, type: StepType): Sheet {
  const known = sheetOf(review, me, type)
  if (known) return known
  const sheet = { type, byId: me.id, marks: {}, summary: '', submittedAt: 0 }
  review.sheets.push(sheet)
  return sheet
}

/** Those who have yet to do the step that is due. */
export const waitingFor = (review: Review) =>
  (dueStep(review)?.peopleIds ?? []).filter(
    (id) => !review.sheets.some((one) => one.byId === id && one.type === dueStep(review)?.type && one.submittedAt),
  )
export const waitsFor = (review: Review, me: Person) => waitingFor(review).includes(me.id)

const stepsOf = ({ steps }: Review, me: Person) => steps.filter(({ peopleIds }) => peopleIds.includes(me.id))
export const typesOf = (review: Review, me: Person) => stepsOf(review, me).map(({ type }) => type)
/** Superior and examiner. */
export const judges = (review: Review, me: Person) =>
  me.id !== review.employeeId &&
  (me.id === review.examinerId || typesOf(review, me).some((type) => type === 'supervisor' || type === 'calibration'))
/** A colleague has a part in it, but learns nothing of what others give. */
export const learns = (review: Review, me: Person) => me.id === review.employeeId || judges(review, me)

export const involved = ({ employeeId, examinerId, steps }: Review) => [
  ...new Set([employeeId, examinerId, ...steps.flatMap(({ peopleIds }) => peopleIds)]),
]
export function known(id: unknown, { world, me }: Call) {
  const review = find(reviews(world), id, '该考核不存在或已被删除')
  return involved(review).includes(me.id) ? review : stop('您没有查看该考核的权限')
}

export const openAppeal = ({ appeals }: Review) => appeals.find(({ isClosed }) => !isClosed)
/** Once for each result, for as long as the template says. */
export const mayAppeal = (review: Review, me: Person) =>
  me.id === review.employeeId &&
  !review.isCancelled &&
  review.at === review.steps.length &&
  !review.appeals.some(({ time }) => time >= review.completedAt) &&
  Date.now() < review.completedAt + review.template.process.appealDays * DAY
