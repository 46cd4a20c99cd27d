import { request } from '@/service/request'
import type { TitleLevel } from './user'

/** A promotion of the user to a higher title level, and what the new level brings. */
export interface TitleChange {
  beforeLevel: number
  titleLevel: number
  title: string
  rightsScore: number
  rightsGoldCoin: number
  rightsWelfareList: { name: string }[]
}

export const getChangeDetail = (data: { changeId: string }) =>
  request<TitleChange>('/score/title/changeDetail', {
    data,
    empty: { title: '', rightsWelfareList: [{ name: '礼品' }] },
  })
/** The user has seen the promotion. */
export const setRead = (data: { changeId: string }) => request('/score/title/changeRead', { data })
/** The whole growth route. */
export const getScoreDesignList = () =>
  request<TitleLevel[]>('/score/score/designList', { data: { offset: 0, limit: 10000 }, empty: [] })
