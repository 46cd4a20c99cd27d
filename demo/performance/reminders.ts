// People hear of a step that is soon due.
import { DAY } from '../time'
import type { World } from '../world'
import { tell } from './pass'
import { dueStep, reviews, waitingFor } from './reviews'

/**
 * Safe to repeat only through review.reminded, which keeps a reminder from being sent twice.
 */
export function remind(world: World) {
  for (const review of reviews(world)) {
    const due = dueStep(review)
    const step = review.template.process.stepList.find(({ type }) => type === due?.type)
    if (!step?.deadlineDays) continue
    // Days count from the start of the review, not of the step.
    const deadline = review.startedAt + step.deadlineDays * DAY
    for (const reminder of step.reminders) {
      const name = `${step.type} ${reminder}`
      // With 7 days and a reminder of "2", it is due from day 5 until just before day 7.
      const isDue = Date.now() >= deadline - Number.parseInt(reminder, 10) * DAY && Date.now() < deadline
      if (!isDue || review.reminded.includes(name)) continue
      review.reminded.push(name)
      tell(world, review, waitingFor(review), `的${step.name}即将到期，请尽快处理`)
    }
  }
}
