// The work that is done for a target: projects, tasks, and those that the service issues again and again.
import { byPage, type PageWanted, request } from '@/service/request'
import type { AutoTaskRow } from './autoTask'
import type { Person } from './member'
import type { TaskRow } from './task'

export interface LinkedProject {
  id: string
  title?: string
  /** The same in the list of all projects. */
  name?: string
  priority?: number
  totalScore?: number
  score?: number
  responsibleList?: Person[] | null
  responserList?: Person[] | null
  /** Minutes past the deadline. */
  overTime?: number
  closingTime?: string | null
  endTime?: string | null
  status?: number
  statusStr?: string
}
export type LinkedTask = TaskRow & {
  executorCount?: number
  /** Of an automated one, type 1: the rule in words. */
  cycleStr?: string | null
}
export type LinkedAutoTask = AutoTaskRow & { isLandmark?: boolean }

export const getExecuteList = (data: { id: string }) =>
  request<{ projectList: LinkedProject[]; taskList: LinkedTask[] }>('/objective/executeList', {
    data,
    empty: { projectList: [], taskList: [] },
  })

/** Without those that serve the target already. */
const linkable =
  <Row, Filter>(path: string, more?: object) =>
  ({ targetId, ...wanted }: PageWanted & Filter & { targetId: string }) =>
    request<null, Row>(path, { data: { ...byPage(wanted), ...more, ignoreType: 1, ignoreValue: targetId } })
/** `planStatus`: 1 to be started, 2 under way, 3 to be judged, 4 ended. */
export const getLinkableProjects = linkable<LinkedProject, { planStatus: number; key: string }>('/project/list', {
  pagination: true,
})
export const getLinkableTasks = linkable<TaskRow, { keyword: string; executeId?: string; creatorId?: string }>(
  '/task/taskInfo/list',
)
export const getLinkableAutoTasks = linkable<AutoTaskRow, { keyword: string }>('/task/autoTask/list')

export interface LinkRequest {
  id: string
  /** 2 projects, 4 tasks, 5 automated tasks */
  type: 2 | 4 | 5
  /** JSON of the ids, or of { id, cycleNumber } for automated tasks. */
  ids?: string
  autoTaskList?: string
  /** All of a category, whatever has been loaded of it. */
  isAll?: true
  allType?: number
}
export const addProject = (data: LinkRequest) => request('/objective/addProject', { data })
/** Both are JSON of ids. */
export const removeProject = (data: { id: string; projectIds: string; taskIds: string }) =>
  request('/objective/removeProject', { data })
