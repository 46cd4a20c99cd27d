/*
 * Builds the department tree by recursion over the world's flat list, starting from parent 0.
 * People are added as leaves unless includeEmployee is 'false'; the second route leaves them out.
 */
import type { DepartmentRecord } from '../../src/api/department'
import { area, ok } from '../answer'
import { atWork } from '../people'
import type { World } from '../world'

/** The departments below one another, with the people of each where they are wanted. */
function treeUnder(world: World, parentId: number, withPeople: boolean): DepartmentRecord[] {
  const staff = withPeople ? atWork(world) : []
  return world.departments
    .filter((one) => one.parentId === parentId)
    .map(({ id, name }) => {
      // Somebody in two departments appears under both, so a person's id can occur more than once
      // in the tree.
      const own = staff.filter(({ departmentIds }) => departmentIds.includes(id))
      const people = own.map((one) => ({ id: one.id, name: one.name, type: 1 as const }))
      return { id, name, type: 0, children: [...treeUnder(world, id, withPeople), ...people] }
    })
}

export default area({
  '/enterprise/department/tree': ({ includeEmployee }: { includeEmployee?: string }, { world }) =>
    ok(treeUnder(world, 0, includeEmployee !== 'false')),
  '/user/department/treeList': (_, { world }) => ok(treeUnder(world, 0, false)),
})
