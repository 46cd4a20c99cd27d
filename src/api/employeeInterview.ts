// Employee interviews: planned from an outline of questions, written down by several people, confirmed by the employee.
import { type PageWanted, request } from '@/service/request'
import type { OperateButton } from './task'

export interface InterviewConfig {
  canCreateInterview?: boolean | null
  canManageOutline?: boolean | null
}
export const getEmployeeInterviewConfig = () => request<InterviewConfig | null>('/employeeInterview/config/get')

// Interviews

/** 1 planned, 2 notified, 3 under way, 4 waits for the employee, 5 confirmed. */
export type InterviewStatus = 1 | 2 | 3 | 4 | 5
export type InterviewType = 'offline' | 'online'
/** Who writes: 1 the interviewer, 3 a recorder. */
export type SubmitterRole = 1 | 3

export interface InterviewRow {
  id: string
  name?: string | null
  status?: number | string | null
  statusStr?: string | null
  intervieweeName?: string | null
  interviewerName?: string | null
  outlineName?: string | null
  planStartTime?: string | null
  updateTime?: string | null
}
export const getTaskList = (data: PageWanted & { keyword: string; status?: InterviewStatus }) =>
  request<null, InterviewRow>('/employeeInterview/task/list', { data })

export interface Participant {
  userId?: string | null
  userName?: string | null
  /** 1 interviewer, 2 interviewee, 3 recorder, 4 observer */
  roleType?: number | null
}
export interface Interview {
  id: string
  name?: string | null
  status?: number | string | null
  statusStr?: string | null
  outlineId?: string | null
  outlineName?: string | null
  planStartTime?: string | null
  createTime?: string | null
  startTime?: string | null
  submitTime?: string | null
  confirmTime?: string | null
  updateTime?: string | null
  latestRejectStatusText?: string | null
  latestRejectTime?: string | null
  latestRejectReason?: string | null
  interviewType?: string | null
  interviewTypeStr?: string | null
  location?: string | null
  interviewerId?: string | null
  interviewerName?: string | null
  intervieweeName?: string | null
  participants: Participant[]
  btnList: OperateButton[]
  canEditBasicInfo?: boolean | null
  canEditInterviewee?: boolean | null
  canEditRecorders?: boolean | null
  canEditObservers?: boolean | null
  /** The answers and the private note, as JSON. */
  contentJson?: string | null
  /** The outline as it was when the interview was planned, as JSON. */
  outlineSnapshotJson?: string | null
}
export const getTaskDetail = (data: { id: string }) =>
  request<Interview>('/employeeInterview/task/detail', { data, empty: { participants: [], btnList: [] } })

export interface InterviewBasics {
  /** Empty: the service names it after the outline. */
  name: string
  intervieweeId: string
  interviewType: InterviewType
  location: string
  /** YYYY-MM-DD HH:mm:00 */
  planStartTime: string
}
export interface InterviewPlan extends InterviewBasics {
  outlineId: string
  interviewerId: string
  recorderIds: string[]
  observerIds: string[]
}
type OfTask = { taskId: string }
export const taskCreate = (data: InterviewPlan) => request('/employeeInterview/task/create', { data })
export const taskUpdate = (data: InterviewPlan & OfTask) => request('/employeeInterview/task/update', { data })
export const taskUpdateBasic = (data: InterviewBasics & OfTask) =>
  request('/employeeInterview/task/updateBasic', { data })
export const taskUpdateRecorders = (data: OfTask & { recorderIds: string[] }) =>
  request('/employeeInterview/task/updateRecorders', { data })
export const taskUpdateObservers = (data: OfTask & { observerIds: string[] }) =>
  request('/employeeInterview/task/updateObservers', { data })

export const taskNotify = (data: { id: string }) => request('/employeeInterview/task/notify', { data })
export const taskStart = (data: { id: string }) => request('/employeeInterview/task/start', { data })
type Written = OfTask & { contentJson: string; submitterRoleType: SubmitterRole }
export const taskSaveContent = (data: Written) => request('/employeeInterview/task/saveContent', { data })
export const taskSubmit = (data: Written) => request('/employeeInterview/task/submit', { data })
export const taskConfirm = (data: OfTask & { isPass: boolean; reason: string }) =>
  request('/employeeInterview/task/confirm', { data })
export const taskBack = (data: OfTask & { reason: string }) => request('/employeeInterview/task/back', { data })
export const taskTransfer = (data: OfTask & { newInterviewerId: string; reason: string }) =>
  request('/employeeInterview/task/transfer', { data })

// Outlines

export interface SavedQuestion {
  id?: string | null
  title?: string | null
  /** 1 text, 2 one option, 3 several options, 4 stars; interviews also know them by words. */
  questionType?: number | string | null
  isRequired?: boolean | null
  /** The options and the tip, as JSON. */
  extJson?: string | null
}
export interface SavedSection {
  id?: string | null
  name?: string | null
  questions?: SavedQuestion[] | null
}
/** A section, or a question that stands by itself. */
export interface SavedItem {
  type?: string | null
  id?: string | null
  section?: SavedSection | null
  question?: SavedQuestion | null
}
/** What an outline asks, in order: all of it in `contentItems`, without them the sections alone. */
export interface SavedContent {
  sections?: SavedSection[] | null
  contentItems?: SavedItem[] | null
}
export interface FlowStep {
  id?: string | null
  name?: string | null
  description?: string | null
  roles?: { name?: string | null; type?: string | null }[] | null
}
export interface Outline extends SavedContent {
  id: string
  name?: string | null
  remark?: string | null
  /** Whose people it is for; none stand for the whole company. */
  scopeDepartmentIds?: (string | number)[] | null
  scopeDepartmentNames?: string[] | null
  /** 1 in use */
  status?: number | null
  reflectionEnabled?: boolean | null
  reflectionTemplate?: string | null
  flowSteps?: FlowStep[] | null
}

export interface OutlineRow {
  id: string
  name?: string | null
  status?: number | null
  statusStr?: string | null
  updateTime?: string | null
  sectionCount?: number | string | null
  remark?: string | null
  scopeDepartmentNames?: string[] | null
}
export const getOutlineList = (
  data: PageWanted & {
    search?: string
    /** Only those that are for this person. */
    intervieweeId?: string
  },
) => request<null, OutlineRow>('/employeeInterview/outline/list', { data })
export const getOutlineDetail = (data: { id: string }) =>
  request<Outline>('/employeeInterview/outline/detail', { data, empty: {} })
export const deleteOutline = (data: { id: string }) => request('/employeeInterview/outline/delete', { data })

// Each of these answers the whole outline. An empty id stands for something new, or for no section.

export const saveOutlineBasic = (data: {
  id: string
  name: string
  remark: string
  scopeDepartmentIds: string[]
  status: 0 | 1
  reflectionEnabled: boolean
  reflectionTemplate: string
}) => request<Outline>('/employeeInterview/outline/saveBasic', { data, empty: {} })

type OfOutline = { outlineId: string }
export const saveOutlineSection = (data: OfOutline & { sectionId: string; name: string }) =>
  request<Outline>('/employeeInterview/outline/saveSection', { data, empty: {} })
export const deleteOutlineSection = (data: OfOutline & { sectionId: string }) =>
  request<Outline>('/employeeInterview/outline/deleteSection', { data, empty: {} })
export const saveOutlineQuestion = (
  data: OfOutline & {
    sectionId: string
    questionId: string
    title: string
    questionType: number
    isRequired: boolean
    extJson: string
  },
) => request<Outline>('/employeeInterview/outline/saveQuestion', { data, empty: {} })
export const deleteOutlineQuestion = (data: OfOutline & { sectionId: string; questionId: string }) =>
  request<Outline>('/employeeInterview/outline/deleteQuestion', { data, empty: {} })

// These two answer no outline.

export const moveOutlineQuestion = (data: OfOutline & { questionId: string; targetSectionId: string }) =>
  request('/employeeInterview/outline/moveQuestion', { data, jsonBody: true })
export const saveOutlineContentOrder = (data: OfOutline & { contentItems: { type: string; id: string }[] }) =>
  request('/employeeInterview/outline/saveContentOrder', { data, jsonBody: true })
