import { byPage, type PageWanted, request } from '@/service/request'
import type { CustomField } from './customField'
import type { Person } from './member'
import type { ReportTemplate } from './reportTemplate'
import type { ListedFile } from './res'
import type { ContributionStandard } from './standard'
import type { OperateButton, ScoreParts, TaskRow } from './task'

/** What a week or month has come to: tasks, and points that were gained, are still open, or were deducted. */
export interface PeriodFigures {
  complete?: number
  noComplete?: number
  over?: number
  getScore?: number
  noGetScore?: number
  taskScore?: number
}

interface ReportFields {
  id: string
  reportType: number
  reportTitle: string
  /** Nobody when the author has left. */
  sender?: Person | null
  /** The first reviewer. */
  checker?: Person | null
  reviewerNumber?: number
  /** 0 sent, 1 appraised, 2 confirmed by its author, -1 appealed against. */
  status: number
  statusStr: string
  createTime: string
  checkTime?: string
  score?: number
  operateBtns?: OperateButton[] | null
}

export interface ReportRow extends ReportFields {
  /** Of daily reports. */
  executeCount?: number
  checkCount?: number
  tomorrowWorkCount?: number
  /** Of all others. */
  summaryData?: PeriodFigures | null
}

export interface ReportTask {
  id: string
  taskTitle: string
  taskType: number
  priority: number
  score?: number | ScoreParts | null
  /** Minutes past the deadline. */
  overTime?: number
  taskClosingTime?: string | null
  taskStatus: number
  statusStr?: string
  /** From 0 to 1. */
  taskProgress?: number
}

/** Files of reports come with less than elsewhere. */
export type ReportFile = Partial<ListedFile> & { url: string; fileSize?: string | number }

export interface Report extends ReportFields {
  serialNum: string
  templateId?: string
  confirmTime?: string
  isConfirm?: boolean
  executeWork: ReportTask[]
  checkWork: ReportTask[]
  workPlan: ReportTask[]
  customItemList: CustomField[]
  attachmentList: ReportFile[]
  ccUser: { id: string; name: string; img: string }[]
  /** The appraisal in a word, and in the reviewer's own as Markdown. */
  workResult?: string
  workJudge?: string | null
  judgeAttachment: ReportFile[]
  /** Why the author has appealed. */
  complainReason?: string | null
  /** The points for tasks, the base, standards and the report. */
  scoreList: number[]
}

export const sendInit = (data: { templateId?: string }) =>
  request<ReportTemplate>('/report/sendInit', { data, empty: { reviewerList: [], customContentList: [] } })

export interface NewReport {
  templateId: string
  setContent: { id: string; title: string; type: number; value: unknown }[]
  cCusers: string[]
  attachments: string[]
  /** The plan. */
  taskid: string[]
  executeTaskIds?: string[]
  checkTaskIds?: string[]
}
export const send = (data: NewReport) => request('/report/send', { data })

/** What waits for the user among the sent and the received reports, and elsewhere. */
export interface ReportCounts {
  send: number
  receive: number
  pending: number
}
export const getCount = () => request<ReportCounts>('/report/count', { empty: { send: 0, receive: 0, pending: 0 } })
/** The grades that an appraisal can give. */
export const getConfig = () =>
  request<{ judgeLevelLabels: { id: number; name: string }[] }>('/report/config', { empty: { judgeLevelLabels: [] } })

export const getReceiveList = (wanted: PageWanted) =>
  request<null, ReportRow>('/report/getReceiveList', { data: byPage(wanted) })
export const getSendList = (wanted: PageWanted) =>
  request<null, ReportRow>('/report/getSendList', { data: byPage(wanted) })
export interface ReportFilter {
  name: 'sender' | 'checker' | 'sendTime' | 'judgeTime' | 'achieveType' | 'judgeLevel'
  compare: 1
  value: string | number
}
export const getHistoryReport = (wanted: PageWanted & { keyWord: string; filters: ReportFilter[] }) =>
  request<null, ReportRow>('/report/getHistoryReport', { data: byPage(wanted) })

type ById = { id: string }
export const getDetail = (data: ById) =>
  request<Report>('/report/detail', {
    data,
    empty: {
      executeWork: [],
      checkWork: [],
      workPlan: [],
      customItemList: [],
      attachmentList: [],
      ccUser: [],
      judgeAttachment: [],
      scoreList: [],
    },
  })
export const cancel = (data: { reportId: string }) => request('/report/cancel', { data })
export const confirm = (data: ById, loadingText?: string) => request('/report/confirm', { data }, loadingText)

/** Points that the company proposes for an appraisal. */
export interface ScorePreset {
  label: string
  score: number
  /** Whoever gives these says why. */
  isShowReason?: boolean
}
export interface Assessment {
  reportTitle: string
  serialNum: string
  status: number
  statusStr: string
  score?: number | string
  workJudge?: string | null
  attachs: ReportFile[]
  standardList: ContributionStandard[]
  relationStandardCC: (ById & { name?: string; img?: string; headImg?: string })[]
  customScoreList: ScorePreset[]
}
export const assessInit = (data: ById) =>
  request<Assessment>('/report/assessInit', {
    data,
    empty: { attachs: [], standardList: [], relationStandardCC: [], customScoreList: [] },
  })
/** `workJudge`: URI-encoded. */
export const assess = (data: {
  id: string
  score: number | string
  workJudge: string
  attachs: string[]
  standardList: { id: string; score: number }[]
  relationStandardCCIds: string[]
}) => request('/report/assess', { data })

/** The period that a report covers, or without one that is being written, the present one. */
type Period = { reportType: number; reportId?: string }
export const getTaskSummaryData = (data: Period) =>
  request<{ summaryData: PeriodFigures }>('/report/GetTaskSummaryData', { data, empty: { summaryData: {} } })
export interface SummaryTask {
  id: string
  taskTitle: string
  /** What the task adds to the figure. */
  taskScore: number
  priority: number
  score?: number | ScoreParts | null
  status: number
  statusStr?: string
  /** From 0 to 1. */
  taskProgress?: number
  /** Minutes past the deadline. */
  overTime?: number
  closingTime?: string | null
}
/** `summaryType`: the figure's place among the six, from 1. */
export const getSummaryDetail = (data: Period & { summaryType: number; offset: number; limit: number }) =>
  request<null, SummaryTask>('/report/GetSummaryDetail', { data })

/** Of the tasks that a report can speak of. */
export type WorkRow = TaskRow & { taskProgressChange?: number }
const workList = (name: string) => () => request<WorkRow[]>(`/task/taskInfo/${name}`, { empty: [] })
export const getDoneTaskList = workList('progressList')
export const getCheckTaskList = workList('checkList')
export const getTomorrowPlanList = workList('futureList')
