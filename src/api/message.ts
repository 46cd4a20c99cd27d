import { byPage, type PageWanted, request } from '@/service/request'
import type { Attachment } from './res'

export interface MessageCategory {
  type: number
  /** How many of its messages the user hasn't read. */
  count: number
  /** The latest message, as HTML. */
  content: string
  addTime: string
}

export interface Message {
  id: string
  isRead: boolean
  isGood: boolean
  goodCount: number
  /** Whether it may be liked; outside "我点赞的" it needs both. */
  isShowBtn: boolean
  displayPosition: boolean
  addTime: string
  contents: string
  senderHeadImg: string
  senderName: string
  senderId: string
  /** Who received it. */
  userId: string
  /** The record that it is about, which `noticeType` tells the kind of. */
  businessId: string
  noticeType: number | string
  /** What happened to the record. */
  operator: number | string
  assuranceTaskTargetType?: string
}

export interface MessageDays {
  todayNotice: Message[]
  yesterdayNotice: Message[]
  earlierNotice: Message[]
  /** How many there are in all. */
  count: number
}

export interface MessageDetail {
  title: string
  contents: string
  headImg: string
  trueName: string
  creatorId: string
  /** The `Receiver` list as JSON, or nothing. */
  userIds: string
  attachmentList: Attachment[]
}
export interface Receiver {
  id: string
  headImg: string
  name: string
  isRead: boolean
}

export interface LikeDetail {
  /** What is liked. */
  title: string
  userList: { headImg: string; name: string }[]
}

export interface Bulletin {
  /** The contribution application that it announces. */
  id: string
  action: string
  score: number
  userHeadImg: string
  truename: string
  addTime: string
}

export const init = () => request<{ allowPublish: boolean }>('/message/notice/init', { empty: {} })
export const getNoticeType = () =>
  request<MessageCategory[]>('/message/notice/getNoticeType', { empty: [{ count: 0 }] })
export const setAllRead = () => request('/message/notice/updateStatus', { data: { type: 3 } }, '正在操作...')

/** The service alone knows how long a page is. */
export const getNoticeList = (type: string, wanted: PageWanted) =>
  request<MessageDays>('/message/notice/getNoticeList', {
    data: { type, page: byPage(wanted).page },
    empty: { todayNotice: [], yesterdayNotice: [], earlierNotice: [], count: 0 },
  })
export const setRead = (data: { id: string }) => request('/message/notice/read', { data })
/** Marks what is new about a record as read: 1 its comments, 2 its attachments. */
export const setNoticeRead = (data: { id: string; type: 1 | 2 }) => request('/message/notice/tipRead', { data })
export const addGood = (data: { id: string }) => request('/message/notice/addGood', { data })
export const cancelGood = (data: { id: string }) => request('/message/notice/cancelGood', { data })

export const getDetail = (data: { id: string }) =>
  request<MessageDetail>('/message/notice/detail', { data, empty: { attachmentList: [{ fileName: '' }] } })
export const getGoodDetail = (data: { id: string }) =>
  request<LikeDetail>('/message/notice/addGoodDetail', { data, empty: { userList: [] } })
export const getBulletins = (data: PageWanted) =>
  request<null, Bulletin>('/score/apply/getNotifyList', { data: { ...data, search: '' } })

/** `userIds` and `attachment` are lists as JSON, `contents` is URI-encoded. */
export const send = (data: { title: string; userIds: string; contents: string; attachment: string }) =>
  request('/message/notice/send', { data })
