import { byPage, type PageWanted, request } from '@/service/request'
import type { KeyResultProgress } from './keyResult'
import type { Person } from './member'

/** What others show of a target; progress goes from 0 to 1. */
export interface AlignedTarget {
  id: string
  name: string
  keyResultProgress: number
  hasKeyResult?: boolean
}

/** As much as others show of a key result; `keyResult` has the whole. */
export interface KeyResult {
  id: string
  name: string
  progress: number
}

/** Year, quarter, month of the quarter and week of the month; 0 where there is none. */
export type Period = [year: number, quarter: number, month: number, week: number]

export interface TargetRow extends AlignedTarget {
  /** Whose target it is: the company's, a department's, a person's. */
  typeStr?: string
  level?: number
  /** From 0 to 1, as the progress of what is done for the target. */
  weight?: number
  progress?: number | null
  priority?: number
  /** 1 a yellow light, 2 a red one. */
  confidenceIndicator?: number
  cycleStr?: string
  /** 0001-01-01 for never. */
  lastUpdateTime?: string
  endDate?: string
  responsibleList?: Person[] | null
}

/** What the user may do with a target. */
export type TargetPermission = {
  [right in 'edit' | 'keyResult' | 'addProject' | 'addTask' | 'review' | 'delete']?: boolean
}
/** Who is to report how often. The days as with a recurrence. */
export interface SubmitCycle {
  /** 1 daily, 2 weekly, 3 monthly, 4 yearly */
  cycleType: number
  cycleData: string
  cycleDataStr: string
}
interface Option {
  name: string
  value: number
}

/** A whole target, as its own page loads it. */
export interface TargetRecord extends TargetRow {
  levelStr?: string
  departmentId?: number
  departmentName?: string
  cycleId?: string
  dateObject?: Period | null
  startDate?: string
  score?: number
  isLockScore?: boolean
  /** 2: what people report is added to what is reached, in place of it. */
  keyResultProgressUpdateMode?: number
  visibleRange?: number
  visibleRangeStr?: string
  visibleRangeList?: Option[] | null
  confidenceIndicatorList?: Option[] | null
  remark?: string
  participantList?: Person[] | null
  star?: boolean
  creator?: Pick<Person, 'name' | 'headImg'> | null
  alignTarget?: (AlignedTarget & { keyResultList?: KeyResult[] | null }) | null
  permission: TargetPermission
  reviewUserList?: Person[] | null
  reviewSettings?: SubmitCycle | null
  progressChangeUserList?: Person[] | null
  progressChangeSettings?: SubmitCycle | null
}

/** Kinds of periods in which targets are set. */
export interface TargetCycle {
  id: string
  name: string
  /** 1 weekly, 2 monthly, 3 quarterly, 4 yearly, 5 a range of its own */
  type: number
  startDate: string
  endDate: string
}
/** A year with its quarters, they with their months, and those with their weeks. */
export interface PeriodNode {
  value: number
  label: string
  children?: PeriodNode[] | null
}

type Id = { id: string }
const post =
  <Sent extends object>(path: string) =>
  (data: Sent, loadingText?: string) =>
    request(`/objective/${path}`, { data }, loadingText)

/** The days are the first and the last of a period; `key` a word of the name. */
export interface ListFilter {
  startTime: string
  endTime: string
  key: string
}
export interface TargetGroup {
  /** 1 and 5 say whose each target is, 6 are the statistics, 7 the evaluations. */
  type: number
  name: string
  count?: number
}
export const getGroup = (data: ListFilter) => request<TargetGroup[]>('/objective/group', { data, empty: [] })
/** Department 0 stands for any. Answers in `data`. */
export const getList = (wanted: PageWanted & ListFilter & { group: number; depId: number | string }) =>
  request<TargetRow[]>('/objective/list', { data: byPage(wanted), empty: [] })
/** How many targets this department has. */
export const getDepCount = (data: ListFilter & { depId: number | string }) =>
  request<number>('/objective/depCount', { data })

export const createInit = () =>
  request<{
    level: Option[]
    cycleList: TargetCycle[]
    visibleRangeList: Option[]
    confidenceIndicatorList: Option[]
    /** Whether one record may serve several key results. */
    enableAlignMultipleKeyResult?: boolean
  }>('/objective/createInit', {
    empty: { level: [], cycleList: [], visibleRangeList: [], confidenceIndicatorList: [] },
  })
export const editInit = () =>
  request<{ priorityList: { label: string; value: number }[] }>('/objective/editInit', { empty: { priorityList: [] } })
export const getCycleList = () => request<TargetCycle[]>('/objective/cycleList', { empty: [] })
/** The periods that a cycle of this type can have. */
export const selectTime = (data: { isCascader: true; type: number }) =>
  request<PeriodNode[]>('/objective/selectTime', { data, empty: [] })

export interface NewTarget {
  name: string
  level: number
  /** 0 for none. */
  depId: number | string
  cycleId: string
  /** JSON of the period. */
  date: string
  score: string
  visibleRange: number
  /** URI-encoded. */
  remark: string
  alignId: string
  alignKeyResultIds: string[]
  /** JSON of the ids. */
  participantIds: string
  responsibleIds: string
  isLockScore: boolean
  priority: number
}
export const create = post<NewTarget>('create')
export const getDetail = (data: Id, loadingText?: string) =>
  request<TargetRecord>('/objective/detail', { data, empty: { permission: {} } }, loadingText)
/** `type` says which field, `depId` only goes with a department's level. */
export const edit = post<Id & { type: number; value: string; depId?: string | number }>('edit')
export const star = post<Id>('star')
export const cancelStar = post<Id>('cancelStar')
export const deleteTarget = post<Id>('delete')

/** Of all key results where none is named. */
export const getProgress = (data: Id & { keyResultId: string }) =>
  request<KeyResultProgress[]>('/objective/progress', { data, empty: [] })

/** Empty texts stand for any. */
export interface TargetFilter {
  key: string
  /** JSON of a period; 0 stands for any. */
  date: string
  responsibleId: string
  level: number | string
  cycleId: string
  /** Leaves out what can't stand below this target. */
  targetId: string
}
export const getAlignList = (wanted: PageWanted & TargetFilter) =>
  request<null, TargetRow>('/objective/alignList', { data: byPage(wanted) })
/** Puts targets below another one, and aligns them with these of its key results. */
export const relationSub = post<Id & { subIds: string[]; keyResultIds: string[] }>('relationSub')
export interface ChildTarget extends Id {
  name: string
  responsibleList?: Person[] | null
  /** How often it was reviewed, and when last. */
  reviewNum?: number
  reviewTime?: string
  /** In per cent, unlike everywhere else. */
  keyResultProgress?: number | null
  lastTime?: string
}
export const getChildTargetList = (data: Id & { page: 1; limit: 10000 }) =>
  request<null, ChildTarget>('/objective/childTargetList', { data })

export const getSelectList = (data: { targetId: string; page: number; limit: number }, loadingText?: string) =>
  request<null, KeyResult>('/objective/keyResultList', { data }, loadingText)
