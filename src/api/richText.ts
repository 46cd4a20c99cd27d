import { request } from '@/service/request'
import { clientHeaders } from './chatAI'

/** One picture's address for each diagram of the text that has a source, in their order; empty where none was drawn. */
export const getMermaidImages = (data: { content: string }) =>
  request<string[]>('/comm/res/mermaidImages', { data, empty: [] })

export interface BusinessQuestion {
  /** 1 the content of a task, 4 that of a project, 6 the judgement of a report. */
  bizType: number
  bizAction: 'addContent' | 'judge'
  bizId?: string
  returnMessageRecord: true
  /** What the work is about, as JSON. */
  bizData: string
  clientPlatform?: string
}

/** What was written lies in the first of these texts that isn't empty. */
export interface BusinessAnswer {
  answer?: string
  bizResult?: string
  result?: string
}

/** Lets the AI do one piece of work. The answer comes whole. */
export const submitBusinessRequestSync = (data: BusinessQuestion) =>
  request<BusinessAnswer | null>('/chatAI/bizQuerySubmit', {
    data: { clientPlatform: 'mobile', ...data },
    extraHeaders: clientHeaders(),
  })
