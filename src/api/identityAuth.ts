// Colleagues who may act for the user in the web console.
import { byPage, type PageWanted, request } from '@/service/request'
import type { Person } from './member'
import type { RecordGroup } from './operationRecord'

export interface Period {
  /** 1 for good, 0 from start to end. */
  type: number
  /** YYYY-MM-DD HH:mm; 0001-01-01 stands for none. */
  startTime?: string | null
  endTime?: string | null
}
export interface Authorisation extends Period {
  id: string
  userInfo?: Person | null
  addTime?: string
  remark?: string | null
}
interface Sent extends Period {
  userId: string
  remark: string
}

export const getList = (wanted: PageWanted) =>
  request<null, Authorisation>('/secretary/identityAuth/list', { data: byPage(wanted) })
export const getDetail = (data: { id: string }) =>
  request<Authorisation>('/secretary/identityAuth/detail', { data, empty: {} })
export const add = (data: Sent) => request('/secretary/identityAuth/add', { data })
/** The kind goes under both names: the service has known it by either. */
export const edit = (data: Period & Partial<Sent> & { id: string }) =>
  request('/secretary/identityAuth/edit', { data: { ...data, authType: data.type } })
export const remove = (data: { id: string }) => request('/secretary/identityAuth/delete', { data })
export const getRecordList = (wanted: PageWanted) =>
  request<null, RecordGroup>('/secretary/identityAuth/recordList', { data: byPage(wanted) })
