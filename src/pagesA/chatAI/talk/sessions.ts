// The conversations as this phone last saw them, of each user in each company: they open at once, and without network.
import type { ChatSession } from '@/api/chatAI'
import { ownKey } from '@/common/ownKey'
import { getStorage, setStorage } from '@/platform/storage'
import type { Exchange } from './exchange'
import { parseChatAITime } from './time'

export interface StoredSession extends ChatSession {
  recentMessages: Exchange[]
}

const SESSIONS = 40
const MESSAGES = 30
/** Of all answers together: a phone's storage holds no more than a few million characters. */
const ROOM = 1_500_000

const key = () => ownKey('chat_ai_v3_sessions_v1')

/** The latest first. */
export function listSessions(): StoredSession[] {
  const stored = getStorage<StoredSession[]>(key())
  return Array.isArray(stored) ? stored : []
}
export const getSessionById = (id: string) => listSessions().find(({ sessionId }) => sessionId === id)

function write(all: StoredSession[]) {
  const time = ({ updateTime }: StoredSession) => parseChatAITime(updateTime) || 0
  let room = ROOM
  const kept = all
    .sort((one, other) => time(other) - time(one))
    .slice(0, SESSIONS)
    .map((one) => {
      const recentMessages = one.recentMessages.slice(-MESSAGES)
      room -= JSON.stringify(recentMessages).length
      return { ...one, recentMessages: room > 0 ? recentMessages : [] }
    })
  setStorage(key(), kept)
}

type Given = Partial<StoredSession> & { sessionId: string }
/** Changes what is given; the rest of each conversation stays, and so does its name until there is another. */
export function upsertSessions(given: Given[]): StoredSession[] {
  const all = new Map(listSessions().map((one) => [one.sessionId, one]))
  const changed = given.map((one) => {
    const known = all.get(one.sessionId)
    const name = isNameless(one.name) ? known?.name : one.name
    return { recentMessages: [], ...known, ...one, name }
  })
  for (const one of changed) all.set(one.sessionId, one)
  write([...all.values()])
  return changed
}
export const upsertSession = (given: Given) => upsertSessions([given])
export const removeSession = (id: string) => write(listSessions().filter(({ sessionId }) => sessionId !== id))

export const NAMELESS = '新对话'
/** No name, as long as nobody has asked anything. */
export const isNameless = (name?: string | null) => !name?.trim() || name === NAMELESS

/** After its first question. */
export function buildSessionName(question: string) {
  const text = question.replace(/\s+/g, ' ').trim()
  // Not through the middle of an emoji.
  return text.length > 18 ? `${text.slice(0, 18).replace(/[\uD800-\uDBFF]$/, '')}...` : text || NAMELESS
}
