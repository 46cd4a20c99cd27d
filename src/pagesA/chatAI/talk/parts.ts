// The rules by which the parts of an answer change, wherever the news comes from.
import type { ChatPart, EventPayload, TraceEvent } from '@/api/chatParts'
import { parseChatAITime } from './time'

export const isCard = ({ type }: ChatPart) => type === 'approval_card' || type === 'plan_card'
const isUndecided = ({ status }: ChatPart) => !status || status === 'pending'

/** Puts a part in its place, unless what stands there is at least as new. */
export function upsertPart(parts: ChatPart[], part?: ChatPart | null): ChatPart[] {
  if (!part?.partId) return parts
  const known = parts.find(({ partId }) => partId === part.partId)
  if (!known) return [...parts, part]
  if ((Number(part.partVersion) || 1) <= (Number(known.partVersion) || 0)) return parts
  return parts.map((one) => (one === known ? part : one))
}

const EFFECTS: Record<string, (payload: EventPayload) => Partial<ChatPart>> = {
  'approval.status': ({ status }) => (status ? { status } : {}),
  // With results, it has been carried out.
  'approval.resolved': ({ status, results }) => ({ status: status || (results ? 'confirmed' : 'cancelled') }),
  'approval.retry_exhausted': () => ({ status: 'pending', retryExhausted: true }),
  'approval.execution_recovered': () => ({ status: 'pending', retryExhausted: false }),
  'approval.superseded': () => ({ status: 'superseded' }),
}
export const isAboutCard = (eventName: string) => Object.hasOwn(EFFECTS, eventName)

const madeFrom = (payload: EventPayload, more: Partial<ChatPart>): ChatPart => ({
  partId: `approval_${payload.token}`,
  type: 'approval_card',
  partVersion: 1,
  token: payload.token,
  title: payload.title ?? '',
  ...more,
})

/** What has become of a proposal, with its results. */
export function applyApproval(parts: ChatPart[], eventName: string, payload: EventPayload): ChatPart[] {
  const { token, items = [], expireTime = '', results } = payload
  if (!token) return parts
  if (eventName === 'approval.created')
    return upsertPart(parts, madeFrom(payload, { items, expireTime, status: 'pending' }))
  const effect = EFFECTS[eventName]?.(payload)
  if (!effect) return parts
  const changed = parts.map((one) => (isCard(one) && one.token === token ? { ...one, ...effect } : one))
  if (!results) return changed
  const partId = `result_${token}`
  return [
    ...changed.filter((one) => one.partId !== partId),
    madeFrom(payload, { partId, type: 'operation_result', status: effect.status, results }),
  ]
}

function detailOf({ detailJson }: TraceEvent): EventPayload {
  try {
    const detail = typeof detailJson === 'string' ? JSON.parse(detailJson) : detailJson
    return detail && typeof detail === 'object' ? detail : {}
  } catch {
    return {}
  }
}
/** The proposals of an answer whose parts the service hasn't kept. */
export const partsFrom = (events: TraceEvent[]) =>
  events.reduce<ChatPart[]>((parts, event) => {
    const detail = detailOf(event)
    return applyApproval(parts, String(event.eventName).toLowerCase(), { ...detail, token: detail.token || undefined })
  }, [])

/** A card that nobody has decided may have its results, or be too old. */
const settled = (parts: ChatPart[]) =>
  parts.map((one) => {
    if (one.type !== 'approval_card' || !isUndecided(one)) return one
    const result = parts.find(({ type, token }) => type === 'operation_result' && token && token === one.token)
    if (result) return { ...one, status: result.status || 'confirmed' }
    return parseChatAITime(one.expireTime) < Date.now() ? { ...one, status: 'expired' } : one
  })

/** Takes what the service has kept. A decision that this phone knows of already stays, unless it is asked for again. */
export const takeParts = (held: ChatPart[], kept: ChatPart[]) =>
  settled([
    ...kept.map((part) => {
      const known = held.find(({ partId }) => partId === part.partId)
      const isOlder = Number(known?.partVersion ?? 0) > Number(part.partVersion ?? 0)
      const isRetry = !!part.retryExhausted && !known?.retryExhausted
      return known && (isOlder || (isCard(part) && isUndecided(part) && !isUndecided(known) && !isRetry)) ? known : part
    }),
    ...held.filter(({ partId }) => !kept.some((part) => part.partId === partId)),
  ])
