// Employee interviews, from the plan until the employee has confirmed what was written down.
import { area, type Call, ok, type PageAsked, page } from '../answer'
import { interviews, involves, isOver, known, mayManage, mayPlan } from '../interviews/interviews'
import { back, confirm, endUnconfirmed, remind, saveContent, start, submit, transfer } from '../interviews/moves'
import { create, update, updateBasic, updateObservers, updateRecorders } from '../interviews/plan'
import type { StoredInterview } from '../interviews/record'
import { interviewDetail, interviewRow } from '../interviews/views'
import { otherWork } from '../pending'

type Asked = PageAsked & { status?: string; keyword?: string }
/**
 * Lists only interviews that the caller is part of. The state arrives as text, so the stored
 * number is turned into text to compare; an empty state or keyword lets everything through.
 */
const listOf = ({ world, me }: Call, { status, keyword = '' }: Asked) =>
  interviews(world).filter(
    (one) => involves(one, me) && (!status || String(one.status) === status) && one.name.includes(keyword.trim()),
  )

/** What is to be done in each state, and by whom. */
const DUE: Record<number, [action: string, who: (interview: StoredInterview) => string[]]> = {
  1: ['去通知', ({ interviewerId }) => [interviewerId]],
  2: ['去面谈', ({ interviewerId }) => [interviewerId]],
  3: ['去填写', ({ interviewerId, recorderIds }) => [interviewerId, ...recorderIds]],
  4: ['去确认', ({ intervieweeId }) => [intervieweeId]],
}

/**
 * The first argument maps paths to their handlers, most of them kept in the modules for moves and
 * plans. The second holds what is asked about interviews from outside these paths: what waits,
 * what a person leaves unfinished, and what ends with them.
 */
export default area(
  {
    '/employeeInterview/config/get': (_, { world, me }) =>
      ok({ canCreateInterview: mayPlan(world, me), canManageOutline: mayManage(world, me) }),
    '/employeeInterview/task/list': (asked: Asked, call) =>
      page(listOf(call, asked), asked, (one) => interviewRow(call.world, one)),
    '/employeeInterview/task/detail': ({ id }: { id: string }, call) =>
      ok(interviewDetail(call.world, known(id, call), call.me)),
    '/employeeInterview/task/create': create,
    '/employeeInterview/task/update': update,
    '/employeeInterview/task/updateBasic': updateBasic,
    '/employeeInterview/task/updateRecorders': updateRecorders,
    '/employeeInterview/task/updateObservers': updateObservers,
    '/employeeInterview/task/notify': remind,
    '/employeeInterview/task/start': start,
    '/employeeInterview/task/saveContent': saveContent,
    '/employeeInterview/task/submit': submit,
    '/employeeInterview/task/confirm': confirm,
    '/employeeInterview/task/back': back,
    '/employeeInterview/task/transfer': transfer,
  },
  {
    // Worked out from the interviews at each call, not stored. A change of state or of interviewer
    // therefore moves the work to the next person without any further step.
    pending: (world, me) =>
      interviews(world).flatMap((one) => {
        // A state that DUE does not list gives an empty pair. `who` is then undefined, the
        // optional call below yields undefined, and the interview is left out.
        const [action = '', who] = DUE[one.status] ?? []
        // In state 3 the interviewer and each recorder pass this test, so the same interview can
        // wait for several people at once.
        if (isOver(world, one) || !who?.(one).includes(me.id)) return []
        const { id: operateId, interviewerId, intervieweeId, changedAt: time, name, planStartTime } = one
        // Shows the other side of the talk: the interviewee sees the interviewer, while the
        // interviewer and the recorders see the interviewee.
        const fromId = me.id === intervieweeId ? interviewerId : intervieweeId
        const remark = `${name}，${planStartTime}`
        return [otherWork(world, { type: 11, typeStr: '员工面谈', operateId, fromId, time, remark, action })]
      }),
    // Counts only interviews that the person leads; being a recorder leaves nothing to hand over
    // here. The interviewee is given as an exception, since one person would otherwise be on both
    // sides of the talk.
    unfinished: (world, { id }) =>
      interviews(world)
        .filter((one) => one.interviewerId === id && !isOver(world, one))
        .map((one) => ({
          about: 'platform',
          id: one.id,
          title: `面谈“${one.name}”`,
          except: [one.intervieweeId],
          // Only the interviewer changes. State and content stay, so the successor goes on where
          // the interview stands.
          give: (to) => {
            one.interviewerId = to
          },
        })),
    ends: endUnconfirmed,
  },
)
