/*
 * Checks how news of a question is folded into one `Exchange`, and how replayed pages are searched
 * and joined. The helpers build small frames, log events and records and apply them in the given
 * order, so a test reads as a sequence of arrivals. Much of it is about precedence: the open
 * stream goes before log and result, and longer text before shorter. `fold` returns its outcome,
 * so each step has to go on from the exchange the last one gave.
 */
import { expect, test } from 'vitest'
import type { SessionEvent } from '@/api/chatParts'
import { readEvent } from '@/api/chatStream'
import { type Exchange, fold, newExchange } from './exchange'
import { joinPage, ownerOf, recordIn } from './history'

const asked = (given: Partial<Exchange> = {}) => newExchange({ question: '建任务', isLive: true, ...given })
const ofStream = (frames: Parameters<typeof readEvent>[0][], one = asked()) =>
  frames.reduce<Exchange>((now, frame) => fold(now, 'stream', readEvent(frame)), one)
const event = (sessionSeq: number, eventName: string, payload: SessionEvent['payload']): SessionEvent => ({
  schemaVersion: '2.0',
  eventId: `evt_${sessionSeq}`,
  sessionId: 's',
  sessionSeq,
  eventName,
  payload,
})
const ofLog = (events: SessionEvent[], one: Exchange) => events.reduce((now, event) => fold(now, 'event', event), one)

const delta = (textDelta: string) => ({ eventName: 'part.delta', requestId: 'r1', payload: { textDelta } })
/**
 * `takeEvent` takes the answer's text only from a markdown part whose id starts with `answer_`;
 * other parts leave the answer alone.
 */
const whole = (text: string, partVersion = 1) => ({
  part: { partId: 'answer_r1', type: 'markdown', partVersion, text },
})

test('a stream is read as it is written, whatever else tells of the same text', () => {
  let one = ofStream([{ eventName: 'intent.started', requestId: 'r1' }])
  expect(one).toMatchObject({ requestId: 'r1', status: 1, progress: '正在分析问题意图...' })
  one = ofStream([delta('你'), delta('好')], one)
  // While `isLive` holds, a result may add reasoning and `bizResult`, but its answer and status
  // are dropped, so 你好 stays.
  one = fold(one, 'result', { answer: '你好，我', reasoningContent: '先打招呼', messageStatus: 1, bizResult: '图' })
  one = ofLog([event(3, 'part.upsert', whole('你好，我是'))], one)
  expect(one).toMatchObject({ answer: '你好', reasoningContent: '先打招呼', status: 1 })
  one = ofStream([delta('，我是助手'), { eventName: 'stream.completed', payload: { messageStatus: 'Completed' } }], one)
  expect(one).toMatchObject({ answer: '你好，我是助手', status: 2, isLive: false, isSettled: false })
  // Without a `messageStatus` a record counts as done, and a final answer replaces the held one
  // even if it doesn't begin with it. The null `bizResult` leaves 图 in place.
  const message = { answer: '你好，我是助手。', questionTime: '2026-05-01T00:00:00Z', bizResult: null }
  one = fold(one, 'record', { message })
  expect(one).toMatchObject({
    answer: '你好，我是助手。',
    bizResult: '图',
    status: 2,
    isSettled: true,
    parts: [{ partId: 'answer_r1' }],
  })
})

test('after a break the log and the result go on with the text, and never take any away', () => {
  let one = { ...ofStream([delta('一二三')]), isLive: false }
  // Number 5 is taken first, so number 4 is no longer greater than `sessionEventSeq` and is
  // dropped with its shorter text.
  one = ofLog([event(5, 'part.upsert', whole('一二三四', 2)), event(4, 'part.upsert', whole('一', 1))], one)
  // Status 1 isn't final, so a text is taken only if it begins with the held one: 一二 doesn't begin
  // with 一二三四, but 一二三四五 below does.
  one = fold(one, 'result', { answer: '一二', messageStatus: 1 })
  expect(one.answer).toBe('一二三四')
  one = fold(one, 'result', { answer: '一二三四五', messageStatus: 1 })
  // Even a final result can't erase: an empty answer is falsy, and `longer` then keeps the held
  // text.
  expect(fold(one, 'result', { answer: '', messageStatus: -1, errorMessage: '模型繁忙' })).toMatchObject({
    answer: '一二三四五',
    status: -1,
    errorMessage: '模型繁忙',
  })
})

test.each([
  [
    { eventName: 'error.occurred', msg: '稍等', payload: { recoverable: true } },
    { status: 1, isLive: true },
  ],
  [
    { eventName: 'error.occurred', msg: '额度不足' },
    { status: -1, isLive: false, errorMessage: '额度不足' },
  ],
  [
    { eventName: 'stream.completed', statusCode: 500 },
    { status: -1, errorMessage: '请求失败' },
  ],
  [
    { eventName: 'stream.completed', messageStatus: 'waitingApproval' },
    { status: 3, isLive: false },
  ],
  // Nobody knows yet how it has ended: it is asked for.
  [
    { eventName: 'stream.completed', statusCode: 200 },
    { status: 1, isLive: false },
  ],
])('%j ends, or not', (frame, expected) => {
  // The first frame sets status 1, which stays wherever the second brings no status of its own.
  expect(ofStream([{ eventName: 'intent.started', requestId: 'r1' }, frame])).toMatchObject(expected)
})

test('an answer that has ended without a word says why', () => {
  // No status means done here too. The service's reason then shows only where there is no answer,
  // while status -1 without a reason gets the general text.
  const ended = (more: object) => fold(asked({ isLive: false }), 'record', { message: { requestId: 'r1', ...more } })
  expect(ended({ errorMessage: '没有可用的数据' }).errorMessage).toBe('没有可用的数据')
  expect(ended({ errorMessage: '重试过一次', answer: '好了' }).errorMessage).toBe('')
  expect(ended({ messageStatus: -1 }).errorMessage).toBe('请求失败')
})

test('a missing id that comes written out is none', () => {
  const frame = { eventName: 'intent.started', requestId: 'undefined', payload: { requestId: 'r1' }, sessionId: 'NULL' }
  expect(readEvent(frame)).toMatchObject({ requestId: 'r1', sessionId: '' })
})

const LATER = new Date(Date.now() + 3600000).toISOString()
const created = (expireTime = LATER) => ({ token: 't', title: 'task_create', items: [], expireTime })
const statuses = ({ parts }: Exchange) => parts.map(({ type, status }) => `${type} ${status}`)

test('a proposal shows what has become of it, from the log as from the replay', () => {
  const events = [event(1, 'approval.created', created())]
  let one = ofLog(events, asked({ requestId: 'r1' }))
  expect(statuses(one)).toEqual(['approval_card pending'])
  one = ofLog([event(2, 'approval.retry_exhausted', { token: 't' })], one)
  expect(one.parts[0]).toMatchObject({ status: 'pending', retryExhausted: true })
  const resolved = { token: 't', results: [{ status: 'success' }] }
  // Both events carry number 3, so the second isn't greater and is skipped: the card stays
  // confirmed instead of being superseded.
  one = ofLog([event(3, 'approval.resolved', resolved), event(3, 'approval.superseded', { token: 't' })], one)
  expect(statuses(one)).toEqual(['approval_card confirmed', 'operation_result confirmed'])

  // `detailJson` comes as a string or as an object, names come in mixed case, and text that can't
  // be parsed must add no part.
  const trace = [
    { eventName: 'approval.created', detailJson: JSON.stringify(created()) },
    { eventName: 'Approval.Resolved', detailJson: resolved },
    { eventName: 'approval.created', detailJson: 'no JSON' },
  ]
  const replayed = fold(asked(), 'record', { message: { requestId: 'r1' }, events: trace })
  expect(statuses(replayed)).toEqual(['approval_card confirmed', 'operation_result confirmed'])
})

test('a proposal hears what becomes of it, also from a later question', () => {
  const first = ofLog([event(1, 'approval.created', created())], asked({ requestId: 'r1' }))
  const all = [first, asked({ requestId: 'r2' })]
  const owner = (name: string, token: string, requestId?: string) =>
    ownerOf(all, { ...event(2, name, { token }), requestId })
  // The token goes before the request id: the card belongs to the first question though the event
  // names r2. For a new proposal with an unheld token the id decides, whatever its case.
  expect(owner('approval.superseded', 't', 'r2')).toBe(0)
  expect(owner('approval.resolved', 't')).toBe(0)
  expect(owner('approval.created', 'new', 'R2')).toBe(1)
  expect(owner('approval.resolved', 'unknown')).toBe(-1)
})

test('an old proposal has expired; a decision of this phone outlives an older replay', () => {
  const card = { partId: 'approval_t', type: 'approval_card', token: 't', status: 'pending' }
  const replay = (expireTime: string, one = asked()) =>
    statuses(fold(one, 'record', { message: { parts: [{ ...card, expireTime }] } }))
  expect(replay('/Date(1000)/')).toEqual(['approval_card expired'])
  expect(replay(LATER)).toEqual(['approval_card pending'])
  const confirmed = () => asked({ parts: [{ ...card, status: 'confirmed' }] })
  // A pending replay doesn't undo a confirmation already held; one with `retryExhausted` does, as
  // the next case shows.
  expect(replay(LATER, confirmed())).toEqual(['approval_card confirmed'])
  const again = { message: { parts: [{ ...card, retryExhausted: true }] } }
  expect(statuses(fold(confirmed(), 'record', again))).toEqual(['approval_card pending'])
})

const record = (id: string, question = id) => ({ message: { requestId: id, question, answer: `${question}！` } })
test.each([
  ['alone', { requestId: 'b', ...record('b') }],
  ['among records', { records: [record('a'), record('b')] }],
  ['among messages', { messages: [record('a').message, { requestId: 'b', ...record('b') }] }],
  ['as a message', { messages: [record('a').message, record('b').message] }],
])('a replay brings the question %s', (_, answer) => {
  expect(recordIn(answer, 'b')?.message?.question).toBe('b')
})

/**
 * A trailing question mark stands for an exchange without an id: `没发?` gets the question 没发 and an
 * empty `requestId`. `order` writes the mark back, so expectations use the same notation.
 */
const held = (...ids: string[]) =>
  ids.map((id) =>
    newExchange({ question: id.replace('?', ''), requestId: id.endsWith('?') ? '' : id, isSettled: true }),
  )
const order = (all: Exchange[]) => all.map(({ requestId, question }) => requestId || `${question}?`).join(' ')

// A newest page is joined where ids are shared: b, c, d over a, b, c keeps a and gives a b c d.
// With nothing shared, x, y replaces a, b, as questions between them may be unknown.
test.each([
  ['the newest page, over what the phone had', held('a', 'b', 'c'), ['b', 'c', 'd'], true, 'a b c d'],
  ['a gap is left to the service', held('a', 'b'), ['x', 'y'], true, 'x y'],
  [
    'a question that never went out keeps its place',
    held('a', 'b', '没发?', 'c'),
    ['b', 'c', 'd'],
    true,
    'a b 没发? c d',
  ],
  ['one whose id never came is found by its words', held('a', 'q?'), ['a', 'q'], true, 'a q'],
  ['an older page, above', held('c', 'd'), ['a', 'b', 'c'], false, 'a b c d'],
])('%s', (_, before, ids, isNewest, expected) => {
  expect(
    order(
      joinPage(
        before,
        ids.map((id) => record(id)),
        isNewest,
      ),
    ),
  ).toBe(expected)
})
