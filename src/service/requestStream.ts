import { postForStream } from '@/platform/httpStream'
import { acceptAnswer } from './answer'
import type { Envelope } from './envelope'
import { sendException } from './exception'
import { prepareRequest, type RequestOptions } from './request'
import { sendSigned } from './send'
import { useSession } from './session'
import { renewalOver } from './signIn'

/** One event of an answer that arrives in pieces. */
export type StreamFrame = Partial<Envelope> & Record<string, unknown>

export interface StreamHandlers {
  onFrame?: (frame: StreamFrame) => void
  onComplete?: () => void
  /** Gets an error whose `message` is to be shown, or an answer that the user has already been told of. */
  onError?: (error: unknown) => void
}

const REFUSED = '流式请求失败'
const BROKEN = '回答生成失败，请稍后重试'

const parse = (text: string): unknown => {
  try {
    return JSON.parse(text)
  } catch {
    return
  }
}
const isFrame = (value: unknown): value is StreamFrame => typeof value === 'object' && value !== null

const readFrame = (event: string) => {
  const lines = event.split(/\r?\n/).filter((line) => line.startsWith('data:'))
  return parse(lines.map((line) => line.slice(5).replace(/^ /, '')).join('\n'))
}

/**
 * Calls the service, and hands over the events of its answer as they arrive. Calls either `onComplete` or `onError` at
 * the end, and neither after `abort`.
 */
export function requestStream(path: string, options: RequestOptions, on: StreamHandlers) {
  const transfer = new AbortController()
  let over = false
  let token = ''
  let buffer = ''

  function end(tell?: () => void) {
    if (over) return
    over = true
    tell?.()
    transfer.abort()
  }
  const fail = (error: unknown) => end(() => on.onError?.(error))

  /** Returns whether the caller may have the answer. If `acceptAnswer` refuses it, the request ends. */
  function accept(answer: StreamFrame) {
    const accepted = acceptAnswer(answer, { path, token, authFailureRedirect: options.authFailureRedirect })
    if (answer.token === useSession().token) token = answer.token // this answer has renewed it
    if (!accepted) fail(answer)
    return accepted
  }

  function take(events: string[]) {
    for (const event of events) {
      const frame = readFrame(event)
      if (!over && isFrame(frame) && accept(frame)) on.onFrame?.(frame)
    }
  }

  function takeWhole(answer: unknown) {
    if (!isFrame(answer) || Array.isArray(answer)) return fail(new Error(REFUSED))
    if (!accept(answer)) return
    if (answer.eventName || answer.schemaVersion === '2.0') {
      on.onFrame?.(answer)
      return end(on.onComplete)
    }
    fail(Object.assign(new Error(), answer, { message: answer.msg || answer.message || REFUSED }))
  }

  async function run() {
    const { url, headersFor, body, timeout } = prepareRequest(path, options)
    await renewalOver()
    const { answer } = await sendSigned((signIn) => {
      token = signIn.token
      return postForStream(url, headersFor(signIn), body, timeout, transfer, (text) => {
        const events = (buffer + text).split(/\r\n\r\n|\n\n/)
        buffer = events.pop() ?? ''
        take(events)
      })
    })
    if (over) return
    if (answer) return takeWhole(answer.body)
    take([buffer])
    end(on.onComplete)
  }

  run().catch((error) => {
    if (over) return
    const text = error instanceof Error ? `${error.message}\n${error.stack}` : String(error)
    sendException({ err: `[ChatAI 流式/app-sse] ${text}` }).catch(() => {})
    fail(new Error(BROKEN))
  })

  return { abort: () => end() }
}
