import { byPage, type Empty, type PageWanted, request } from '@/service/request'
import type { TimePreset } from './task'

export interface UserRecord {
  userId: string
  /** The nil identifier while the user has no team. */
  enterpriseId: string
  /** The name of the current team. */
  enterprise: string
  /** The team's picture. */
  logo?: string
  /** Above 0: an active member. */
  status: number
  trueName: string
  /** Stands in for a missing true name. */
  name?: string
  headImg: string
  phone: string
  email: string
  /** The personal signature. */
  description: string
  depList: { id: number; name: string }[]
  /** The codes of the applications that the company has switched on. */
  appList: string[]
  dataPermission: { name: string; value: number }[]
  isManager: boolean
  leadOfDepartment?: boolean
  isAllPermission?: boolean
  isSetPassword: boolean
  showPreSalesService: boolean
  designName: string
  designLevel: number
  positionName: string
  shortName: string
  score: number
  likeCount: number
  /** Whether the user is at work today, in words. */
  workStatusStr?: string
  honourCount?: number
  /** What this week has changed about the score. */
  weekScore?: number
  /** The scores at which the present level began and the next one begins. */
  nowLevelScore?: number
  nextScore?: number
  nextTitle?: TitleLevel | null
}

/** What the app reads of its user without asking. */
export const EMPTY_USER: Empty<UserRecord> = {
  score: 0,
  likeCount: 0,
  designLevel: 0,
  depList: [],
  appList: [],
  dataPermission: [],
}

export interface UserConfig {
  enableUploadDouShopData: boolean
  enableBatchImportApply: boolean
  needEnterpriseAuthentic: boolean
}

/** One entry of the "me" tab's menu. */
export interface MenuEntry {
  name: string
  title: string
  icon: string
  children?: MenuEntry[]
}

export interface PendingCounts {
  all: number
  task: number
  report: number
  score: number
  other: number
}

/** Something that waits for the user. The record that it is about lies under `task`, `report` or `scoreApply`. */
export interface PendingWork {
  /** 0 a task, 1 a work report, 2 a contribution application, above that other work. */
  type: number
  typeStr: string
  fromUser: { id: string; name: string; headImg: string }
  delayTip?: string
  operateId: string
  remark: string
  timeClass: 'time' | 'over_time'
  action: string
  assuranceTaskTargetType?: 'feedback' | 'task'
  task?: {
    id: string
    type: number
    title: string
    priority: number
    /** Minutes past the deadline. */
    overTime: number
    closingTime: string
    timeClass: 'time' | 'over_time'
    status: number
    statusStr: string
    /** From 0 to 1. */
    progress: number
  }
  report?: {
    id: string
    /** 1 daily, 2 weekly, otherwise monthly. */
    reportType: number
    createTime: string
    status: number
    statusStr: string
    executeCount: number
    checkCount: number
    tomorrowWorkCount: number
    checkUserId: string
  }
  scoreApply?: {
    id: string
    action: string
    score: number
    status: number
    statusStr: string
    user: { name: string; headImg: string }
    addTime: string
  }
}

/** What a member's card tells about a colleague. */
export interface MemberCard {
  id: string
  trueName: string
  headImg: string
  depList: { name: string }[]
  designLevel: number
  designName: string
  honours: { img: string }[]
}

type Condition = { id: string; name: string; complete: boolean | number }

/** A level of the growth route, with what it takes and what it brings. */
export interface TitleLevel {
  id: string
  level: number
  name: string
  description?: string
  /** The points it takes. */
  minValue: number
  requireAchievementList: (Condition & { level: number })[]
  requireMedalList: (Condition & { count: number })[]
  requireBaseIdentifyList: (Condition & { typeName: string })[]
  rightsScore: number
  rightsGoldCoin: number
  rightsWelfareList: { name: string }[]
}

type OwnRecord = { id: string; title: string; priority: number }

/** What a member who leaves hands over to colleagues. */
export interface HandOver {
  exeTaskList: (OwnRecord & { type: number })[]
  creTaskList: (OwnRecord & { type: number })[]
  noteList: OwnRecord[]
  /** The notes of an application that is already under way. */
  remark: string
}

/** A moment that the user often chooses, with a short name for it. */
export type QuickTime = Omit<TimePreset, 'hour'> & { hour?: number | string | null; name: string }

/** Which tasks of a department may go out without an approval. */
export interface DepartmentApproval {
  depId: number
  depName: string
  /** `maxNoApprovalScore`: up to so many points. */
  task: { isApprovalEnabled: boolean; maxNoApprovalScore: number }
}

export interface DeadlineReminder {
  isOpen: boolean
  /** Who is reminded so many minutes before the deadline. */
  settingsList: { minute: number | string; values: number[] }[]
}

/** The user's preferences. Of the service's two groups, each answers its own. */
export interface UserSettings {
  newTaskAutoConfirm?: boolean
  depParameterList?: DepartmentApproval[] | null
  scoreArr?: (number | string)[] | null
  sendTime?: QuickTime[] | null
  closingTime?: QuickTime[] | null

  exeCloseReminder?: DeadlineReminder | null
  sendCloseReminder?: DeadlineReminder | null
  needOperateNotice?: { isOpen: boolean; minute: number | string; count: number | string } | null
  /** Hours of the day, from and to. */
  noticeDuration?: number[] | null
}

type Redirect = { authFailureRedirect?: boolean }

export const getUserInfo = ({ authFailureRedirect }: Redirect = {}) =>
  request<UserRecord>('/user/userManage/getProfile', { authFailureRedirect, empty: EMPTY_USER })
export const getUserConfig = () => request<UserConfig>('/user/userManage/config', { empty: {} })
export const getAiEmployeeIds = () =>
  request<string[]>('/user/userManage/getAiEmployeeIds', { data: {}, empty: [], authFailureRedirect: false })

/** The teams that the user belongs to. */
export const getTeamList = () =>
  request<{ id: string; name: string }[]>('/user/userManage/getTeamList', { data: {}, empty: [] })
export const switchTeam = (data: { enterpriseId: string }) => request('/user/userManage/switchTeam', { data })

export const getMenus = () => request<MenuEntry[]>('/user/userManage/menus', { empty: [] })
export const getUserTaskScoreInfo = () =>
  request<{ completeTaskNum: number }>('/user/userManage/GetUserTaskScoreInfo', { empty: {} })
export const getBaseInfo = (data: { id: string }) =>
  request<MemberCard>('/user/userManage/getBaseInfo', { data, empty: { depList: [], honours: [] } })
export const getMyNextTitle = () => request<TitleLevel>('/user/userManage/nextTitle')

export const getTobeOperatedCount = () => request<PendingCounts>('/user/userManage/tobeOperatedCount', { empty: {} })
/** Categories: 0 all, 1 tasks, 2 reports, 3 contribution applications, 4 other. */
export const getTobeOperatedList = (wanted: PageWanted & { category: number }) =>
  request<null, PendingWork>('/user/userManage/tobeOperatedList', { data: byPage(wanted) })

/** A `changeType` above 0 asks for an SMS code, sent to `phone`. */
export const changePasswordInit = () =>
  request<{ changeType: number; phone: string }>('/user/userManage/changePasswordInit', { empty: {} })
export const changePassword = (data: { password: string; code: string }, loadingText?: string) =>
  request('/user/userManage/changePwd', { data }, loadingText)

export const changeDescribe = (data: { describe: string }) => request('/user/UserManage/changeDescribe', { data })
export const changeEmail = (data: { email: string }) => request('/user/UserManage/changeEmail', { data })
export const changeUserImg = (data: { headImg: string }) => request('/user/UserManage/changeUserImg', { data })
/** Whether a change of the phone number must carry the login password. */
export const enterPassword = () => request<boolean>('/user/UserManage/enterPassword')
export const changePhoneNumber = (data: { phone: string; code: string; password: string }) =>
  request('/user/UserManage/changePhoneNumber', { data })

export const getUserSetting = (data: { type: number }) =>
  request<UserSettings | null>('/user/userManage/getUserSetting', { data }, '')
/** `value`: JSON */
export const editUserSetting = (data: { type: number; item: string; value: string }, loadingText?: string) =>
  request('/user/userManage/editUserSetting', { data }, loadingText)
export const getSecuritySet = () =>
  request<{ isLoginMultiDevice: boolean }>('/user/userManage/getSecuritySet', { empty: {} }, '')
export const userSecuritySet = (data: { item: 'IsLoginMultiDevice'; value: boolean }) =>
  request('/user/userManage/userSecuritySet', { data })

export const getDimissionData = () =>
  request<HandOver>('/task/taskInfo/getDimissionData', { empty: { exeTaskList: [], creTaskList: [], noteList: [] } })
/** `workData`: who takes over what, as JSON. */
export const dimissionApply = (data: { reason: string; workData: string }) =>
  request('/user/userManage/dimissionApply', { data })
export const leaveCancel = () => request('/user/userManage/cancel')
