/*
 * Runs `requestStream` against a faked service and checks what its handlers are told, in which
 * order. The handlers all push into `heard`, which `beforeEach` empties, so one comparison shows
 * frames, end and errors together. `requestStream` returns no promise to wait for, so most tests
 * poll `heard` until the expected entries are there.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shownToast } from '@/platform/dialogs'
import { store } from '@/store'
import { type Call, fakeService, freshApp } from '../../tests/service'
import { requestStream } from './requestStream'

const PATH = '/chatAI/stream'
const REPORT = '/comm/comm/exception'

let heard: unknown[]
const handlers = {
  onFrame: (frame: object) => heard.push(frame),
  onComplete: () => heard.push('complete'),
  onError: (error: unknown) => heard.push(error instanceof Error ? error.message : error),
}
beforeEach(async () => {
  await freshApp()
  heard = []
})
afterEach(() => vi.useRealTimers())

/** An answer that the test writes piece by piece. */
function liveAnswer() {
  // The `!` holds because `new ReadableStream` runs `start` before it returns, so `pen` is set
  // before a test can write.
  let pen!: ReadableStreamDefaultController<Uint8Array>
  const body = new ReadableStream<Uint8Array>({
    start: (controller) => {
      pen = controller
    },
  })
  const answer = new Response(body, { headers: { 'content-type': 'text/event-stream; charset=utf-8' } })
  return {
    answer,
    write: (part: Uint8Array) => pen.enqueue(part),
    end: () => pen.close(),
    fail: () => pen.error(new Error('断了')),
  }
}
const bytes = (text: string) => new TextEncoder().encode(text)
/**
 * The blank line ends the event. Without it `requestStream` would keep the text in its buffer
 * until the answer ends.
 */
const event = (frame: object) => bytes(`data: ${JSON.stringify(frame)}\n\n`)

test('events arrive as they are written, however the network cuts them', async () => {
  const { answer, write, end } = liveAnswer()
  const calls = fakeService({ [PATH]: answer })
  requestStream(PATH, { data: { q: '你好' }, extraHeaders: { 'X-Client-Platform': 'app' } }, handlers)
  write(event({ seq: 1 }))
  await expect.poll(() => heard).toEqual([{ seq: 1 }])
  expect(calls[0]).toMatchObject({ headers: { token: 'token-1', 'X-Client-Platform': 'app' }, data: { q: '你好' } })

  // Only two of these events are frames. The comment and `id: 5` have no data line, `[DONE]` isn't
  // JSON, and 7 isn't an object. The two data lines join to one JSON text, and the last event,
  // which no blank line ends, is read from the buffer when the answer closes.
  const rest = bytes(
    ': still here\n\nevent: x\r\ndata: {"text":\r\ndata:"好"}\r\n\r\ndata: [DONE]\n\ndata: 7\n\nid: 5\n\ndata: {"seq":3}',
  )
  // Single bytes cut through the three bytes of “好” and through the `\r\n\r\n` between events.
  for (const byte of rest) write(new Uint8Array([byte]))
  end()
  await expect.poll(() => heard).toEqual([{ seq: 1 }, { text: '好' }, { seq: 3 }, 'complete'])
})

test('a frame can renew the sign-in, and a later one end it', async () => {
  const { answer, write } = liveAnswer()
  fakeService({ [PATH]: answer })
  requestStream(PATH, { authFailureRedirect: false }, handlers)
  write(event({ statusCode: 100, token: 'token-2' }))
  await expect.poll(() => store.token).toBe('token-2')
  write(event({ statusCode: 10, msg: '已失效' }))
  write(event({ seq: 3 }))
  await expect.poll(() => heard.length).toBe(2)
  // `heard[0]` is the frame that brought the token, as it is handed on too. The refusal ends the
  // request, so `seq: 3` is dropped.
  expect([heard[1], store.token, shownToast.text]).toEqual([{ statusCode: 10, msg: '已失效' }, '', '已失效'])
})

const BUSY = '服务维护中，请稍后重试'
// Each row has a name, the body, what the handlers hear and the toast. Code 105 reaches `onError`
// as the answer itself, since the user has been told already; the other failures arrive as an
// error whose message is still to be shown.
test.each([
  ['an event record', '{"eventName":"stream.completed"}', [{ eventName: 'stream.completed' }, 'complete'], ''],
  ['a refusal', '{"statusCode":102,"msg":"会话不存在"}', '会话不存在', ''],
  ['a refusal without words', '{"statusCode":102}', '流式请求失败', ''],
  ['an AI refusal', '{"statusCode":105}', { statusCode: 105, msg: BUSY }, BUSY],
  ['a gateway’s page', '<h1>502</h1>', '流式请求失败', ''],
])('%s in place of a stream', async (_, text, expected, told) => {
  fakeService({ [PATH]: new Response(text) })
  requestStream(PATH, {}, handlers)
  await expect.poll(() => heard).toEqual([expected].flat())
  expect(shownToast.text).toBe(told)
})

test('a broken answer ends with one error, of which the service hears', async () => {
  const { answer, write, fail } = liveAnswer()
  const calls = fakeService({ [PATH]: answer, [REPORT]: { statusCode: 100 } })
  requestStream(PATH, {}, handlers)
  write(event({ seq: 1 }))
  // The first frame must be read before the break, because an error throws away what is still
  // queued in the stream.
  await expect.poll(() => heard.length).toBe(1)
  fail()
  await expect.poll(() => heard).toEqual([{ seq: 1 }, '回答生成失败，请稍后重试'])
  // The report has the real cause, while the handler got only the general sentence.
  await expect.poll(() => calls[1]?.data.err).toContain('断了')
})

/** Never answers, but hears when it is given up. */
const silence = ({ signal }: Call) =>
  new Promise((_, fail) => signal.addEventListener('abort', () => fail(signal.reason)))

test('an answer that takes longer than three minutes is given up', async () => {
  vi.useFakeTimers()
  const calls = fakeService({ [PATH]: silence, [REPORT]: { statusCode: 100 } })
  requestStream(PATH, {}, handlers)
  await vi.advanceTimersByTimeAsync(179000)
  expect(heard).toEqual([])
  // 179000 + 1000 makes the 180000 ms of the timeout.
  await vi.advanceTimersByTimeAsync(1000)
  expect(heard).toEqual(['回答生成失败，请稍后重试'])
  expect(calls[1]?.data.err).toContain('请求超时')
})

test('after an abort nothing more is heard', async () => {
  const calls = fakeService({ [PATH]: silence })
  const { abort } = requestStream(PATH, {}, handlers)
  // The call must have gone out first, or there would be no signal to look at.
  await expect.poll(() => calls.length).toBe(1)
  abort()
  // Gives the rejection time to pass through `requestStream`, which must neither call `onError`
  // nor send a report.
  await new Promise((done) => setTimeout(done))
  expect([calls[0]?.signal.aborted, heard, calls.length]).toEqual([true, [], 1])
})
