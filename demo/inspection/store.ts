import { type Call, find, stop } from '../answer'
import { note } from '../changes'
import type { Person } from '../company'
import { leads, rightOf } from '../people'
import { records, type World } from '../world'
import type { Inspection, Plan, Staff, Thing } from './record'
import { planSamples } from './samples'
import { inspectionSamples } from './sampleTasks'
import { EQUIPMENT, PLACES } from './things'

export const plans = records('inspectionPlans', (world) => {
  const all = planSamples()
  for (const { id, creatorId, createdAt: time } of all) {
    const me = world.people.find((person) => person.id === creatorId)!
    note({ world, me }, id, { action: '新增', title: '创建了巡检计划', time })
  }
  return all
})
/** Latest first. */
export const inspections = records('inspections', (world) => inspectionSamples(world, planSamples()))
export const equipment = records('inspectedEquipment', () => structuredClone(EQUIPMENT))
export const places = records('inspectionPlaces', () => structuredClone(PLACES))
export type Things = typeof equipment

/** Managers create plans and keep the lists of devices and places; they see all inspections. */
export const mayKeep = (world: World, me: Person) => leads(world, me) || !!rightOf(world, me, 'Console_Operate_Admin')
export function needKeeper({ world, me }: Call) {
  if (!mayKeep(world, me)) stop('您没有管理设备巡检的权限')
}
/** Who has set a plan up or answers for it, and administrators. */
export const mayEdit = ({ creatorId, superintendentId }: Plan, world: World, me: Person) =>
  [creatorId, superintendentId].includes(me.id) || !!rightOf(world, me, 'Console_Operate_Admin')

export const involved = (one: Staff) => [
  ...new Set([one.executorId, one.superintendentId, one.auditorId, one.creatorId, ...one.ccIds].filter(Boolean)),
]
export const sees = (one: Inspection, world: World, me: Person) => mayKeep(world, me) || involved(one).includes(me.id)

/** Inspections outlive their plan, their device and their place, and go on as they were. */
export const deletedPlans = records<Plan>('deletedInspectionPlans')
export const deletedThings = records<Thing>('deletedInspectedThings')
export const planOf = (world: World, { planId }: Pick<Inspection, 'planId'>) =>
  [...plans(world), ...deletedPlans(world)].find(({ id }) => id === planId)
/** Whether the plan wants somebody to look at what was reported. */
export const isAudited = (world: World, one: Inspection) =>
  !!planOf(world, one)?.results.some(({ level, mustAudit }) => level === one.level && mustAudit)

export function inspectionFor({ world, me }: Call, id: unknown) {
  const one = find(inspections(world), id, '该巡检任务不存在或已被删除')
  return sees(one, world, me) ? one : stop('您没有查看该巡检任务的权限')
}
