import { request } from '@/service/request'
import type { Person } from './member'
import type { ListedFile } from './res'
import type { TargetRow } from './target'
import type { LinkedAutoTask, LinkedProject, LinkedTask } from './targetWork'

/** What a target is measured by. Figures may be missing; those that are sent back must then stay so. */
export interface KeyResultRecord {
  id: string
  name?: string
  /** Its share of the target, from 0 to 1. */
  weight?: number | null
  unit?: string | null
  targetNum?: number | null
  startingValue?: number | null
  /** What people have reported. */
  completeNum?: number | null
  /** What key results of other targets have brought on top. */
  intelligentCompleteNum?: number | null
  /** 1 is all that was wanted; it can be more. */
  progress?: number | null
  /** From 0 to 10. */
  confidence?: number | null
  explain?: string | null
  /** Said with the last report, where the service tells. */
  remark?: string | null
  lastUpdateTime?: string | null
}

/** Who moves a key result on: `pushProgress` is the part of it, from 0 to 1. */
export interface PushSource {
  pushProgress: number
  targetName: string
  name: string
}
/** A key result that may push: when it reaches `completeValue`, this one moves on by `pushValue`. */
export interface PushItem extends KeyResultRecord {
  selected: boolean
  completeValue: number
  pushValue: number
}
export interface PushGroup {
  id: string
  name: string
  creator?: Person | null
  selected: boolean
  keyResultList: PushItem[]
}

export interface KeyResultDetail extends KeyResultRecord {
  intelligentPushInfo: PushSource[]
  /** Only when asked for. */
  intelligentPushSettings: PushGroup[]
}

/** What somebody has reported. */
export interface KeyResultProgress {
  id: string
  userModel?: Person | null
  keyResultName?: string
  /** What it has changed, in the service's words. */
  text?: string | null
  remark?: string | null
  attachList?: ListedFile[] | null
  time?: string
}

export const getList = (data: { id: string }) =>
  request<KeyResultRecord[]>('/objective/keyResult/list', { data, empty: [] })
export const getDetail = (data: { id: string; withChildren?: true; intelligentPushSettings?: true }) =>
  request<KeyResultDetail>('/objective/keyResult/detail', {
    data,
    empty: { intelligentPushInfo: [], intelligentPushSettings: [{ keyResultList: [] }] },
  })

/** As people fill it in: the weight is a percentage. What isn't given stays as it is. */
export interface KeyResultForm {
  id: string
  name?: string
  weight?: number | string
  unit?: string | null
  targetNum?: number | string | null
  startingValue?: number | string | null
  explain?: string | null
}
export const add = (data: { targetId: string; list: KeyResultForm[] }) => request('/objective/keyResult/add', { data })
export const edit = (data: KeyResultForm) => request('/objective/keyResult/edit', { data })
export const deleteKeyResult = (data: { id: string; targetId?: string }) =>
  request('/objective/keyResult/delete', { data })
/** `ids` in their new order, as JSON. */
export const move = (data: { id: string; ids: string }) => request('/objective/keyResult/move', { data })
/** `jsonStr`: all key results with id, name and weight in percent. */
export const setWeightAdjust = (data: { jsonStr: string }) => request('/objective/keyResult/weightAdjust', { data })

/** What is reached by now or, where the target counts so, what is to be added. */
export interface Report {
  id: string
  completeNum: number | ''
  confidence: number
  remark: string
}
export const addProgress = (data: Report & { targetId: string; attachs: string[] }) =>
  request('/objective/keyResult/addProgress', { data })
export const batchAddProgress = (data: { targetId: string; keyResultList: Report[] }) =>
  request('/objective/keyResult/batchAddProgress', { data })
export const getProgressList = (data: { id: string }) =>
  request<KeyResultProgress[]>('/objective/keyResult/progress', { data, empty: [] })

/** What serves a key result. */
export interface Relations {
  targetList: TargetRow[]
  projectList: LinkedProject[]
  taskList: LinkedTask[]
  autoTaskList: LinkedAutoTask[]
}
export const getRelationList = (data: { id: string }) =>
  request<Relations>('/objective/keyResult/relationList', {
    data,
    empty: { targetList: [], projectList: [], taskList: [], autoTaskList: [] },
  })

export interface PushSetting {
  id: string
  keyResultList: Pick<PushItem, 'id' | 'pushValue' | 'completeValue'>[]
}
export const setIntelligentPush = (data: {
  id: string
  targetId: string
  completeNum?: number | null
  data: PushSetting[]
}) => request('/objective/keyResult/setIntelligentPush', { data })
