// How a plan is made. What it lacks then is added field by field.
import type { PlanCheckItem } from '../../src/api/equipmentInspection'
import { type Call, ok } from '../answer'
import { note, plain } from '../changes'
import { welcome } from '../messages'
import { LEVELS } from './levels'
import { personAtWork, readItems, readTitle } from './planReads'
import type { Plan } from './record'
import { readDays, readMinutes, readTimes } from './schedule'
import { involved, needKeeper, plans } from './store'

/** Who is new in a plan hears of it. */
export const invite = (call: Call, plan: Plan, before: string[] = []) =>
  welcome(call, before, involved(plan), {
    about: 'inspectionPlan',
    id: plan.id,
    text: `邀请您参与巡检计划「${plain(plan.title)}」`,
  })

/**
 * The days arrive as `CycleDay` here, whereas an edit of the cycle sends `cycleDay`.
 */
interface Made {
  title: string
  checkItems?: Partial<PlanCheckItem>[]
  cycleType: string
  CycleDay?: string[]
  cycleTime?: string[][]
  sendTime: string
  executorId: string
  superintendentId: string
}
/**
 * Makes a plan from the few fields that the form has; the others start empty and are filled
 * through `editPlan`.
 */
export function createPlan(given: Made, call: Call) {
  needKeeper(call)
  const { world, me } = call
  // The readers stop at bad input while the plan is still being put together, so a refused one
  // never gets into the store. A `duration` of 0 gives each inspection a whole day, and `since`
  // starts now, so that nothing due before the plan was made is issued.
  const plan: Plan = {
    id: crypto.randomUUID(),
    title: readTitle(given.title),
    isRunning: true,
    createdAt: Date.now(),
    checkItems: readItems(given.checkItems),
    schedule: { ...readDays(given, given.CycleDay), times: readTimes(given.cycleTime) },
    lead: readMinutes(given.sendTime, '提前时间'),
    duration: 0,
    since: Date.now(),
    results: LEVELS.map(({ id: level }) => ({ level, mustAudit: false, itemIds: [] })),
    scores: [],
    scoredAt: Date.now(),
    creatorId: me.id,
    executorId: personAtWork(call, given.executorId, '巡检人'),
    superintendentId: personAtWork(call, given.superintendentId, '责任人'),
    auditorId: '',
    ccIds: [],
    equipmentId: '',
    placeIds: [],
  }
  // New plans go to the front of the list.
  plans(world).unshift(plan)
  note(call, plan.id, { action: '新增', title: '创建了巡检计划' })
  // No earlier people are given, so nobody in the plan counts as told already.
  invite(call, plan)
  return ok(null, '创建成功')
}
