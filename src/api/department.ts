import { request } from '@/service/request'

/** A department, or an employee in it. */
export interface DepartmentRecord {
  /** Departments have numbers. */
  id: string | number
  name: string
  /** 0 a department, 1 an employee. */
  type: 0 | 1
  children?: DepartmentRecord[]
}

/** The service answers a list, or the one department that all others are in. */
async function ask(path: string, data?: object) {
  const answer = await request<DepartmentRecord | DepartmentRecord[] | null>(path, { data })
  return { ...answer, data: [answer.data ?? []].flat() }
}

/** The whole company, as a tree. */
export const getDepPersonList = (data?: { includeEmployee: boolean }) => ask('/enterprise/department/tree', data)
/** The departments that the service offers for one kind of record. */
export const getTreeList = (data: { type: string | number; includeEmployee: boolean; bizId: string | number }) =>
  ask('/user/department/treeList', data)
