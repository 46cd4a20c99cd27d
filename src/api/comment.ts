import { request } from '@/service/request'
import type { Attachment } from './res'

/** What is commented on: 0 a task, 1 a note, 2 a project task, 3 a leave application. */
export type CommentedType = 0 | 1 | 2 | 3

export type CommentAttachment = Pick<Attachment, 'thumbnail' | 'url' | 'isImage'>

export interface CommentRow {
  mId: string
  /** The comment's place in time, from which earlier or later ones are asked for. */
  timeStamp: number
  userId?: string
  headImg: string
  trueName: string
  /** The author's role on the record, below 0 for none. */
  role: number
  departmentName?: string | null
  isMySelf: boolean
  /** Of one's own comments: whether the others have seen it. */
  isRead: boolean
  /** HTML */
  contents: string
  attachs?: CommentAttachment[] | null
  /** As it is shown. */
  addTime: string
}

/**
 * The newest comments, oldest first; those after `offset`; or with `forward` those before it, newest first.
 * `total` counts all comments of the record.
 */
export const getNoticeList = (data: {
  taskId: string
  type: CommentedType
  offset: number
  forward: boolean
  limit: number
}) =>
  request<{ sendList: CommentRow[] }[]>('/task/taskInfo/taskNotice', {
    data,
    empty: [{ sendList: [{ contents: '' }] }],
  })

export interface NewComment {
  taskId: string
  type: CommentedType
  /** HTML */
  content: string
  atUserId: string[]
  /** The addresses of the attachments. */
  attachs: string[]
}
export const sendNotice = ({ content, atUserId, attachs, ...record }: NewComment) =>
  request('/task/taskInfo/sendTaskNotice', {
    data: {
      ...record,
      content: encodeURIComponent(content),
      atUserId: JSON.stringify(atUserId),
      attachs: attachs.length ? JSON.stringify(attachs) : '',
    },
  })
