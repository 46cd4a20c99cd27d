// The AI assistant: conversations, questions with their answers, and what the user agrees to.
import type { ChatConfig, ChatRecord, ReplayItem } from '../../src/api/chatAI'
import { area, type Call, ok, refuse, remove } from '../answer'
import { accept, pending, settle } from '../assistant/cards'
import { scriptFor } from '../assistant/scripts'
import { end, findJob, findTalk, type Job, newJob, newTalk, ownTalks, type Talk, talks } from '../assistant/talk'
import { write } from '../assistant/write'
import { cents } from '../numbers'
import { textOf } from '../time'
import { kept } from '../world'

/**
 * A price is in points per 1000 characters of answer. A model may lack one, and ask then counts it
 * as 0.
 */
const MODELS: ChatConfig['modelList'] = [
  { providerId: 'wo-pro', text: 'WoChat/Pro', vendorName: '沃言 Pro', price: 0.5, configured: true },
  { providerId: 'wo-lite', text: 'WoChat/Lite', vendorName: '沃言 Lite', price: 0, configured: true },
  { providerId: 'wo-code', vendorName: '沃言 Code', configured: false, configHint: '企业尚未开通该模型' },
]
/** Compute points that everybody has to begin with. */
const POINTS = 100
const settings = kept('assistantSettings', () => new Map<string, { hidesReasoning?: boolean; spent?: number }>())
/**
 * Puts the object into the map at the first request, so that callers can simply assign to what
 * they get and the change is kept.
 */
const settingsOf = ({ world, me }: Call) => {
  const own = settings(world).get(me.id) ?? {}
  settings(world).set(me.id, own)
  return own
}

const NAMELESS = '新对话'
/**
 * Spreading splits the text by code points, so that the cut can't fall inside an emoji made of two
 * UTF-16 units.
 */
const short = (text: string) => (text.length > 18 ? `${[...text].slice(0, 18).join('')}...` : text)

const resultOf = ({ answer, reasoning, status, error }: Job) => ({
  answer,
  reasoningContent: reasoning,
  messageStatus: status,
  errorMessage: error,
})
/**
 * Also serves for an answer still being written: endedAt is then unset and answerTime is null.
 */
const recordOf = (job: Job): ReplayItem => ({
  requestId: job.requestId,
  events: [],
  message: {
    ...resultOf(job),
    requestId: job.requestId,
    question: job.question,
    questionTime: new Date(job.askedAt).toISOString(),
    answerTime: job.endedAt ? new Date(job.endedAt).toISOString() : null,
    parts: job.parts,
    feedbackType: job.feedback,
  } satisfies ChatRecord,
})
/**
 * The || passes over an empty answer too, so a talk whose last answer has no text yet shows the
 * question instead.
 */
const rowOf = ({ id, name, changedAt, jobs }: Talk) => ({
  sessionId: id,
  name: name || NAMELESS,
  lastQuestion: jobs.at(-1)?.question ?? '',
  lastContent: (jobs.at(-1)?.answer || jobs.at(-1)?.question) ?? '',
  updateTime: textOf(changedAt),
})

interface Question {
  question?: string
  sessionId?: string
  providerId?: string
}
/** The answer is written whether its stream is read or not. */
function ask({ question = '', sessionId, providerId }: Question, call: Call) {
  if (!question.trim()) return refuse('请输入问题内容')
  // A new talk isn't in the store yet; it gets there further down, once the question is accepted.
  const talk = sessionId ? findTalk(call, sessionId) : newTalk(call.me.id)
  // A question with these words plays the loss of a conversation that already has questions: the
  // talk is removed, and the lookup that follows goes for an id that is gone.
  if (/会话丢失/.test(question) && talk.jobs.length) {
    remove(talks(call.world), talk)
    return findTalk(call, talk.id)
  }
  if (!talks(call.world).includes(talk)) talks(call.world).unshift(talk)
  const job = newJob(question)
  talk.jobs.push(job)
  talk.changedAt = Date.now()
  // Only a talk without a name gets one, so later questions replace neither the first one's text
  // nor a name the user has given.
  talk.name ||= short(question.replace(/\s+/g, ' ').trim())
  const script = scriptFor(call, question)
  // Says how many pulls realtimePull turns away before it hands out events: with 2, the third one
  // succeeds.
  talk.refusals = script.refusals ?? 0
  const own = settingsOf(call)
  const price = MODELS.find((one) => one.providerId === providerId)?.price ?? 0
  // At a price of 0.5, an answer of 400 characters costs 0.2 points. The cap keeps the surplus
  // that the config shows from falling below 0.
  own.spent = Math.min(POINTS, (own.spent ?? 0) + (price * script.text.length) / 1000)

  const encoder = new TextEncoder()
  const body = new ReadableStream<Uint8Array>({
    start(controller) {
      // A null frame ends the stream. The reader leaves the set before the controller closes,
      // since enqueueing on a closed controller throws.
      const read = (frame: object | null) => {
        if (frame) return controller.enqueue(encoder.encode(`data: ${JSON.stringify(frame)}\n\n`))
        job.readers.delete(read)
        controller.close()
      }
      // Joined before write starts, so that the stream misses none of the first frames.
      job.readers.add(read)
      write(call, talk, job, script)
    },
  })
  return new Response(body, { headers: { 'content-type': 'text/event-stream; charset=utf-8' } })
}

const PAGE = 20
type Asked = Record<string, string>

export default area(
  {
    '/chatAI/stream': ask,
    // 100 says that nothing more will come.
    '/chatAI/result': ({ requestId = '' }: Asked, call) => {
      const { job } = findJob(call, requestId)
      // 0 and 1 give 103, so the app asks again; 2 and the -2 that a stop sets give 100.
      return { ...ok(resultOf(job), ''), statusCode: job.status >= 0 && job.status !== 2 ? 103 : 100 }
    },
    '/chatAI/replay': ({ requestId = '' }: Asked, call) => ok(recordOf(findJob(call, requestId).job), ''),
    '/chatAI/realtimePull': ({ sessionId = '', cursor, take }: Asked, call) => {
      const talk = findTalk(call, sessionId)
      // The comparison uses the value before the decrement, so a count of 1 still refuses this
      // pull and leaves 0 for the next.
      if (talk.refusals && talk.refusals--) return refuse('', 244)
      // The cursor is used as an index into the log, yet the next one is the sessionSeq of the
      // last event. So sessionSeq has to be one above the event's index, or pulls would skip or
      // repeat events.
      const events = talk.log.slice(Number(cursor), Number(cursor) + Number(take))
      return ok({ events, nextCursor: events.at(-1)?.sessionSeq ?? Number(cursor) })
    },
    '/chatAI/stop': ({ requestId = '' }: Asked, call) => {
      const { talk, job } = findJob(call, requestId)
      // Only an answer in status 0 or 1 can be stopped, which keeps an ended one from being marked
      // as stopped afterwards.
      if (job.status !== 0 && job.status !== 1) return refuse('该回答已经结束', 103)
      end(talk, job, -2)
      return ok(null, '已停止')
    },
    '/chatAI/feedback': ({ requestId = '', feedbackType }: Asked, call) => {
      findJob(call, requestId).job.feedback = Number(feedbackType)
      return ok(null, '感谢您的反馈')
    },

    '/chatAI/approval/confirm': ({ token = '' }: Asked, call) => {
      const one = pending(call.world).get(token)
      // One test covers two cases: an unknown token yields undefined, which differs from the
      // user's id just as another person's does.
      if (one?.talk.userId !== call.me.id) return refuse('该操作已处理或已过期')
      accept(call, token, one)
      return ok({ status: 'confirmed' })
    },
    '/chatAI/approval/cancel': ({ token = '' }: Asked, call) => {
      if (pending(call.world).get(token)?.talk.userId !== call.me.id) return refuse('该操作已处理或已过期')
      settle(call.world, token, 'cancelled')
      return ok({ status: 'cancelled' })
    },

    '/chatAI/config': (_, call) => {
      const { hidesReasoning, spent = 0 } = settingsOf(call)
      const surplusPoints = cents(POINTS - spent)
      return ok({ modelList: MODELS, version: 'V4.0', surplusPoints, showReasoningTrace: !hidesReasoning })
    },
    '/chatAI/configSave': ({ showReasoningTrace }: Asked, call) => {
      // Values arrive as text, so 'false' has to be compared; as a condition it would count as
      // true.
      settingsOf(call).hidesReasoning = showReasoningTrace === 'false'
      return ok(null, '设置已保存')
    },

    '/chatAI/session/list': ({ pageIndex = '1', pageSize = '20' }: Asked, call) => {
      const all = ownTalks(call).sort((one, other) => other.changedAt - one.changedAt)
      // Page 2 of size 20 takes the items from 20 up to 40, and there are more if the total
      // exceeds 40.
      const last = Number(pageIndex) * Number(pageSize)
      const items = all.slice(last - Number(pageSize), last).map(rowOf)
      return ok({ items, pageIndex: Number(pageIndex), hasMore: all.length > last })
    },
    '/chatAI/session/add': (_, call) => {
      const talk = newTalk(call.me.id)
      talks(call.world).unshift(talk)
      return ok({ sessionId: talk.id, name: NAMELESS })
    },
    '/chatAI/session/detail': ({ sessionId = '', beforeRequestId, take }: Asked, call) => {
      const { jobs, name } = findTalk(call, sessionId)
      const at = beforeRequestId ? jobs.findIndex((one) => one.requestId === beforeRequestId) : jobs.length
      // Pages go backwards from the newest. Of 45 questions the first page holds 25 to 44, the
      // next one, asked for with the id of 25, holds 5 to 24, and the last 0 to 4 with hasMore
      // false.
      const from = Math.max(0, at - (Number(take) || PAGE))
      const records = jobs.slice(from, at).map(recordOf)
      return ok({
        records,
        hasMore: from > 0,
        nextBeforeRequestId: jobs[from]?.requestId ?? '',
        name: name || NAMELESS,
      })
    },
    '/chatAI/session/edit': ({ sessionId = '', name = '' }: Asked, call) => {
      if (!name.trim()) return refuse('请输入会话名称')
      findTalk(call, sessionId).name = name.trim()
      return ok(null, '保存成功')
    },
    '/chatAI/session/delete': ({ sessionId = '' }: Asked, call) => {
      remove(talks(call.world), findTalk(call, sessionId))
      return ok(null, '已删除')
    },
  },
  {
    tick(world) {
      // The confirm handler doesn't look at expiresAt itself; this regular pass is what settles
      // overdue cards as expired.
      for (const [token, { expiresAt }] of pending(world)) if (expiresAt < Date.now()) settle(world, token, 'expired')
    },
  },
)
