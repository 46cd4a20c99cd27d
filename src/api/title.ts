import { request } from '@/service/request'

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
  request<TitleChange>('/score/title/changeDetail', { data })
/** The user has seen the promotion. */
export const setRead = (data: { changeId: string }) => request('/score/title/changeRead', { data })
