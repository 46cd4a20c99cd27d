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

/** The whole company, as a tree. */
export const getDepPersonList = (data?: { includeEmployee: boolean }) =>
  request<DepartmentRecord[]>('/enterprise/department/tree', { data, empty: [] })
/** The departments that the service offers for one kind of record. */
export const getTreeList = (data: { type: string | number; includeEmployee: boolean; bizId: string | number }) =>
  request<DepartmentRecord[]>('/user/department/treeList', { data, empty: [] })
