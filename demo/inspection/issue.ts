// What a plan makes of each of its days: one inspection for one time.
import { type Inspection, type Plan, Status } from './record'

/**
 * In minutes, like a plan's `duration`, which it replaces where that is 0.
 */
const DAY = 1440

/**
 * What `more` holds wins over the plan, being spread last. With a lead of 60, `changedAt` falls an
 * hour before `time`.
 */
export function inspectionOf(plan: Plan, time: number, more: Partial<Inspection> = {}): Inspection {
  const { creatorId, executorId, superintendentId, auditorId, ccIds, equipmentId, placeIds } = plan
  const id = more.id ?? crypto.randomUUID()
  return {
    id,
    planId: plan.id,
    title: plan.title,
    status: Status.running,
    isReward: false,
    time,
    endAt: time + (plan.duration || DAY) * 60000,
    items: plan.checkItems.map(({ id: planItemId, name, mustSubmitContent: mustSubmit }, at) => {
      // `planItemId` leads back to the plan's item, by which `planStatistic` counts failures.
      return { id: `${id}-item-${at + 1}`, planItemId, name, mustSubmit }
    }),
    level: 0,
    changedAt: time - plan.lead * 60000,
    creatorId,
    executorId,
    superintendentId,
    auditorId,
    ccIds: [...ccIds],
    equipmentId,
    placeIds: [...placeIds],
    ...more,
  }
}
