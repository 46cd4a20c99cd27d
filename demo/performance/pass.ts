// A review goes from one to the next.
import { plain } from '../changes'
import type { Person } from '../company'
import { notify } from '../messages'
import { nameOf } from '../people'
import type { World } from '../world'
import type { Review } from './record'
import { dueStep, isRunning, waitingFor } from './reviews'

/** The right to keep templates and indicators, and to start reviews. */
export const MANAGE = 'Console_Operate_Admin'

/** A message about a review, which comes from no colleague. */
export const messageOf = (world: World, { id, employeeId, name }: Review, what: string) => ({
  about: 'platform' as const,
  id,
  text: plain(`${nameOf(world, employeeId)}的“${name}”${what}`),
  from: '绩效考核',
  place: '“我的”里的“绩效考核”', // also once there is nothing more to do
})
/** Not told to who has done it. */
export const tell = (world: World, review: Review, to: string[], what: string, by?: Person) =>
  notify(
    world,
    to.filter((id) => id !== by?.id),
    messageOf(world, review, what),
  )

/** Those who are next hear of it; without anybody, the result stands. */
export function passOn(world: World, review: Review, by?: Person) {
  const { template, steps, employeeId } = review
  review.changedAt = Date.now()
  const isConfirmed = template.process.resultConfirmType === 'auto'
  if (dueStep(review)?.type === 'result' && isConfirmed) review.at = steps.length
  if (isRunning(review)) return tell(world, review, waitingFor(review), '等待您处理', by)
  review.completedAt = Date.now()
  tell(world, review, [employeeId], '已完成，请查看结果', by)
}
