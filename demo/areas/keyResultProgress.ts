// How key results move on: by what people report, and by what others push.
import type { PushGroup, PushSetting } from '../../src/api/keyResult'
import { area, type Call, ok, refuse, stop } from '../answer'
import { plain } from '../changes'
import { personOf } from '../people'
import { known, showKeyResult } from '../targets/keyResults'
import { sourcesOf } from '../targets/progress'
import { report, reports, saved } from '../targets/save'
import { targets } from '../targets/store'
import type { KeyResult } from '../targets/target'
import { reportOf } from '../targets/views'
import type { World } from '../world'

type Id = { id: string }

/**
 * Numbers come in as text. take converts them and fills in whatever was left out, except
 * completeNum, which is required.
 */
interface Reported extends Id {
  completeNum?: string
  confidence?: string
  remark?: string
  attachs?: string[]
}
/** Some targets add what is reported to what is reached. One that is wrong keeps all back. */
function take(list: Reported[], call: Call) {
  const all = list.map(({ id, completeNum = '', confidence, remark = '', attachs = [] }) => {
    const { target, keyResult } = known(call, id, true)
    const value = Number(completeNum)
    // Number('') is 0, so blank text is tested separately; otherwise an empty field would be
    // reported as 0. A real '0' passes.
    if (!completeNum.trim() || !Number.isFinite(value)) stop('完成值不能为空！')
    // In mode 2 the value is added, otherwise it replaces what was reached. Rounding to six places
    // hides binary fractions: 0.1 reached plus 0.2 reported gives 0.3 and not 0.30000000000000004.
    const reached = target.updateMode === 2 ? Number((keyResult.completeNum + value).toFixed(6)) : value
    // Kept between 0 and 10: '12' becomes 10, while a missing or unreadable confidence becomes 0.
    const sure = Math.min(10, Math.max(0, Number(confidence) || 0))
    // A report that repeats the same value and confidence, without remark or attachment, is
    // skipped below, though the answer is still a success.
    const isNew = reached !== keyResult.completeNum || sure !== keyResult.confidence || !!remark || attachs.length > 0
    return { id, isNew, now: { completeNum: reached, confidence: sure, remark, attachs } }
  })
  for (const { id, isNew, now } of all) if (isNew) report(call, id, now)
  return ok(null, '更新成功')
}

/** The targets that are aligned to a key result, with what of theirs pushes it. */
function groupsFor(world: World, { id, pushes }: KeyResult): PushGroup[] {
  // Alignment is stored on the pushing target, so the targets have to be searched for this key
  // result's id.
  const aligned = targets(world).filter(({ alignKeyResultIds }) => alignKeyResultIds.includes(id))
  return aligned.map((target) => {
    const keyResultList = target.keyResults.map((one) => {
      // A key result that already pushes shows its stored numbers; the others are offered
      // unselected with zeros.
      const push = pushes.find(({ keyResultId }) => keyResultId === one.id)
      const { completeValue = 0, pushValue = 0 } = push ?? {}
      return { ...showKeyResult(world, one), selected: !!push, completeValue, pushValue }
    })
    // every is true for an empty list, so the length test keeps a target without key results from
    // showing as selected.
    const selected = keyResultList.length > 0 && keyResultList.every((one) => one.selected)
    return { id: target.id, name: target.name, creator: personOf(world, target.creatorId), selected, keyResultList }
  })
}

/**
 * Replaces the whole set of pushes. An empty or missing data passes both checks and so clears
 * them.
 */
function setPush({ id, data = [] }: Id & { data?: PushSetting[] }, call: Call) {
  const { target, keyResult } = known(call, id, true)
  // The same groups that the detail answer offers decide what is accepted, so a key result of a
  // target that is not aligned cannot be made to push.
  const offered = groupsFor(call.world, keyResult).flatMap(({ keyResultList }) => keyResultList.map((one) => one.id))
  const pushes = data
    .flatMap(({ keyResultList }) => keyResultList)
    .map((one) => ({
      keyResultId: one.id,
      completeValue: Number(one.completeValue),
      pushValue: Number(one.pushValue),
    }))
  if (!pushes.every((one) => offered.includes(one.keyResultId))) return refuse('只能由对齐了该关键结果的目标推进')
  // Also refuses text that is no number, since NaN > 0 is false. The stored pushes are replaced
  // only once both checks have passed.
  if (!pushes.every((one) => one.completeValue > 0 && one.pushValue > 0)) return refuse('推进值和完成值应大于0！')
  keyResult.pushes = pushes
  const title = `设置了关键结果「${plain(keyResult.name)}」的智能推进`
  saved(call, target, { action: '修改', title })
  return ok(null, '保存成功')
}

export default area({
  '/objective/keyResult/detail': ({ id, intelligentPushSettings }: Id & { intelligentPushSettings?: string }, call) => {
    const { world } = call
    const { keyResult } = known(call, id)
    // What already pushes the key result is part of each answer; the groups to choose from are
    // worked out only when the caller sends a non-empty intelligentPushSettings.
    return ok({
      ...showKeyResult(world, keyResult),
      intelligentPushInfo: sourcesOf(world, keyResult),
      intelligentPushSettings: intelligentPushSettings ? groupsFor(world, keyResult) : undefined,
    })
  },
  '/objective/keyResult/addProgress': (sent: Reported, call) => take([sent], call),
  '/objective/keyResult/batchAddProgress': ({ keyResultList = [] }: { keyResultList?: Reported[] }, call) =>
    take(keyResultList, call),
  '/objective/keyResult/progress': ({ id }: Id, { world, me }) => {
    // Nothing is looked up by id first, so a key result without reports gives an empty list and
    // not a refusal.
    const own = reports(world).filter((one) => one.keyResultId === id)
    return ok(own.map((one) => reportOf(world, one, me)))
  },
  '/objective/keyResult/setIntelligentPush': setPush,
})
