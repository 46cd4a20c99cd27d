// What the company offers its members for gold coins.
import { byPage, type PageWanted, request } from '@/service/request'
import type { OperationRecord } from './operationRecord'

export interface Category {
  id: string
  name: string
}

interface Quota {
  /** Claims that the period allows; 0 for any number. */
  limit: number
  /** Whether all of them are used up. */
  enable?: boolean
}
interface Wanted {
  id: string
  name: string
  img?: string
  /** Still missing. */
  enable?: boolean
}
/** What a member must have. In every part, `enable` says that it now stands in the way. */
export interface Requirements {
  enable?: boolean
  msg?: string
  score?: Quota & { current?: number }
  dayLimit?: Quota
  weekLimit?: Quota
  monthLimit?: Quota
  quarterLimit?: Quota
  yearLimit?: Quota
  requireAchievementList?: (Wanted & { level?: number })[] | null
  requireMedalList?: (Wanted & { count?: number })[] | null
  /** Any one of them will do. */
  requireTitleList?: Wanted[] | null
}

export interface Goods {
  id: string
  name: string
  img?: string
  price: number
  timesNumber?: number
  peopleNumber?: number
  addTime?: string
  enableApply?: boolean
  /** What the member may still claim in this period. */
  countLimit?: { enable?: boolean; title?: string; current?: number; limit?: number } | null
  requireInfo?: Requirements | null
}

export interface GoodsComment {
  id: string
  name?: string
  headImg?: string
  addTime?: string
  content?: string
}

/** What the goods required when they were claimed: the figures alone. */
export type ClaimedRequirements = Pick<
  Requirements,
  'requireAchievementList' | 'requireMedalList' | 'requireTitleList'
> &
  Partial<Record<'score' | 'dayLimit' | 'weekLimit' | 'monthLimit' | 'quarterLimit' | 'yearLimit', number>>

export interface Claim {
  img?: string
  name: string
  price: number
  applyUser?: { name?: string } | null
  checkerList: { id: string; name?: string }[]
  /** 0 waits for approval. */
  status: number
  statusStr?: string
  requireData?: ClaimedRequirements | null
  reason?: string
  addTime?: string
  operateList: (Partial<OperationRecord> & { userName?: string; minuteCount?: number; remark?: string })[]
}

export interface ClaimRow {
  id: string
  orderNum?: string
  img?: string
  name: string
  addTime?: string
  statusStr?: string
  /** Of one's own claims. */
  price?: number
  /** Of those to decide on. */
  score?: number
  applyUser?: { name?: string } | null
}

export interface CoinRecord {
  id: string
  remark?: string
  addTime?: string
  /** Below 0 for what was spent. */
  money: number
}
/** How many coins a point of this kind brings. */
export interface CoinRule {
  title: string
  scale: number
}

type ById = { id: string }

export const getCategoryList = () => request<Category[]>('/welfare/category/list', { empty: [] })
/** `sort`: 1 by price, 2 by time. */
export const getGoodsList = (wanted: PageWanted & { sort: number; categoryId: string }) =>
  request<null, Goods>('/welfare/goods/list', { data: byPage(wanted) })
export const getGoodsDetail = (data: ById) => request<Goods>('/welfare/goods/detail', { data, empty: {} })
export const getComment = (data: ById) => request<GoodsComment[]>('/welfare/goods/getComment', { data, empty: [] })
export const comment = (data: ById & { content: string }) => request('/welfare/goods/comment', { data })

export const apply = (data: ById & { reason: string }) => request('/welfare/apply', { data })
export const getHistoryList = (wanted: PageWanted) => request<ClaimRow[]>('/welfare/myList', { data: byPage(wanted) })
export const getWaitList = (wanted: PageWanted) => request<ClaimRow[]>('/welfare/pendingList', { data: byPage(wanted) })
export const getApplyDetail = (data: ById) =>
  request<Claim>('/welfare/applyDetail', { data, empty: { checkerList: [], operateList: [] } })
export const applyPass = (data: ById) => request('/welfare/pass', { data })
/** `reason` is URI-encoded, `attachs` are addresses. */
export const applyReject = (data: ById & { reason: string; attachs: string[]; isEdit: boolean }) =>
  request('/welfare/noPass', { data })

export const getConfig = () => request<{ myGoldCoin?: number | null } | null>('/welfare/config')
export const getGoldCoinRecordList = (wanted: PageWanted) =>
  request<null, CoinRecord>('/welfare/goldCoinRecordList', { data: byPage(wanted) })
export const getGoldCoinScaleList = () => request<CoinRule[]>('/welfare/goldCoinScaleList', { empty: [] })
