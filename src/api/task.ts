import { byPage, type Empty, type PageWanted, request } from '@/service/request'
import type { CheckItemRecord } from './checkItem'
import type { CustomFieldGroup } from './customField'
import type { Label } from './label'
import type { Involved, Person } from './member'
import type { RecordGroup, RecordsOf } from './operationRecord'
import type { AttachmentGroup, ListedFile } from './res'
import type { AlignedTarget, KeyResult } from './target'

/** Something that the service lets the user do with a record now. */
export interface OperateButton {
  name: string
  title: string
  icon?: string
  color?: string
}

/** Points of which a part may have gone to sub-tasks. */
export interface ScoreParts {
  /** As set. */
  score?: number
  isDecomposed?: boolean
  decomposedScore?: number
  floatScore?: number
  remainScore?: number
}

export interface WorkingHoursData {
  estimated: number | string
  /** 1 hours, otherwise days. */
  unit: number
}

/** The fields that have an edit right of their own. */
export type FieldKey =
  | 'score'
  | 'closingTime'
  | 'customFields'
  | 'checkItems'
  | 'difficulty'
  | 'executor'
  | 'ccUsers'
  | 'checker'
  | 'workingHours'

export type EditPermission = {
  /** The task as a whole: title, content, priority, project, target. */
  general?: boolean
} & {
  /** Mode "direct" changes at once, "request" asks the initiator. */
  [field in FieldKey]?: { canEdit?: boolean; mode?: 'direct' | 'request' | 'none' }
}

/** What a task says of itself wherever it stands. Codes are explained in common/task/codes. */
interface TaskFields {
  id: string
  type: number
  typeStr?: string
  title: string
  status: number
  statusStr?: string
  priority: number
  score?: number | ScoreParts | null
  /** What the judgement gave. */
  score1?: number
  isFloat?: boolean
  difficulty?: number
  /** From 0 to 1. */
  progress?: number
  historyProgress?: number
  /** 1 a yellow light, 2 a red one. */
  confidenceIndicator?: number
  closingTime?: string | null
  /** When a task that waits to be sent goes out. */
  sendTime?: string | null
  completeTime?: string | null
  lastProgressTime?: string | null
  noPassCount?: number
  /** Completing takes a text or an attachment. */
  completeAttachment?: boolean
  isStar?: boolean
  isLandmark?: boolean
  /** The outside application that the task came from. */
  apiKeyName?: string | null
  workingHoursData?: WorkingHoursData | null
  /** Only automated tasks have one. */
  cycleType?: number
  operateBtns?: OperateButton[] | null
}

/** A task as lists give it. */
export interface TaskRow extends TaskFields {
  content?: string
  /** Minutes past the deadline. */
  overTime?: number
  /** Minutes that a finished task was early. */
  aheadTime?: number
  executor?: Person | null
  /** A department may be the executor. */
  executeDep?: { id: string; name: string } | null
  creator?: Person | null
  executeId?: string
  creatorId?: string
}

/** A request that waits for an answer. */
export interface OperateAlert {
  title: string
  time?: { name: string; value: string } | null
  remark?: string | null
  infoList?: { name: string; value: string }[] | null
  attachs?: ListedFile[] | null
  operateBtns?: OperateButton[] | null
}

interface LinkedTask {
  id: string
  title: string
}

/** A whole task, as its own page loads it. */
export interface TaskRecord extends TaskFields {
  /** HTML */
  content?: string | null
  /** The state in more words. */
  statusInfo?: string
  /** What the user is in this task. */
  role: number
  hasNewNotice?: boolean
  hasNewAttachment?: boolean

  creUser?: Person | null
  creatorTrueName?: string
  exeUser?: Person | null
  executeId?: string
  executeDepName?: string | null
  ccUsers?: Person[] | null
  /** Everybody with a role in the task. */
  relativeUsers?: Involved[] | null
  /** To whom the executor wants to hand the task on. */
  relayUserName?: string | null
  /** The nil identifier: nobody. */
  setChecker?: (Person & { type?: number; auditScore?: number | string }) | null
  checkerType?: number
  delegateChecker?: (Person & { delegateType?: number; checkerType?: number }) | null
  /** Whose confirmation is awaited. */
  nextChecker?: string | null

  /** Minutes from sending to receipt. */
  receiveDuration?: number
  difficultyList?: { name: string; value: number }[] | null
  difficultyStr?: string
  /** The judge's words, as Markdown. */
  reason?: string | null
  /** Each step's state: 3 done, 1 and 2 current, 0 to come. */
  userOperateProcess?: { operateStatus: number }[] | null

  checkItems?: CheckItemRecord[] | null
  customItemList?: CustomFieldGroup[] | null
  subTaskList?: (LinkedTask & { exeHeadImg?: string; progress?: number })[] | null
  parentTask?: (LinkedTask & { priority: number }) | null
  preTasks?: LinkedTask[] | null
  postTasks?: LinkedTask[] | null
  preTask?: (LinkedTask & { enableEdit?: boolean }) | null
  postTask?: (LinkedTask & { enableEdit?: boolean }) | null
  planId?: string | null
  planTitle?: string | null
  groupId?: string | null
  groupName?: string | null
  target?: (AlignedTarget & { keyResultList?: KeyResult[] | null }) | null
  userLabels?: Label[] | null
  /** For a copy of the task; its own page asks by `getAttachs`. */
  attachs?: { attachsGroup?: AttachmentGroup[] | null } | null

  operateAlert?: OperateAlert | null
  /** The executor's open request: what it changes, to what, and why. */
  isExeEdit?: boolean
  exeEditType?: number
  exeEditNew?: string | null
  exeEditScore?: number | null
  operateReason?: string | null
  editPermission?: EditPermission | null
}

const post =
  <Sent extends object, Data = null, Row = never>(path: string, empty?: Empty<Data>) =>
  (data: Sent, loadingText?: string) =>
    request<Data, Row>(`/task/taskInfo/${path}`, { data, empty }, loadingText)

export interface TaskFilter {
  taskClass: number
  /** -100 stands for any, here and below. */
  priority: number
  status: number
  type: number
  closingTimeType: number
  closingBegin: string
  closingEnd: string
  creatorId: string
  executeId: string
  labelIds: string[]
  keyword: string
}
/** The one list that is asked for in both ways. */
export const getTaskList = (wanted: PageWanted & TaskFilter) =>
  request<null, TaskRow>('/task/taskInfo/list', { data: { ...wanted, ...byPage(wanted) } })

export interface HistoryFilter {
  closingTimeType: number | ''
  closingTimeFrom: string
  closingTimeTo: string
  creater: string
  executor: string
  LabelIdArray: string[]
  keyword: string
  type: number | ''
  completeStartDate: string
  completeEndDate: string
}
export const getHistoryList = post<PageWanted & HistoryFilter, null, TaskRow>('historyList')

type Options = { label: string; value: number }[]
export const getFilterOptions = post<
  { viewType: number },
  Record<'statusList' | 'taskTypeList' | 'priorityList' | 'cycleTypeList', Options>
>('filterOptions', { statusList: [], taskTypeList: [], priorityList: [], cycleTypeList: [] })

interface ById {
  id: string
}
/** Code 101: the task is gone. */
export const getDetail = post<ById & { mode?: 1 }, TaskRecord>('detail', {})
export const getAttachs = (data: ById) =>
  request<{ attachsGroup?: AttachmentGroup[] | null }>('/task/taskInfo/attachs', { data, empty: {}, mayBeNone: true })
export const addAttachment = post<ById & { url: string }>('addAttachment')

/** Types: 1 a task, 3 a project. */
export const getOperateList = post<ById & { type: RecordsOf }, null, RecordGroup>('getOperateList')
/** What the checkers did; the nil identifier stands for all of them. */
export const getCheckOperateList = post<ById & { userId: string }, null, RecordGroup>('getCheckOperateList')

/** `type` says which field, `content` is always a text. */
export interface FieldEdit extends ById {
  type: number
  content?: string
  /** Only with a new checker. */
  checkerType?: number
  auditScore?: number | string
}
export const taskSingleEdit = post<FieldEdit>('singleEdit')
/** Ticks a check item, or takes the tick away. `id` is the item's. */
export const changeCheckItem = post<ById & { taskId: string }>('changeCheckItem')
/** Follows a task, or follows it no longer. */
export const star = post<ById>('starTask')

/** The company's rates for contribution points. */
export interface ToolData {
  /** Points for 100 yuan. */
  moneyScore?: number
  /** Hours in a work-hour unit, and the points for one. */
  workingHours?: number
  workingScore?: number
  difficultyList: { name: string; value: number }[]
  priorityList: { value: number }[]
}

/** A moment that the company proposes: see `formatTimeBySetting`. */
export interface TimePreset {
  type: number
  /** The user's own have one. */
  name?: string
  time?: string
  hour?: number
}

/** What the company wants of new tasks. */
export interface TaskDefaults {
  taskScore?: number[] | null
  contentRequire?: boolean
  checkItemRequire?: boolean
  sendTime?: TimePreset[] | null
  closingTime?: TimePreset[] | null
  tool?: ToolData | null
  workingHoursUnit?: number
  /** One task may have several executors. */
  isTaskBatchSend?: boolean
  defaultExecuteList?: Person[] | null
  defaultCheckerList?: Person[] | null
  defaultCCUserList?: Person[] | null
}
export const createTaskInit = (data?: { planId: string }) =>
  request<TaskDefaults>('/task/taskInfo/createInit', {
    data,
    empty: { tool: { difficultyList: [], priorityList: [] } },
    mayBeNone: true,
  })

export interface DecomposeDefaults {
  /** Of the task that is split. */
  title?: string
  checkItemName?: string
  closingTime?: string
  /** The points may rise by `rate`: 1 percent, 2 points. */
  floatType: number
  rate: number
  /** The points that are left to give away. */
  surplus: number
}
export const decomposeInit = post<ById & { checkItemId?: string }, DecomposeDefaults>('decomposeInit', {})

/** A web address under which people outside the company see the task. */
export interface ShareRecord {
  shareId: string
  link: string
  password: string
  addTime: string
  expireTime: string
  statusStr: string
  isExpire: boolean
}
export interface ShareForm {
  taskId: string
  password: string
  /** YYYY-MM-DD */
  expireTime: string
  /** As JSON: whether the reader sees `record`, `result`, `atta`, `checkItem`. */
  permission: string
}
type Shared = { taskId: string; shareId: string }
export const shareInit = () => request<{ password: string }>('/task/taskInfo/shareInit')
export const shareAdd = post<ShareForm>('shareAdd')
/** Answers the link. */
export const shareEdit = post<ShareForm & { shareId: string }, string>('shareEdit')
export const shareDetail = post<Shared, Pick<ShareForm, 'password' | 'expireTime' | 'permission'>>('shareDetail', {})
export const shareDelete = post<Shared>('shareDelete')
export const shareRecord = post<{ taskId: string }, ShareRecord[] | null>('shareRecord')

/** A new task of any kind. Which keys go along depends on the kind. */
export interface NewTask {
  title: string
  /** HTML, URI-encoded. */
  contents: string
  priority: number
  difficulty: number
  score: string | number
  auditScore: number
  labelIdArr: string[]
  attachs: string[]
  checkItems: CheckItemRecord[]
  completeAttachment: boolean
  ccUserIds: string[]
  /** The nil identifier: nobody. */
  checkerId: string
  workingHoursData: WorkingHoursData
  isDraft: boolean

  targetId?: string
  /** JSON of the ids. */
  keyResultIdAry?: string
  exeIds?: string[]

  closingTime?: string
  sendTime?: string
  parentId?: string
  decomposeCheckItemId?: string
  preTaskIds?: string[]
  postTaskIds?: string[]
  /** The first of each list. */
  preTaskId?: string
  postTaskId?: string
  planId?: string
  groupId?: string

  /** Of a reward: how often each person may claim it, and how many people. */
  count?: string | number
  peopleNumber?: string | number
  /** A moment, or hours after each issue. */
  cancelTime?: string | number
  /** JSON of the ids. */
  rewardDepIds?: string
  /** The task that becomes a reward. */
  fromId?: string

  /** Hours. */
  duration?: string | number
  cycleType?: number
  cycle?: string
  sendHour?: number
  sendMinute?: number
  intervalNum?: number
  endCondition?: number
  maxExecutions?: number
  startDate?: string
  endDate?: string
  skipSaturdays?: boolean
  skipSundays?: boolean
  skipHolidays?: boolean
}
const CREATION = {
  reward: '/task/rewardTask/add',
  automated: '/task/autoTask/add',
  project: '/project/task/add',
  subtask: '/task/taskInfo/decompose',
  ordinary: '/task/taskInfo/add',
}
export type NewTaskKind = keyof typeof CREATION
export const createTask = (kind: NewTaskKind, data: NewTask) => request(CREATION[kind], { data })
