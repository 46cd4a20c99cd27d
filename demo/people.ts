// Who is who in a company, as its records have it now.
import type { UserRecord } from '../src/api/user'
import { type Call, stop } from './answer'
import type { Department, Person } from './company'
import type { World } from './world'

type Staff = Pick<World, 'people' | 'departments'>

/** The person's own picture, or one drawn by the service. */
export const portrait = ({ id, headImg }: Pick<Person, 'id' | 'headImg'>) => headImg ?? `/api/comm/res/show?id=${id}`

export function personOf({ people }: World, id?: string) {
  const person = people.find((one) => one.id === id)
  return person ? { id: person.id, name: person.name, headImg: portrait(person) } : null
}
export const nameOf = ({ people }: World, id?: string) => people.find((one) => one.id === id)?.name ?? ''
export const peopleOf = (world: World, ids: string[]) => ids.flatMap((id) => personOf(world, id) ?? [])
/** The same people by their roles, as those who can be mentioned in a comment. */
export const involvedOf = (world: World, ids: string[], roleOf: (id: string) => number) =>
  peopleOf(world, ids).map(({ name: trueName, ...one }) => ({ ...one, trueName, role: roleOf(one.id) }))
export const named = ({ people }: World, name?: string) => people.find((one) => one.name === name)
export const hasLeft = ({ people }: World, id: string) => people.find((one) => one.id === id)?.status === -1
/** The same people, with somebody else in this one's place. */
export const replaced = (ids: string[], before: string, now: string) => [
  ...new Set(ids.map((id) => (id === before ? now : id))),
]
/** Those who can be given work. */
export const atWork = ({ people }: Staff) => people.filter(({ status }) => status === 1)
/** Whom a form names, or the call ends: with what is to be chosen, or with the name of who has left by then. */
export function chosenPerson({ people }: Pick<World, 'people'>, id: string | undefined, missing: string) {
  const person = people.find((one) => one.id === id) ?? stop(missing)
  if (person.status !== 1) stop(`${person.name}已${person.status === 2 ? '被冻结' : '离职'}，请选择其他人`)
  return person
}
export const isAdministrator = ({ roleIds }: Person) => roleIds.includes('role-admin')
export const administrators = (world: Staff) => atWork(world).filter(isAdministrator)
/** Those too who have left or rest since then, or ever: what they did still counts, and what they hold is still seen. */
export const atWorkSince = ({ people }: World, time = 0) =>
  people.filter(({ status, leftAt = 0 }) => status === 1 || leftAt > time)

export const departmentOf = ({ departments }: Staff, id: unknown) =>
  departments.find((one) => String(one.id) === String(id))
export const departmentsOf = ({ departments }: Staff, { departmentIds }: Person) =>
  departments.filter(({ id }) => departmentIds.includes(id))
/** A department with all below it. */
export const departmentsUnder = (world: World, id: unknown): Department[] => [
  ...world.departments.filter((one) => String(one.id) === String(id)),
  ...world.departments
    .filter((one) => String(one.parentId) === String(id))
    .flatMap((one) => departmentsUnder(world, one.id)),
]
/** Of these people, by default all at work, those of a department and all below it. */
export function staffOf(world: World, departmentId: unknown, people = atWork(world)) {
  const ids = departmentsUnder(world, departmentId).map(({ id }) => id)
  return people.filter((one) => one.departmentIds.some((id) => ids.includes(id)))
}
/** Who manages the department of this person, and those above it, nearest first. */
function superiorsOf(world: Staff, person: Person) {
  const upFrom = ({ managerId, parentId }: Department): string[] => {
    const above = departmentOf(world, parentId)
    return [managerId, ...(above ? upFrom(above) : [])]
  }
  const present = atWork(world).map(({ id }) => id)
  const all = departmentsOf(world, person).flatMap(upFrom)
  return [...new Set(all)].filter((id) => id !== person.id && present.includes(id))
}
/**
 * Who judges and approves what this person does, and takes it over: the nearest of those at work, above the head of the
 * company an administrator, and in a small one anybody else. Nobody only where this person is alone.
 */
export function superiorOf(world: Staff, id: string, except: string[] = []) {
  const person = world.people.find((one) => one.id === id)
  const others = atWork(world).filter((one) => one.id !== id && !except.includes(one.id))
  const above = person ? superiorsOf(world, person) : []
  const nearest = above.find((one) => others.some((other) => other.id === one))
  const able = others.filter(isAdministrator)
  const next = able.findLast((one) => leads(world, one)) ?? able[0] ?? others[0]
  return nearest ?? next?.id ?? ''
}
export const leads = ({ departments }: Staff, { id }: Person) => departments.some((one) => one.managerId === id)

const SEEING = ['Statistics_View', 'TaskBoard_View', 'Disk_Personal', 'Disk_EnterView', 'Work_Disk']
/** Whoever opens the dashboards may also change them, as their list offers it. */
const LEADING = [...SEEING, 'Screen_View', 'Message_Publish']
/** What each role allows. */
export const ROLES: { id: string; name: string; rights: string[] }[] = [
  { id: 'role-member', name: '普通成员', rights: SEEING },
  { id: 'role-external', name: '外部成员', rights: ['Disk_Personal'] },
  {
    id: 'role-admin',
    name: '系统管理员',
    rights: [...LEADING, 'Console_View_EnterAdmin', 'Console_Operate_Admin'],
  },
]

/** 1: for one's own department, 2: for the whole company. */
export function rightsOf(world: World, person: Person): UserRecord['dataPermission'] {
  const own = ROLES.filter(({ id }) => person.roleIds.includes(id)).flatMap(({ rights }) => rights)
  const isLeader = leads(world, person)
  const value = isLeader || isAdministrator(person) ? 2 : 1
  return [...new Set([...own, ...(isLeader ? LEADING : [])])].map((name) => ({ name, value }))
}
/** 0 for none. */
export const rightOf = (world: World, person: Person, name: string) =>
  rightsOf(world, person).find((one) => one.name === name)?.value ?? 0

/** Whose work this person sees with such a right: the company's (2), that of his or her departments (1), or the own. */
export function staffSeen({ world, me }: Pick<Call, 'world' | 'me'>, right: string, departmentId = '0'): Person[] {
  const all = atWorkSince(world)
  const value = rightOf(world, me, right)
  const isNamed = departmentId !== '0'
  if (value > 1) return isNamed ? staffOf(world, departmentId, all) : all
  const own = value ? me.departmentIds.flatMap((id) => departmentsUnder(world, id)) : []
  if (isNamed && !own.some(({ id }) => String(id) === departmentId)) stop('您没有查看该部门的权限')
  if (isNamed) return staffOf(world, departmentId, all)
  return all.filter((one) => one.id === me.id || one.departmentIds.some((id) => own.some((own) => own.id === id)))
}

/** Ends the call with a refusal unless who asks has this right. */
export function need({ world, me }: Call, right: string, msg = '您没有此操作的权限') {
  if (!rightOf(world, me, right)) stop(msg)
}
