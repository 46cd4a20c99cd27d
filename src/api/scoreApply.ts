import { byPage, type PageWanted, request } from '@/service/request'
import type { OperateButton } from './task'

/** A request for points for one person, or against one. */
interface Applied {
  id: string
  /** The behaviour, which may hold HTML. */
  action: string
  score: number
  /** 0 waits, 1 passed and to be confirmed, 2 in force, 3 appealed, -1 rejected, -2 archived, -3 enforced. */
  status: number
  statusStr: string
  addTime: string
  applyTrueName?: string
  /** Whom it is about. */
  trueName: string
  userHeadImg: string
  /** The other application that has made it through the open platform. */
  apiKeyName?: string
  operateBtns?: OperateButton[] | null
}

export interface ApplicationRow extends Applied {
  isAnonymous?: boolean
  applyHeadImg?: string
  /** In the history, where the points come from: 2 an application, 4 and 7 a task, 5 a report; and its id. */
  scoreType?: number
  businessId?: string
}

/** A stored file as applications carry it; the size is in megabytes. */
export interface AppliedFile {
  id?: string
  fileName?: string
  fileSize?: number | string
  thumbnail: string
  url: string
}

export interface Application extends Applied {
  serialNum: string
  userId: string
  /** HTML: why it was rejected, or what the appeal says. */
  noPassReason?: string
  examerId?: string
  examTrueName?: string
  examTime: string
  /** The nil identifier where the points aren't those of a standard. */
  standardItemId: string
  standardCategory?: string
  standardAttach?: AppliedFile[] | null
  /** What happened, as it was typed. */
  detail?: string
  remark?: string
  title?: string
  forceReason?: string
  /** The record that it comes from: 1 a task, 2 a report, 5 a project. */
  businessType?: number
  businessTypeStr?: string
  businessName?: string
  businessId?: string
  attachments?: { attachments?: AppliedFile[] | null }[] | null
  notifyUser?: { id?: string; name?: string; headImg: string }[] | null
}

export interface HistoryFilter {
  keyword: string
  creater: string
  executor: string
  createTime: string
  endTime: string
  /** 0 all, 1 rewards, 2 deductions. */
  range: number
}

/** What the user may ask for. */
export interface ApplicationInit {
  enableAnonymous: boolean
  /** The points that need no standard lie between these. */
  adjustMin: number
  adjustMax: number
}

export interface NewApplication {
  /** With the addresses of its files. */
  standardList: { id: string; score: number; attachs: string[]; reason: string }[]
  score: number
  /** URI-encoded. */
  detail: string
  attachs: string[]
  userIds: string[]
  notifyUserIds: string[]
  /** 0 by standards, 1 without. */
  type: 0 | 1
  isAnonymous: boolean
  /** 3 by a printed code, 2 otherwise. */
  applySource: 2 | 3
  qrCodeId: string
}
/** The same for one standard; lists are JSON. */
export interface NewStandardApplication extends Pick<NewApplication, 'detail' | 'isAnonymous'> {
  standardList: { id: string; score: number }[]
  attachment: string
  userIds: string
  notifyUserIds: string
  applySource: 2
}

const listOf =
  <Filter = unknown>(name: string) =>
  (wanted: PageWanted & Filter) =>
    request<ApplicationRow[]>(`/score/apply/${name}`, { data: byPage(wanted) })

/** What waits for the user. */
export const getPendingApplyList = listOf('pendingList')
/** What the user has applied for. */
export const getMyApplyList = listOf('myList')
export const getHistoryApplyList = listOf<HistoryFilter>('historyList')
export const getCount = () => request<{ pendding: number; my: number }>('/score/apply/count', { empty: {} })

export const getInit = () => request<ApplicationInit>('/score/apply/init', { empty: {} })
export const add = (data: NewApplication | NewStandardApplication) => request('/score/apply/add', { data })
export const getDetail = (data: { id: string }) =>
  request<Application>('/score/apply/detail', { data, empty: { score: 0, examTime: '' } })
/** The service takes the id under both names. */
export const operate = (path: 'Delete' | 'filed' | 'audit' | 'confirm', id: string) =>
  request(`/score/apply/${path}`, { data: { guid: id, id } })
