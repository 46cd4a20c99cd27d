// Reviews go on without those who have left the company.
import type { Unfinished } from '../area'
import type { Person } from '../company'
import { nameOf } from '../people'
import type { World } from '../world'
import { passOn } from './pass'
import type { Review } from './record'
import { dueStep, isRunning, openAppeal, reviews, waitingFor } from './reviews'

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

/** Nobody waits for the evaluation of a colleague who has left. */
export function goOn(world: World) {
  const gone = new Set(world.people.filter(({ status }) => status === -1).map(({ id }) => id))
  for (const review of reviews(world)) {
    const step = dueStep(review)
    const left = step?.type === 'peer' ? waitingFor(review).filter((id) => gone.has(id)) : []
    if (!step || !left.length) continue
    step.peopleIds = step.peopleIds.filter((id) => !left.includes(id))
    if (waitingFor(review).length) continue
    if (step.peopleIds.length) review.at += 1
    else review.steps.splice(review.at, 1)
    passOn(world, review)
  }
}
