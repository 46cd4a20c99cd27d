import { request } from '@/service/request'
import type { Person } from './member'

/** What others show of a target; progress goes from 0 to 1. */
export interface AlignedTarget {
  id: string
  name: string
  keyResultProgress: number
  hasKeyResult?: boolean
}

export interface TargetRow extends AlignedTarget {
  /** Whose target it is: the company's, a department's, a person's. */
  typeStr?: string
  cycleStr?: string
  confidenceIndicator?: number
  responsibleList?: Person[] | null
}

/** Empty texts stand for any. */
export interface TargetFilter {
  key: string
  /** JSON of year, quarter, month of the quarter and week; 0 stands for any. */
  date: string
  responsibleId: string
  level: string
  cycleId: string
  /** Leaves out what can't stand below this target. */
  targetId: string
}

export interface KeyResult {
  id: string
  name: string
  progress: number
}

export const getSelectList = (data: { targetId: string; page: number; limit: number }, loadingText?: string) =>
  request<null, KeyResult>('/objective/keyResultList', { data }, loadingText)
export const getDetail = (data: { id: string }) => request<AlignedTarget>('/objective/detail', { data, empty: {} })
export const getAlignList = (data: TargetFilter & { page: number; limit: number }) =>
  request<null, TargetRow>('/objective/alignList', { data })
