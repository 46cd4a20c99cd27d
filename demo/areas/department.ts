import type { DepartmentRecord } from '../../src/api/department'
import { area, ok } from '../answer'
import { company, departments, type Person } from '../company'

/** The departments below one another, with the people of each where they are wanted. */
const treeUnder = (parentId: string, people: Person[]): DepartmentRecord[] =>
  departments
    .filter((one) => one.parentId === parentId)
    .map(({ id, name }) => ({
      id,
      name,
      type: 0,
      children: [
        ...treeUnder(id, people),
        ...people.filter((one) => one.depId === id).map((one) => ({ id: one.id, name: one.name, type: 1 as const })),
      ],
    }))

const tree = (people: Person[]): DepartmentRecord[] => [
  { id: company.id, name: company.name, type: 0, children: treeUnder('', people) },
]

export default area({
  '/enterprise/department/tree': ({ includeEmployee }: { includeEmployee?: string }, { world }) =>
    ok(tree(includeEmployee === 'false' ? [] : world.people)),
  '/user/department/treeList': () => ok(tree([])),
})
