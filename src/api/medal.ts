import { request } from '@/service/request'

export interface Medal {
  id: string
  name: string
  imgUrl: string
  remark: string
  /** 0 not gained, 1 gained and waiting to be received, 2 received. */
  receiveStatus: number
  /** The award that waits to be received. */
  receiveId: string
}

export const getDetail = (data: { id: string }) => request<Medal>('/medal/detail', { data })
/** `id` is the medal's `receiveId`. */
export const receive = (data: { id: string }, loadingText?: string) => request('/medal/receive', { data }, loadingText)
