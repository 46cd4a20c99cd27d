// Performance reviews: scored step by step by the people who know the employee.
import { area, type Call, ok, type PageAsked, page } from '../answer'
import { otherWork } from '../pending'
import { rightOf } from '../people'
import { appeal, resolve } from '../performance/appeals'
import { end, goOn, heldBy } from '../performance/leavers'
import { cancel, saveDraft, submit, submitPeer } from '../performance/moves'
import { MANAGE, messageOf } from '../performance/pass'
import { remind } from '../performance/reminders'
import { dueStep, involved, isRunning, known, openAppeal, reviews, waitingFor, waitsFor } from '../performance/reviews'
import { rowOf } from '../performance/rows'
import { start } from '../performance/start'
import { detailOf } from '../performance/views'

interface Asked extends PageAsked {
  status: string
  keyword?: string
  employeeId?: string
  examinerId?: string
}
/**
 * Only reviews the caller has a part in are listed. Status '1' asks for the running ones and any
 * other value for those that have ended. An empty keyword is part of every name, so it filters
 * nothing out.
 */
const listOf = ({ world, me }: Call, { status, keyword = '', employeeId, examinerId }: Asked) =>
  reviews(world).filter(
    (one) =>
      involved(one).includes(me.id) &&
      isRunning(one) === (status === '1') &&
      one.name.includes(keyword.trim()) &&
      (!employeeId || one.employeeId === employeeId) &&
      (!examinerId || one.examinerId === examinerId),
  )

/**
 * Each name becomes a flag such as canCreateTemplate. All of them hang on the one right MANAGE,
 * except canScore, which is true for everybody, since whether somebody may score depends on the
 * review.
 */
const RIGHTS = ['ManagePerformance', 'CreateAssessment', 'CreateTemplate', 'CreateIndicator', 'Score']

export default area(
  {
    '/performance/config/get': (_, { world, me }) =>
      ok(Object.fromEntries(RIGHTS.map((right) => [`can${right}`, right === 'Score' || !!rightOf(world, me, MANAGE)]))),
    '/performance/assessment/list': (asked: Asked, call) =>
      page(listOf(call, asked), asked, (one) => rowOf(call.world, one, call.me)),
    '/performance/assessment/detail': ({ id }: { id: string }, call) =>
      ok(detailOf(call.world, known(id, call), call.me)),
    '/performance/assessment/create': start,
    '/performance/assessment/draftSave': saveDraft,
    '/performance/assessment/submit': submit,
    '/performance/assessment/cancel': cancel,
    '/performance/assessment/appeal': appeal,
    '/performance/appeal/resolve': resolve,
    '/performance/appeal/list': (asked: PageAsked, { world, me }) => {
      // Appeals are listed for the examiner of the review alone, and only while they are open.
      const open = reviews(world).filter((one) => one.examinerId === me.id && openAppeal(one))
      return page(open, asked, (one) => detailOf(world, one, me).appeal)
    },
    '/performance/peerEvaluation/submit': submitPeer,
    '/performance/peerEvaluation/list': ({ assessmentId, ...asked }: PageAsked & { assessmentId: string }, call) =>
      page(detailOf(call.world, known(assessmentId, call), call.me).peerEvaluations, asked),
  },
  {
    // One review can give the same person two entries: one for the step that waits for them, and
    // one for an appeal if they are the examiner. Both share the work object and differ in time,
    // remark and action.
    pending: (world, me) =>
      reviews(world).flatMap((one) => {
        const { id: operateId, name, employeeId, examinerId, changedAt: time } = one
        // Employees see their own review as coming from the examiner, and everybody else sees it
        // as coming from the employee. Only for the others does it count as something to judge.
        const isOwn = employeeId === me.id
        const work = {
          type: 12,
          typeStr: '绩效考核',
          operateId,
          fromId: isOwn ? examinerId : employeeId,
          isReview: !isOwn,
        }
        // This holds the open appeal itself, not just a yes, because its own time is used for the
        // entry below. The other entry takes the time the review last changed.
        const appealed = me.id === examinerId && openAppeal(one)
        return [
          ...(waitsFor(one, me)
            ? [otherWork(world, { ...work, time, remark: `${name}等待您处理`, action: '去填写' })]
            : []),
          ...(appealed
            ? [otherWork(world, { ...work, time: appealed.time, remark: `${name}的申诉`, action: '去处理' })]
            : []),
        ]
      }),
    // A review with a due step gives one message, addressed to all it waits for and dated by its
    // last change.
    messages: (world) =>
      reviews(world)
        .filter(dueStep)
        .map((one) => ({
          ...messageOf(world, one, '等待您处理'),
          to: waitingFor(one),
          time: one.changedAt,
        })),
    unfinished: heldBy,
    ends: end,
    // goOn comes first, so remind works on the reviews as goOn has left them.
    tick(world) {
      goOn(world)
      remind(world)
    },
  },
)
