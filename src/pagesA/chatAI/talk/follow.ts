// Follows each question to its end, whatever happens to its stream.
import { onUnmounted } from 'vue'
import * as chatApi from '@/api/chatAI'
import { MessageStatus } from '@/api/chatAI'
import type { SessionEvent } from '@/api/chatParts'
import { toast } from '@/platform/dialogs'
import { onPageHide, onPageShow, usePage } from '@/platform/pages/page'
import { AssistantCode } from '@/service/featureCodes'
import { answerOf } from '@/service/request'
import { type Exchange, fold, isFinal, isRunning } from './exchange'
import { ownerOf, recordIn } from './history'
import { isCard } from './parts'
import type { Talk } from './talk'

const PAUSE = 2000
const TAKE = 50
/** After these codes, the service will never answer the same question otherwise. */
const OVER = [AssistantCode.inMaintenance, AssistantCode.missing, AssistantCode.withdrawn, AssistantCode.expired]
const LOST = '回答未能取回，请稍后重新打开会话'
const OFFLINE = '网络中断，恢复后继续显示回答'
/** A proposal in one of these states is still going to change. */
const UNDER_WAY = ['pending', 'executing', 'confirmed', 'creating', '', undefined]

/** Nobody can agree to a proposal in these states. An answer that waits for nothing else isn't followed. */
const GONE = ['expired', 'superseded', 'replaced']
const isGone = ({ status, parts }: Exchange) => {
  const cards = parts.filter(isCard)
  return status === MessageStatus.waiting && cards.length > 0 && cards.every((one) => GONE.includes(one.status ?? ''))
}

const newLog = (sessionId: string) => ({ sessionId, asked: '', cursor: 0, isOver: false, hasExpired: false })

export function useFollowing(talk: Talk, onSettled: () => void) {
  const page = usePage()
  /** Exchanges that are being stopped: an older answer mustn't set them going again. */
  const stopping = new Set<string>()
  /** Proposals that the user has agreed to. */
  const awaited = new Set<string>()
  const unanswered = new Set<string>()
  let log = newLog('')
  let isOn = false
  let isWanted = false
  let wake = () => {}

  const isOpen = (one: Exchange) => !!one.requestId && !one.isSettled && !isGone(one) && !stopping.has(one.key)
  const isDue = () => !talk.history.isKnown || awaited.size > 0 || talk.exchanges.value.some(isOpen)

  async function askResult({ key, requestId }: Exchange) {
    const { statusCode, data } = await answerOf(chatApi.getResult({ requestId }))
    if (stopping.has(key)) return false
    if (OVER.includes(statusCode)) unanswered.add(key)
    talk.change(key, (one) => {
      if (!statusCode === (one.progress === OFFLINE)) return one
      return { ...one, progress: statusCode ? '' : OFFLINE }
    })
    if (data) talk.take(key, 'result', data)
    return [100, 104].includes(statusCode) || unanswered.has(key)
  }
  /** The whole answer, with everything that the stream doesn't tell. */
  async function settle({ key, requestId }: Exchange) {
    const { statusCode, msg, data } = await answerOf(chatApi.replay({ requestId }))
    if (!statusCode || stopping.has(key)) return // without network it is asked again
    if (!talk.find(key)) return // its conversation has been lost, which the user knows
    const record = recordIn(data, requestId)
    if (record) talk.take(key, 'record', record)
    if (statusCode !== 100) toast(msg || '回放查询失败')
    // Where the result can't be asked for any more, this was the last time.
    if (statusCode !== 100 || !record || unanswered.has(key))
      talk.change(key, (one) => {
        if (!isRunning(one)) return { ...one, isSettled: true }
        const errorMessage = (statusCode !== 100 && msg) || LOST
        return { ...one, isSettled: true, status: MessageStatus.failed, errorMessage }
      })
    if (talk.find(key)?.isSettled) onSettled()
  }
  async function follow({ key }: Exchange) {
    const now = () => talk.find(key)
    const one = now()
    if (!one) return
    const isOver = isFinal(one.status) || (!unanswered.has(key) ? await askResult(one) : true)
    const known = now()
    // Where the log is closed, only the record shows what is proposed.
    const isDone =
      isOver || (!!known && (isFinal(known.status) || (log.isOver && known.status === MessageStatus.waiting)))
    if (known && !known.isLive && isDone && !stopping.has(key)) await settle(known)
  }

  /** All events at once: a proposal that was decided long ago isn't shown as open again, even for a moment. */
  function takeLog(events: SessionEvent[]) {
    const all = [...talk.exchanges.value]
    for (const event of events) {
      const { schemaVersion, payload, eventName, sessionId } = event
      if (schemaVersion !== '2.0' || !payload || sessionId !== talk.sessionId.value) continue
      const at = ownerOf(all, event)
      const one = all[at]
      if (!one) continue
      const isNew = Number(event.sessionSeq) > one.sessionEventSeq
      const error = eventName === 'error.occurred' && Number(payload.code) !== AssistantCode.expired && payload.message
      if (error && isNew && isRunning(one) && !one.isLive) toast(error)
      all[at] = fold(one, 'event', event)
    }
    talk.exchanges.value = all
    for (const { parts } of all)
      for (const { type, token = '', status } of parts)
        if (type === 'operation_result' || !UNDER_WAY.includes(status)) awaited.delete(token)
  }
  async function readLog() {
    const sessionId = talk.sessionId.value
    const found: SessionEvent[] = []
    if (log.sessionId !== sessionId) log = newLog(sessionId)
    // A log that is closed for one question may be open for the next.
    const asked = talk.exchanges.value.at(-1)?.key ?? ''
    if (log.asked !== asked) Object.assign(log, { asked, isOver: false, hasExpired: false })
    for (let more = !log.isOver && !!sessionId; more; ) {
      const { statusCode, data } = await answerOf(chatApi.realtimePull({ sessionId, cursor: log.cursor, take: TAKE }))
      if (statusCode === AssistantCode.expired && !log.hasExpired) {
        Object.assign(log, { hasExpired: true, cursor: 0 })
        await talk.loadNewest()
        continue
      }
      log.isOver = OVER.includes(statusCode)
      if (statusCode !== 100 || sessionId !== talk.sessionId.value) break
      found.push(...data.events)
      more = data.events.length >= TAKE && data.nextCursor > log.cursor
      log.cursor = Math.max(log.cursor, data.nextCursor)
    }
    if (found.length) takeLog(found)
  }

  async function goRound() {
    if (!talk.history.isKnown) await talk.loadNewest()
    if (awaited.size || talk.exchanges.value.some(isOpen)) await readLog()
    for (const one of talk.exchanges.value.filter(isOpen)) await follow(one)
  }
  async function goOn() {
    isOn = true
    while (page.isShown() && isDue()) {
      isWanted = false
      await goRound()
      if (isWanted || !isDue()) continue
      await new Promise<void>((done) => {
        wake = done
        setTimeout(done, PAUSE)
      })
    }
    isOn = false
  }
  /** Looks at once, and again until there is nothing left to wait for. */
  function start() {
    isWanted = true
    wake()
    if (!isOn) goOn()
  }
  onPageShow(start)
  // The phone may end the app while nobody looks.
  onPageHide(talk.save)
  onUnmounted(talk.save)

  return { start, stopping, awaited }
}
export type Following = ReturnType<typeof useFollowing>
