// What waits, ends and has been told of overtime, leave and time off.
import { area } from '../answer'
import { note } from '../changes'
import { lengthOf } from '../holidays/hours'
import { buttonsFor, type Leave, leaves, TYPES } from '../holidays/leaves'
import { otherWork } from '../pending'
import { nameOf } from '../people'
import type { World } from '../world'

/**
 * Keyed by status: 0 still waits for approval, 1 for a rating of the overtime.
 */
const WORK = { 0: '审批', 1: '评定' }

/** Overtime that is over counts hour for hour. */
function passAlone(world: World, leave: Leave) {
  // The status tells which step is left. At 0 the application is approved and becomes 1; otherwise
  // it is rated and becomes 2, so that 3 hours of overtime bring 3 hours off.
  const [action, change] = leave.status
    ? (['评定', { status: 2, granted: leave.hours }] as const)
    : (['通过', { status: 1 }] as const)
  Object.assign(leave, change, { decidedAt: Date.now() })
  const me = world.people.find(({ id }) => id === leave.userId)
  // The note is written in the applicant's name, as there is no approver. If the applicant is no
  // longer among the people, the decision stands without a note.
  if (me) note({ world, me }, leave.id, { action, title: `没有其他人审批，自动${action}` })
}

export default area(
  {},
  {
    pending: (world, me) =>
      leaves(world).flatMap((leave) => {
        const { id, userId, type, status, startDate, hours, time } = leave
        const can = buttonsFor(leave, me).map(({ name }) => name)
        // What waits is decided by the buttons offered to the person, so this list and the page
        // cannot disagree. Someone who could only withdraw or edit has nothing waiting here.
        if (!can.includes('pass') && !can.includes('judge')) return []
        const { day, hour } = lengthOf(hours)
        // A part that is zero is left out, so one full day reads as '1 天' without hours.
        const remark = `${startDate} 起${day ? ` ${day} 天` : ''}${hour ? ` ${hour} 小时` : ''}`
        // The cast relies on passing and rating being offered only at status 0 and 1, the two keys
        // that WORK has.
        const action = WORK[status as 0 | 1]
        const work = { type: 6, typeStr: `${TYPES[type]}申请`, operateId: id, remark, action, isReview: true }
        return otherWork(world, { ...work, fromId: userId, time })
      }),
    // Gives two ways out for each application: `give` hands it to another approver, and `pass`
    // settles it when there is none. The applicant is the exception, or they would decide on their
    // own request.
    unfinished: (world, person) =>
      leaves(world)
        .filter((leave) => leave.auditorId === person.id && buttonsFor(leave, person).length)
        .map((leave) => {
          const title = `${nameOf(world, leave.userId)}的${TYPES[leave.type]}申请`
          return {
            about: 'leave',
            id: leave.id,
            title,
            except: [leave.userId],
            give: (to) => (leave.auditorId = to),
            pass: () => passAlone(world, leave),
          }
        }),
    ends(world, me) {
      for (const leave of leaves(world).filter(({ userId }) => userId === me.id)) {
        const isRated = leave.status === 1 && leave.type === 1 // it stays with the month's overtime
        // Only undecided applications and approved overtime that awaits its rating go on from
        // here. Approved leave, and whatever was rejected, rated or withdrawn, stays as it is.
        if (leave.status && !isRated) continue
        // Overtime is closed as rated, and an undecided application as withdrawn.
        leave.status = isRated ? 2 : -2
        note({ world, me }, leave.id, { action: '撤销', title: isRated ? '已离职，不再评定' : '已离职，申请撤销' })
      }
    },
    messages: (world) =>
      leaves(world).map(({ id, userId, auditorId, type, status, time, decidedAt }) => {
        const what = TYPES[type]
        // `decidedAt` is 0 until somebody decides. Until then the message goes from the applicant
        // to the approver; afterwards it goes the other way and carries the time of the decision.
        if (!decidedAt)
          return {
            about: 'leave',
            id,
            to: [auditorId],
            time,
            text: `提交了${what}申请，请审批`,
            from: nameOf(world, userId),
          }
        // Rated overtime, status 2, is told in the same words as an approval.
        const text = `${status === -1 ? '驳回' : '通过'}了您的${what}申请`
        return { about: 'leave', id, to: [userId], time: decidedAt, text, from: nameOf(world, auditorId) }
      }),
  },
)
