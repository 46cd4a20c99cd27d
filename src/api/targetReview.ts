import { request } from '@/service/request'
import type { Person } from './member'
import type { ListedFile } from './res'

/** What somebody wrote looking back at a target. */
export interface TargetReview {
  id: string
  submitter?: Pick<Person, 'name'> | null
  addTime?: string
  /** What it brought, what fell short and how to do better, what is planned. */
  content1?: string | null
  content2?: string | null
  content3?: string | null
  participantList?: Person[] | null
  attachList?: ListedFile[] | null
  /** Only who wrote it may change it. */
  isSelf?: boolean
}
export interface ReviewForm {
  /** The target's for a new review, else the review's own. */
  id: string
  /** URI-encoded. */
  content1: string
  content2: string
  content3: string
  /** JSON of the ids. */
  participantIds: string
  /** JSON of the addresses. */
  attach: string
}

export const getList = (data: { id: string }) => request<TargetReview[]>('/objective/review/list', { data, empty: [] })
export const submit = (data: ReviewForm) => request('/objective/review/submit', { data })
export const edit = (data: ReviewForm) => request('/objective/review/edit', { data })
