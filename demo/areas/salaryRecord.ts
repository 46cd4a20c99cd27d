// What each employee gets in a batch: looked up, corrected, and taken along as a file.
import { area, type Call, find, ok, type PageAsked, page, refuse, stop } from '../answer'
import { mayCorrect } from '../salary/appeals'
import { batches, faultOf, isOpen, isOut, mayReview, type StoredBatch, warningsOf } from '../salary/batches'
import { exportOf, templateOf } from '../salary/excel'
import { tellCorrected } from '../salary/messages'
import { needKeeper } from '../salary/rights'
import { recordOf } from '../salary/show'
import { type Asked, GONE, STATES, step } from '../salary/steps'
import { kept } from '../world'

/**
 * Callers know just the record's id, so the batch is found through it. Checks the rights first,
 * then that the record exists, then that it may still be corrected; each failure halts, so callers
 * can change what they get without asking again.
 */
function findRecord({ world, ...call }: Call, id: string) {
  needKeeper({ world, ...call })
  const batch = batches(world).find(({ records }) => records.some((one) => one.id === id)) ?? stop()
  const record = find(batch.records, id)
  if (!mayCorrect(world, batch, record)) stop(`该批次${STATES[batch.state]}，不能调整`)
  return { batch, record }
}

/** Files that wait to be fetched, under names that nobody guesses. */
const exports = kept('salaryExports', () => new Map<string, StoredBatch>())

export default area({
  '/salary/batch/recordList': ({ batchId, keyword = '', ...asked }: PageAsked & Asked & { keyword?: string }, call) => {
    needKeeper(call)
    const { world } = call
    const batch = find(batches(world), batchId, GONE)
    const found = batch.records.filter(({ userId }) => {
      const person = world.people.find(({ id }) => id === userId)
      // A record whose person is gone has neither name nor phone and is left out, even when the
      // keyword is empty.
      return [person?.name, person?.account.phone].some((text) => text?.includes(keyword))
    })
    // Those who need a look stand first.
    const sorted = [...found].sort((one, other) => Number(isOpen(batch, other)) - Number(isOpen(batch, one)))
    return page(sorted, asked, (one) => recordOf(world, batch, one))
  },
  '/salary/batch/export': step('export', '', (batch, { world, origin }) => {
    const key = crypto.randomUUID()
    // The clone holds the figures of this moment: a correction made before the file is fetched
    // doesn't get into it.
    exports(world).set(key, structuredClone(batch))
    // After 600000 ms, ten minutes, the key is dropped and the fetch answers that the file has
    // expired. Without unref the waiting timer would keep the Node process from ending.
    setTimeout(() => exports(world).delete(key), 600000).unref()
    return ok(`${origin}/api/comm/comm/salaryExport?${new URLSearchParams({ key, world: world.host.name })}`, '')
  }),
  '/comm/comm/salaryExport': ({ key }: { key: string }, { world }) => {
    // The export may lie in another world than the one this request came with, so the key is
    // looked up in all of the host's worlds.
    const found = world.host.worlds.find((one) => exports(one).has(key)) ?? stop('文件已过期，请重新导出')
    return exportOf(found, exports(found).get(key)!)
  },
  '/salary/batch/importTemplate': ({ batchId }: Asked, call) => {
    needKeeper(call)
    return templateOf(call.world, find(batches(call.world), batchId, GONE))
  },
  '/salary/batch/editRecord': ({ recordId = '', itemCode = '', amount, remark }: Record<string, string>, call) => {
    const { batch, record } = findRecord(call, recordId)
    // The empty text needs its own check, because Number('') is 0. A typed '0' passes; 'abc' and
    // 'Infinity' don't.
    if (!amount || !Number.isFinite(Number(amount)) || !remark?.trim()) return refuse('请填写金额和调整原因')
    // A new object, so that the trial calculation leaves the record untouched if the amount is
    // refused.
    const typed = { ...record.typed, [itemCode]: Number(amount) }
    const fault = faultOf(batch, { ...record, typed })
    if (fault) return refuse(`无法按此金额计算：${fault}`)
    const isPaid = isOut(batch)
    // Before payment a changed record has to be reviewed again; once the batch is out it counts as
    // reviewed. An earlier confirmation lapses, as it was given for other figures.
    Object.assign(record, { typed, isReviewed: isPaid, isConfirmed: false })
    if (isPaid) tellCorrected(call.world, batch, record)
    return ok(null, '金额已调整')
  },
  '/salary/batch/confirmWarning': ({ recordId }: { recordId: string }, call) => {
    const { batch, record } = findRecord(call, recordId)
    const { missing } = warningsOf(batch, record)
    // Missing entries can't be reviewed away: they have to be filled in first, and only then is
    // the rest open to review.
    if (missing.length) return refuse(`请先处理：${missing.join('；')}`)
    if (!mayReview(batch, record)) return refuse('该告警已复核')
    record.isReviewed = true
    return ok(null, '告警已复核')
  },
})
