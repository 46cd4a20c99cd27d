import { type PageWanted, request } from '@/service/request'

/** A category of behaviour standards. */
export interface StandardType {
  id: string
  name: string
  children?: StandardType[] | null
}

/** The user's present week. A rank below 1 is none. */
export interface WeekSummary {
  weekAdd: number
  weekReduce: number
  weekRank: number
}
/** What the company counts of its members' points, and what each figure means. */
export interface BoardData {
  itemList: { name: string; value: number | string }[]
  remarks: { name: string; value: string }[]
}
export interface TrendPoint {
  time: string
  sumScore: number
}
/** One entry among somebody's points. */
export interface ContributionRecord {
  reason: string
  score: number
  /** What they had in all from then on. */
  afterScore: number
  addTime: string
}

/** A kind of points that the company grants by itself. */
export interface BaseType {
  typeId: number | string
  scoreTypeId?: string
  name: string
  enable: boolean
}
export interface BaseItem {
  name: string
  score: number
  /** How often: 1 each working day, 2 week, 3 month, 4 year. */
  style: number
}

/** The first node stands for all of them. */
export const getTypeTreeList = () => request<StandardType[]>('/score/standardSort/GetTypeTreeList', { empty: [] })
export const getSysStandardTypeList = () => request<null, StandardType>('/score/standard/getSysStandardTypeList')
/** How many standards there are. */
export const getSearchCount = () =>
  request<{ standardCount: number; systemCount: number }>('/score/standard/searchCount', { empty: {} })

export const getScoreData = () =>
  request<WeekSummary>('/score/myScore/getScoreData', { empty: { weekAdd: 0, weekReduce: 0, weekRank: 0 } })
/** Between two days, both included. */
export const getScoreBoardData = (data: { dt: string; dt1: string; type: 1 }) =>
  request<BoardData>('/score/score/boardData', { data, empty: { itemList: [], remarks: [] } })
/** `val`: 0 all, 1 this week, 2 month, 3 quarter, 4 year, -1 the month that is named. */
export const getScoreByTime = (data: { month: string; val: number }) =>
  request<{ sRecordList: TrendPoint[] }>('/score/myScore/getScoreByTime', { data, empty: { sRecordList: [] } })
/** The user's own points, latest first. Without days all of them. */
export const getRecordList = (data: PageWanted & Record<'startTime' | 'endTime', string>) =>
  request<null, ContributionRecord>('/score/scoringDetail/getList', { data: { ...data, search: '' } })

export const getBaseTypeList = () => request<BaseType[]>('/score/score/baseTypeList', { empty: [] })
export const getBaseItemList = (data: PageWanted & Pick<BaseType, 'typeId' | 'scoreTypeId'>) =>
  request<null, BaseItem>('/score/typeItem/getList', { data: { ...data, search: '' } })
