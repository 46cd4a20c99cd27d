import { type Empty, request } from '@/service/request'

export interface RankCategory {
  /** Of a custom ranking: its own. */
  id: string
  /** 0 people, 1 departments, 2 medals, 3 one of the company's own. */
  type: number
  name: string
}

/** Somebody's place in a ranking. Which figure it has depends on the ranking. */
export interface RankMember {
  id: string
  img: string
  name: string
  depName: string
  likeCount: number
  liked: boolean
  score?: number
  /** Of the points: 1 by tasks, 3 by reports, anything else by behaviour standards. */
  rankType?: number
  medalList?: unknown[]
  medalCount?: number
}

export interface TopPerson {
  id: string
  img: string
  name: string
  score: number
  describe?: string | null
}
export interface CommendedPerson {
  id: string
  headImg: string
  name: string
  score: number
  content?: string | null
}
export interface TopDepartment {
  depId: string
  depName: string
  efficiencyRate: number | string
}

export interface MedalRanking {
  id: string
  name: string
  remark: string
  imgUrl: string
  topSixUserList: RankMember[]
}

export interface CustomItem {
  id: string
  name: string
  /** 0 and 2 count points, anything else gold coins. */
  itemType: number
  /** 3 counts how many times. */
  sortType: number
  itemTypeStr: string
  cycleStr: string
  sortTypeStr: string
  itemStr: string
  data: RankMember[]
}
/** With what later pages go on from. */
export interface CustomRanking extends CustomItem {
  total: number
  itemDataId: string
}

/** First and last day, YYYY-MM-DD; empty for what the service takes. */
export interface Period {
  startTime: string
  endTime: string
}
/** Everybody at once. */
const ALL = { offset: 0, limit: 1000000 }
const MEMBER: Empty<RankMember> = { img: '', name: '', depName: '', likeCount: 0, liked: false, score: 0 }
const TEXTS = { name: '', itemTypeStr: '', cycleStr: '', sortTypeStr: '', itemStr: '' }

export const init = () => request<{ categoryList: RankCategory[] }>('/rank/init', { empty: { categoryList: [] } })

export const top3ScoreRank = () => request<TopPerson[]>('/rank/personRank', { empty: [{ img: '', score: 0 }] })
export const getComList = () =>
  request<CommendedPerson[]>('/score/commend/getComList', { empty: [{ headImg: '', score: 0 }] })
/** `type`: 1 by tasks, 3 by reports, 4 by behaviour standards. */
export const getTopSixUser = (data: { type: number } & Period) =>
  request<RankMember[]>('/score/ranking/getTopSixUser', { data, empty: [MEMBER] })
export const getMedalRank = (data: { depId: string }) =>
  request<RankMember[]>('/score/ranking/getMedalRankUserList', { data, empty: [MEMBER] })
export const getPersonTotalRank = (data: { dId: string } & Period) =>
  request<{ list: { name: string; depName?: string | null; score: number }[] }>('/rank/personTotalRank', {
    data: { ...data, ...ALL },
    empty: { list: [{ name: '', score: 0 }] },
  })

export const getDepRank = () =>
  request<TopDepartment[]>('/rank/depRank', { empty: [{ depName: '', efficiencyRate: 0 }] })
export const getComDepList = () =>
  request<TopDepartment[]>('/score/commend/GetComDepList', { empty: [{ depName: '', efficiencyRate: 0 }] })
export const getDepTotalRank = (data: Period) =>
  request<{ list: TopDepartment[] }>('/rank/depTotalRank', {
    data: { ...data, ...ALL },
    empty: { list: [{ depName: '', efficiencyRate: 0 }] },
  })

/** All medals, or one for a department or a period. */
export const getMedalRankList = (data?: { medalId: string; depId?: string } & Period) =>
  request<MedalRanking[]>('/score/ranking/GetMedalRankList', {
    data,
    empty: [{ name: '', remark: '', imgUrl: '', topSixUserList: [MEMBER] }],
  })

export const getItemList = (data: { id: string }) =>
  request<CustomItem[]>('/rank/custom/itemList', { data, empty: [{ ...TEXTS, data: [MEMBER] }] })
/** The first page answers the item with its rows, later ones the rows alone. `reset` has the ranking computed anew. */
export const getMoreItemList = (data: {
  itemId: string
  /** The first and the last day. */
  time: string[]
  offset: number
  limit: number
  itemDataId: string
  reset: boolean
}) => request<CustomRanking | RankMember[] | null>('/rank/custom/more', { data })

/** Likes somebody in a ranking, or takes that back. `type` and `bizId` say in which one. */
export const liked = (data: { object: string; bizId: string; type: number }) =>
  request<{ count: number; liked: boolean }>('/rank/liked', { data, empty: {} })
