import { request } from '@/service/request'
import type { CustomField } from './customField'
import type { Person } from './member'

/** What the company wants to read in a report. `reportType`: 1 daily, 2 weekly, 3 monthly. */
export interface ReportTemplate {
  id: string
  name: string
  reportType: number
  reportTitle: string
  /** Of the day's tasks, the author chooses those that are sent. */
  onlySubmitChangeWork?: boolean
  /** A plan must be among what is sent. */
  isMustTomorrow?: boolean
  reviewerList: Person[]
  customContentList: CustomField[]
}

/** The templates from which the user may write reports. */
export const getUsingList = (loadingText?: string) =>
  request<ReportTemplate[]>('/report/template/usingList', { empty: [{ customContentList: [] }] }, loadingText)
