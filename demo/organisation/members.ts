// The company's members, as its administrators see and change them.
import type { MemberRecord, MemberRow } from '../../src/api/organisation'
import { type Call, type Handler, remove, stop } from '../answer'
import { tellChange } from '../changes'
import type { Person } from '../company'
import { departmentsOf, leads, need, portrait, ROLES, superiorOf } from '../people'
import { userRecord } from '../userRecord'
import { kept, type World } from '../world'
import { dimissions } from './dimissions'
import { receivers, settle } from './handOver'

/** A table of answers that only administrators get. */
export const forAdministrators = (handlers: Record<string, Handler>): Record<string, Handler> =>
  Object.fromEntries(
    Object.entries(handlers).map(([path, handler]) => [
      path,
      (data: never, call: Call) => {
        need(call, 'Console_Operate_Admin', '您不是管理员，没有团队管理的权限')
        return handler(data, call)
      },
    ]),
  )

/** Old records still name them. */
const deleted = kept('deleted members', () => new Set<Person>())
export const membersOf = (world: World) => world.people.filter((one) => !deleted(world).has(one))
export const findMember = (world: World, id: unknown) =>
  membersOf(world).find((one) => one.id === id) ?? stop('该成员不存在或已被删除')

export const memberRow = (world: World, person: Person): MemberRow => ({
  id: person.id,
  trueName: person.name,
  headImg: portrait(person),
  isManager: leads(world, person),
  isExternal: person.isExternal,
})
export function memberRecord(world: World, person: Person): MemberRecord {
  const { designName, score } = userRecord(world, person)
  const depList = departmentsOf(world, person).map(({ id, name }) => ({ id, name }))
  const roleList = ROLES.filter(({ id }) => person.roleIds.includes(id)).map(({ id, name }) => ({ id, name }))
  const names = (list: { name: string }[]) => list.map(({ name }) => name).join('、')
  const { status, email, education: eduName, joinedDate, account } = person
  return {
    ...memberRow(world, person),
    ...{ status, email, eduName, joinedDate, designName, score, depList, roleList },
    userName: account.phone,
    phone: account.phone,
    depName: names(depList),
    roleName: names(roleList),
  }
}

/** A member, but never whoever asks: nobody can lock himself out. */
export function findOther({ world, me }: Call, id: unknown) {
  if (id === me.id) stop('不能对自己进行此操作')
  return findMember(world, id)
}

/** The phones of who may no longer work here learn of it at once. Those in another company go on. */
export function signOut(call: Call, { id }: Person) {
  const { host, company } = call.world
  for (const [token, { userId, companyId }] of host.tokens)
    if (userId === id && companyId === company.id) host.tokens.delete(token)
  tellChange(call, 'notice', id, { to: [id] })
}

/** The member leaves or is frozen, or is at work again. */
export const rest = (person: Person, status: Person['status']) =>
  Object.assign(person, { status, leftAt: status === 1 ? undefined : (person.leftAt ?? Date.now()) })

/** Whoever is in a department no longer doesn't manage it either. The company's head needn't be in any. */
export function move({ departments }: World, person: Person, departmentIds: number[]) {
  person.departmentIds = departmentIds
  for (const one of departments)
    if (one.managerId === person.id && one.parentId && !departmentIds.includes(one.id)) one.managerId = ''
}

/** The member leaves. The work goes to those whom the member has named, the rest to the superior. */
export function dismiss(call: Call, person: Person) {
  const { world } = call
  const asked = dimissions(world).find(({ userId }) => userId === person.id)
  if (asked) remove(dimissions(world), asked)
  receivers(world).set(person.id, asked?.receiverIds ?? [])
  rest(person, -1)
  settle(call, person)
  // Only the company itself is never without a head.
  for (const one of world.departments)
    if (one.managerId === person.id) one.managerId = one.parentId ? '' : superiorOf(world, person.id)
  signOut(call, person)
}
export function deleteMember(call: Call, person: Person) {
  if (person.status !== -1) dismiss(call, person)
  deleted(call.world).add(person)
}
