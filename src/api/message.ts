import { request } from '@/common/request'

/** `userIds` and `attachment` are lists as JSON, `contents` is URI-encoded. */
export const send = (data: { title: string; userIds: string; contents: string; attachment: string }) =>
  request('/message/notice/send', { data })
export const setRead = (data: { id: string }) => request('/message/notice/read', { data })
/** Marks what is new about a record as read: 1 its comments, 2 its attachments. */
export const setNoticeRead = (data: { id: string; type: 1 | 2 }) => request('/message/notice/tipRead', { data })
