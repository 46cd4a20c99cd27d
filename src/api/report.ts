import { request } from '@/service/request'

export interface ReportTemplate {
  id: string
  name: string
}

/** The templates from which the user may write reports. */
export const getUsingList = (loadingText?: string) =>
  request<ReportTemplate[] | null>('/report/template/usingList', {}, loadingText)

/** What a member learns of the appraisal of a work report. */
export interface ReportResult {
  id: string
  /** 0 awaits the appraisal, 1 the member's confirmation, 2 is confirmed, -1 was appealed against. */
  status: number
  sender?: { name: string } | null
  /** The points for tasks, the base, standards and the report. */
  scoreList: number[]
  score: number
  workResult: string
  workJudge?: string
}

export const getDetail = (data: { id: string }) => request<ReportResult>('/report/detail', { data })
export const confirm = (data: { id: string }, loadingText?: string) => request('/report/confirm', { data }, loadingText)
