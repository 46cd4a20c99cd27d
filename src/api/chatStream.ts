import { requestStream, type StreamFrame } from '@/service/requestStream'
import { clientHeaders } from './chatAI'

/** One event of an answer that is being written. */
export interface StreamEvent {
  eventName: string
  requestId: string
  sessionId: string
  /** Of the question, after this event; 0 says nothing. */
  messageStatus: number
  summary: string
  deltaText: string
  errorMessage: string
  msg: string
  isTerminal: boolean
  /** An error after which the service carries on. */
  recoverable: boolean
}

type Fields = Record<string, unknown>
const fieldsOf = (value: unknown) => (value && typeof value === 'object' ? (value as Fields) : undefined)

const STATUSES: Record<string, number> = { completed: 2, failed: -1, stopped: -2, waitingapproval: 3, running: 1 }
function statusIn(value: unknown) {
  const number = value === null || value === '' ? Number.NaN : Number(value)
  return Number.isNaN(number) ? (STATUSES[String(value).toLowerCase()] ?? 0) : number
}

/** A missing id may come written out. */
const NO_ID = /^\s*(undefined|null|nan)?\s*$/i
const idIn = (...values: unknown[]) => String(values.find((one) => one && !NO_ID.test(String(one))) ?? '').trim()

/** Services of different age put the same value in different places. */
export function readEvent(frame: StreamFrame): StreamEvent {
  const payload = fieldsOf(frame.payload) ?? {}
  const data = fieldsOf(frame.data) ?? fieldsOf(payload.data) ?? {}
  const text = (...values: unknown[]) => String(values.find(Boolean) ?? '')
  const eventName = text(frame.eventName)
  const recoverable = payload.recoverable === true || data.recoverable === true
  const isError = eventName === 'error.occurred' && !recoverable
  const isEnd = eventName === 'stream.completed'
  const failed = isError || (isEnd && Number(frame.statusCode || payload.statusCode) >= 400)
  return {
    eventName,
    requestId: idIn(frame.requestId, payload.requestId, data.requestId),
    sessionId: idIn(frame.sessionId, payload.sessionId),
    messageStatus: statusIn(payload.messageStatus ?? data.messageStatus ?? frame.messageStatus) || (failed ? -1 : 0),
    summary: text(frame.summary, payload.summary),
    deltaText: text(payload.textDelta),
    errorMessage: text(frame.errorMessage, data.errorMessage, payload.message),
    msg: text(frame.msg, payload.msg, payload.message),
    isTerminal: frame.isTerminal === true || isEnd || isError,
    recoverable,
  }
}

export interface ChatQuestion {
  question: string
  /** None before the first question of a conversation. */
  sessionId: string
  clientRequestId: string
  /** The chosen model; without one, the service chooses. */
  providerId?: string
}

/**
 * Sends a question. The promise is kept with the event that ends the answer, and broken when the stream ends without one;
 * after `abort` it stays open.
 */
export function streamSend(question: ChatQuestion, onEvent: (event: StreamEvent) => void) {
  let abort = () => {}
  const ended = new Promise<StreamEvent>((end, fail) => {
    const data = { clientPlatform: 'mobile', sessionScopeType: 1, ...question }
    const stream = requestStream(
      '/chatAI/stream',
      { data, extraHeaders: clientHeaders() },
      {
        onFrame(frame) {
          const event = readEvent(frame)
          if (event.eventName) onEvent(event)
          if (event.eventName && event.isTerminal) end(event)
        },
        onComplete: () => fail(new Error('流式响应未返回终态')),
        onError: fail,
      },
    )
    abort = stream.abort
  })
  return { ended, abort }
}
