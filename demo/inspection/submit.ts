// The inspection itself: what the inspector is given, and what he reports.
import type { FillIn } from '../../src/api/equipmentInspection'
import { type Call, find, ok, refuse, stop } from '../answer'
import { note, plain } from '../changes'
import { dayNumber } from '../time'
import { inspectionOf } from './issue'
import { LEVELS, levelOf } from './levels'
import { arrive, tellOthers, write } from './moves'
import { type Inspection, Status } from './record'
import { mayTake, STEPS } from './steps'
import { inspectionFor, inspections, isAudited, planOf, plans } from './store'

/**
 * Opens the form of an inspection and takes in its result, for a task opened by its id as well as
 * for a scanned plan code. `start` and `submit` both go through `waiting`, which finds the
 * inspection and lets it pass only if the caller may submit it now. A scan can yield an inspection
 * that is in no list yet: `start` merely describes it, and `submit` adds it. As each scan may
 * build it anew, the two calls agree on the order of the check items and not on their ids.
 */
export interface Asked {
  id?: string
  /** The plan whose printed code was scanned. */
  scanId?: string
}

/** Behind a plan's code: the inspection that waits for the user, or else a new one. A colleague's is a reward task. */
function scanned({ world, me }: Call, scanId: string) {
  const plan = find(plans(world), scanId, '二维码无效，巡检计划不存在或已被删除')
  if (!plan.isRunning) stop('该巡检计划已停用')
  const due = inspections(world).filter(
    (one) => one.planId === plan.id && one.status === Status.running && one.executorId === me.id,
  )
  // The list runs latest first, so the last match is the one that has waited longest.
  return due.at(-1) ?? inspectionOf(plan, Date.now(), { executorId: me.id, isReward: plan.executorId !== me.id })
}
/**
 * A scanned code wins over an id if both are given.
 */
export const wantedBy = ({ id, scanId }: Asked, call: Call) =>
  scanId ? scanned(call, scanId) : inspectionFor(call, id)

/**
 * The rule is that of the `submit` step: the inspection is running and the caller is its executor.
 */
function waiting(asked: Asked, call: Call) {
  const one = wantedBy(asked, call)
  return mayTake(one, call.me, STEPS.submit!) ? one : stop('当前任务状态已变更，请刷新后重试')
}

/** What was found last time. */
const before = ({ world }: Call, { id, planId }: Inspection) =>
  inspections(world).find((one) => one.planId === planId && one.id !== id && one.level > 0 && one.submittedAt)

/**
 * What a scan has begun stays the same, under the same ids, until its inspector submits it or the day ends: also when the
 * plan issues an inspection meanwhile.
 */
function begunBy({ world, me }: Call, { planId }: Inspection) {
  const today = dayNumber(Date.now())
  // Each submission raises the count and so gives the next scan new ids: the first scan of a day
  // ends in -0, the one after its submission in -1. An inspection without `submittedAt` falls on
  // day 0 and is not counted.
  const done = inspections(world).filter(
    (one) => one.planId === planId && one.executorId === me.id && dayNumber(one.submittedAt ?? 0) === today,
  )
  return `${planId}-${me.id}-${today}-${done.length}`
}

/**
 * Deleted plans are searched as well, so their settings go on holding; without a plan there are
 * none.
 */
const settingsOf = (call: Call, one: Inspection) => planOf(call.world, one)?.results ?? []

export function start(asked: Asked, call: Call) {
  const one = waiting(asked, call)
  const last = before(call, one)
  const results = settingsOf(call, one)
  // Falsy for a task opened by its id, whose items then keep their own ids below.
  const begun = asked.scanId && begunBy(call, one)
  return ok({
    title: one.title,
    formScan: !!asked.scanId,
    lastIssueLevel: last?.level ?? 0,
    lastIssueName: levelOf(last?.level ?? 0)?.name ?? '',
    lastIssueColor: levelOf(last?.level ?? 0)?.color ?? '',
    checkItemList: one.items.map(({ id, name, planItemId }) => {
      const known = last?.items.find((item) => item.planItemId === planItemId)
      // An item that was not there last time, or has no result from then, is shown as passed.
      const lastPass = known?.pass ?? true
      return { id: begun ? `${begun}-${planItemId}` : id, name, planCheckItemId: planItemId, lastPass }
    }),
    issueLevels: LEVELS,
    resultSettings: results.map(({ level, mustAudit: mustCreatorAudit, itemIds }) => {
      // The ids in this list are those of the plan's items, which the form can match with
      // `planCheckItemId` above.
      const checkItemList = one.items
        .filter(({ planItemId }) => itemIds.includes(planItemId))
        .map(({ planItemId: id, name }) => ({ id, name }))
      return {
        level,
        levelStr: levelOf(level)?.name ?? '',
        color: levelOf(level)?.color,
        mustCreatorAudit,
        checkItemList,
      }
    }),
  } satisfies FillIn)
}

/**
 * The level and each item's `value` come as text; an item has passed only if its value is exactly
 * 'true'.
 */
interface Given extends Asked {
  issueLevel: string
  reason?: string
  attachs?: string[]
  checkItemList?: { id: string; value: string }[]
}

/** What speaks against a result. */
function faultOf(call: Call, one: Inspection, { issueLevel, reason = '', attachs = [], checkItemList = [] }: Given) {
  const level = Number(issueLevel)
  if (!levelOf(level)) return '请选择上报设备状态'
  if (reason.length > 500) return '备注不能超过500字'
  // Their order is what counts: a scanned inspection is stored under other ids.
  if (checkItemList.length !== one.items.length) return '检查项已变更，请重新打开后填写'
  // Paired by position, which is why the lengths have to be equal before this line.
  const failed = one.items.filter((_, at) => checkItemList[at]!.value !== 'true')
  // Level 1 admits no failed item at all, whatever the plan's settings say.
  if (level === 1 && failed.length) return `设备状态为${LEVELS[0]!.name}时，检查项应为全部通过`
  // One remark or attachment for the whole result is enough for all the items that ask for one.
  const silent = one.items.find(({ mustSubmit }) => mustSubmit && !reason.trim() && !attachs.length)
  if (silent) return `检查项「${silent.name}」必须填写备注或上传附件`
  for (const setting of settingsOf(call, one)) {
    // With a setting of level 3 for an item that failed, a report of level 2 is refused and one of
    // level 3 goes through.
    const forced = failed.find(({ planItemId }) => setting.level > level && setting.itemIds.includes(planItemId))
    if (forced) return `检查项「${forced.name}」不通过时，设备状态至少为${levelOf(setting.level)?.name}`
  }
}

/**
 * Everything is checked before anything is changed, so a refused result leaves the inspection as
 * it was and a new scanned one out of the list.
 */
export function submit(given: Given, call: Call) {
  const { world } = call
  const one = waiting(given, call)
  const fault = faultOf(call, one, given)
  if (fault) return refuse(fault)
  const { reason = '', attachs = [], checkItemList = [] } = given
  // Only a newly scanned inspection is missing here. It goes to the front to keep the list latest
  // first.
  if (!inspections(world).includes(one)) inspections(world).unshift(one)
  // Has to be set before `isAudited` is asked below, which looks for the plan's setting for this
  // very level.
  one.level = Number(given.issueLevel)
  one.items.forEach((item, at) => {
    item.pass = checkItemList[at]!.value === 'true'
  })
  one.report = write(call, one, reason, attachs)
  one.submittedAt = Date.now()
  arrive(one, isAudited(world, one) ? Status.inAudit : Status.toConfirm)
  const did = `提交了巡检结果：${levelOf(one.level)?.name}`
  const content = reason || attachs.length ? [{ editType: 1, remark: plain(reason) }] : undefined
  // The entry carries content only if there is a remark or an attachment, and points to the files
  // of the report written just above.
  note(call, one.id, { action: '提交', title: did, type: content ? 3 : 1, content, stepId: one.report.filesId })
  tellOthers(call, one, did)
  return ok(null, '提交成功')
}
