import { type PageWanted, request } from '@/service/request'
import type { CheckItemRecord } from './checkItem'
import type { CustomFieldGroup } from './customField'
import type { Label } from './label'
import type { Person } from './member'
import type { FieldEdit, NewTask, OperateButton, ScoreParts, WorkingHoursData } from './task'

/** A task that the service issues again and again, as its list gives it. */
export interface AutoTaskRow {
  id: string
  /** 1: it issues rewards. */
  type?: number
  taskTitle: string
  priority?: number
  score?: number
  isFloat?: boolean
  executor?: Person | null
  /** A department may be the executor. */
  executeDep?: { id: string; name: string } | null
  creator?: Person | null
  cycleType?: number
  /** 1 runs, 2 is stopped, -1 was refused, otherwise waits for approval */
  status?: number
  /** The rule in words. */
  showTimeStr?: string | null
  /** Empty where nothing more is issued. */
  nextSendTimeStr?: string | null
  operateBtns?: OperateButton[] | null
}

type RuleKey = 'cycle' | 'sendHour' | 'sendMinute' | 'intervalNum' | 'endCondition' | 'maxExecutions'
type RuleDate = 'startDate' | 'endDate' | 'skipSaturdays' | 'skipSundays' | 'skipHolidays'
type Rule = Pick<NewTask, RuleKey | RuleDate>

/** The whole, as its own page loads it. */
export interface AutoTaskRecord
  extends Rule,
    Pick<AutoTaskRow, 'type' | 'status' | 'cycleType' | 'showTimeStr' | 'nextSendTimeStr' | 'operateBtns'> {
  id: string
  title: string
  /** HTML */
  contents?: string | null
  canEdit?: boolean
  priority?: number
  score?: number | ScoreParts | null
  difficulty?: number
  difficultyStr?: string
  difficultyList?: { name: string; value: number }[] | null
  workingHoursData?: WorkingHoursData | null
  completeAttachment?: boolean
  checkItems?: CheckItemRecord[] | null
  customItemList?: CustomFieldGroup[] | null
  labels?: Label[] | null
  creUser?: Person | null
  ccUsers?: Person[] | null
  checker?: Person | null
  checkerType?: number
  /** Status 0: this one still needs the approval of those who are named. */
  executorList?: { executor: Person | null; auditStatus?: number; waitAuditorList?: { name: string }[] | null }[] | null
  /** Hours that each issued task may take. */
  duration?: number

  /** Of rewards: who may claim them, how many people, how often each, and for how many hours. */
  rewardDepName?: string | null
  peopleNumber?: number
  count?: number
  cancelTime?: number
  createTime?: string
}

export interface AutoTaskFilter {
  keyword: string
  /** -100 stands for any, here and below. */
  status: number
  taskType: number
  priority: number
  cycleType: number
}
export const getList = (data: PageWanted & AutoTaskFilter & { isCcUser: boolean }) =>
  request<null, AutoTaskRow>('/task/autoTask/list', { data })
/** Code 101: it is gone. */
export const getAutoTaskDetail = (data: { id: string }, loadingText?: string) =>
  request<AutoTaskRecord>('/task/autoTask/detail', { data }, loadingText)
export const autoTaskSingleEdit = (data: Omit<FieldEdit, 'auditScore'>, loadingText?: string) =>
  request('/task/autoTask/singleEdit', { data }, loadingText)
