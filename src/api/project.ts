import { byPage, type Empty, type PageWanted, request } from '@/service/request'
import type { Person } from './member'
import type { ListedFile } from './res'
import type { AlignedTarget, KeyResult } from './target'
import type { OperateButton } from './task'
import type { JudgedKeyResult } from './taskOperate'

/** 0 to be started, 2 under way, 3 to be judged, 4 ended. */
export type ProjectStatus = 0 | 2 | 3 | 4
/** How a project under way is doing: 0 well, 1 at risk, 2 out of control, 3 paused. */
export type RunningStatus = 0 | 1 | 2 | 3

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

/** A whole project, as its own pages load it. */
export interface ProjectRecord {
  id: string
  title: string
  /** HTML */
  planContent?: string | null
  totalScore?: number
  isLockScore?: boolean
  addTaskAfterEnd?: boolean
  startTime?: string | null
  endTime?: string | null
  priority?: number
  /** 1: only for those who belong to it. */
  visibleRange?: number
  statusStr?: string
  /** Above 0 it says more than the status. */
  ingStatus?: RunningStatus
  ingStatusStr?: string
  /** From 0 to 1. */
  progress?: number
  taskNumber?: number
  incompleteTaskNumber?: number
  creator?: Person | null
  responser?: Person[] | null
  participantList?: Person[] | null
  target?: (AlignedTarget & { keyResultList?: KeyResult[] | null }) | null
  attachment?: ListedFile[] | null
  operateBtns?: OperateButton[] | null
}

interface ById {
  id: string
}
const post =
  <Sent extends object = ById, Data = null>(path: string, empty?: Empty<Data>) =>
  (data: Sent) =>
    request<Data>(`/project/${path}`, { data, empty })

/** How many projects the user sees in each state. */
export type ProjectTotals = Record<
  'tobeRelease' | 'ing' | 'risk' | 'outOfControl' | 'pause' | 'needJudge' | 'finish',
  number
>
export const getTotal = () => request<ProjectTotals>('/project/total', { empty: {} })

export interface ProjectFilter {
  key: string
  createId: string
  responserId: string
  /** YYYY-MM-DD */
  startTime: string
  endTime: string
}
export const getList = (
  wanted: PageWanted & ProjectFilter & { planStatus: ProjectStatus; ingStatus?: RunningStatus },
) => request<null, ProjectRow>('/project/list', { data: { ...byPage(wanted), pagination: true } })
export const getDetail = post<ById, ProjectRecord>('detail', {})

export interface NewProject {
  title: string
  /** HTML, URI-encoded. */
  contents: string
  totalScore: number | string
  isLockScore: boolean
  /** Empty: at once. */
  startTime: string
  endTime: string
  responsibilier: string[]
  priority: number
  visibleRange: number
  participantIds: string[]
  addTaskAfterEnd: boolean
  /** Those in charge split the project into tasks first; the service wants to hear it both ways. */
  needDecompose: boolean
  unDecompose: boolean
  targetId: string
  /** JSON of ids; empty where there are none. */
  keyResultIdAry: string
  attachs: string[]
}
export const create = post<NewProject>('add')
/** One field, by its number; `content` as with a task's. */
export const singleEdit = post<ById & { type: number; content?: string }>('singleEdit')
/** `resId` is the uploaded file's. */
export const uploadAttach = post<ById & { resId: string }>('upload')

export const forceExecute = post<ById & { content: string }>('mustStart')

/** What becomes of the tasks that aren't finished: see the page that asks. */
export type Remainder = 0 | 1 | 2 | 3 | 4 | 5
export const forceOver = post<ById & { content: string; type: Remainder; projectId: string; reserveGroup: boolean }>(
  'mustFinish',
)

interface Option {
  value: string
  text: string
}
/** The projects that can take over tasks. */
export const getPublishList = () => request<Option[]>('/project/getPublishList', { empty: [] })
/** The groups into which a project sorts its tasks. */
export const getGroupList = post<ById, Option[]>('getGroup', [])
/** Answers which of these people belong to the project. */
export const memberCheck = post<ById & { mIds: string[] }, string[]>('memberCheck', [])

export const judgeInit = (data: ById) =>
  request<{ target?: { keyResultList?: JudgedKeyResult[] | null } | null }>('/project/judgeInit', {
    data,
    empty: {},
    mayBeNone: true,
  })
export const judge = post<
  ById & {
    /** URI-encoded. */
    reason: string
    attachs: string[]
    standardList: { id: string; score: number }[]
    relationStandardCCIds: string[]
    keyResultCompleteNumList?: { id: string; value: number | string }[]
  }
>('judge')
