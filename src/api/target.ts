import { request } from '@/common/request'

/** What others show of a target; progress goes from 0 to 1. */
export interface AlignedTarget {
  id: string
  name: string
  keyResultProgress: number
  hasKeyResult?: boolean
}

export interface KeyResult {
  id: string
  name: string
  progress: number
}

export const getSelectList = (data: { targetId: string; page: number; limit: number }, loadingText?: string) =>
  request<null, KeyResult>('/objective/keyResultList', { data }, loadingText)
export const getDetail = (data: { id: string }) => request<AlignedTarget>('/objective/detail', { data })
