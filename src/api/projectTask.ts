// The tasks of a project. One that hasn't been sent yet waits in its project; from then on it is an ordinary task.
import { byPage, type PageWanted, request } from '@/service/request'
import type { CustomFieldGroup } from './customField'
import type { Label } from './label'
import type { Person } from './member'
import type { ListedFile } from './res'
import type { OperateButton, TaskRecord, TaskRow } from './task'

export interface ProjectTaskRow
  extends Pick<TaskRow, 'id' | 'title' | 'priority' | 'status' | 'statusStr' | 'progress' | 'closingTime'> {
  score?: number
  isSend?: boolean
  createTrueName?: string
  createTime?: string | null
  /** Why it hasn't gone out, or what it still waits for. */
  sendFailReason?: string[] | null
  operateBtns?: OperateButton[] | null
}

/** Those of a person, a department or a group: as what the project is looked at. */
export interface ProjectTaskGroup {
  groupId?: string
  userId?: string
  name?: string
  headImg?: string
  depName?: string
  /** From 0 to 1. */
  progress?: number
  sumScore?: number
  incompleteTaskNumber?: number
  taskList: ProjectTaskRow[]
}

/** A whole one, while it waits in its project. */
export interface ProjectTaskRecord
  extends Pick<
    TaskRecord,
    | 'id'
    | 'title'
    | 'content'
    | 'status'
    | 'statusStr'
    | 'priority'
    | 'difficulty'
    | 'difficultyList'
    | 'difficultyStr'
    | 'workingHoursData'
    | 'closingTime'
    | 'isLandmark'
    | 'planId'
    | 'planTitle'
    | 'groupId'
    | 'groupName'
    | 'preTasks'
    | 'postTasks'
    | 'preTask'
    | 'postTask'
    | 'target'
    | 'exeUser'
    | 'relativeUsers'
    | 'checkItems'
    | 'hasNewNotice'
    | 'operateBtns'
  > {
  score?: number
  isSend?: boolean
  labels?: Label[] | null
  createUser?: Person | null
  checker?: Person | null
  cusers?: Person[] | null
  customItemList?: CustomFieldGroup[] | null
  attachments?: ListedFile[] | null
}

interface ById {
  id: string
}
/** `type`: how they are grouped; the status -100 stands for any. */
export const getPlanTask = (data: ById & { type: number; key: string; status: -100 }) =>
  request<ProjectTaskGroup[]>('/project/task/getPlanTask', { data, empty: [{ taskList: [] }] })
/** Priority 0 stands for any. */
export const getList = (wanted: PageWanted & { projectId: string; key: string; priority: 0 }) =>
  request<null, ProjectTaskRow>('/project/task/list', { data: byPage(wanted) })
export const getDetail = (data: ById, loadingText?: string) =>
  request<ProjectTaskRecord>('/project/task/detail', { data, empty: {} }, loadingText)

/** The numbers of the fields are those of a task's. */
export const singleEdit = (data: ById & { type: number; content?: string }, loadingText?: string) =>
  request('/project/task/singleEdit', { data }, loadingText)
export const addAttachment = (data: ById & { url: string }) => request('/project/task/addAttachment', { data })
