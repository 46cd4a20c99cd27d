// Overtime, leave and time off: applied for by a member, passed, rejected or rated by an approver.
import { type PageWanted, request } from '@/service/request'
import type { AttachmentGroup, ListedFile } from './res'
import type { OperateButton } from './task'

/** 1 overtime, 2 leave, 3 time off. */
export type LeaveType = 1 | 2 | 3

/** How long it takes as the service counts it. Only `day` and `hour` are ever changed here; all three are sent back. */
export interface Duration {
  duration: number
  day: number
  hour: number
}

interface Named {
  name?: string
  headImg?: string
}

export interface Leave {
  id: string
  type: LeaveType
  typeStr?: string
  /** 0 waits, 1 and 2 granted, -1 rejected, -2 withdrawn. */
  status: number
  statusStr?: string
  startDate?: string
  endDate?: string
  duration?: Duration | null
  reason?: string
  addTime?: string
  operateBtns?: OperateButton[] | null
}

export interface LeaveRow extends Leave {
  userName?: string
  headImg?: string
}

export interface LeaveDetail extends Leave {
  user?: Named | null
  auditorList: Named[]
  /** Who covers for the applicant meanwhile. */
  trustee?: Named | null
  overruleReason?: string
  judge?: { reason?: string } | null
}

/** What a new application begins with. */
export interface ApplyInit {
  managerList: Named[]
  /** Days of time off that the member may still take. */
  validExtraDay?: number
  /** The member sets the length himself. */
  isAuditSelf?: boolean
  /** Hours of a working day. */
  standardDuration?: number
}

/** What the rating of an overtime begins with: how much time off each level brings. */
export interface JudgeInit {
  judgeRate: { name: string; duration: Duration }[]
  dateRange?: string
  standardDuration?: number
}

export interface WorkEvent {
  id: string
  /** 加班, 请假 or 调休. */
  title: string
  start: string
  end?: string | null
}
/** Days of one month. */
export interface WorkMonth {
  workDay?: number
  extraDay?: number
  offDay?: number
  changeDay?: number
  eventList: WorkEvent[]
}

type ById = { id: string }
const post =
  <Data extends object>(action: string) =>
  (data: Data) =>
    request(`/user/nonWorking/${action}`, { data })

/** `type`: 1 one's own, 2 those to approve. */
export const getList = (data: PageWanted & { type: number; order: 2 }) =>
  request<LeaveRow[]>('/user/nonWorking/list', { data })
export const getDetail = (data: ById) =>
  request<LeaveDetail>('/user/nonWorking/detail', { data, empty: { auditorList: [] } })
export const getDuration = (data: { starTime: string; endTime: string; type: LeaveType }) =>
  request<Duration>('/user/nonWorking/duration', { data, empty: {} })
export const getApplyInit = () =>
  request<ApplyInit>('/user/nonWorking/init', { data: { id: '', action: 'apply' }, empty: { managerList: [] } })
export const getJudgeInit = (data: ById) =>
  request<JudgeInit>('/user/nonWorking/init', { data: { ...data, action: 'judge' }, empty: { judgeRate: [] } })

export const apply = post<{
  type: LeaveType
  startDate: string
  endDate: string
  reason: string
  attachs: string[]
  duration: Duration
}>('apply')
export const judge = post<ById & { reason: string; attachs: string[]; duration: Duration }>('judge')
/** Without a length, what was applied for is granted. */
export const pass = post<ById & { duration: Duration }>('pass')
/** 2 the dates, joined by "|"; 4 the reason. */
export const edit = post<ById & { type: number; content?: string }>('edit')

/** `currentMonth`: YYYY-MM */
export const getWorkMonth = (data: { currentMonth: string }) =>
  request<WorkMonth>('/user/userManage/workCalendar', { data, empty: { eventList: [] } })

type Attached = (ListedFile | AttachmentGroup)[]
export const getAttachs = (id: string) =>
  request<Attached>('/comm/res/attachs', { data: { bId: id, group: 0, filter: 0, type: 6 }, empty: [] })
/** The service may put the files of an application into a group, and tell no more of them than name, size and address. */
export const filesOf = (attached: Attached): ListedFile[] =>
  attached
    .flatMap((one, at) => ('list' in one ? (at ? [] : one.list) : one))
    .map(({ isImage = true, thumbnail, fileSizeStr, ...file }) => ({
      ...file,
      isImage,
      thumbnail: thumbnail || file.url,
      fileSizeStr: fileSizeStr || file.size || '',
    }))
