// What an employee sees of his pay, and what he has to say to it.
import type { Appeal, Payslip } from '../../src/api/salary'
import { area, type Call, find, ok, type PageAsked, page, refuse } from '../answer'
import { notify } from '../messages'
import { nameOf, personOf } from '../people'
import { appeals, isOpen, STATUSES, type StoredAppeal } from '../salary/appeals'
import { slipOf, slipsOf } from '../salary/batches'
import { groupOf, linesOf, totalsOf } from '../salary/pay'
import { answers, askKeepers, needKeeper } from '../salary/rights'
import { confirmationOf } from '../salary/show'
import { textOf } from '../time'
import type { World } from '../world'

/**
 * The lines are worked out from the record on each call, so a correction shows at once. The totals
 * take in all lines, while the list leaves out those hidden from employees: the visible amounts
 * needn't add up to the totals.
 */
function show({ batch, record }: ReturnType<typeof slipOf>): Payslip {
  const lines = linesOf(batch.items, record)
  const isConfirmed = !!record.isConfirmed
  return {
    id: record.id,
    year: batch.year,
    month: batch.month,
    schemeName: batch.schemeName,
    ...totalsOf(lines),
    confirmStatus: isConfirmed ? 1 : 0,
    confirmStatusStr: confirmationOf(batch, record),
    requireConfirm: batch.state === 'paid',
    items: lines
      .filter(({ item }) => item.visibleToEmployee)
      .map(({ item, amount }) => {
        const { code, name, groupType } = item
        return { code, name, amount, groupType, groupTypeStr: groupOf(item) }
      }),
  }
}

/**
 * The stored times, pictures and user id are taken out and go back in under the names and forms
 * the pages use. The status is sent twice: oldStatus comes back with the handling and shows
 * whether the appeal has moved on meanwhile.
 */
const appealOf = (world: World, { userId, pictures, createdAt, repliedAt, ...appeal }: StoredAppeal): Appeal => ({
  ...appeal,
  userName: nameOf(world, userId),
  statusStr: STATUSES[appeal.status],
  oldStatus: appeal.status,
  attachments: pictures,
  attachmentCount: pictures.length,
  createTime: textOf(createdAt),
  replyTime: repliedAt ? textOf(repliedAt) : '',
})
/**
 * The position in the list is the status itself, so the first entry, 0, is left out without
 * shifting the others.
 */
const statusOptions = STATUSES.flatMap((name, value) => (value ? [{ name, value }] : []))

/**
 * Has to run after the new status is set, since the text is made from it. The id is the same as in
 * the list of messages at the end, so both stand for one message.
 */
function tellHandled(world: World, { id, userId, year, month, status }: StoredAppeal) {
  const text = `您对 ${year} 年 ${month} 月工资条的申诉${STATUSES[status]}，请查看回复`
  notify(world, [userId], { about: 'salary', id: `AppealHandled:${id}`, text })
}

type OfRecord = { recordId: string }
type Wanted = PageAsked & Partial<Record<'keyword' | 'status' | 'year' | 'month', string>>

export default area(
  {
    '/salary/slip/list': (asked: PageAsked, { world, me }) => page(slipsOf(world, me.id), asked, show),
    '/salary/slip/get': ({ recordId }: OfRecord, { world, me }) => ok(show(slipOf(world, me.id, recordId))),
    '/salary/slip/confirm': ({ recordId }: OfRecord, { world, me }) => {
      const { batch, record } = slipOf(world, me.id, recordId)
      // Works once, and only while the batch is in the state paid; an archived one takes no more
      // confirmations.
      if (record.isConfirmed || batch.state !== 'paid') return refuse('该工资条无需确认')
      record.isConfirmed = true
      return ok(null, '工资条已确认')
    },

    '/salary/appeal/submit': (sent: OfRecord & { content?: string; attachments?: string[] }, call) => {
      const { world, me } = call
      const { recordId, content = '', attachments: pictures = [] } = sent
      // The slip is looked up with the asking person's id, before anything is written.
      const { batch } = slipOf(world, me.id, recordId)
      if (!content.trim()) return refuse('请填写申诉内容')
      // One open appeal per slip at a time. Once it is handled, another may follow.
      if (appeals(world).some((one) => one.recordId === recordId && isOpen(one)))
        return refuse('该工资条已有申诉正在处理')
      const { year, month } = batch
      const id = crypto.randomUUID()
      const own = { id, userId: me.id, status: 1, createdAt: Date.now() }
      // Year and month are copied from the batch, so the lists can filter by them without looking
      // the batch up.
      appeals(world).unshift({ ...own, recordId, year, month, content, pictures })
      const text = `对 ${year} 年 ${month} 月的工资条提出了申诉，请处理`
      askKeepers(call, { id, text, place: '“工资条”的“申诉处理”' })
      return ok(null, '申诉已提交')
    },
    '/salary/appeal/myList': ({ recordId, ...asked }: PageAsked & Partial<OfRecord>, { world, me }) => {
      const own = appeals(world).filter((one) => one.userId === me.id && (!recordId || one.recordId === recordId))
      return page(own, asked, (one) => appealOf(world, one))
    },
    '/salary/appeal/myGet': ({ id }: { id: string }, { world, me }) => {
      // Searched among one's own only, so the id of somebody else's appeal gets the same answer as
      // one that doesn't exist.
      const own = appeals(world).filter(({ userId }) => userId === me.id)
      return ok(appealOf(world, find(own, id, '申诉不存在')))
    },

    '/salary/appeal/list': ({ keyword = '', status, year, month, ...asked }: Wanted, call: Call) => {
      needKeeper(call)
      const { world, me } = call
      // All conditions must hold, and an empty filter counts as met. An appeal whose person can't
      // be found drops out even with an empty keyword, because the last line then yields
      // undefined.
      const fits = (one: StoredAppeal) =>
        answers(world, me, one.userId) &&
        (!status || one.status === Number(status)) &&
        (!year || one.year === Number(year)) &&
        (!month || one.month === Number(month)) &&
        personOf(world, one.userId)?.name.includes(keyword)
      const answer = page(appeals(world).filter(fits), asked, (one) => appealOf(world, one))
      // The choices for the status filter travel beside the page of results.
      return { ...answer, statusOptions }
    },
    '/salary/appeal/get': ({ id }: { id: string }, call) => {
      needKeeper(call)
      const appeal = find(appeals(call.world), id, '申诉不存在')
      // Whoever wrote it sees that somebody is at it.
      if (appeal.status === 1 && appeal.userId !== call.me.id) appeal.status = 2
      return ok(appealOf(call.world, appeal))
    },
    '/salary/appeal/handle': ({ id, resultStatus, reply = '', oldStatus }: Record<string, string>, call) => {
      needKeeper(call)
      const { world, me } = call
      const appeal = find(appeals(world), id, '申诉不存在')
      if (!answers(world, me, appeal.userId)) return refuse('不能处理自己的申诉')
      // Two keepers may have the same appeal open at status 2. When the first sets it to 3, the
      // second still sends 2 and is refused. The second condition also turns down somebody who
      // opened it after it was settled and so sends a matching 3.
      if (Number(oldStatus) !== appeal.status || appeal.status > 2) return refuse('该申诉已由其他人处理')
      // Only 3 and 4 are results a keeper can give, and neither goes without a reply.
      if (!['3', '4'].includes(resultStatus ?? '') || !reply.trim()) return refuse('请选择处理结果并填写回复')
      // The reply's time is what makes the appeal turn up among the messages below.
      Object.assign(appeal, { status: Number(resultStatus), reply, repliedAt: Date.now() })
      tellHandled(world, appeal)
      return ok(null, '申诉已处理')
    },
  },
  {
    // Appeals without a reply yield an empty list, which flatMap drops. The time shown is that of
    // the reply, not of the appeal.
    messages: (world) =>
      appeals(world).flatMap(({ id, userId, status, repliedAt: time }) =>
        time
          ? [
              {
                about: 'salary',
                id: `AppealHandled:${id}`,
                to: [userId],
                time,
                text: `您的工资申诉${STATUSES[status]}，请查看回复`,
              },
            ]
          : [],
      ),
  },
)
