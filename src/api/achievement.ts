import { request } from '@/service/request'
import type { Medal } from './medal'

/** A medal with levels; `receiveId` is the level that waits. */
export interface Achievement extends Medal {
  /** The highest level reached, 0 for none. */
  currentLevel: number
}

export const getDetail = (data: { id: string }) => request<Achievement>('/achievement/detail', { data })
/** `id` is the achievement's `receiveId`. */
export const receive = (data: { id: string }, loadingText?: string) =>
  request('/achievement/receive', { data }, loadingText)
