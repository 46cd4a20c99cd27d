// Assurance duty: people on duty look after objects, by tasks that begin with a scan of the object's code.
import { type PageWanted, request } from '@/service/request'
import type { AssuranceText } from './assuranceText'
import type { ListedFile } from './res'

// What the service sets for the whole module

export interface AssuranceOption {
  value: number | string
  label: string
}
export interface QuickEntry {
  /** The one named "scan" stands out. */
  name: string
  title?: string
  desc?: string
  action?: string
  /** The page that it opens, unless it scans. */
  path?: string
}
export interface ClientConfig {
  textMap: Partial<Record<AssuranceText, string>>
  quickEntryList: QuickEntry[]
  taskStatusOptions: AssuranceOption[]
  /** The first is the usual one. */
  feedbackLevelOptions: AssuranceOption[]
}
export const getClientConfig = () =>
  request<ClientConfig>('/assuranceTask/config/client', {
    empty: { textMap: {}, quickEntryList: [], taskStatusOptions: [], feedbackLevelOptions: [] },
  })

// Scanned codes

/** What a duty code stands for, and the records that belong to it. */
export interface QrCodeTarget {
  targetType?: string
  taskId?: string
  objectId?: string
  objectName?: string
}
export const resolveQrCode = (data: { content: string }) =>
  request<QrCodeTarget | null>('/assuranceTask/qrcode/resolve', { data })

// Tasks

interface Person {
  name?: string
  headImg?: string
}
/** What the service grants the user on a record. */
export interface GrantedButton {
  name: string
  title?: string
}

export interface Contribution {
  sectionLabel?: string
  statusText?: string
  displayLabel?: string
  displayValue?: number | string
  showBreakdown?: boolean
  breakdownRows?: { label?: string; value?: number | string }[]
}

/** A task in a list. */
export interface DutyTask {
  id: string
  title?: string
  objectId?: string
  objectName?: string
  taskTypeName?: string
  taskDate?: string
  deadlineTime?: string
  status?: number
  statusText?: string
  progressPercent?: number
  checklistCount?: number
  /** It begins with a scan of its own object. */
  needScan?: boolean
  executeUser?: Person
  btnList?: GrantedButton[] | null
}

export interface DutyItem {
  id: string
  name?: string
  needPhoto?: boolean
  minPhotoCount?: number
  /** Above 0 once it is done. */
  resultType?: number
  photoResources: ListedFile[]
  submitContent?: string
}
export interface DutyTaskDetail extends DutyTask {
  shiftName?: string
  btnList: GrantedButton[]
  checkItems: DutyItem[]
  attachments: ListedFile[]
  submitRemark?: string
  leaderUser?: Person
  contribution?: Contribution
  completeTime?: string
}

export const getTodayTaskList = (data: PageWanted) =>
  request<null, DutyTask>('/assuranceTask/claim/todayTaskList', { data })
export const getObjectTaskList = (data: PageWanted & { objectId: string }) =>
  request<null, DutyTask>('/assuranceTask/claim/objectTaskList', { data })
export const getMyTaskDetail = (data: { id: string }) =>
  request<DutyTaskDetail>('/assuranceTask/claim/taskDetail', {
    data,
    empty: { btnList: [], checkItems: [{ photoResources: [] }], attachments: [] },
  })
export const startMyTask = (data: { id: string; scanContent?: string }) =>
  request('/assuranceTask/claim/startTask', { data })
export const submitMyTask = (data: {
  id: string
  submitRemark: string
  attachments: string[]
  checkItems: { id: string; resultType: 1; submitContent: string; photoUrls: string[] }[]
}) => request('/assuranceTask/claim/submitTask', { data })
/** The user has read that he began too late. */
export const acknowledgeTaskNoStartNotice = (data: { id: string }) =>
  request('/assuranceTask/task/acknowledgeNoStartNotice', { data })

// Objects

export interface DutyObject {
  id: string
  name?: string
  objectTypeText?: string
}
/** An object in the list of all, with what goes on there. */
export interface ObjectRow extends DutyObject {
  objectCode?: string
  code?: string
  currentExecution?: { taskRows?: DutyTask[] | null; emptyText?: string } | null
}
export interface ObjectDetail extends DutyObject {
  /** What can be reported of it. */
  feedbackTaskTypeOptions: AssuranceOption[]
}
export interface ObjectEvent {
  id: string
  eventTime?: string
  title?: string
  content?: string
}
export interface ObjectState extends DutyObject {
  summaryText?: string
  statusText?: string
  taskCount?: number | null
  feedbackCount?: number | null
  taskRows: DutyTask[]
  feedbackRows: Feedback[]
  dynamicRows: ObjectEvent[]
}

export const getObjectList = (
  data: PageWanted & { objectType: 1; keyword: string; includeCurrentExecution: true; taskStatus?: number },
) => request<null, ObjectRow>('/assuranceTask/object/list', { data })
export const getObjectDetail = (data: { id: string }) =>
  request<ObjectDetail>('/assuranceTask/object/detail', { data, empty: { feedbackTaskTypeOptions: [] } })
export const getObjectRuntimeDetail = (data: { id: string }) =>
  request<ObjectState>('/assuranceTask/object/runtimeDetail', {
    data,
    empty: { taskRows: [], feedbackRows: [], dynamicRows: [] },
  })

// Reports of exceptions

export interface Feedback {
  id: string
  objectName?: string
  title?: string
  content?: string
  feedbackTaskTypeText?: string
  levelText?: string
  statusText?: string
  createTime?: string
  reporterUserName?: string
  contribution?: Contribution
}
export const getFeedbackObjectSelectList = () =>
  request<DutyObject[]>('/assuranceTask/feedback/objectSelectList', { empty: [] })
export const createFeedback = (data: {
  objectId: string
  title: ''
  content: string
  feedbackTaskTypeCode: string
  level: number
  attachments: string[]
}) => request('/assuranceTask/exception/create', { data })
export const getMyFeedbackList = (data: PageWanted) =>
  request<null, Feedback>('/assuranceTask/exception/myList', { data })

// The duty schedule

export interface Assignment {
  id: string
  userName?: string
  /** 1 for who is on duty. */
  assignmentRole?: number | string
  /** False for who was, before somebody took over. */
  isCurrent?: boolean
}
/** A shift of a plan, at an object on a day. */
export interface DutySlot {
  id: string
  dutyDate?: string
  shiftTime?: string
  planName?: string
  objectName?: string
  statusText?: string
  assignments?: Assignment[] | null
  btnList?: GrantedButton[] | null
}
export interface SwapWanted {
  scheduleId: string
  assignmentId: string
  memberUserId: string
  memberUserName: string
}
export interface SwapPreview {
  currentDutyUserName?: string
  memberUserName?: string
  /** What the swap will do. */
  resultText?: string
  conflictText?: string
}
/** Of a month such as 2025-03. */
export const getScheduleCalendar = (data: { month: string }) =>
  request<DutySlot[]>('/assuranceTask/schedule/calendar', { data, empty: [] })
export const getScheduleDetail = (data: { id: string }) =>
  request<DutySlot | null>('/assuranceTask/schedule/detail', { data })
export const getShiftDutyUserSelectList = (data: { scheduleId: string }) =>
  request<{ id: string; name?: string }[]>('/assuranceTask/shift/dutyUserSelectList', { data, empty: [] })
export const previewScheduleSwap = (data: SwapWanted) =>
  request<SwapPreview | null>('/assuranceTask/schedule/swapPreview', { data })
export const confirmScheduleSwap = (data: SwapWanted) => request('/assuranceTask/schedule/swapConfirm', { data })
