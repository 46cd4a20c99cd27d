// Follows each question to its end, whatever happens to its stream.
import { onUnmounted } from 'vue'
import * as chatApi from '@/api/chatAI'
import type { SessionEvent } from '@/api/chatParts'
import { toast } from '@/platform/dialogs'
import { onPageHide, onPageShow, usePage } from '@/platform/pages/page'
import { answerOf } from '@/service/request'
import { type Exchange, fold, isFinal, isRunning } from './exchange'
import type { Talk } from './talk'

const PAUSE = 2000
const TAKE = 50
const EXPIRED = 244
/** Whoever answers so will never answer otherwise. */
const OVER = [105, 404, 410]
const LOST = '回答未能取回，请稍后重新打开会话'
/** What becomes of a proposal after these is still to come. */
const UNDER_WAY = ['pending', 'executing', 'confirmed', 'creating', '', undefined]

const newLog = (sessionId: string) => ({ sessionId, cursor: 0, isOver: false, hasExpired: false })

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

  const isOpen = (one: Exchange) => !!one.requestId && !one.isSettled && !stopping.has(one.key)
  const isDue = () => !talk.history.isKnown || awaited.size > 0 || talk.exchanges.value.some(isOpen)

  async function askResult({ key, requestId }: Exchange) {
    const { statusCode, data } = await answerOf(chatApi.getResult({ requestId }))
    if (stopping.has(key)) return false
    if ([...OVER, EXPIRED].includes(statusCode)) unanswered.add(key)
    if (data) talk.take(key, 'result', data)
    return [100, 104].includes(statusCode) || unanswered.has(key)
  }
  /** The whole answer, with everything that the stream doesn't tell. */
  async function settle({ key, requestId }: Exchange) {
    const { statusCode, msg, data } = await answerOf(chatApi.replay({ requestId }))
    if (!statusCode || stopping.has(key)) return // without network it is asked again
    if (data?.message) talk.take(key, 'record', data)
    if (statusCode !== 100) toast(msg || '回放查询失败')
    if (statusCode !== 100 || !data?.message || unanswered.has(key))
      talk.change(key, (one) => {
        if (isFinal(one.status)) return { ...one, isSettled: true }
        return { ...one, isSettled: true, status: -1, errorMessage: msg || LOST }
      })
    if (talk.find(key)?.isSettled) onSettled()
  }
  async function follow({ key }: Exchange) {
    const now = () => talk.find(key)
    const one = now()
    if (!one) return
    const isOver = isFinal(one.status) || (!unanswered.has(key) ? await askResult(one) : true)
    const known = now()
    if (known && !known.isLive && (isOver || isFinal(known.status)) && !stopping.has(key)) await settle(known)
  }

  const ownerOf = (all: Exchange[], { requestId, payload }: SessionEvent) => {
    const id = (requestId || payload.requestId || '').toLowerCase()
    const at = all.findLastIndex((one) => !!id && one.requestId.toLowerCase() === id)
    if (at >= 0 || !payload.token) return at
    return all.findLastIndex(({ parts }) => parts.some(({ token }) => token === payload.token))
  }
  /** All at once: what has long been decided doesn't pass by again. */
  function takeLog(events: SessionEvent[]) {
    const all = [...talk.exchanges.value]
    for (const event of events) {
      const { schemaVersion, payload, eventName, sessionId } = event
      if (schemaVersion !== '2.0' || !payload || sessionId !== talk.sessionId.value) continue
      const at = ownerOf(all, event)
      const one = all[at]
      if (!one) continue
      const isNew = Number(event.sessionSeq) > one.sessionEventSeq
      if (isNew && eventName === 'error.occurred' && isRunning(one) && !one.isLive && Number(payload.code) !== EXPIRED)
        toast(payload.message ?? '')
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
    for (let more = !log.isOver && !!sessionId; more; ) {
      const { statusCode, data } = await answerOf(chatApi.realtimePull({ sessionId, cursor: log.cursor, take: TAKE }))
      if (statusCode === EXPIRED && !log.hasExpired) {
        Object.assign(log, { hasExpired: true, cursor: 0 })
        await talk.loadNewest()
        continue
      }
      log.isOver = [...OVER, EXPIRED].includes(statusCode)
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
