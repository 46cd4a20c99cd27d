// A review goes from one to the next.
import { notify } from '../messages'
import { personOf } from '../people'
import type { World } from '../world'
import type { Review } from './record'
import { dueStep, isRunning, waitingFor } from './reviews'

/** The right to keep templates and indicators, and to start reviews. */
export const MANAGE = 'Console_Operate_Admin'

export const tell = (world: World, { id, employeeId, name }: Review, to: string[], what: string) =>
  notify(world, to, { about: 'platform', id, text: `${personOf(world, employeeId)?.name}的“${name}”${what}` })

/** Those who are next hear of it; without anybody, the result stands. */
export function passOn(world: World, review: Review) {
  const { template, steps, employeeId } = review
  review.changedAt = Date.now()
  const isConfirmed = template.process.resultConfirmType === 'auto'
  if (dueStep(review)?.type === 'result' && isConfirmed) review.at = steps.length
  if (isRunning(review)) return tell(world, review, waitingFor(review), '等待您处理')
  review.completedAt = Date.now()
  tell(world, review, [employeeId], '已完成，请查看结果')
}
