// Who wants to join the company, and who wants to leave it: its administrators decide.

import type { HandedOver, JoinApplication, LeaveApplication } from '../../src/api/memberApplication'
import { admit, applications } from '../accounts'
import { area, find, ok, type PageAsked, page, pageInData, refuse, remove } from '../answer'
import { plain } from '../changes'
import { notify } from '../messages'
import { type Dimission, dimissions } from '../organisation/dimissions'
import { dismiss, findMember, forAdministrators } from '../organisation/members'
import { nameOf, personOf } from '../people'
import { pointsOf, sum } from '../points'
import { textOf } from '../time'
import type { World } from '../world'
import { listsOf } from './dimission'

/**
 * Shown when an id is no longer among the open applications, for instance after another
 * administrator has dealt with it.
 */
const DECIDED = '该申请已被处理'
/**
 * A refused application stays stored with its reason, so an application without a refusal is one
 * still to be decided.
 */
const open = (world: World) => applications(world).filter(({ refusal }) => refusal === undefined)
/**
 * Looks up the whole selection before anything is done with it: with three ids of which one is
 * already decided, the call ends and the other two stay open.
 */
const chosen = (world: World, ids: string) => (JSON.parse(ids) as string[]).map((id) => find(open(world), id, DECIDED))

/**
 * Shows an application to leave together with what the person hands over and to whom.
 */
function leaveRow(world: World, { id, userId, reason, receiverIds }: Dimission): LeaveApplication {
  const all = listsOf(world, findMember(world, userId))
  // The order matters: receiverIds holds the receivers by position, first for the running tasks,
  // then for those to check, then for the notes.
  const [running, toCheck, noteList] = [all.exeTaskList, all.creTaskList, all.noteList].map((list, at) =>
    list.map(({ title }): HandedOver => ({ title, user: personOf(world, receiverIds[at]) })),
  )
  const score = sum(pointsOf(world, { userId }))
  const name = nameOf(world, userId)
  // Both kinds of task go out as one list, each title already carrying its own receiver.
  return { id, userId, name, score, remark: reason, taskList: [...running!, ...toCheck!], noteList }
}

export default area(
  forAdministrators({
    '/user/userManage/tempUserList': (asked: PageAsked, { world }) =>
      page(open(world), asked, ({ id, account, name, time }): JoinApplication => {
        // Here id is that of the application, which the deciding calls expect, while userId is
        // that of the account.
        return { id, userId: account.id, trueName: name, phone: account.phone, addTime: textOf(time) }
      }),
    '/user/userManage/tempUserPass': ({ ids }: { ids: string }, { world }) => {
      // The loop runs over a finished list, so nobody is admitted if one of the ids is out of
      // date.
      for (const application of chosen(world, ids)) admit(world, application)
      return ok(null, '已通过')
    },
    '/user/userManage/tempUserNoPass': ({ ids, reason }: { ids: string; reason?: string }, { world }) => {
      if (!reason) return refuse('请输入处理原因')
      // Storing the reason is itself the decision: the application leaves the open ones without
      // being removed.
      for (const application of chosen(world, ids)) application.refusal = reason
      return ok(null, '已拒绝')
    },

    '/user/userManage/dimissionApplyList': (asked: PageAsked, { world }) =>
      pageInData(dimissions(world), asked, (one) => leaveRow(world, one)),
    '/user/userManage/dimissionApplyPass': ({ id, remark }: { id: string; remark?: string }, call) => {
      if (!remark) return refuse('请输入处理原因')
      const { userId } = find(dimissions(call.world), id, DECIDED)
      // Checked before dismiss, so an administrator can't approve his own departure.
      if (userId === call.me.id) return refuse('不能处理自己的离职申请')
      dismiss(call, findMember(call.world, userId))
      return ok(null, '已通过')
    },
    '/user/userManage/dimissionApplyNoPass': ({ id, remark }: { id: string; remark?: string }, { world, me }) => {
      if (!remark) return refuse('请输入处理原因')
      const asked = find(dimissions(world), id, DECIDED)
      // Unlike a refused application to join, this one is removed, so a second decision on the
      // same id finds nothing.
      remove(dimissions(world), asked)
      // No publication has this id, so opening the message leads to told in message.ts, which uses
      // the place to say where to look.
      const message = { text: `驳回了您的离职申请：${plain(remark)}`, from: me, place: '“个人中心”的“注销账户”' }
      notify(world, [asked.userId], { about: 'publication', id, ...message })
      return ok(null, '已拒绝')
    },
  }),
)
