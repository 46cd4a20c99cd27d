// A month's payroll on its way from the draft to the archive.
import type { Batch, ProcessingResult } from '../../src/api/salary'
import { area, type Call, find, ok, type PageAsked, page, refuse, remove } from '../answer'
import { plain } from '../changes'
import { openIn } from '../salary/appeals'
import { batches, fill, isOpen, newBatch, type StoredBatch } from '../salary/batches'
import { paidMessage, tellPaid } from '../salary/messages'
import { approves, askKeepers, needKeeper } from '../salary/rights'
import { schemes } from '../salary/schemes'
import { rowOf, summaryOf, timeOf } from '../salary/show'
import { type Asked, BUTTONS, GONE, step, stepsFor } from '../salary/steps'

/** Tells those who fit what has become of a batch, and what is next. */
function tellKeepers(call: Call, { id, year, month }: StoredBatch, did: string, next: string, fits: typeof approves) {
  const text = `${did}了 ${year} 年 ${month} 月的工资批次，${next}`
  askKeepers(call, { id, text, place: '“工资条”的“工资批次”' }, fits)
}

export default area(
  {
    '/salary/batch/list': ({ year, month, schemeId, ...asked }: PageAsked & Record<string, string>, call) => {
      // The rights are checked before any batch is read; the handlers here that don't go through
      // step do this themselves.
      needKeeper(call)
      const wanted = { year, month, schemeId }
      const fits = (batch: StoredBatch) =>
        Object.entries(wanted).every(([key, value]) => !value || String(batch[key as keyof typeof wanted]) === value)
      return page(batches(call.world).filter(fits), asked, rowOf)
    },
    '/salary/batch/create': ({ year, month, schemeId }: Record<string, string>, call) => {
      needKeeper(call)
      const all = batches(call.world)
      const scheme = find(schemes(call.world), schemeId, '方案不存在或已被删除')
      if (scheme.status !== 1) return refuse('该方案已停用')
      const batch = newBatch(crypto.randomUUID(), Number(year), Number(month), scheme)
      // Compares with the year and month of the new batch, which are numbers already, unlike the
      // texts sent. A batch in any state counts, even an archived one. The new one is listed only
      // after this check, or it would find itself.
      if (all.some((one) => one.schemeId === schemeId && one.year === batch.year && one.month === batch.month))
        return refuse('该方案在这个月已有批次')
      all.unshift(batch)
      return ok(null, '批次已创建')
    },
    '/salary/batch/get': ({ batchId }: Asked, call) => {
      needKeeper(call)
      const batch = find(batches(call.world), batchId, GONE)
      const btnList = stepsFor(batch, call).map((name) => ({ name, title: BUTTONS[name][0]!, icon: BUTTONS[name][1] }))
      const approveTime = timeOf(batch.approvedAt)
      return ok({ ...rowOf(batch), ...summaryOf(batch), approveTime, btnList } satisfies Batch)
    },
    '/salary/batch/generate': step('generate', '', (batch, { world }) => {
      // Fills the batch from the scheme as it stands now, not as it was when the batch was
      // created. What fill leaves in records, failed and unmatched makes up the answer below.
      fill(world, batch, find(schemes(world), batch.schemeId, '方案不存在或已被删除'), batches(world))
      // A person who can't be found is still listed with the reason, only without name and phone.
      const show = ({ userId, reason }: { userId: string; reason: string }) => {
        const person = world.people.find(({ id }) => id === userId)
        return { userId, userName: person?.name, userAccount: person?.account.phone, reason }
      }
      const waiting = batch.records.filter((one) => isOpen(batch, one)).length
      const result: ProcessingResult = {
        successCount: batch.records.length,
        failCount: batch.failed.length,
        unmatchedCount: batch.unmatched.length,
        msg: waiting ? `${waiting} 名员工有待录入或待复核的项目` : '',
        failList: batch.failed.map(show),
        unmatchedList: batch.unmatched.map(show),
      }
      // Its reasons are read only with a success.
      return ok(result, result.successCount ? '工资记录已生成' : '没有生成任何工资记录，请查看原因')
    }),
    '/salary/batch/submit': step('submit', '已提交审核', (batch, call) => {
      // Counted afresh here, because the figures given after generating may be outdated by
      // corrections since. The text for success is given to step, so this handler returns
      // something only to refuse.
      const waiting = batch.records.filter((one) => isOpen(batch, one)).length
      if (waiting) return refuse(`还有 ${waiting} 名员工的告警未处理`)
      const submitterId = call.me.id
      // Remembers who submitted, which the approval needs to send its answer back. The reason of
      // an earlier rejection is cleared, so it doesn't cling to the new attempt.
      Object.assign(batch, { state: 'review', submitterId, submittedAt: Date.now(), rejectReason: undefined })
      // The submitter's id goes into the check, so that approves can take into account who handed
      // the batch in.
      tellKeepers(call, batch, '提交', '请审核', (world, one) => approves(world, one, submitterId))
    }),
    '/salary/batch/approve': step(
      'approve',
      '审核完成',
      (batch, call, given: Asked & { pass: string; reason?: string }) => {
        const { pass, reason = '' } = given
        // Whatever isn't the text 'true' counts as a rejection, and that needs a reason. The
        // refusal comes before the state changes.
        const isPassed = pass === 'true'
        if (!isPassed && !reason.trim()) return refuse('请输入驳回原因')
        // A rejected batch goes back to the draft with its reason; the time of approval is set
        // only when it passes.
        Object.assign(
          batch,
          isPassed ? { state: 'approved', approvedAt: Date.now() } : { state: 'draft', rejectReason: reason },
        )
        const [did, next] = isPassed ? ['审核通过', '请发放工资'] : ['驳回', `请修改：${plain(reason)}`]
        // Both outcomes go to the submitter alone, which is why the check compares ids and ignores
        // the world.
        tellKeepers(call, batch, did, next, (_, { id }) => id === batch.submitterId)
      },
    ),
    '/salary/batch/pay': step('pay', '工资已发放', (batch, { world }) => {
      // The time is set along with the state, since the messages at the end of this area are
      // picked and dated by it.
      Object.assign(batch, { state: 'paid', paidAt: Date.now() })
      tellPaid(world, batch)
    }),
    '/salary/batch/resendNotice': step('resendNotice', '通知已重发', (batch, { world }) => tellPaid(world, batch)),
    '/salary/batch/archive': step('archive', '批次已归档', (batch, { world }) => {
      // Appeals still open hold the batch back, so that they are answered before it is closed.
      const waiting = openIn(world, batch).length
      if (waiting) return refuse(`还有 ${waiting} 个申诉未处理，请先在“申诉处理”中答复`)
      batch.state = 'archived'
    }),
    '/salary/batch/delete': step('delete', '批次已删除', (batch, { world }) => {
      remove(batches(world), batch)
    }),
  },
  {
    // Goes by the time of payment and not by the state, so an archived batch keeps its messages.
    // Each record yields one message, addressed to its own employee: a batch of 30 records gives
    // 30.
    messages: (world) =>
      batches(world)
        .filter(({ paidAt }) => paidAt)
        .flatMap((batch) =>
          batch.records.map(({ id, userId }) => ({ ...paidMessage(batch, id), to: [userId], time: batch.paidAt! })),
        ),
  },
)
