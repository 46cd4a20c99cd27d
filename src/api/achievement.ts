import { request } from '@/common/request'

export interface Achievement {
  id: string
  name: string
  imgUrl: string
  remark: string
  /** 0 not gained, 1 gained and waiting to be received, 2 received. */
  receiveStatus: number
  /** The level that waits to be received. */
  receiveId: string
  /** The highest level reached, 0 for none. */
  currentLevel: number
}

export const getDetail = (data: { id: string }) => request<Achievement>('/achievement/detail', { data })
/** `id` is the achievement's `receiveId`. */
export const receive = (data: { id: string }, loadingText?: string) =>
  request('/achievement/receive', { data }, loadingText)
