// How the company uses its targets in a period: by department, by member, and target by target.
import type { DepartmentTargets, MemberTargets, TargetFigures } from '../../src/api/targetStatistics'
import { area, type Call, type PageAsked, page, rows } from '../answer'
import type { Person } from '../company'
import { atWork, personOf, staffOf } from '../people'
import { executionOf, keyResultProgressOf, tasksFor } from '../targets/progress'
import { sees } from '../targets/rights'
import { reports } from '../targets/save'
import { targets } from '../targets/store'
import type { Target } from '../targets/target'
import { isWithin } from '../targets/views'
import { textOf } from '../time'
import type { World } from '../world'

/**
 * Answers one route with three kinds of figures, chosen by `type`: '1' gives the tree of
 * departments, '2' a page of members, and other values a page of targets. The targets are first
 * narrowed to the period and to those the caller may see, then grouped by responsible person.
 * Department and member rows both count from that grouping, while target rows come straight from
 * the narrowed list.
 */
interface Asked extends PageAsked {
  type: string
  key?: string
  startTime?: string
  endTime?: string
}
type Owned = Map<string, Target[]>

/** Members without a target, and members whose targets serve none above them. */
function departmentsBelow(world: World, owned: Owned, key: string, parentId = 0): DepartmentTargets[] {
  // Starts at parentId 0 and goes down by id. Names are filtered after the children are built,
  // because a department that doesn't match must stay when one below it does; an empty key keeps
  // them all.
  return world.departments
    .filter((one) => one.parentId === parentId)
    .map(({ id, name }) => {
      // One list for each member, empty for those without a target. Three members with no target,
      // one unaligned target, and one aligned plus one unaligned target give memberCount 3,
      // notCreatedCount 1 and unalignedCount 1.
      const lists = staffOf(world, id).map((one) => owned.get(one.id) ?? [])
      return {
        id,
        name,
        memberCount: lists.length,
        notCreatedCount: lists.filter((list) => !list.length).length,
        unalignedCount: lists.filter((list) => list.length && !list.some(({ alignId }) => alignId)).length,
        children: departmentsBelow(world, owned, key, id),
      }
    })
    .filter(({ name, children }) => name.includes(key) || children.length)
}

function memberRow(world: World, owned: Owned, { id, name }: Person): MemberTargets {
  const own = owned.get(id) ?? []
  // The first report by this person in the list counts, whatever the period asked for; without one
  // the time stays undefined.
  const last = reports(world).find(({ byId }) => byId === id)
  return {
    id,
    member: { name },
    createdCount: own.length,
    unalignedCount: own.filter(({ alignId }) => !alignId).length,
    lastUpdateProgressTime: last && `${textOf(last.time).replace(' ', 'T')}:00`,
  }
}

/**
 * Only the first responsible person is shown. An execution of 0 is kept, as ?? turns to the key
 * results only for null or undefined.
 */
const targetRow = (world: World, target: Target): TargetFigures => ({
  id: target.id,
  name: target.name,
  member: personOf(world, target.responsibleIds[0]),
  // As the list of targets has it.
  progress: 100 * (executionOf(world, target) ?? keyResultProgressOf(world, target)),
  taskCount: tasksFor(world, target.id).length,
})

function statistics({ type, key = '', startTime, endTime, ...asked }: Asked, { world, me }: Call) {
  const word = key.trim()
  const all = targets(world).filter((one) => isWithin(world, one, startTime, endTime) && sees(world, one, me))
  const owned: Owned = new Map()
  // A target with two responsible people is listed under both, so the members' counts can add up
  // to more than the number of targets.
  for (const target of all) for (const id of target.responsibleIds) owned.set(id, [...(owned.get(id) ?? []), target])
  if (type === '1') return rows(departmentsBelow(world, owned, word))
  if (type === '2') {
    // Pages over the staff and not over the map, so people without a target get a row with
    // createdCount 0.
    const staff = atWork(world).filter(({ name }) => name.includes(word))
    return page(staff, asked, (one) => memberRow(world, owned, one))
  }
  const found = all.filter(({ name }) => name.includes(word))
  return page(found, asked, (one) => targetRow(world, one))
}

export default area({ '/objective/statistics': statistics })
