// The departments, as the company's administrators keep them.
import type { DepartmentEntry, DepartmentInfo, FoundMember, SearchResult } from '../../src/api/organisation'
import { area, type Call, find, ok, refuse, remove, stop } from '../answer'
import type { Department } from '../company'
import { forAdministrators, memberRow, membersOf } from '../organisation/members'
import { chosenPerson, departmentOf, departmentsUnder, ROLES, staffOf } from '../people'
import { nextNumber, type World } from '../world'

/**
 * The manager arrives as a list, of which the first entry is used; an empty or missing list means
 * no manager.
 */
interface Form {
  name?: string
  parentId?: string
  managerId?: string[]
}
/** What the form says, or the call ends with what is wrong with it. */
function read({ name = '', parentId, managerId: [managerId = ''] = [] }: Form, { world }: Call, own?: Department) {
  // The parent must exist, so a department can't be put at the top beside the company.
  const parent = departmentOf(world, parentId) ?? stop('上级部门不存在')
  if (!name.trim()) stop('部门名称不能为空')
  // Applies when editing. A department beneath itself would form a ring cut off from the company.
  if (own && departmentsUnder(world, own.id).includes(parent)) stop('上级部门不能是该部门自身或其下级部门')
  // Names must differ among departments with the same parent, but may recur elsewhere. The
  // department being edited is skipped, or saving it with its name unchanged would fail.
  const isTaken = world.departments.some((one) => one !== own && one.parentId === parent.id && one.name === name.trim())
  if (isTaken) stop('该上级部门下已有同名部门')
  // Called for its check alone, which ends the call for an unknown manager; an empty id skips it.
  if (managerId) chosenPerson(world, managerId, '该主管不存在')
  return { name: name.trim(), parentId: parent.id, managerId }
}
/** Whoever leads a department belongs to it. */
function settle({ people }: World, { id, managerId }: Department) {
  // Nobody is found when there is no manager, and nothing happens then. A former manager keeps his
  // membership, as this only adds.
  const manager = people.find((one) => one.id === managerId)
  if (manager && !manager.departmentIds.includes(id)) manager.departmentIds = [...manager.departmentIds, id]
}

/**
 * The wrapper covers the whole set of calls, the reading ones included.
 */
export default area(
  forAdministrators({
    '/enterprise/department/getTreeList': ({ id }: { id: string }, { world }) =>
      ok(
        world.departments
          .filter(({ parentId }) => String(parentId) === id)
          .map((one): DepartmentEntry => {
            // The count is that of the department's staff, not of the departments beneath it.
            return { id: one.id, text: one.name, childrenNodeCount: staffOf(world, one.id).length }
          }),
      ),
    '/enterprise/department/getInfo': ({ id }: { id: string }, { world }) => {
      // A parent or manager who can't be found is answered with an empty name, as for the company
      // itself, which has no parent.
      const { name, parentId, managerId } = find(world.departments, id, '该部门不存在或已被删除')
      const parentName = departmentOf(world, parentId)?.name ?? ''
      const managerName = world.people.find((one) => one.id === managerId)?.name ?? ''
      return ok({ name, parentId, parentName, managerId, managerName } satisfies DepartmentInfo)
    },
    '/enterprise/department/add': (form: Form, call) => {
      const { departments } = call.world
      // The highest number in use is handed over as well, so that numbering can start above the
      // departments that exist.
      const id = nextNumber(call.world, 'department', Math.max(...departments.map((one) => one.id)))
      // A wrong form ends the call inside read, before the department is added to the list.
      const added = { id, ...read(form, call) }
      departments.push(added)
      // Follows the form's checks, so the manager is known to exist by now.
      settle(call.world, added)
      return ok(null, '添加成功')
    },
    '/enterprise/department/edit': ({ depId, ...form }: Form & { depId: string }, call) => {
      const department = find(call.world.departments, depId, '该部门不存在或已被删除')
      // The result of read has no id, so the department keeps its own. If the form is wrong, read
      // ends the call before anything is assigned.
      Object.assign(department, read(form, call, department))
      settle(call.world, department)
      return ok(null, '修改成功')
    },
    '/enterprise/department/delete': ({ id }: { id: string }, { world }) => {
      const department = find(world.departments, id, '该部门不存在或已被删除')
      // The company is the department without a parent.
      if (!department.parentId) return refuse('不能删除公司')
      // The list includes the department itself, so a length of 1 means that nothing lies beneath
      // it.
      if (departmentsUnder(world, id).length > 1) return refuse('该部门下还有子部门，不能删除')
      // Members whose status is 0 or lower don't stand in the way of deleting.
      if (membersOf(world).some((one) => one.status > 0 && one.departmentIds.includes(department.id)))
        return refuse('该部门下还有成员，请先转移成员')
      remove(world.departments, department)
      return ok(null, '删除成功')
    },
    '/enterprise/department/search': ({ key = '' }: { key?: string }, { world }) => {
      // Ignores case and surrounding blanks. An empty key matches each name and so lists
      // everybody.
      const has = (name: string) => name.toLowerCase().includes(key.trim().toLowerCase())
      const found = membersOf(world).filter(({ name }) => has(name))
      const userList = found.map((one): FoundMember => {
        const row = memberRow(world, one)
        // The two flags change meaning here: isManager says that the person leads the first
        // department in the list, and the row's own isManager moves to leadOfDepartment. The
        // spread must come first, or it would overwrite the new value.
        return { ...row, isManager: world.departments[0]?.managerId === one.id, leadOfDepartment: row.isManager }
      })
      const depList = world.departments.filter(({ name }) => has(name)).map(({ id, name }) => ({ id, depName: name }))
      return ok({ userList, depList } satisfies SearchResult)
    },
    '/enterprise/role/getRolesByName': () => ok(ROLES.map(({ id, name }) => ({ id, name }))),
  }),
)
