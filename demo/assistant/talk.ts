// Conversations: each question is a job of its own, which the stream, the result, the event log and the replay all show.
import type { MessageStatus } from '../../src/api/chatAI'
import type { ChatPart, EventPayload, SessionEvent } from '../../src/api/chatParts'
import { type Call, Refusal, refuse, stop } from '../answer'
import { records, type World } from '../world'
import { sampleTalks } from './samples'

export interface Job {
  requestId: string
  question: string
  askedAt: number
  endedAt: number
  reasoning: string
  answer: string
  status: MessageStatus
  error: string
  parts: ChatPart[]
  feedback: number
  /** Who reads along. Nothing more comes after a frame that ends it. */
  readers: Set<(frame: object | null) => void>
}
export interface Talk {
  id: string
  userId: string
  name: string
  createdAt: number
  changedAt: number
  jobs: Job[]
  log: SessionEvent[]
  /** How often the log is still refused, as if it had grown too old. */
  refusals: number
}

export const newJob = (question: string, given: Partial<Job> = {}): Job => ({
  requestId: crypto.randomUUID(),
  question,
  askedAt: Date.now(),
  endedAt: 0,
  reasoning: '',
  answer: '',
  status: 0,
  error: '',
  parts: [],
  feedback: 0,
  readers: new Set(),
  ...given,
})
export const newTalk = (userId: string, given: Partial<Talk> = {}): Talk => ({
  id: crypto.randomUUID(),
  userId,
  name: '',
  createdAt: Date.now(),
  changedAt: Date.now(),
  jobs: [],
  log: [],
  refusals: 0,
  ...given,
})

export const talks = records('assistantTalks', (world: World): Talk[] =>
  sampleTalks(world).map(({ jobs, ...talk }) =>
    newTalk(talk.userId, { ...talk, jobs: jobs.map(({ question, ...job }) => newJob(question, job)) }),
  ),
)
export function lost(): never {
  throw new Refusal(refuse('会话不存在', 102))
}
/** Conversations are private. */
export const ownTalks = ({ world, me }: Call) => talks(world).filter(({ userId }) => userId === me.id)
export const findTalk = (call: Call, id: string) => ownTalks(call).find((one) => one.id === id) ?? lost()

export function findJob(call: Call, requestId: string) {
  for (const talk of ownTalks(call)) {
    const job = talk.jobs.find((one) => one.requestId === requestId)
    if (job) return { talk, job }
  }
  return stop('该回答不存在或已被删除')
}

/** Writes into the log of the conversation. */
export function log(talk: Talk, { requestId }: Job, eventName: string, payload: EventPayload = {}) {
  const event = { eventId: `evt_${crypto.randomUUID()}`, sessionSeq: talk.log.length + 1, sessionId: talk.id }
  talk.log.push({ schemaVersion: '2.0', ...event, requestId, eventName, payload: structuredClone(payload) })
}
/** Tells those who read the answer as it is written. */
export function say(talk: Talk, job: Job, eventName: string, more: object = {}) {
  for (const read of job.readers) read({ eventName, requestId: job.requestId, sessionId: talk.id, ...more })
}

export function setPart(talk: Talk, job: Job, part: ChatPart) {
  const known = job.parts.find(({ partId }) => partId === part.partId)
  const partVersion = (known?.partVersion ?? 0) + 1
  const next = { ...known, ...part, partVersion }
  job.parts = known ? job.parts.map((one) => (one === known ? next : one)) : [...job.parts, next]
  log(talk, job, 'part.upsert', { part: next })
}

/** The answer has come to its end, or waits for its user. */
export function end(talk: Talk, job: Job, status: MessageStatus, error = '') {
  job.status = status
  job.error = error
  job.endedAt = Date.now()
  talk.changedAt = Date.now()
  if (status !== 3) log(talk, job, 'message.completed')
  say(talk, job, 'stream.completed', { payload: { messageStatus: status }, errorMessage: error, msg: error })
  for (const read of job.readers) read(null)
  job.readers.clear()
}
