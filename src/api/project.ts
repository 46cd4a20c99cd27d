import type { PageWanted } from '@/service/request'
import { request } from '@/service/request'
import type { Person } from './member'
import type { TaskRow } from './task'

export interface ProjectRow {
  id: string
  name: string
  priority: number
  totalScore: number
  /** From 0 to 1. */
  progress: number
  taskNumber: number
  closingTime?: string | null
  responserList?: Person[] | null
}

/** 0 to be started, 2 under way, 3 to be judged. */
export type ProjectStatus = 0 | 2 | 3
/** How a project under way is doing: 0 well, 1 at risk, 2 out of control, 3 paused. */
export type RunningStatus = 0 | 1 | 2 | 3

/** How many projects the user sees in each state. */
export type ProjectTotals = Record<
  'tobeRelease' | 'ing' | 'risk' | 'outOfControl' | 'pause' | 'needJudge' | 'finish',
  number
>
export const getTotal = () => request<ProjectTotals>('/project/total', { empty: {} })
export const getList = (
  data: { planStatus: ProjectStatus; ingStatus?: RunningStatus; pagination: true } & Omit<PageWanted, 'offset'>,
) => request<null, ProjectRow>('/project/list', { data })

/** A project's task; until it is sent out, it waits in the project. */
export type ProjectTaskRow = Pick<
  TaskRow,
  'id' | 'title' | 'priority' | 'score' | 'status' | 'statusStr' | 'progress' | 'closingTime'
> & { createTrueName: string }
/** Priority 0 stands for any. */
export const getTaskList = (data: { projectId: string; key: string; priority: 0 } & Omit<PageWanted, 'offset'>) =>
  request<null, ProjectTaskRow>('/project/task/list', { data })

/** The groups into which a project sorts its tasks. */
export const getGroupList = (data: { id: string }) =>
  request<{ value: string; text: string }[]>('/project/getGroup', { data, empty: [] })
/** Answers which of these people belong to the project. */
export const memberCheck = (data: { id: string; mIds: string[] }) =>
  request<string[]>('/project/memberCheck', { data, empty: [] })
