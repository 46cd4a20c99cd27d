import type { TargetPermission } from '../../src/api/target'
import { type Call, stop } from '../answer'
import type { Person } from '../company'
import { departmentOf } from '../people'
import type { World } from '../world'
import type { Target } from './target'

/** Owners change a target and hand it its work. Those who take part report, review and bring tasks. */
export function rightsOf(world: World, target: Target, { id }: Person): Required<TargetPermission> {
  const leads = !!target.departmentId && departmentOf(world, target.departmentId)?.managerId === id
  const made = target.creatorId === id || leads
  const owns = made || target.responsibleIds.includes(id)
  const joins = owns || target.participantIds.includes(id)
  return {
    edit: owns,
    addProject: owns,
    addTask: joins,
    keyResult: joins || target.reporterIds.includes(id),
    review: joins || target.reviewerIds.includes(id),
    delete: made,
  }
}

/** Whether somebody learns of the target at all. */
export const sees = (world: World, target: Target, me: Person) =>
  !target.visibleRange || rightsOf(world, target, me).keyResult || rightsOf(world, target, me).review

/** Ends the call with a refusal unless who asks may do this with the target. */
export function mustHave({ world, me }: Call, target: Target, right: keyof TargetPermission) {
  if (!rightsOf(world, target, me)[right]) stop('您没有此操作的权限')
}
