// A target changes one field at a time, by the field's number.
import type { SubmitCycle } from '../../src/api/target'
import { area, type Call, ok, refuse, stop } from '../answer'
import { edited } from '../changes'
import { departmentOf, peopleOf } from '../people'
import { departmentIn, idsIn, placed } from '../targets/form'
import { mustHave } from '../targets/rights'
import { saved } from '../targets/save'
import { findTarget, lineOf, targets } from '../targets/store'
import type { Target } from '../targets/target'
import { peopleIn, welcomeTo } from '../targets/tell'
import { LEVELS, LIGHTS, PRIORITIES, periodOf, RANGES } from '../targets/views'
import type { World } from '../world'

interface Edit {
  name: string
  /** What the target becomes; stops where it can't. */
  read: (value: string, target: Target, world: World, depId?: string) => Partial<Target>
  /** How the value reads in the records. */
  words?: (target: Target, world: World) => string
}

/**
 * Values arrive as strings and are compared as such, but the number from the list is returned.
 * With `??` an option whose value is 0 is kept; `||` would stop on it.
 */
const optionIn = (list: { value: number }[], value: string) =>
  list.find((one) => String(one.value) === value)?.value ?? stop('选项不存在')
const text = (value: string, missing: string) => value.trim() || stop(missing)
/**
 * The text is tested too, because `Number` turns a blank into 0, which would pass as a valid
 * amount. Anything that isn't a number fails the comparisons and stops.
 */
const within = (value: string, most: number, wrong: string) => {
  const number = Number(value)
  return value.trim() && number >= 0 && number <= most ? number : stop(wrong)
}
/**
 * The four lists of people differ only in key and title, so one maker serves them. The records
 * show names, not ids.
 */
const people = (name: string, key: 'responsibleIds' | 'participantIds' | 'reviewerIds' | 'reporterIds'): Edit => ({
  name,
  read: (value) => ({ [key]: idsIn(value) }),
  words: (target, world) =>
    peopleOf(world, target[key])
      .map((one) => one.name)
      .join('、'),
})
const settings = (name: string, key: 'reviewSettings' | 'reportSettings'): Edit => ({
  name,
  read: (value) => ({ [key]: JSON.parse(value) as SubmitCycle }),
  words: (target) => target[key]?.cycleDataStr ?? '',
})

/**
 * An empty value removes the alignment. The chosen key results belong to the former parent, so
 * they are cleared whenever the parent is set.
 */
function alignedWith(value: string, target: Target, world: World) {
  // If A stands above B, the line of B contains A, so aligning A to B stops here instead of
  // closing a circle.
  if (value && lineOf(world, value).includes(target.id)) stop('不能对齐到自己或自己的下级目标')
  return { alignId: value && findTarget(world, value).id, alignKeyResultIds: [] }
}

/**
 * Keyed by the field number that the page sends. Number 12 is missing on purpose of this table's
 * shape: it changes a child and is handled in `edit`.
 */
const EDITS: Record<string, Edit> = {
  1: { name: '目标名称', read: (value) => ({ name: text(value, '目标名称不能为空') }), words: ({ name }) => name },
  2: {
    name: '贡献点',
    // The lock is field 10 of the same target and has to be lifted by an edit of its own first.
    read: (value, { isLockScore }) =>
      isLockScore ? stop('贡献点已锁定，请先解除锁定') : { score: within(value, 1e9, '请输入正确的贡献点') },
    words: ({ score }) => String(score),
  },
  3: {
    name: '级别',
    read: (value, target, world, depId) => {
      const level = optionIn(LEVELS, value)
      // Only level 2 has a department; on any other level it is reset to 0, so that no old one
      // lingers. Without a department in the request the current one is tried.
      return { level, departmentId: level === 2 ? departmentIn(world, depId ?? target.departmentId) : 0 }
    },
    // Levels are looked up by value minus 1, so the list has to stay in order from 1. Parts that
    // are missing are dropped along with their separator.
    words: ({ level, departmentId }, world) =>
      [LEVELS[level - 1]?.name, departmentOf(world, departmentId)?.name].filter(Boolean).join('>'),
  },
  4: {
    name: '周期',
    read: (value, _, world) => {
      const { cycleId, date } = JSON.parse(value)
      return placed(world, cycleId, date)
    },
    words: (target, world) => periodOf(world, target).cycleStr,
  },
  5: {
    name: '可见范围',
    read: (value) => ({ visibleRange: optionIn(RANGES, value) }),
    // Here the value itself is the index, so ranges count from 0, unlike levels and priorities.
    words: ({ visibleRange }) => RANGES[visibleRange]?.name ?? '',
  },
  6: people('负责人', 'responsibleIds'),
  7: people('参与人', 'participantIds'),
  8: {
    name: '对齐目标',
    read: alignedWith,
    // Searches instead of using `findTarget`, so that a target without a parent reads as an empty
    // text.
    words: ({ alignId }, world) => targets(world).find(({ id }) => id === alignId)?.name ?? '',
  },
  9: { name: '备注', read: (remark) => ({ remark }), words: ({ remark }) => remark },
  10: {
    name: '贡献点锁定',
    read: (value) => ({ isLockScore: value === 'true' }),
    words: ({ isLockScore }) => (isLockScore ? '是' : '否'),
  },
  13: { name: '对齐的关键结果', read: (value) => ({ alignKeyResultIds: idsIn(value) }) },
  14: people('复盘人员', 'reviewerIds'),
  15: settings('复盘提交周期', 'reviewSettings'),
  16: people('进度更新人员', 'reporterIds'),
  17: settings('进度更新周期', 'reportSettings'),
  18: {
    name: '红绿灯',
    read: (value) => ({ confidenceIndicator: optionIn(LIGHTS, value) }),
    words: ({ confidenceIndicator }) => LIGHTS[confidenceIndicator]?.name ?? '',
  },
  19: {
    name: '权重',
    // Entered as a percentage, stored as a fraction: '25' becomes 0.25 and reads 25.0% in the
    // records.
    read: (value) => ({ weight: within(value, 100, '请输入0到100之间的权重') / 100 }),
    words: ({ weight }) => `${(100 * weight).toFixed(1)}%`,
  },
  20: {
    name: '优先级',
    read: (value) => ({ priority: optionIn(PRIORITIES, value) }),
    words: ({ priority }) => PRIORITIES[priority - 1]?.label ?? '',
  },
}

type Sent = Record<'id' | 'type' | 'value', string> & { depId?: string }
function edit({ id, type, value = '', depId }: Sent, call: Call) {
  const { world } = call
  const target = findTarget(world, id)
  mustHave(call, target, 'edit')
  // Has to come before the lookup, which would stop on 12 as unsupported.
  if (type === '12') return unlinkChild(target, value, call)
  const { name, read, words } = EDITS[type] ?? stop('不支持的修改')
  const above = target.alignId
  // The old parent, wording and people are read before the change, because the target is altered
  // in place and they couldn't be recovered afterwards.
  const [before, staff] = [words?.(target, world), peopleIn(target)]
  // `read` runs first and stops on a bad value, so a refused edit leaves the target untouched.
  Object.assign(target, read(value, target, world, depId))
  welcomeTo(call, target, staff)
  saved(call, target, edited(name, before, words?.(target, world)), above)
  return ok(null, '修改成功')
}

/**
 * The change is made and recorded on the child, while the right to edit was checked on the parent
 * by `edit`.
 */
function unlinkChild(target: Target, childId: string, call: Call) {
  const child = findTarget(call.world, childId)
  if (child.alignId !== target.id) return refuse('该目标不是子目标')
  Object.assign(child, { alignId: '', alignKeyResultIds: [] })
  // The child's `alignId` is already empty here, so the former parent is passed along separately.
  saved(call, child, edited('对齐目标', target.name, ''), target.id)
  return ok(null, '已删除')
}

type Related = { id: string; subIds?: string[]; keyResultIds?: string[] }
function relate({ id, subIds = [], keyResultIds = [] }: Related, call: Call) {
  const { world } = call
  const target = findTarget(world, id)
  mustHave(call, target, 'edit')
  const line = lineOf(world, id)
  // All children are found and checked before the first is changed, so a refusal doesn't leave
  // some of them linked.
  const children = subIds.map((one) => findTarget(world, one))
  if (children.some((one) => line.includes(one.id))) return refuse('不能把上级目标添加为子目标')
  // A child already under this target passes; its key results are then replaced by those sent.
  if (children.some(({ alignId }) => alignId && alignId !== id))
    return refuse('所选目标已有上级目标，请先在该目标中移除')
  for (const child of children) {
    // Each child gets its own copy of the list, so a later change to one can't reach the others.
    Object.assign(child, { alignId: id, alignKeyResultIds: [...keyResultIds] })
    saved(call, child, edited('对齐目标', '', target.name))
  }
  return ok(null, '添加成功')
}

export default area({ '/objective/edit': edit, '/objective/relationSub': relate })
