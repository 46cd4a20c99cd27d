import type { ReplayAnswer, ReplayItem } from '@/api/chatAI'
import type { SessionEvent } from '@/api/chatParts'
import { type Exchange, fold, newExchange } from './exchange'
import { isAboutCard, isCard } from './parts'

export const idOf = ({ requestId, message }: ReplayItem) => message?.requestId || requestId || ''

/** The question that was asked for. */
export function recordIn(answer: ReplayAnswer | null, requestId: string): ReplayItem | undefined {
  if (answer?.message) return answer
  const messages = (answer?.messages ?? []).map((one) => (one.message ? one : { message: one, events: one.events }))
  return [...(answer?.records ?? []), ...messages].find((one) => one.message && [requestId, ''].includes(idOf(one)))
}

/** Which of them an event is about. What becomes of a proposal may come with a later question. */
export function ownerOf(all: Exchange[], { eventName, requestId, payload }: SessionEvent) {
  const { token } = payload
  const holdsCard = ({ parts }: Exchange) => parts.some((one) => isCard(one) && one.token === token)
  const holder = token && isAboutCard(eventName) ? all.findLastIndex(holdsCard) : -1
  const id = (requestId || payload.requestId || '').toLowerCase()
  return holder >= 0 ? holder : all.findLastIndex((one) => !!id && one.requestId.toLowerCase() === id)
}

/**
 * Puts a page of the service's history among what is shown, each exchange once and in the service's order. What the
 * service doesn't know stays behind what it followed.
 */
export function joinPage(held: Exchange[], records: ReplayItem[], isNewest: boolean): Exchange[] {
  const known = new Set(held.map(({ requestId }) => requestId))
  /** What has become of those that are in the page. */
  const now = new Map<Exchange | undefined, Exchange>()
  const page = records.flatMap((record) => {
    const id = idOf(record)
    const question = record.message?.question ?? ''
    if (!record.message || !id) return []
    // One that went out but never heard of its id is known by its words.
    const isIt = (one: Exchange) =>
      one.requestId ? one.requestId === id : !known.has(id) && !one.isLive && one.question === question
    const own = held.find((one) => !now.has(one) && isIt(one))
    const joined = fold(own ?? newExchange({ question }), 'record', record)
    if (own) now.set(own, joined)
    return joined
  })
  const all = [...page]
  // Between the newest page and what has nothing in common with it there may be a gap: that comes back from the service.
  const isApart = isNewest && page.length > 0 && !now.size
  held.forEach((one, at) => {
    if (now.has(one) || (isApart && one.isSettled && one.requestId)) return
    const before = held[at - 1]
    const place = all.indexOf(now.get(before) ?? before!)
    const otherwise = isNewest && one.requestId && one.isSettled ? 0 : all.length
    all.splice(place < 0 ? otherwise : place + 1, 0, one)
  })
  return all
}
