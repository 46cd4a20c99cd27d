import { type PageWanted, request } from '@/service/request'
import type { CheckItemRecord } from './checkItem'
import type { CustomFieldGroup } from './customField'
import type { Person } from './member'
import type { Attachment } from './res'
import type { FieldEdit, OperateButton, WorkingHoursData } from './task'

/** A task that is offered to whoever wants it, as its lists give it. */
export interface RewardRow {
  id: string
  title: string
  priority?: number
  score?: number
  /** Hours to carry it out, once it is claimed. */
  duration?: number
  createTime?: string
}

/** What somebody has made of it. */
export interface ClaimRecord extends Person {
  taskId: string
  title: string
  score?: number
  /** From 0 to 1. */
  progress?: number
  getTime?: string
  /** The deadline. */
  closingTime?: string
}

/** The whole, as its own page loads it. */
export interface RewardTaskRecord extends RewardRow {
  /** HTML */
  contents?: string | null
  statusStr?: string
  canEdit?: boolean
  difficulty?: number
  difficultyStr?: string
  difficultyList?: { name: string; value: number }[] | null
  workingHoursData?: WorkingHoursData | null
  /** How many people may claim it, how often each, and how often that has happened. */
  peopleNumber?: number
  count?: number
  getCount?: number
  rewardDepList?: { id: string; title?: string; name?: string }[] | null
  /** 0 once, 1 daily, 2 weekly, 3 monthly, 4 yearly */
  cycleType?: number
  /** Its days, joined by "|", and in words. */
  cycle?: string | null
  cycleTypeList?: string[] | null
  isSkipRest?: boolean
  /** Until when it can be claimed. */
  cancelTime?: string | null
  /** The labels, as JSON. */
  labelId?: string | null
  cUsers?: Person[] | null
  checker?: Person | null
  checkerType?: number
  items?: CheckItemRecord[] | null
  customItemList?: CustomFieldGroup[] | null
  attaList?: Attachment[] | null
  getRecordList?: ClaimRecord[] | null
  operateBtns?: OperateButton[] | null
}

/** Those that the user may claim. */
export const getWaitList = (data: PageWanted) => request<RewardRow[]>('/task/rewardTask/waitList', { data })
/** Those that the user has published. */
export const getMyList = (data: PageWanted) => request<RewardRow[]>('/task/rewardTask/myList', { data })
/** Code 101: it is gone. */
export const getRewardTaskDetail = (data: { id: string }, loadingText?: string) =>
  request<RewardTaskRecord>('/task/rewardTask/detail', { data }, loadingText)
/** `extra`: the cycle that new days belong to. */
export const rewardTaskSingleEdit = (data: Pick<FieldEdit, 'id' | 'type' | 'content'> & { extra?: string | number }) =>
  request('/task/rewardTask/singleEdit', { data }, '正在修改...')
export const addAttachment = (data: { id: string; url: string }) => request('/task/rewardTask/addAttachment', { data })
