import { request } from '@/service/request'

export interface Person {
  id: string
  name: string
  headImg: string
}
/** Somebody with a role in a task or a note. */
export interface Involved {
  id: string
  trueName: string
  headImg: string
  role: number
}
export interface MemberRecord {
  id: string
  name: string
  trueName?: string
  isExternal: boolean
}
export interface FrequentContacts {
  children: (MemberRecord & { img: string })[]
}
export interface LetterGroup {
  letter: string
  userList?: (MemberRecord & { headImg: string })[] | null
}
export interface MemberDepartment {
  id: number
  name: string
  type?: 0
  /** How many people are in it. */
  count?: number
  children: (MemberDepartment | (MemberRecord & { type: 1; img: string }))[]
}

/** The contacts are in the last group. */
export const getFrequentList = (data: { key: string }) =>
  request<FrequentContacts[]>('/enterprise/member/frequentList', { data, empty: [{ children: [] }] })

/** Grouped by initial (1) or by department (2). */
export const getMemberList = <By extends 1 | 2>(data: {
  mode: string
  key: string
  bizId: string
  bizType: string
  groupBy: By
}) => request<{ 1: LetterGroup[]; 2: MemberDepartment }[By]>('/enterprise/member/list', { data })
