/*
 * Checks how `asRead` chooses between posting at once, asking the user first, and refusing. A
 * fixed record plays what the user saw, and mocked calls play the second load and the post. Most
 * cases run through `pass`, which also answers the question if one opens; the others call `asRead`
 * directly.
 */
import { expect, test, vi } from 'vitest'
import { questions } from '@/platform/dialogs'
import type { Envelope } from '@/service/request'
import { type Agreed, asRead } from './asRead'

interface Leave {
  id: string
  end?: string | number | null
  reason?: string
  sums?: { name: string; sum: number }[] | null
  /**
   * Not in `AGREED`, so a change from 3 to 4 raises no question.
   */
  minutesAgo: number
}
const SUMS = [
  { name: '底薪', sum: 7000 },
  { name: '补贴', sum: 300 },
]
const read: Leave = { id: 'leave-1', end: '2026-03-01 18:00', reason: '家中有事\n两天 <3', sums: SUMS, minutesAgo: 3 }
const AGREED: Agreed<Leave> = { 结束时间: 'end', 原因: 'reason', 合计: 'sums' }
const OUTDATED = '内容刚刚有变动，请核对后再操作'

/**
 * With code 100 `asRead` compares the data; a lower code comes back as the failure, and a higher
 * one leads to the post.
 */
const answering = <T>(data: T, statusCode = 100, msg = '') =>
  vi.fn(async () => ({ statusCode, msg, data }) as Envelope<T>)
/**
 * Fits only cases that end in a post or a question: with neither, the wait below times out. It
 * also needs `questions` to be empty at the start, as the sum must be exactly 1.
 */
async function pass(read: Leave, now: Partial<Leave>, answer = false) {
  const post = answering(null, 100, '已通过')
  const sent = asRead(read, AGREED, answering(now), post)()
  await vi.waitFor(() => expect(post.mock.calls.length + questions.length).toBe(1))
  const asked = questions[0]?.content
  questions[0]?.answer(answer)
  return { asked, told: (await sent).msg, isSent: post.mock.calls.length > 0 }
}

test.each<[string, Leave, Partial<Leave>]>([
  ['what nobody agrees to', read, { ...read, minutesAgo: 4 }],
  ['a date with seconds', read, { ...read, end: '2026/03/01 18:00:00' }],
  ['a date as the service counts it', read, { ...read, end: new Date(2026, 2, 1, 18).getTime() }],
  ['HTML in place of a text', read, { ...read, reason: '<p>家中有事</p><p>两天&nbsp;&lt;3</p>' }],
  ['sums in another order', read, { ...read, sums: SUMS.toReversed() }],
  ['what the row didn’t have', { id: 'leave-1', minutesAgo: 3 }, read],
  ['none in place of nothing', { ...read, end: null, sums: null }, { ...read, end: 0, sums: [] }],
  ['nothing in place of none', { ...read, end: 0, sums: [] }, { id: 'leave-1', reason: read.reason }],
  ['an empty text in place of one', read, { ...read, reason: '', end: null }],
  ['a figure written otherwise', { ...read, end: '34.00' }, { ...read, end: 34 }],
])('a step is sent without a question where its record still reads the same: %s', async (_, before, now) => {
  expect(await pass(before, now)).toEqual({ asked: undefined, told: '已通过', isSent: true })
})

test('a text that begins with a date is a text', async () => {
  // Both texts start with the same date, so a comparison by date alone would miss the change.
  const [before, now] = ['甲', '乙'].map((who) => ({ ...read, reason: `2026-03-01 由${who}代班` }))
  expect((await pass(before!, now!)).asked).toContain('现在：2026-03-01 由乙代班')
})

test('who hears what has changed decides', async () => {
  const now = { ...read, end: '2026-03-05 18:00' }
  const asked = '内容刚刚有变动，仍要继续吗？\n【结束时间】\n您看到的：2026-03-01 18:00\n现在：2026-03-05 18:00'
  expect(await pass(read, now, true)).toEqual({ asked, told: '已通过', isSent: true })
  expect(await pass(read, now)).toEqual({ asked, told: OUTDATED, isSent: false })
})

test('nothing is sent where the news can’t be told in words, or no answer came', async () => {
  const post = answering(null)
  // Only the second sum differs, 300 against 900, so that row finds no match and `sums` counts as
  // changed.
  const news = answering({ ...read, sums: [SUMS[0]!, { name: '补贴', sum: 900 }] })
  expect((await asRead(read, AGREED, news, post)()).msg).toBe(OUTDATED)
  expect((await asRead(read, AGREED, answering(read, 0, '网络错误'), post)()).msg).toBe('网络错误')
  expect(post).not.toHaveBeenCalled()
})

test('where the record can’t be read any more, the service decides', async () => {
  // The load's 101 skips the comparison, and the message expected here is the one from the post.
  expect((await asRead(read, AGREED, answering(read, 101), answering(null, 101, '该申请已被删除'))()).msg).toBe(
    '该申请已被删除',
  )
})
