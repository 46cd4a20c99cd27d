// Reviews go on without those who have left the company or are frozen.
import type { Unfinished } from '../area'
import { note } from '../changes'
import type { Person } from '../company'
import { handOver } from '../organisation/handOver'
import { nameOf } from '../people'
import type { World } from '../world'
import { passOn, tell } from './pass'
import type { Review } from './record'
import { dueStep, involved, isRunning, openAppeal, reviews, waitingFor } from './reviews'

/** What this person has yet to do for others: a colleague's evaluation is nobody else's. */
function heldIn(world: World, review: Review, id: string): Unfinished[] {
  const { steps, at, employeeId, name } = review
  const examines = review.examinerId === id && (isRunning(review) || !!openAppeal(review))
  const open = steps.slice(at).filter(({ type, peopleIds }) => type !== 'peer' && peopleIds.includes(id))
  if (review.isCancelled || id === employeeId || !(examines || open.length)) return []
  const title = `${nameOf(world, employeeId)}的“${name}”`
  const give = (to: string) => {
    if (examines) review.examinerId = to
    for (const step of open) step.peopleIds = [to]
  }
  return [{ about: 'platform', id: review.id, title, except: [employeeId], give }]
}
export const heldBy = (world: World, { id }: Person) => reviews(world).flatMap((one) => heldIn(world, one, id))

/** His own reviews, unless only a confirmation is missing, and what he has appealed against. */
export function end(world: World, me: Person) {
  for (const review of reviews(world).filter(({ employeeId }) => employeeId === me.id)) {
    const appeal = openAppeal(review)
    if (appeal) {
      appeal.isClosed = true
      note({ world, me }, review.id, { action: '撤销', title: '已离职，申诉撤销' })
    }
    const type = dueStep(review)?.type
    if (!type || type === 'result') continue
    Object.assign(review, { isCancelled: true, changedAt: Date.now() })
    note({ world, me }, review.id, { action: '取消', title: '已离职，考核取消' })
    tell(world, review, involved(review), '因员工离职而取消', me)
  }
}

/** What only a colleague or the employee can give is left out; a result stands without being confirmed. */
function skip(world: World, review: Review, absent: Set<string>) {
  const step = dueStep(review)
  const isOwn = (id: string) => step?.type === 'peer' || id === review.employeeId
  const missing = waitingFor(review).filter((id) => absent.has(id) && isOwn(id))
  if (!step || !missing.length) return
  const others = step.peopleIds.filter((id) => !missing.includes(id))
  if (step.type === 'result') review.at += 1
  else {
    step.peopleIds = others
    if (waitingFor(review).length) return
    if (others.length) review.at += 1
    else review.steps.splice(review.at, 1)
  }
  passOn(world, review)
}

export function goOn(world: World) {
  const away = world.people.filter(({ status }) => status === -1 || status === 2)
  const absent = new Set(away.map(({ id }) => id))
  for (const me of away) if (me.status === 2) handOver({ world, me }, me, heldBy(world, me))
  for (const review of reviews(world)) skip(world, review, absent)
}
