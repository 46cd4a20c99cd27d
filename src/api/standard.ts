import { type Envelope, request } from '@/service/request'

/** How far the user has come with a standard of the company in its present cycle. */
export interface ExecuteInfo {
  cycleStr: string
  /** What is asked, and the share of it that is met, from 0 to 1. */
  itemList: { ask: string; progress: number }[]
  reward: number
  deduct: number
}

/** A behaviour that earns or costs points. */
export interface ContributionStandard {
  id: string
  /** Its category. */
  typeNameStr: string
  /** The behaviour. */
  active: string
  /** It gives exactly `score` points, otherwise any number from `minScore` to `maxScore`. */
  isFixed: boolean
  score: number
  minScore: number
  maxScore: number
  isTop?: boolean
  /** The user likes it. */
  isGood?: boolean
}

/** `orderByCount`: which use brings the most used to the top: 1 tasks, 2 reports, 3 projects; 0 none. */
export const getStandardItemList = (data: {
  limit: number
  offset: number
  key: string
  typeIds: string[]
  orderByCount: number
}) => request<null, ContributionStandard>('/score/standard/list', { data })
/** Type 1 likes a standard, or likes it no longer; `para` says as JSON what has become of it. */
export const setScorePraise = (data: { id: string; type: 1 | 2 }): Promise<Envelope & { para?: string }> =>
  request('/score/score/add', { data })

export const getMySystemStandardExecuteInfo = () =>
  request<ExecuteInfo[]>('/score/systemStandard/myExecuteInfo', { data: {} })
export const checkStandardQrCode = (data: { id: string }, loadingText?: string) =>
  request('/qrCode/standard/check', { data }, loadingText)
export const checkStandardItemQrCode = (data: { id: string }, loadingText?: string) =>
  request('/score/standard/check', { data }, loadingText)
