// What people are told of a plan.
import type { InspectionPlan, PlanRow, PlanStatistic } from '../../src/api/equipmentInspection'
import type { Call } from '../answer'
import { peopleOf, personOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import { LEVELS, levelOf } from './levels'
import type { Plan } from './record'
import { scheduleOf, wordingOf } from './schedule'
import { inspections, mayEdit } from './store'
import { deviceOf, placesOf } from './views'

/**
 * Stands for no device towards the client; `editPlan` takes it back as such.
 */
export const NOTHING = '00000000-0000-0000-0000-000000000000'

export const planRow = (world: World, plan: Plan): PlanRow => ({
  id: plan.id,
  title: plan.title,
  status: plan.isRunning ? 1 : 2,
  statusStr: plan.isRunning ? '执行中' : '已暂停',
  executor: personOf(world, plan.executorId),
  superintendent: personOf(world, plan.superintendentId),
  cycleInfo: wordingOf(plan),
})

/**
 * In these three lists a number's wording is at its place, counted from 1, so the order must not
 * change.
 */
const TYPES = ['巡检', '查出问题', '巡检超时', '巡检结果']
const CYCLES = ['每次', '每天', '每周', '每月', '每年']
const COMPARISONS = ['大于', '大于等于', '等于', '小于', '小于等于']
/**
 * Type 1, cycle 4, 40 times and comparison 2 read "每月巡检大于等于40次". `readScore` also compares
 * settings by this text, so whatever is left out here can't tell two settings apart.
 */
export function conditionOf({ type, cycle, times, timesType, levelList, includeReward }: Plan['scores'][number]) {
  // Levels matter to types 2 and 4 only; for the others they are ignored even if they were sent.
  const levels = type === 2 || type === 4 ? levelList.map(({ name }) => name).join('、') : ''
  // For cycle 1 a count that was sent has no effect.
  const count = cycle > 1 ? `${COMPARISONS[timesType - 1]}${times}次` : ''
  const what = [CYCLES[cycle - 1], TYPES[type - 1], count].filter(Boolean).join('')
  return [what, levels && `结果为${levels}`, includeReward && '含悬赏任务'].filter(Boolean).join('，')
}

/**
 * A level of 0 means that nothing is reported, or that the inspection was started again. Results
 * that are still in audit count as well, since only the level is asked for.
 */
const inspectionsOf = (world: World, { id }: Plan) =>
  inspections(world).filter((one) => one.planId === id && one.level > 0)

/**
 * The edit button depends on who asks, so the same plan may look different to two people.
 */
export function planDetail({ world, me, origin }: Call, plan: Plan): InspectionPlan {
  // This address becomes a parameter of another one below and is encoded there, or its own query
  // would be cut off from it.
  const code = `${origin}/qrcode/equipmentInspection/plan?id=${plan.id}`
  return {
    id: plan.id,
    title: plan.title,
    status: plan.isRunning ? 1 : 2,
    addTime: textOf(plan.createdAt),
    inspectionTimes: inspectionsOf(world, plan).length,
    qrCodeUrl: `${origin}/res/comm/comm/qrCode?text=${encodeURIComponent(code)}`,
    equipmentId: plan.equipmentId || NOTHING,
    equipment: deviceOf(world, plan),
    placeList: placesOf(world, plan),
    checkItemList: plan.checkItems,
    cycleTimeInfo: scheduleOf(plan),
    executor: personOf(world, plan.executorId),
    superintendent: personOf(world, plan.superintendentId),
    auditor: personOf(world, plan.auditorId),
    ccUserList: peopleOf(world, plan.ccIds),
    resultSettings: plan.results.map(({ level, mustAudit: mustCreatorAudit, itemIds }) => ({
      level,
      levelStr: levelOf(level)?.name ?? '',
      color: levelOf(level)?.color,
      mustCreatorAudit,
      checkItemList: plan.checkItems.filter(({ id }) => itemIds.includes(id)).map(({ id, name }) => ({ id, name })),
    })),
    scoreSettings: plan.scores.map((score) => ({ ...score, condition: conditionOf(score) })),
    btnList: mayEdit(plan, world, me) ? [{ name: 'edit', title: '编辑' }] : [],
  }
}

/**
 * Works everything out anew from the inspections with a result; without any, `lastTask` is null
 * and the numbers are 0.
 */
export function planStatistic(world: World, plan: Plan): PlanStatistic {
  const done = inspectionsOf(world, plan)
  // Counts on the store having the latest inspection first, as `inspectionSamples` sorts them.
  const last = done[0]
  // Counts inspections, not items. The plan's item id is compared, so a renamed item keeps its
  // failures, while one that was added later has none from before. An item without `pass` counts
  // as failed.
  const failures = (itemId: string) =>
    done.filter(({ items }) => items.some(({ planItemId, pass }) => planItemId === itemId && !pass)).length
  return {
    lastTask: last
      ? {
          issueName: levelOf(last.level)?.name,
          issueColor: levelOf(last.level)?.color,
          lastCheckItemList: last.items.map(({ id, name, pass = false }) => ({ id, name, pass })),
        }
      : null,
    issueStatistic: LEVELS.map((level) => ({
      ...level,
      number: done.filter((one) => one.level === level.id).length,
    })),
    checkItemStatistic: plan.checkItems.map(({ id, name }) => ({ name, value: failures(id) })),
  }
}
