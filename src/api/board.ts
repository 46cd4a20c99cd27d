// The tasks of a department, as its boards show them. The service counts, groups, filters and sorts.
import { request } from '@/service/request'
import type { Person } from './member'
import type { TaskRow } from './task'

/** Which tasks, in which order, by the places in the tables that users choose from. */
interface Wanted {
  timeFilter: number
  order: number
}
/** 0 stands for all that the user may see. */
type Department = string | number

/** What somebody has to do, counted by group. Kind 1 wants attention. */
export interface ExecutorSummary extends Partial<Person> {
  id: string
  depList?: { name: string }[] | null
  taskInfoList: { type: number; name: string; totalCount: number }[]
}
export interface TaskGroup {
  name: string
  /** 1: wants attention. */
  type: number
  totalCount: number
  totalScore: number
  taskList: TaskRow[]
}

const query = '/task/board/query'
const EMPTY_GROUP = { name: '', type: 0, totalCount: 0, totalScore: 0, taskList: [] as [] }
export const getExecutors = (data: Wanted & { depId: Department }) =>
  request<ExecutorSummary[]>(query, { data: { queryType: 2, ...data }, empty: [{ taskInfoList: [] }] })
/** In groups by state (1) or by traffic light (4). */
export const getGroups = (data: Wanted & { depId: Department; queryType: 1 | 4 }) =>
  request<TaskGroup[]>(query, { data, empty: [EMPTY_GROUP] })
export const getGroupsOfExecutor = (data: { userId: string; timeFilter: string | number; order: string | number }) =>
  request<TaskGroup[]>(query, { data: { queryType: 3, ...data }, empty: [EMPTY_GROUP] })

interface ListWanted {
  dId: Department
  /** 1: those that the user follows. */
  type?: number
  status: number
  timeFilter: number
  orderStatus: number
}
/** What somebody does, and what he or she checks. */
export interface EmployeeTasks {
  name: string
  img: string
  todayPlanScore: number
  exeTaskList: TaskRow[]
  checkTaskList: TaskRow[]
}
/** `offset` in the answer is where the next page begins. */
export const getEmployees = (data: ListWanted & { offset: number; limit: number }) =>
  request<{ employeeList: EmployeeTasks[]; offset: number }>('/task/board/BoardDataNew', {
    data,
    empty: { employeeList: [{ todayPlanScore: 0, exeTaskList: [], checkTaskList: [] }] },
  })

/** A task with its progress, which is read (1) or not (2). */
export interface ProgressRow extends Omit<TaskRow, 'status'> {
  status: number
  exeHeadImg: string
  exeTrueName: string
}
export const getBoardList = (data: ListWanted) => request<ProgressRow[]>('/task/board/proceedList', { data, empty: [] })
