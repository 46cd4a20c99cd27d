import { expect, test, vi } from 'vitest'
import type { Envelope } from '@/service/request'
import { asRead } from './asRead'

interface Leave {
  id: string
  duration?: { day: number; hour: number }
  reason?: string
  minutesAgo: number
}
const read: Leave = { id: 'leave-1', duration: { day: 1, hour: 7 }, minutesAgo: 3 }
const envelope = (data: Partial<Leave> | null, statusCode = 100, msg = '') =>
  ({ statusCode, msg, data }) as Envelope<Partial<Leave>>

test.each([
  ['reads the same', envelope({ ...read, minutesAgo: 4 }), '已通过', 1],
  ['says more than the row that was read', envelope({ ...read, reason: '家中有事' }), '已通过', 1],
  ['was changed', envelope({ ...read, duration: { day: 2, hour: 7 } }), '内容刚刚有变动，请核对后再操作', 0],
  ['can’t be read any more', envelope(null, 101, '该申请已被删除'), '该申请已被删除', 0],
])('a step is sent only if its record still reads as before: it %s', async (_, now, told, sent) => {
  const post = vi.fn(async () => ({ statusCode: 100, msg: '已通过' }) as Envelope<null>)
  const { statusCode, msg } = await asRead(read, ['duration', 'reason'], async () => now, post)()
  expect([msg, post.mock.calls.length, statusCode === 100]).toEqual([told, sent, !!sent])
})
