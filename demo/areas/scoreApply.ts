// Applications for points, and whose turn it is with each.
import { area, ok, type PageAsked, pageInData } from '../answer'
import { editTip, passAlone, take } from '../applications/moves'
import { barredFrom } from '../applications/newApplication'
import { STEPS, waitsFor } from '../applications/steps'
import { actionOf, applications, rowOf, shownBy } from '../applications/store'
import type { Waiting } from '../area'
import { plain } from '../changes'
import type { Person } from '../company'
import { personOf } from '../people'
import type { World } from '../world'

/**
 * The count, the pending list and the pending work all draw on this, so they agree on whose turn
 * it is.
 */
const waitingFor = (world: World, me: Person) => applications(world).filter((one) => waitsFor(one, me))
const ownOf = (world: World, me: Person) => applications(world).filter(({ applicantId }) => applicantId === me.id)
/**
 * An application in one of these counts as open: it is included in one's own count, can be handed
 * to another examiner, and is filed when ends runs.
 */
const UNDER_WAY = [0, 1, 3, -1]
const FILED = -2

export default area(
  {
    '/score/apply/count': (_, { world, me }) => {
      // Narrower than the list of one's own, which shows settled ones too: of five applications
      // with two settled, the list has five and the count says 3.
      const own = ownOf(world, me).filter(({ status }) => UNDER_WAY.includes(status))
      return ok({ pendding: waitingFor(world, me).length, my: own.length })
    },
    '/score/apply/pendingList': (asked: PageAsked, call) =>
      pageInData(waitingFor(call.world, call.me), asked, (one) => rowOf(one, call)),
    '/score/apply/myList': (asked: PageAsked, call) =>
      pageInData(ownOf(call.world, call.me), asked, (one) => rowOf(one, call)),
    '/score/apply/detail': ({ id }: { id: string }, call) => ok(shownBy(id, call)),

    '/score/apply/audit': take(STEPS.pass),
    '/score/apply/rebut': take(STEPS.noPass),
    '/score/apply/confirm': take(STEPS.confirm),
    '/score/apply/complain': take(STEPS.refuse),
    '/score/apply/force': take(STEPS.force),
    '/score/apply/filed': take(STEPS.filed),
    '/score/apply/repeat': take(STEPS.repeat),
    '/score/apply/Delete': take(STEPS.delete),
    '/score/apply/editTip': editTip,
  },
  {
    pending: (world, me) =>
      waitingFor(world, me).flatMap((one): Waiting[] => {
        const { id, action, score, status, statusStr, addTime } = rowOf(one, { world, me })
        const user = personOf(world, one.userId)
        // The work can't be shown without the person it concerns, so it is passed over.
        if (!user) return []
        const scoreApply = { id, action, score, status, statusStr, user, addTime }
        const none = { typeStr: '', operateId: '', remark: '', action: '', timeClass: 'time' } as const
        // For an anonymous application the applicant stays undefined, and fromUser below falls
        // back to the person concerned. The same happens when the applicant can't be found.
        const applicant = one.isAnonymous ? undefined : personOf(world, one.applicantId)
        const work = { ...none, type: 2, fromUser: applicant ?? user, scoreApply }
        // Set only if this person is the examiner; what waits for him in another role comes
        // without it.
        return [{ time: one.time, isReview: one.examinerId === me.id, work }]
      }),
    // Goes by the examiner and not by whose turn it is. The two functions work on the stored
    // application itself, so a handover takes effect at once, and title and barred people are
    // worked out for each.
    unfinished: (world, { id }) =>
      applications(world)
        .filter(({ status, examinerId }) => examinerId === id && UNDER_WAY.includes(status))
        .map((one) => ({
          about: 'application',
          id: one.id,
          title: actionOf(world, one),
          except: barredFrom(world, one),
          give: (to) => {
            one.examinerId = to
          },
          pass: () => passAlone(world, one),
        })),
    ends(world, me) {
      // Concerns applications about this person, not those he made for others. FILED isn't among
      // the open statuses, so a second run changes nothing more.
      for (const one of applications(world))
        if (one.userId === me.id && UNDER_WAY.includes(one.status)) one.status = FILED
    },
    messages: (world) =>
      applications(world)
        .filter(({ status, applicantId, userId }) => status && applicantId === userId)
        .map((one) => {
          const { id, score, applicantId, decidedAt: time } = one
          // Only a gain needs its sign added: 5 shows as +5, while -5 brings its own minus.
          const result = `已通过，贡献 <b>${score > 0 ? '+' : ''}${score}</b>`
          const text = `您的贡献申请「${plain(actionOf(world, one))}」${result}`
          return { about: 'application', id, to: [applicantId], time, text }
        }),
  },
)
