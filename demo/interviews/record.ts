// What the service keeps of interviews and their outlines.
import type { InterviewStatus, InterviewType, SavedQuestion, SavedSection } from '../../src/api/employeeInterview'

export type Question = Required<SavedQuestion> & { id: string }
export type Section = Omit<SavedSection, 'questions'> & { id: string; name: string; questions: Question[] }
export type Item =
  { type: 'section'; id: string; section: Section } | { type: 'question'; id: string; question: Question }
export interface StoredOutline {
  id: string
  name: string
  remark: string
  departmentIds: string[]
  status: 0 | 1
  reflectionEnabled: boolean
  reflectionTemplate: string
  updatedAt: number
  /** Sections, and questions that stand by themselves, in their order. */
  items: Item[]
}

export interface Roles {
  interviewerId: string
  intervieweeId: string
  recorderIds: string[]
  observerIds: string[]
}
export interface StoredInterview extends Roles {
  id: string
  name: string
  status: InterviewStatus
  /** As it was when the interview was planned. */
  outline: { id: string; name: string; items: Item[] }
  /** YYYY-MM-DD HH:mm */
  planStartTime: string
  interviewType: InterviewType
  location: string
  creatorId: string
  createdAt: number
  /** 0 until it happens, and again once the interview has been stepped back. */
  startedAt: number
  submittedAt: number
  confirmedAt: number
  changedAt: number
  rejection?: { status: string; reason: string; time: number }
  answers: unknown[]
  /** Private, by who has written them. */
  notes: Record<string, string>
}
