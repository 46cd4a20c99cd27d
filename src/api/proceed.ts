// What people report of a task while it is under way.
import { request } from '@/service/request'
import type { Person } from './member'
import type { ListedFile } from './res'

interface Entry {
  id: string
  /** Hours. */
  takeTime: number
  /** How sure the author is of finishing, from 1 to 5. */
  confidenceValue: number
  contents: string
}
export interface ProceedRecord extends Entry {
  taskId: string
  attachs?: ListedFile[] | null
  /** Only today's can be changed. */
  isToday: boolean
}
export interface ProceedRow extends Entry {
  user: Person
  userRoleStr?: string
  /** The task's, from 0 to 1, after this entry. */
  currentProgress: number
  attachs?: ListedFile[] | null
  /** Since it was written. */
  minute: number
  addTime?: string
  /** The user wrote it. */
  isCreator: boolean
  isToday: boolean
  /** 1: another application wrote it, which `sourceAppText` describes. */
  sourceFrom?: number
  sourceAppText?: string
}
export interface ProceedInfo {
  taskTitle?: string
  totalTakeTime: number
  confidenceAvgValue: number
  /** Day by day. */
  detailList: { date: string; list: ProceedRow[] }[]
}

export const getProceedInfo = (data: { taskId: string }) =>
  request<ProceedInfo>('/task/proceed/info', {
    data,
    empty: { totalTakeTime: 0, detailList: [{ list: [{ user: {} }] }] },
    mayBeNone: true,
  })
export const getDetail = (data: { id: string }, loadingText?: string) =>
  request<ProceedRecord>('/task/proceed/detail', { data }, loadingText)
/** An empty `id` adds an entry. */
export const submit = (data: Entry & { taskId: string; attachs: string[] }) => request('/task/proceed/submit', { data })
/** The user has seen what is new about the task's progress. */
export const setRead = (data: { taskId: string }) => request('/task/proceed/read', { data })
