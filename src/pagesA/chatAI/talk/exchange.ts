// A question with its answer, and the one way in which news of it is taken in.
import { type ChatResult, MessageStatus, type ReplayItem } from '@/api/chatAI'
import type { ChatPart, SessionEvent, TraceEvent } from '@/api/chatParts'
import type { StreamEvent } from '@/api/chatStream'
import { madeId } from '@/service/ids'
import { applyApproval, isAboutCard, partsFrom, takeParts, upsertPart } from './parts'
import { progressText } from './progress'

export interface Exchange {
  /** For life; the service's own id comes with the first news. */
  key: string
  requestId: string
  question: string
  questionTime: string
  answerTime: string
  answer: string
  reasoningContent: string
  status: MessageStatus
  /** Why there is no answer, or no more of it. */
  errorMessage: string
  /** What the service is doing. */
  progress: string
  parts: ChatPart[]
  bizResult?: unknown
  /** 1 useful, 2 useless. */
  feedbackType: number
  /** The stream is open: it alone writes the answer's text. */
  isLive: boolean
  /** The service has shown the whole answer: nothing more will come by itself. */
  isSettled: boolean
  /** The place in the event log up to which it is taken in. */
  sessionEventSeq: number
}

export const newExchange = (given: Partial<Exchange> & Pick<Exchange, 'question'>): Exchange => ({
  key: madeId(),
  requestId: '',
  questionTime: new Date().toISOString(),
  answerTime: new Date().toISOString(),
  answer: '',
  reasoningContent: '',
  status: MessageStatus.queued,
  errorMessage: '',
  progress: '',
  parts: [],
  feedbackType: 0,
  isLive: false,
  isSettled: false,
  sessionEventSeq: 0,
  ...given,
})

const { queued, running, done, failed, stopped } = MessageStatus
export const isFinal = (status: MessageStatus) => [done, failed, stopped].includes(status)
export const isRunning = ({ status }: Exchange) => status === queued || status === running

/** What can be heard of an exchange, by where it comes from. */
interface News {
  stream: StreamEvent
  /** Asked for, while it is written. */
  result: ChatResult
  /** From the conversation's log. */
  event: SessionEvent
  /** As the service keeps it: from the history, or at the end. */
  record: ReplayItem
}

/** Where the service gives no reason. */
const FAILED = '请求失败'

const statusIn = (value: unknown, otherwise: MessageStatus) =>
  value == null || value === '' || Number.isNaN(Number(value)) ? otherwise : (Number(value) as MessageStatus)

function takeStream(one: Exchange, event: StreamEvent): Partial<Exchange> {
  const { eventName, deltaText, messageStatus, isTerminal, recoverable, errorMessage, msg } = event
  const progress = progressText(eventName, event.summary) || one.progress
  const begun = { requestId: one.requestId || event.requestId, progress, status: one.status || running } as const
  if (eventName === 'part.delta') return { ...begun, answer: one.answer + deltaText, progress: '' }
  if (!isTerminal) return recoverable ? { ...begun, errorMessage: '' } : begun
  const status = statusIn(messageStatus || null, begun.status)
  return { ...begun, isLive: false, status, errorMessage: status === failed ? errorMessage || msg || FAILED : '' }
}

/** What comes beside the stream or after it never takes away what the user has read already. */
const longer = (held: string, found: string | null | undefined, isWhole: boolean) =>
  found && (isWhole || found.startsWith(held)) ? found : held

function takeResult(one: Exchange, result: ChatResult): Partial<Exchange> {
  const { reasoningContent, errorMessage } = result
  const status = statusIn(result.messageStatus, one.status)
  const isWhole = isFinal(status)
  const answer = longer(one.answer, result.answer, isWhole)
  // An answer that has ended without a word may say why.
  const instead = (status === done && !answer && errorMessage) || ''
  return {
    bizResult: result.bizResult || one.bizResult,
    reasoningContent: longer(one.reasoningContent, reasoningContent, isWhole),
    // While the stream lives, it also says when the answer ends.
    ...(!one.isLive && {
      status,
      answer,
      errorMessage: status === failed ? errorMessage || one.errorMessage || FAILED : instead,
    }),
  }
}

function takeEvent(one: Exchange, { eventName, sessionSeq, payload }: SessionEvent): Partial<Exchange> {
  const sessionEventSeq = Number(sessionSeq)
  if (!(sessionEventSeq > one.sessionEventSeq)) return {}
  const { part, summary } = payload
  if (eventName === 'approval.created' || isAboutCard(eventName))
    return { sessionEventSeq, parts: applyApproval(one.parts, eventName, payload) }
  if (eventName !== 'part.upsert')
    return { sessionEventSeq, progress: progressText(eventName, summary) || one.progress }
  const parts = upsertPart(one.parts, part)
  const isAnswer = parts !== one.parts && part?.type === 'markdown' && part.partId.startsWith('answer_')
  return { sessionEventSeq, parts, answer: isAnswer && !one.isLive ? part.text || one.answer : one.answer }
}

const joined = (events: TraceEvent[], name: string) =>
  events
    .filter(({ eventName }) => eventName?.toLowerCase() === name)
    .map(
      ({ deltaText, textDelta, payload }) => deltaText || textDelta || payload?.textDelta || payload?.deltaText || '',
    )
    .join('')

function takeRecord(one: Exchange, { message, events: kept, ...item }: ReplayItem): Partial<Exchange> {
  if (!message) return {}
  const events = kept ?? []
  const answer = message.answer || joined(events, 'part.delta')
  const reasoningContent = message.reasoningContent || joined(events, 'message.reasoning.delta')
  const taken = takeResult(one, { ...message, answer, reasoningContent, messageStatus: message.messageStatus ?? done })
  return {
    ...taken,
    requestId: one.requestId || message.requestId || item.requestId || '',
    question: message.question || one.question,
    questionTime: message.questionTime || message.addTime || message.updateTime || one.questionTime,
    answerTime: message.answerTime || message.endTime || message.updateTime || message.questionTime || one.answerTime,
    feedbackType: Number(message.feedbackType) || one.feedbackType,
    parts: takeParts(one.parts, message.parts?.length ? message.parts : partsFrom(events)),
    isSettled: isFinal(taken.status ?? one.status),
  }
}

const TAKE: { [From in keyof News]: (one: Exchange, news: News[From]) => Partial<Exchange> } = {
  stream: takeStream,
  result: takeResult,
  event: takeEvent,
  record: takeRecord,
}
/** Cards and charts that come again as they were aren't drawn again. */
const isSame = (held: unknown, found: unknown) =>
  held === found || (typeof found === 'object' && JSON.stringify(held) === JSON.stringify(found))

/** Takes in whatever is heard of an exchange. News that says nothing new leaves it as it is. */
export function fold<From extends keyof News>(one: Exchange, from: From, news: News[From]): Exchange {
  const taken = Object.entries(TAKE[from](one, news)).filter(
    ([name, value]) => !isSame(one[name as keyof Exchange], value),
  )
  return taken.length ? { ...one, ...Object.fromEntries(taken) } : one
}
