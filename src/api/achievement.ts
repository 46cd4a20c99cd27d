import { type Empty, request } from '@/service/request'
import { type Category, type Condition, EMPTY_HONOUR, type Honour, type Reward } from './medal'

export interface Level {
  /** From 1. */
  level: number
  ruleList: Condition[]
  /** So many of the conditions suffice; 0 asks for all. */
  matchMode: number
  reward: Reward
}

/** Gained level by level; `receiveId` is the level that waits. */
export interface Achievement extends Honour {
  /** The highest level reached, 0 for none. */
  currentLevel: number
  /** Where that stands in the list. */
  currentLevelIndex: number
  levelList: Level[]
  /** How far the next level is, from 0 to 1. */
  progress: number
}

/** One level that somebody has gained. */
export interface AchievementAward {
  id: string
  name: string
  imgUrl: string
  remark: string
  receiveTime: string
  rewardPerson: { id?: string; name: string; headImg: string }
}

const EMPTY: Empty<Achievement> = {
  ...EMPTY_HONOUR,
  currentLevel: 0,
  currentLevelIndex: 0,
  progress: 0,
  levelList: [{ level: 0, matchMode: 0, ruleList: [], reward: { score: 0 } }],
}

export const getCategories = () => request<Category[]>('/achievement/typeList', { empty: [] })
/** `id` is a category's. */
export const getList = (data: { id: string }) => request<Achievement[]>('/achievement/list', { data, empty: [EMPTY] })
export const getOwn = () => request<Achievement[]>('/achievement/myMedalList', { empty: [EMPTY] })
export const getDetail = (data: { id: string }) => request<Achievement>('/achievement/detail', { data, empty: EMPTY })
export const getAward = (data: { id: string }) =>
  request<AchievementAward>('/achievement/receivedetail', {
    data,
    empty: { name: '', imgUrl: '', receiveTime: '', rewardPerson: { name: '', headImg: '' } },
  })
export const getShareImg = (data: { id: string }) =>
  request<{ url: string }>('/achievement/shareImg', { data, empty: {} })
/** `id` is the achievement's `receiveId`. */
export const receive = (data: { id: string }, loadingText?: string) =>
  request('/achievement/receive', { data }, loadingText)
