// Who wants to join the company, and who wants to leave it. The console answers.
import { type PageWanted, request } from '@/service/request'
import type { Person } from './member'

export interface JoinApplication {
  id: string
  userId: string
  trueName: string
  phone?: string
  addTime?: string
}
/** A task or some notes, and who takes them over. */
export interface HandedOver {
  title: string
  user?: Person | null
}
export interface LeaveApplication {
  id: string
  userId: string
  name: string
  /** What the member has contributed in all. */
  score?: number
  /** The member's notes on the work. */
  remark?: string
  taskList?: HandedOver[] | null
  noteList?: HandedOver[] | null
}

export const getJoinList = (data: PageWanted) =>
  request<null, JoinApplication>('/user/userManage/tempUserList', { type: 1, data })
export const getLeaveList = (data: PageWanted) =>
  request<LeaveApplication[]>('/user/userManage/dimissionApplyList', { type: 1, data, empty: [] })

/** Several at once: `ids` as JSON. */
type JoinDecision = { ids: string; reason: string }
export const passJoin = (data: JoinDecision) => request('/user/userManage/tempUserPass', { type: 1, data })
export const rejectJoin = (data: JoinDecision) => request('/user/userManage/tempUserNoPass', { type: 1, data })

type LeaveDecision = { id: string; remark: string }
export const passLeave = (data: LeaveDecision) => request('/user/userManage/dimissionApplyPass', { type: 1, data })
export const rejectLeave = (data: LeaveDecision) => request('/user/userManage/dimissionApplyNoPass', { type: 1, data })
