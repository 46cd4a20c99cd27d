// The company's departments and members, for those who administer them. The console answers.
import type { Empty, RequestOptions } from '@/service/request'
import { request } from '@/service/request'

/** Departments have numbers; in forms and addresses they are texts. */
type DepartmentId = string | number

export interface DepartmentEntry {
  id: DepartmentId
  /** The department's name. */
  text: string
  childrenNodeCount?: number
}
export interface DepartmentInfo {
  name: string
  parentId: DepartmentId
  parentName: string
  managerId?: string | null
  managerName?: string | null
}
export interface DepartmentForm {
  name: string
  parentId: DepartmentId
  /** One manager, or nobody. */
  managerId: string[]
}

export interface MemberRow {
  id: string
  trueName: string
  headImg: string
  isManager?: boolean
  isExternal?: boolean
}
export interface FoundMember extends MemberRow {
  leadOfDepartment?: boolean
}
export interface SearchResult {
  depList: { id: DepartmentId; depName: string }[]
  userList: FoundMember[]
}

export interface Role {
  id: string
  name: string
}
export interface MemberRecord extends MemberRow {
  /** The name of the account. */
  userName?: string
  depName?: string
  depList: { id: DepartmentId; name: string }[]
  designName?: string
  score?: number
  roleName?: string
  roleList: Role[]
  /** 0 waits to be let in, 1 at work, 2 frozen, -1 departed. */
  status: number
  phone?: string | null
  email?: string | null
  eduName?: string | null
  /** YYYY-MM-DD */
  joinedDate?: string | null
}
const EMPTY_MEMBER: Empty<MemberRecord> = { depList: [], roleList: [] }

const ask = <T = unknown, Row = never>(path: string, data: object, empty?: RequestOptions<T>['empty']) =>
  request<T, Row>(path, { type: 1, data, empty })

/** What stands directly below a department; below 0 that is the company itself. */
export const getTreeList = (data: { id: DepartmentId }) =>
  ask<DepartmentEntry[]>('/enterprise/department/getTreeList', data, [])
export const getDepartment = (data: { id: DepartmentId }) =>
  ask<DepartmentInfo>('/enterprise/department/getInfo', data, {})
export const addDepartment = (data: DepartmentForm) => ask('/enterprise/department/add', data)
/** `addIds`: members who join the department, as JSON. */
export const editDepartment = (data: DepartmentForm & { depId: DepartmentId; addIds: string }) =>
  ask('/enterprise/department/edit', data)
export const deleteDepartment = (data: { id: DepartmentId }) => ask('/enterprise/department/delete', data)
export const search = (data: { key: string }) =>
  ask<SearchResult>('/enterprise/department/search', data, { depList: [], userList: [] })

export const getRoles = () => ask<Role[]>('/enterprise/role/getRolesByName', { page: 1, key: '' }, [])

/** The department's own members, without those of the departments below it. */
export const getMembers = (departmentId: DepartmentId) =>
  ask<null, MemberRow>('/user/userManage/list', { departmentId, limit: 10000, offset: 0, withChildren: false })
export const getMember = (data: { memberId: string }) =>
  ask<MemberRecord>('/user/userManage/getUserInfo', data, EMPTY_MEMBER)
/** `type`: 1 departments, 2 roles, 4 e-mail, 5 education, 6 joining date, 7 external. */
export const editMember = (data: { id: string; type: number; content?: string }) =>
  ask('/user/userManage/singleEdit', data)
/** Freezes who is at work, and the other way round. */
export const freeze = (data: { id: string }) => ask('/user/userManage/freeze', data)
export const dismiss = (data: { ids: string[]; remark: string }) => ask('/user/userManage/dimission', data)
export const deleteMember = (data: { id: string; reason: string }) => ask('/user/userManage/delete', data)
export const deleteMembers = (data: { ids: string[] }) => ask('/user/userManage/deleteAll', data)
/** `type` 1: into the departments of `value`, as JSON. */
export const editMembers = (data: { type: 1; value: string; ids: string[] }) => ask('/user/userManage/BatchEdit', data)
