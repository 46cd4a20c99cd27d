// A target as people are told of it.
import type { KeyResultProgress } from '../../src/api/keyResult'
import type { KeyResult as Shown, TargetRecord, TargetRow } from '../../src/api/target'
import type { TaskRecord } from '../../src/api/task'
import type { Person } from '../company'
import { attachmentsOf } from '../files'
import { departmentOf, peopleOf, personOf } from '../people'
import type { Task } from '../tasks/task'
import { textOf } from '../time'
import type { World } from '../world'
import { cycles, rangeOf, wordsOf } from './periods'
import { executionOf, findKeyResult, keyResultProgressOf, progressOf } from './progress'
import { rightsOf } from './rights'
import type { Report } from './save'
import { targets } from './store'
import type { KeyResult, Target } from './target'

const option = (value: number, name: string) => ({ value, name })
export const LEVELS = [option(1, '公司目标'), option(2, '部门目标'), option(3, '个人目标')]
export const RANGES = [option(0, '全公司可见'), option(1, '仅参与人可见')]
export const LIGHTS = [option(0, '正常'), option(1, '黄灯'), option(2, '红灯')]
/**
 * The order is the code: a label's value is its place counted from 1, so '普通' is 3, which is also
 * what `newTarget` starts with.
 */
export const PRIORITIES = ['最低', '较低', '普通', '较高', '最高'].map((label, at) => ({ label, value: at + 1 }))
const nameOf = (list: typeof LEVELS, value: number) => list.find((one) => one.value === value)?.name ?? ''

/**
 * What a time of 0 reads as, for instance the last update of a target whose key results nobody has
 * reported on.
 */
const NEVER = '0001-01-01'
export const momentText = (time: number) => (time ? textOf(time) : NEVER)
/**
 * The leading 0 covers a target without key results, as `Math.max` of nothing is -Infinity.
 * `momentText` then turns the 0 into `NEVER`.
 */
export const lastUpdateOf = ({ keyResults }: Target) => Math.max(0, ...keyResults.map(({ updatedAt }) => updatedAt))

/**
 * Works the dates out from the cycle at each call, as the target keeps only the cycle's id and a
 * position in it. If the cycle is not found, all three texts are empty.
 */
export function periodOf(world: World, { cycleId, date }: Pick<Target, 'cycleId' | 'date'>) {
  const cycle = cycles(world).find(({ id }) => id === cycleId)
  const [startDate, endDate] = cycle ? rangeOf(cycle, date) : ['', '']
  return { startDate, endDate, cycleStr: cycle ? wordsOf(cycle, date) : '' }
}
/**
 * Joins the level with whom it concerns: level 2 in 销售部 reads '部门目标>销售部', level 3 adds the first
 * responsible person. `filter(Boolean)` drops the second part for level 1, and where the
 * department or person is not found, so no '>' is left hanging.
 */
function typeOf(world: World, { level, departmentId, responsibleIds }: Target) {
  const department = departmentOf(world, departmentId)?.name
  const owner = personOf(world, responsibleIds[0])?.name
  return [nameOf(LEVELS, level), level === 2 ? department : level === 3 && owner].filter(Boolean).join('>')
}

export const shortOf = (world: World, target: Target) => ({
  id: target.id,
  name: target.name,
  keyResultProgress: keyResultProgressOf(world, target),
  hasKeyResult: target.keyResults.length > 0,
})

export const rowOf = (world: World, target: Target): TargetRow => ({
  ...shortOf(world, target),
  ...periodOf(world, target),
  typeStr: typeOf(world, target),
  level: target.level,
  weight: target.weight,
  priority: target.priority,
  confidenceIndicator: target.confidenceIndicator,
  progress: executionOf(world, target),
  lastUpdateTime: momentText(lastUpdateOf(target)),
  responsibleList: peopleOf(world, target.responsibleIds),
})

/** A target that something serves, with those key results that it serves. */
export function alignedTo(world: World, targetId = '', keyResultIds: string[] = []) {
  const target = targets(world).find(({ id }) => id === targetId)
  if (!target) return null
  // Filtering the target's own key results keeps their order and silently passes over ids that it
  // no longer has.
  const served = target.keyResults.filter(({ id }) => keyResultIds.includes(id))
  return { ...shortOf(world, target), keyResultList: served.map((one) => withProgress(world, one)) }
}
/**
 * Adds the progress to a copy, so that the stored key result never carries a figure that could go
 * stale.
 */
export const withProgress = (world: World, one: KeyResult): KeyResult & Shown => {
  return { ...one, progress: progressOf(world, one) }
}
/**
 * `satisfies` checks the result against what the app expects of a task while keeping the more
 * exact type.
 */
export const targetOf = (world: World, { targetId, keyResultIds }: Pick<Task, 'targetId' | 'keyResultIds'>) =>
  alignedTo(world, targetId, keyResultIds) satisfies TaskRecord['target']

/**
 * The row with what only the target's own page needs. `progress` has to follow the spread to
 * replace the row's value, which may be missing; here it becomes 0. Only `star` and `permission`
 * depend on who is asking.
 */
export const recordOf = (world: World, target: Target, me: Person): TargetRecord => ({
  ...rowOf(world, target),
  progress: executionOf(world, target) ?? 0,
  levelStr: nameOf(LEVELS, target.level),
  departmentId: target.departmentId,
  departmentName: departmentOf(world, target.departmentId)?.name ?? '',
  cycleId: target.cycleId,
  dateObject: target.date,
  score: target.score,
  isLockScore: target.isLockScore,
  keyResultProgressUpdateMode: target.updateMode,
  visibleRange: target.visibleRange,
  visibleRangeStr: nameOf(RANGES, target.visibleRange),
  visibleRangeList: RANGES,
  confidenceIndicatorList: LIGHTS,
  remark: target.remark,
  participantList: peopleOf(world, target.participantIds),
  star: target.followers.includes(me.id),
  creator: personOf(world, target.creatorId),
  alignTarget: alignedTo(world, target.alignId, target.alignKeyResultIds),
  permission: rightsOf(world, target, me),
  reviewUserList: peopleOf(world, target.reviewerIds),
  reviewSettings: target.reviewSettings,
  progressChangeUserList: peopleOf(world, target.reporterIds),
  progressChangeSettings: target.reportSettings,
})

/**
 * A report outlives its key result, hence the name to fall back on. Its files are found under the
 * report's own id, where `report` attached them.
 */
export const reportOf = (
  world: World,
  { id, keyResultId, byId, time, text, remark }: Report,
  me: Person,
): KeyResultProgress => ({
  id,
  userModel: personOf(world, byId),
  keyResultName: findKeyResult(world, keyResultId)?.keyResult.name ?? '已删除的关键结果',
  text,
  remark,
  attachList: attachmentsOf(world, id, me),
  time: textOf(time),
})

/** Whether some of the target's days lie between these two; empty ones are open. */
export function isWithin(world: World, target: Target, from = '', to = '') {
  const { startDate, endDate } = periodOf(world, target)
  const day = (text: string) => text.replaceAll('/', '-')
  // Compares dates as text, which works because both sides go year, month, day with the same
  // separator; `day` sees to that for the limits. An overlap is enough and both limits count: a
  // target from 2027-03-20 to 2027-04-30 is within 2027/03/01 to 2027/03/31.
  return (!to || startDate <= day(to)) && (!from || endDate >= day(from))
}
