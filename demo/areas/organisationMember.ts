// The members, as the company's administrators keep them.
import { area, type Call, ok, refuse, rows, stop } from '../answer'
import type { Person } from '../company'
import {
  deleteMember,
  dismiss,
  findMember,
  findOther,
  forAdministrators,
  memberRecord,
  memberRow,
  membersOf,
  move,
  rest,
  signOut,
} from '../organisation/members'
import { departmentOf, leads, ROLES } from '../people'
import type { World } from '../world'

/**
 * The order matters: edit 5 takes a position counted from 1, so '1' is 初中 and '8' is 博士后, while
 * '0' or '9' finds nothing and is refused.
 */
const EDUCATIONS = ['初中', '高中', '中专', '大专', '本科', '硕士', '博士', '博士后']

/**
 * Takes a JSON list of ids as text and gives back the ids as the departments themselves hold them.
 * One unknown id stops the whole call, and so does an empty list, so a member cannot end up
 * without a department this way.
 */
function readDepartments(world: World, content: string) {
  const departmentIds = (JSON.parse(content) as string[]).map((id) => departmentOf(world, id)?.id ?? stop('部门不存在'))
  return departmentIds.length ? departmentIds : stop('部门不能为空')
}
/** By the numbers of the fields: what the content makes of a member. */
const EDITS: Record<string, (content: string, call: Call, person: Person) => Partial<Person>> = {
  1(content, { world }, person) {
    // Here move makes the change itself, so nothing is left to assign. The empty object is still
    // needed, because singleEdit takes undefined for a field that cannot be changed.
    move(world, person, readDepartments(world, content))
    return {}
  },
  2: (content, { me }, person) => {
    const sent = JSON.parse(content) as string[]
    // Going through ROLES instead of the sent list drops unknown ids and duplicates and keeps the
    // roles in their fixed order.
    const roleIds = ROLES.map(({ id }) => id).filter((id) => sent.includes(id))
    if (!roleIds.length) stop('请至少选择一个角色')
    // Administrators cannot take this role from themselves, though they can from others.
    if (person.id === me.id && !roleIds.includes('role-admin')) stop('不能取消自己的管理员角色')
    return { roleIds }
  },
  4: (email) => (/^\S+@\S+\.\S+$/.test(email) ? { email } : stop('邮箱格式不正确')),
  5: (content) => ({ education: EDUCATIONS[Number(content) - 1] ?? stop('学历不正确') }),
  6: (joinedDate) => (/^\d{4}-\d\d-\d\d$/.test(joinedDate) ? { joinedDate } : stop('日期格式不正确')),
  7: (content) => ({ isExternal: content === 'true' }),
}

type Several = { ids?: string[] }

export default area(
  forAdministrators({
    '/user/userManage/list': ({ departmentId }: { departmentId: string }, { world }) => {
      // Those who have left have status -1 and fall out here, while frozen members, with status 2,
      // stay in the list.
      const members = membersOf(world).filter(
        ({ status, departmentIds }) => status > 0 && departmentIds.some((id) => String(id) === departmentId),
      )
      // The department heads come first. The sort is stable, so the others keep the order they
      // had.
      members.sort((one, other) => Number(leads(world, other)) - Number(leads(world, one)))
      return rows(members.map((one) => memberRow(world, one)))
    },
    '/user/userManage/getUserInfo': ({ memberId }: { memberId: string }, { world }) =>
      ok(memberRecord(world, findMember(world, memberId))),
    '/user/userManage/singleEdit': ({ id, type, content = '' }: Record<string, string>, call) => {
      const person = findMember(call.world, id)
      // The edit is worked out before anything is assigned, so a refused value leaves the person
      // as they were. An unknown type has no entry in EDITS and stops the call.
      Object.assign(person, EDITS[type!]?.(content, call, person) ?? stop('该信息不能修改'))
      return ok(null, '修改成功')
    },
    '/user/userManage/BatchEdit': ({ value, ids = [] }: Several & { value: string }, { world }) => {
      // Members and departments are all looked up before the first move, so a lookup that stops
      // the call leaves everybody where they were.
      const moved = ids.map((id) => findMember(world, id))
      const place = readDepartments(world, value)
      // Each person gets a copy of the list, or a later change to one member's departments would
      // reach the others.
      for (const person of moved) move(world, person, [...place])
      return ok(null, `已转移${moved.length}名成员`)
    },
    '/user/userManage/freeze': ({ id }: { id: string }, call) => {
      const person = findOther(call, id)
      if (person.status < 1) return refuse('该成员已离职')
      // One path serves both ways: 1 becomes 2 and 2 becomes 1. The lines after it read the new
      // status, so only a freeze signs the person out.
      rest(person, person.status === 1 ? 2 : 1)
      if (person.status === 2) signOut(call, person)
      return ok(null, person.status === 2 ? '已冻结' : '已解冻')
    },
    '/user/userManage/dimission': ({ ids = [], remark }: Several & { remark?: string }, call) => {
      if (!remark?.trim()) return refuse('离职评定内容不能为空')
      const leaving = ids.map((id) => findOther(call, id))
      // One person who has already left refuses the whole batch, before anybody is dismissed.
      if (leaving.some(({ status }) => status === -1)) return refuse('该成员已离职')
      for (const person of leaving) dismiss(call, person)
      return ok(null, '已设置为离职')
    },
    '/user/userManage/delete': ({ id, reason }: { id: string; reason?: string }, call) => {
      if (!reason?.trim()) return refuse('删除原因不能为空')
      deleteMember(call, findOther(call, id))
      return ok(null, '删除成功')
    },
    '/user/userManage/deleteAll': ({ ids = [] }: Several, call) => {
      for (const person of ids.map((id) => findOther(call, id))) deleteMember(call, person)
      return ok(null, '删除成功')
    },
  }),
)
