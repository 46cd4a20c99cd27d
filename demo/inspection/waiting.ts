// What waits for a person, as the pending work shows it.
import type { Call } from '../answer'
import { otherWork } from '../pending'
import { HOUR } from '../time'
import { Status } from './record'
import { STATES, waitsFor } from './steps'
import { inspections } from './store'

/** Others' work, which this person judges. */
const JUDGED = [Status.cancelAsked, Status.inAudit, Status.refusalAppealed, Status.toConfirm, Status.resultAppealed]

/**
 * Takes the inspections whose next step is this person's. `fromId` is the first of executor,
 * creator and superintendent who is somebody else, or the person himself if he is all three.
 */
export const pendingOf = ({ world, me }: Pick<Call, 'world' | 'me'>) =>
  inspections(world)
    .filter((one) => waitsFor(one, me))
    .map(({ id: operateId, title, status, endAt, changedAt: time, ...one }) => {
      // Only the inspector's own step can be late; a passed end no longer matters once he has
      // submitted.
      const isLate = status === Status.running && endAt < Date.now()
      // Whole hours: 90 minutes late give 1, and under an hour gives 0, which the remark leaves
      // out.
      const hours = Math.floor((Date.now() - endAt) / HOUR)
      return otherWork(world, {
        type: 9,
        typeStr: '设备巡检',
        operateId,
        fromId: [one.executorId, one.creatorId, one.superintendentId].find((id) => id !== me.id) ?? me.id,
        time,
        remark: isLate ? `${title}，超期${hours ? ` ${hours} 小时` : ''}` : title,
        timeClass: isLate ? 'over_time' : 'time',
        action: STATES[status]?.[2] ?? '',
        isReview: JUDGED.includes(status),
      })
    })
