import { request } from '@/service/request'

/** One tile of the workbench, as the service sends it and, below, as it is shown. */
export interface QuickTile {
  index: number
  value: string
  name: string
  icon?: string | null
  dealNum?: number | null
  url?: string
  color?: string
  tabbar?: boolean
}

/** Something that the user has to acknowledge. */
export interface ConfirmWork {
  id: string
  /** 1 report, 2 medal, 3 title change, 4 achievement */
  type: number
  businessId: string
}

export interface RewardTask {
  id: string
  title: string
  score: number
}

/** The days of this week, and for each kind a figure a day. */
export type WeekReview<Kind extends string> = { chartData: { xAxisData: string[] } & Record<Kind, number[]> }

export interface AppUpdate {
  isUpdate: boolean
  isForce?: boolean
  /** 1: from the phone's store; otherwise the package at `url`. */
  updateType?: number
  url?: string
  /** What is new, in lines. */
  record?: string
}

export const getReceiveCount = () =>
  request<{ waitCount: number; taskCount: number }>('/task/taskInfo/getReceiveCount', { data: {}, empty: {} })
/** The number of unread messages is the second piece of `url`, which "|" divides. */
export const getNoticeCount = () => request('/message/notice/getCount', { data: {} })
export const getConfirmWork = () => request<ConfirmWork[]>('/user/userManage/getConfirmWork', { empty: [] })
export const getWaitRewardTasks = (data: { offset: number; limit: number }) =>
  request<RewardTask[]>('/task/rewardTask/waitList', { data, empty: [] })

/** `custom`: the tiles that the user has chosen, in order. `systems`: all there are. */
export const getIconButtonList = (data?: { num: number }) =>
  request<{ custom: QuickTile[]; systems: QuickTile[] }>('/user/userManage/GetIconButtonList', {
    data,
    empty: { custom: [], systems: [] },
  })
export const setIconButton = (data: { iconIndex: number[] }) => request('/user/userManage/SetIconButton', { data })

export const getWeekTaskReview = () =>
  request<WeekReview<'completeData' | 'noCompleteData'>>('/user/userManage/WeekTaskReview', {
    empty: { chartData: { xAxisData: [], completeData: [], noCompleteData: [] } },
  })
export const getWeekScoreReview = () =>
  request<WeekReview<'taskScore' | 'reportScore' | 'otherScore'>>('/user/userManage/WeekScoreReview', {
    empty: { chartData: { xAxisData: [], taskScore: [], reportScore: [], otherScore: [] } },
  })

export const checkAppUpdate = (data: { ver: string }) => request<AppUpdate>('/comm/comm/appUpdate', { data, empty: {} })
/** What the web console tells about a sign-in that waits for the user's consent. */
export const getSafeInfo = (data: { codeId: string }) =>
  request<{ browser: string; ip: string }>('/user/userManage/safeInfo', { data }, '加载中...')
