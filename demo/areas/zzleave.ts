/*
 * Lets people list their own leave requests and a reviewer pass one, and tells the rest of the
 * program what still waits for a reviewer. The routes and the two hooks after them work on the
 * same records, and status alone decides: once a request is passed, neither hook yields it any
 * more.
 */
import { area } from '../area'
import { find, ok, page, refuse } from '../answer'
import { note } from '../changes'
import { notify } from '../messages'
import { idOf } from '../company'
import { otherWork } from '../work'
import { records } from '../world'

/**
 * Status 0 waits for the reviewer, 1 has been passed.
 */
interface Leave { id: string; userId: string; reviewerId: string; days: number; status: 0 | 1 }
const leaves = records<Leave>('leaves', () => [                                       // with samples for the demo company
  { id: 'leave-1', userId: idOf('周启明'), reviewerId: idOf('陈志远'), days: 2, status: 0 },
])

export default area(
  {
    '/leave/list': (asked: PageAsked, { world, me }) =>
      page(leaves(world).filter(({ userId }) => userId === me.id), asked),            // answers `rows`
    '/leave/pass': ({ id }: { id: string }, call) => {
      // Taken whole, because note needs the call itself and not just its world and person.
      const { world, me } = call
      const leave = find(leaves(world), id)                                           // or the call ends with a refusal
      if (leave.reviewerId !== me.id) return refuse('您不能审批该申请')
      leave.status = 1
      note(call, id, { action: '审批', title: '通过了申请' })
      notify(world, [leave.userId], { about: 'leave', id, text: '通过了您的申请', from: me.name })
      return ok(null, '已通过')
    },
  },
  {
    // Worked out anew at each asking, so passing a request needs no clearing up here.
    pending: (world, me) =>
      leaves(world)
        .filter(({ reviewerId, status }) => reviewerId === me.id && !status)
        .map(({ id, userId, days }) => otherWork(world, { type: 6, typeStr: '请假申请', operateId: id, fromId: userId, time: Date.now(), remark: `${days} 天`, action: '审批', isReview: true })),
    // What give sets is the stored record, so the request waits for the new reviewer from then on.
    // The applicant is excepted, or they might get to judge their own leave.
    unfinished: (world, person) =>                                                      // a leaver's work goes to colleagues
      leaves(world)
        .filter(({ reviewerId, status }) => reviewerId === person.id && !status)
        .map((leave) => ({ about: 'leave', id: leave.id, title: '请假申请', except: [leave.userId], give: (id) => (leave.reviewerId = id) })),
  },
)
