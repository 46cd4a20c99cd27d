import { request } from '@/service/request'

export interface Team {
  id: string
  name: string
  /** The number by which people know a team. */
  eId: string
}
export interface NewTeam {
  /** Whether the service asks what the team expects of the app. */
  demandSubmit?: boolean
  showPreSalesService?: boolean
}
export interface Application {
  /** The team's name and number. */
  name: string
  eId: string
  /** Why it was refused. */
  reason: string
}

/** Codes: 100 created; 101 and 102 answer the teams that have this very name, or one like it. */
export const create = (data: { trueName: string; enterName: string; isContinue?: true }) =>
  request<NewTeam | Team[] | null>('/user/team/create', { data }, '正在创建...')
/** The team is found by its name. */
export const join = (data: { trueName: string; enterName: string; industryId: '' }) =>
  request<{ eId: string }>('/user/team/join', { data }, '正在创建...')
/** Codes: 100 accepted, 101 not decided yet, otherwise refused. */
export const getApplyResult = (loadingText?: string) =>
  request<Application | null>('/user/team/applyResult', {}, loadingText)
export const noticeOwner = () => request('/user/team/noticeOwner')
export const cancel = () => request('/user/team/cancel', {}, '正在取消...')

export const setDemand = (data: { demands: string[] }) => request('/enterprise/setDemand', { data }, '正在提交...')
