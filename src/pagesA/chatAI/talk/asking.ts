import { computed, onUnmounted } from 'vue'
import * as chatApi from '@/api/chatAI'
import { MessageStatus } from '@/api/chatAI'
import { type StreamEvent, streamSend } from '@/api/chatStream'
import { wait } from '@/common/submit'
import { toast } from '@/platform/dialogs'
import { outcomeOf } from '@/service/request'
import { type Exchange, fold, isRunning, newExchange } from './exchange'
import type { Following } from './follow'
import { buildSessionName } from './sessions'
import type { Talk } from './talk'

/** After this time an answer is followed without its stream. */
const PATIENCE = 90000
/** Text is drawn no more often than this. */
const BEAT = 80

/** Hands events on together: the first at once, then those of each beat. */
function inBeats(take: (events: StreamEvent[]) => void) {
  const waiting: StreamEvent[] = []
  let beating: Promise<void> | undefined
  async function beat() {
    while (waiting.length) {
      // A frame has no time for the last words and for all that changes with the end.
      const end = waiting.findIndex(({ isTerminal }) => isTerminal)
      take(waiting.splice(0, end > 0 ? end : waiting.length))
      await wait(BEAT)
    }
    beating = undefined
  }
  return {
    push(event: StreamEvent) {
      waiting.push(event)
      beating ??= beat()
    },
    /** Until all have been taken. */
    ended: () => beating,
  }
}

/** Why there is no stream, or no more of it: an error, or what the service answered in its place. */
interface Failure {
  statusCode?: number
  message?: string
  msg?: string
}
const reasonOf = ({ message, msg }: Failure) => message || msg || '发送失败'
/** The service doesn't know the conversation any more. */
const isLost = (failure: Failure) => failure.statusCode === 102 || reasonOf(failure).includes('会话不存在')

interface Sent {
  /** Known with the first event; empty when there was none. */
  requestId: Promise<string>
  end: (how: 'stopped') => void
}

export function useAsking(talk: Talk, following: Following, providerId: () => string) {
  const sent = new Map<string, Sent>()

  /** Takes in the answer as it is written, and tells how that has ended. */
  async function send({ key, question }: Exchange) {
    let tellId = (_: string) => {}
    const requestId = new Promise<string>((done) => {
      tellId = done
    })
    const beats = inBeats((events) => {
      if (talk.find(key)?.isLive)
        talk.change(key, (one) => events.reduce((now, event) => fold(now, 'stream', event), one))
    })
    const sending = {
      question,
      sessionId: talk.sessionId.value,
      clientRequestId: `app_v3_${Date.now()}_${Math.floor(Math.random() * 1000)}`,
      providerId: providerId() || undefined,
    }
    let isWriting = false
    const stream = streamSend(sending, (event) => {
      const isNamed = !!talk.find(key)?.requestId
      // By now it has thought: what it thought is asked for at once, and not in the middle of a sentence.
      if (event.eventName === 'part.delta' && !isWriting) {
        isWriting = true
        following.start()
      }
      if (event.sessionId) talk.sessionId.value = event.sessionId
      if (event.recoverable && event.msg) toast(event.msg)
      beats.push(event)
      if (isNamed || !event.requestId) return
      tellId(event.requestId)
      talk.name.value ||= buildSessionName(question)
      following.start()
    })
    const outcome = await new Promise<'ended' | 'late' | 'stopped' | Failure>((end) => {
      const timer = setTimeout(() => end('late'), PATIENCE)
      sent.set(key, { requestId, end })
      stream.ended.then(() => end('ended'), end).finally(() => clearTimeout(timer))
    })
    sent.delete(key)
    stream.abort()
    tellId('')
    await beats.ended()
    return outcome
  }

  async function ask(question: string, isAgain = false) {
    const asked = newExchange({ question, isLive: true })
    const { key } = asked
    talk.add(asked)
    const outcome = await send(asked)
    if (outcome === 'stopped' || following.stopping.has(key)) return

    const isKnown = () => !!talk.find(key)?.requestId
    /** Nobody knows what has become of it, nor whom to ask. */
    const isAstray = (one = talk.find(key)) => !!one && !one.requestId && isRunning(one)
    const failure = typeof outcome === 'object' ? outcome : {}
    if (!isKnown() && !isAgain && isLost(failure)) {
      talk.startAnew()
      toast('原会话已失效，已在新对话中重新发送')
      return ask(question, true)
    }
    let why = reasonOf(failure)
    if (isAstray() && !failure.statusCode) {
      // It may have arrived all the same: the history knows, unless there is no network at all.
      talk.change(key, (one) => ({ ...one, isLive: false }))
      why = (await talk.loadNewest()) ?? why
    }
    talk.change(key, (one) => {
      if (!isAstray(one)) return one.isLive ? { ...one, isLive: false } : one
      return { ...one, isLive: false, isSettled: true, status: MessageStatus.failed, errorMessage: why }
    })
    if (!isKnown() && outcome !== 'ended') toast(talk.find(key)?.errorMessage || why)
    else if (outcome === 'late') toast('回答恢复中，请稍候')
    else if (outcome !== 'ended') toast('流式连接中断，正在恢复回答')
    following.start()
  }

  /** The service must stop too: before it has named the question, that waits for the name. */
  async function stop({ key, question, status: before, requestId: known }: Exchange) {
    if (following.stopping.has(key)) return
    following.stopping.add(key)
    talk.change(key, (one) => ({ ...one, status: MessageStatus.stopped, isLive: false }))
    if (!known) toast('已停止')
    const own = sent.get(key)
    const requestId = known || (await own?.requestId) || ''
    own?.end('stopped')
    const asked = { requestId, reason: '用户手动停止' }
    const answer = requestId ? await outcomeOf(chatApi.stop(asked)) : { statusCode: 100, msg: '', isUnheard: false }
    const { statusCode, msg, isUnheard } = answer
    const isDone = statusCode === 100 || statusCode === 103
    if (known || !isDone) toast(msg || (isDone ? '已停止' : '停止失败'))
    talk.change(key, (one) => ({
      ...one,
      requestId,
      status: isDone ? MessageStatus.stopped : before,
      isSettled: !requestId,
    }))
    if (!isDone && !isUnheard && talk.question.value === question) talk.question.value = ''
    following.stopping.delete(key)
    following.start()
  }
  onUnmounted(() => {
    for (const { end } of sent.values()) end('stopped')
  })

  return {
    ask,
    stop,
    /** The newest answer, while it is written. An older one that has never finished is in nobody's way. */
    running: computed(() => talk.exchanges.value.slice(-1).find(isRunning)),
    isSending: computed(() => talk.exchanges.value.some(({ isLive }) => isLive)),
  }
}
