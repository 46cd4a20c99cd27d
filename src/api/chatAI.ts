import { isAndroid } from '@/platform/device'
import { type RequestOptions, request } from '@/service/request'
import type { ChatPart, SessionEvent, TraceEvent } from './chatParts'

/** How the AI assistant may change records for the user. */
export interface ToolPolicy {
  /** "confirm": each change waits for the user. "auto": tools that the user has cleared run by themselves. */
  defaultWritePolicy: 'confirm' | 'auto'
  autoPolicyEnabled: boolean
  /** A change of more records than this counts as a batch. */
  batchThresholdCount: number
}

export const getToolPolicy = () => request<{ toolPolicy?: Partial<ToolPolicy> | null } | null>('/chatAI/profile/get')
export const saveToolPolicy = (data: ToolPolicy) => request('/chatAI/profile/update', { data })

/** What the assistant's own calls say of the app. */
export const clientHeaders = () => ({
  'X-Client-Platform': isAndroid() ? 'quor_app_android' : 'quor_app_ios',
  'X-Client-Version': '3.9.98',
})
const ask = <T>(path: string, data: object, more: Omit<RequestOptions<T>, 'data'> = {}) =>
  request<T>(`/chatAI/${path}`, { data, extraHeaders: clientHeaders(), ...more })

/** How far the answer to a question is. */
export enum MessageStatus {
  queued = 0,
  running = 1,
  done = 2,
  /** For the user's consent. */
  waiting = 3,
  failed = -1,
  stopped = -2,
}

export interface ChatModel {
  providerId: string
  text?: string
  vendorName?: string
  providerKey?: string
  /** Compute points for a thousand characters. */
  price?: number
  /** False: it can't be chosen yet, and the hint says why. */
  configured?: boolean
  configHint?: string
}
export interface ChatConfig {
  modelList: ChatModel[]
  showReasoningTrace?: boolean
  version?: string
  surplusPoints?: number
}
export const getConfig = () => request<ChatConfig>('/chatAI/config', { empty: { modelList: [] } })
const HIDDEN = { showAgentTrace: false, showInvokeTrace: false, showSkillTrace: false, showMcpTrace: false }
export const saveConfig = (data: { showReasoningTrace: boolean }) =>
  request('/chatAI/configSave', { data: { ...data, ...HIDDEN } })

/** How far an answer is. */
export interface ChatResult {
  answer?: string | null
  reasoningContent?: string | null
  messageStatus?: number | null
  errorMessage?: string | null
  lastEventName?: string | null
  bizResult?: unknown
}
/** The code 100 says that nothing more will come. */
export const getResult = (data: { requestId: string }) => ask<ChatResult | null>('result', data)

/** A question with its answer, as the service keeps them. */
export interface ChatRecord extends ChatResult {
  requestId?: string | null
  question?: string | null
  questionTime?: string | null
  answerTime?: string | null
  endTime?: string | null
  addTime?: string | null
  updateTime?: string | null
  parts?: ChatPart[] | null
  /** 1 useful, 2 useless. */
  feedbackType?: number | null
}
export interface ReplayItem {
  requestId?: string | null
  message?: ChatRecord | null
  events?: TraceEvent[] | null
}
/** One question, or a list in which it stands. */
export interface ReplayAnswer extends ReplayItem {
  records?: ReplayItem[] | null
  messages?: (ReplayItem & ChatRecord)[] | null
}
export const replay = (data: { requestId: string }) => request<ReplayAnswer | null>('/chatAI/replay', { data })

/** What has happened in the conversation since the cursor, in its order. */
export const realtimePull = (data: { sessionId: string; cursor: number; take: number }) =>
  ask<{ events: SessionEvent[]; nextCursor: number }>('realtimePull', data, {
    jsonBody: true,
    empty: { events: [], nextCursor: 0 },
  })

export const stop = (data: { requestId: string; reason: string }) => ask('stop', data)
export const feedback = (data: { requestId: string; feedbackType: number }) =>
  request('/chatAI/feedback', { data: { ...data, remark: '' } })

/** Answers what has become of the proposal. */
type Decided = { status?: string } | null
export const approvalConfirm = (token: string) => ask<Decided>('approval/confirm', { token }, { jsonBody: true })
export const approvalCancel = (token: string) =>
  ask<Decided>('approval/cancel', { token, reason: '用户取消' }, { jsonBody: true })

export interface ChatSession {
  sessionId: string
  name?: string | null
  lastQuestion?: string | null
  lastContent?: string | null
  updateTime?: string | null
}
/** The conversations of the phone's chat page, beside those of other places. */
const SCOPE = { sessionScopeType: 1 }
export const sessionList = (data: { pageIndex: number; pageSize: number }) =>
  request<{ items: ChatSession[]; pageIndex?: number; hasMore?: boolean }>('/chatAI/session/list', {
    data: { ...data, ...SCOPE },
    empty: { items: [] },
  })
export const sessionAdd = () =>
  request<{ sessionId?: string; name?: string } | null>('/chatAI/session/add', { data: { name: '新对话', ...SCOPE } })
/** The exchanges before a known one, or the newest, oldest first. */
export const sessionDetail = (data: { sessionId: string; beforeRequestId?: string; take?: number }) =>
  request<{ records: ReplayItem[]; hasMore?: boolean; nextBeforeRequestId?: string; name?: string | null }>(
    '/chatAI/session/detail',
    { data: { ...data, ...SCOPE }, empty: { records: [] } },
  )
export const sessionEdit = (data: { sessionId: string; name: string }) => request('/chatAI/session/edit', { data })
export const sessionDelete = (data: { sessionId: string }) => request('/chatAI/session/delete', { data })
