// Equipment inspection: plans issue tasks, in which an inspector reports the state of a device.
import { type Empty, type PageWanted, request } from '@/service/request'
import type { Attachment } from './res'
import type { OperateButton } from './task'

export interface InspectionPerson {
  id: string
  name: string
  headImg: string
}
interface ById {
  id: string
}
interface Named extends ById {
  name: string
}

const post =
  <Sent extends object | undefined = undefined, Data = null, Row = never>(path: string, empty?: Empty<Data>) =>
  (data?: Sent) =>
    request<Data, Row>(`/equipmentInspection/${path}`, { data, empty })

/** A state that an inspector may report. The ids count from 1: then every check item has passed. */
export interface IssueLevel {
  id: number
  name: string
  color?: string
}
export interface InspectionConfig {
  enable?: boolean
  /** The user may create plans, and keep devices and places. */
  create?: boolean
  issueLevels: IssueLevel[]
}
export const getConfig = post<undefined, InspectionConfig>('plan/config', { issueLevels: [] })

// Tasks

/** What all lists show. */
export interface InspectionRow {
  id: string
  title: string
  /** Anybody could take it on, for points. */
  isReward?: boolean
  status: number
  statusStr: string
  /** The device's name. */
  equipment?: string | null
  inspectionTime?: string | null
  submitTime?: string | null
  /** 0 until a state has been reported. */
  issueLevel: number
  issueName?: string | null
  issueColor?: string | null
  executor?: InspectionPerson | null
  superintendent?: InspectionPerson | null
  creator?: InspectionPerson | null
}

/** What was written at a step, with its files: as `cancelReason` and `cancelAttachs`. */
type ReasonOf =
  | 'cancel'
  | 'cancelRejected'
  | 'submitRejected'
  | 'auditAppeal'
  | 'resultAppeal'
  | 'resultAppealPass'
  | 'resultAppealRejected'
  | 'completed'
export type InspectionReason = ReasonOf
type Reasons = { [Name in `${ReasonOf}Reason`]?: string | null } & {
  [Name in `${ReasonOf}Attachs`]?: Attachment[] | null
}

export interface InspectionTask extends InspectionRow, Reasons {
  /** Found by a plan's code: all that can be done is to inspect. */
  formScan?: boolean | number
  issueReason?: string | null
  issueAttachs?: Attachment[] | null
  checkItemList: { id?: string; name: string; pass?: boolean }[]
  placeList: { name: string }[]
  endTime?: string | null
  taskAttachs?: Attachment[] | null
  auditor?: InspectionPerson | null
  ccUserList: InspectionPerson[]
  btnList?: OperateButton[] | null
}

/** One of the two says which: a plan's printed code, or the task. */
export interface TaskAsked {
  id: string
  scanId: string
}
export const getTaskDetail = post<TaskAsked, InspectionTask>('task/detail', {
  checkItemList: [],
  placeList: [],
  ccUserList: [],
})

/** How tasks are filtered. An empty id stands for any. */
export interface TaskFilter {
  key: string
  /** -100 for all. */
  status: number
  /** 0 for all. */
  issue: number
  equipmentId: string
  placeId: string
  superintendentId: string
  creatorId: string
  executorId: string
}
export const getTaskList = post<
  PageWanted & (TaskFilter | { executorId?: string } | { isCC: true }),
  null,
  InspectionRow
>('task/list')
export const getPendingTaskList = post<PageWanted, null, InspectionRow>('task/pendingList')
export const getHandlingList = post<PageWanted, null, InspectionRow>('task/handlingList')
/** With `planId`, what one plan has issued: there -1000 stands for all. */
export const getHistoryList = post<PageWanted & TaskFilter & { planId?: string }, null, InspectionRow>(
  'task/historyList',
)
export const getTaskStatistics = post<
  undefined,
  { todayNoInspection: number; todayInspection: number; abnormal: number }
>('task/statistics', { todayNoInspection: 0, todayInspection: 0, abnormal: 0 })

export interface ResultSetting {
  level: number
  levelStr: string
  color?: string
  /** Whether an inspection that reports this state is audited. */
  mustCreatorAudit?: boolean
  /** The plan's check items whose failure asks for at least this state. */
  checkItemList?: Named[] | null
}
/** A task as its inspector fills it in. */
export interface FillIn {
  title: string
  formScan?: boolean | number
  /** The state that was reported last time, 0 for none. */
  lastIssueLevel?: number
  lastIssueName?: string | null
  lastIssueColor?: string | null
  checkItemList: { id: string; name: string; planCheckItemId?: string; lastPass?: boolean | number }[]
  issueLevels: IssueLevel[]
  resultSettings: ResultSetting[]
}
export const getTaskSubmitInit = post<TaskAsked, FillIn>('task/submitInit', {
  checkItemList: [{ name: '' }],
  issueLevels: [],
  resultSettings: [],
})

export interface InspectionResult {
  /** Left out where a plan's code has opened the form. */
  id?: string
  scanId?: string
  issueLevel: number
  /** As it was typed. */
  reason: string
  attachs: string[]
  checkItemList: { id: string; value: boolean }[]
}
export const taskSubmit = post<InspectionResult>('task/submit')

export const taskCancelSubmit = post<ById>('task/cancelSubmit')
export const taskCancelPass = post<ById>('task/cancelPass')
export const taskAbort = post<ById>('task/abort')
export const taskSubmitPass = post<ById>('task/submitPass')
export const taskConfirmSubmitRejected = post<ById>('task/confirmRejected')
export const taskConfirmResult = post<ById>('task/confirmResult')
export const taskResultAppealPass = post<ById>('task/resultAppealPass')

/** The steps that take a remark, which the service wants URI-encoded. */
const postReason = (path: string) => {
  const send = post<ById & { reason: string; attachs: string[] }>(`task/${path}`)
  return ({ reason, ...given }: { id: string; reason: string; attachs: string[] }) =>
    send({ ...given, reason: encodeURIComponent(reason) })
}
export const taskCancelApply = postReason('cancelApply')
export const taskCancelRejected = postReason('cancelRejected')
export const taskSubmitRejected = postReason('submitRejected')
export const taskAuditAppeal = postReason('auditAppeal')
export const taskResultAppeal = postReason('resultAppeal')
export const taskResultAppealRejected = postReason('resultAppealRejected')
export const taskComplete = postReason('complete')

// Plans

export interface PlanRow {
  id: string
  title: string
  /** 1 enabled, 2 stopped. */
  status: number
  statusStr?: string | null
  executor?: InspectionPerson | null
  superintendent?: InspectionPerson | null
  /** The schedule in words. */
  cycleInfo?: string | null
}
export type PlanFilter = Omit<TaskFilter, 'issue'>
export const getPlanList = post<PageWanted & PlanFilter, null, PlanRow>('plan/list')

export interface PlanCheckItem {
  /** The nil id for a new one. */
  id: string
  name: string
  /** The inspector has to give a note or a file. */
  mustSubmitContent?: boolean
}
export type TimeOfDay = [hour: number | string, minute: number | string]
export interface PlanSchedule {
  /** 1 daily, 2 weekly, 3 monthly, 4 yearly */
  cycleType?: number
  /** Weekdays from 1 for Monday, days of the month, or pairs of month and day. */
  cycleDay?: (number | string | [month: number, day: number])[] | null
  cycleTime: TimeOfDay[]
  /** How long before its time an inspection is issued. */
  day?: number
  hour?: number
  minute?: number
  /** How long it may take. */
  durationDay?: number
  durationHour?: number
  durationMinute?: number
  cycleTypeStr?: string | null
  cycleTimeStr?: string | null
  sendTimeStr?: string | null
  durationStr?: string | null
}
/** Who gets or loses contribution points for what. */
export interface ScoreSetting {
  /** A new one has none. */
  id?: string
  /** 1 inspector, 2 responsible person, 3 inspector of a reward task */
  role: number
  /** 1 inspections, 2 problems found, 3 overdue inspections, 4 results */
  type: number
  /** 1 each time, 2 daily, 3 weekly, 4 monthly, 5 yearly */
  cycle: number
  /** How often within the cycle. */
  times?: number
  /** 1 >, 2 >=, 3 =, 4 <, 5 <=; 0 none chosen */
  timesType: number
  /** 1 adds points, 2 takes them. */
  method: number
  score: number
  mustApprove: boolean
  /** Reward tasks count too. */
  includeReward: boolean
  levelList: { id: number; name: string }[]
  /** In words. */
  condition?: string | null
}
export interface InspectionPlan {
  id: string
  title: string
  /** 1 enabled, 2 stopped. */
  status: number
  addTime?: string | null
  /** How often it has been carried out. */
  inspectionTimes?: number
  qrCodeUrl?: string | null
  /** The nil id for none. */
  equipmentId?: string | null
  equipment?: string | null
  placeList: Named[]
  checkItemList: PlanCheckItem[]
  cycleTimeInfo: PlanSchedule
  executor?: InspectionPerson | null
  superintendent?: InspectionPerson | null
  auditor?: InspectionPerson | null
  ccUserList: InspectionPerson[]
  resultSettings: ResultSetting[]
  scoreSettings: ScoreSetting[]
  btnList?: OperateButton[] | null
}
export const getPlanDetail = post<ById, InspectionPlan>('plan/detail', {
  placeList: [],
  checkItemList: [],
  cycleTimeInfo: { cycleTime: [] },
  ccUserList: [],
  resultSettings: [],
  scoreSettings: [{ levelList: [] }],
})

export interface PlanStatistic {
  lastTask?: {
    issueName?: string | null
    issueColor?: string | null
    lastCheckItemList?: { id: string; name: string; pass?: boolean }[] | null
  } | null
  /** How many tasks have ended at each level. */
  issueStatistic: (IssueLevel & { number: number })[]
  /** How often each item has failed. */
  checkItemStatistic: { name: string; value: number }[]
}
export const getPlanStatistic = post<ById, PlanStatistic>('plan/statistic', {
  issueStatistic: [{ number: 0 }],
  checkItemStatistic: [],
})

export const createPlan = post<{
  title: string
  checkItems: { name: string; mustSubmitContent: boolean }[]
  cycleType: number
  /** In minutes. */
  sendTime: number
  executorId: string
  superintendentId: string
  cycleTime: TimeOfDay[]
  /** None for a daily plan; the dates of a yearly one as JSON, such as [3,15]. */
  CycleDay?: string[]
}>('plan/create')
/** One field; `value` is a text, of lists and records their JSON. */
export const planEdit = post<ById & { type: string; value: string | number }>('plan/edit')
export const planSetStatus = post<ById & { status: 1 | 2 }>('plan/setStatus')
export const planDelete = post<ById>('plan/delete')

// Devices and places: two lists of the same kind

export interface Thing {
  id: string
  name: string
  remark?: string | null
  displayOrder?: number
}
export interface ThingOption {
  text: string
  value: string
}
const keeperOf = (path: string) => ({
  getList: post<PageWanted, null, Thing>(`${path}/list`),
  getSelectList: post<undefined, ThingOption[]>(`${path}/selectList`, []),
  getDetail: post<ById, Thing>(`${path}/detail`, {}),
  add: post<Omit<Thing, 'id'>>(`${path}/add`),
  edit: post<Thing>(`${path}/edit`),
  remove: post<ById>(`${path}/delete`),
})
export const equipmentApi = keeperOf('equipment')
export const placeApi = keeperOf('place')
