/*
 * Loads an application for certification and approves one, each by a request that carries an id.
 */
import { request } from '@/service/request'
import type { Person } from './member'
import type { ListedFile } from './res'

/**
 * Serves both sides: what the applicant handed in, as `applyInfo`, and the grounds of a rejection,
 * as `rebutInfo`. Either may be missing or null, and so may its files.
 */
interface Given {
  reason?: string
  attachs?: ListedFile[] | null
}

/** A member's request to be certified, such as for a post. */
export interface IdentityApplication {
  id: string
  title: string
  applyUser: Person
  auditUser?: Person | null
  typeName: string
  /** 2: rejected. */
  status: number
  statusStr: string
  addTime: string
  applyInfo?: Given | null
  rebutInfo?: Given | null
  operateBtnList: { name: string; title: string }[]
}

export const getBaseTypeApplyInfo = (data: { id: string }) =>
  request<IdentityApplication>('/score/score/GetBaseTypeApplyInfo', {
    data,
    empty: { applyUser: { name: '', headImg: '' }, operateBtnList: [] },
  })
export const baseTypeAuthPass = (data: { id: string }) => request('/score/score/BaseTypeAuthPass', { data })
