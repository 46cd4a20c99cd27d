/*
 * Checks how `useFigures` orders its requests, with answers that the test gives by hand. `figures`
 * collects the requests in `asked` in the order of sending, and `reply` ends one of them and lets
 * the loop go on. The tests compare `brought` with what the page should show, and `asked` with
 * what should have been sent. The watcher must run inside `scope`, which is made anew for each
 * test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { type EffectScope, effectScope, nextTick, reactive } from 'vue'
import { NetworkError } from '@/platform/http'
import type { Envelope } from '@/service/request'
import { asking, useFigures } from './figures'
import { wait } from './submit'

type Asked = { body: object; reply: (answer: Envelope<string> | Error) => Promise<void> }
let scope: EffectScope
beforeEach(() => {
  scope = effectScope()
})
afterEach(() => scope.stop())

/** Three requests that end when the test says so. The last also counts kinds. */
function figures() {
  const asked: Asked[] = []
  const ask = (body: object) =>
    new Promise<Envelope<string>>((done, fail) => {
      const reply = (answer: Envelope<string> | Error) => {
        if (answer instanceof Error) fail(answer)
        else done(answer)
        // The wait gives `useFigures` time to store the result and send the next request, so that
        // `asked[1]` is there once `asked[0]!.reply` has been awaited.
        return wait(0)
      }
      asked.push({ body, reply })
    })
  const about = reactive({ month: 1, kinds: [1, 2] })
  const step = (type: string) => asking(ask, ({ month }: { month: number }) => ({ type, month }))
  const { brought, retry } = scope.run(() =>
    useFigures(
      {
        count: step('count'),
        lights: step('lights'),
        rate: asking(ask, ({ month }: { month: number }) => ({ month, kinds: [...about.kinds] })),
      },
      () => ({ month: about.month }),
      (_, answer) => answer,
    ),
  )!
  return { asked, about, brought, retry }
}
const answer = (data: string, statusCode = 100, msg = '') => ({ statusCode, msg, data }) as Envelope<string>

test('one request follows the other, whatever comes of it', async () => {
  const { asked, brought, retry } = figures()
  expect(asked).toHaveLength(1)
  await asked[0]!.reply(answer('', 101, '您没有权限'))
  await asked[1]!.reply(new NetworkError(''))
  await asked[2]!.reply(answer('66%'))
  expect(brought).toEqual({
    count: { failure: '您没有权限' },
    lights: { failure: '网络错误' },
    rate: { shown: '66%' },
  })
  // Both failed results are emptied at once, though just `count` goes out now; `lights` follows
  // when `asked[3]` has been answered.
  retry()
  expect(brought).toEqual({ count: {}, lights: {}, rate: { shown: '66%' } })
  await asked[3]!.reply(answer('12'))
  expect(asked.slice(3).map(({ body }) => body)).toEqual([
    { type: 'count', month: 1 },
    { type: 'lights', month: 1 },
  ])
  expect(brought.count).toEqual({ shown: '12' })
})

test('the newest question wins, and the older one is followed by no other', async () => {
  const { asked, about, brought } = figures()
  await asked[0]!.reply(answer('January'))
  about.month = 2
  await nextTick()
  expect(brought).toEqual({ count: {}, lights: {}, rate: {} })
  await asked[2]!.reply(answer('February'))
  // This answers `lights` for month 1, which month 2 has replaced. It isn't shown, and the old
  // loop skips its own `rate`, so four requests are sent in all.
  await asked[1]!.reply(answer('late'))
  expect(brought).toEqual({ count: { shown: 'February' }, lights: {}, rate: {} })
  expect(asked.map(({ body }) => body)).toEqual([
    { type: 'count', month: 1 },
    { type: 'lights', month: 1 },
    { type: 'count', month: 2 },
    { type: 'lights', month: 2 },
  ])
})

test('a change that concerns one request leaves the others alone, and asks it once', async () => {
  const { asked, about, brought } = figures()
  await asked[0]!.reply(answer('12'))
  // Only the body of `rate` has `kinds`. Its new request goes out as `asked[2]` while `lights` is
  // still under way; the first loop then finds its own `rate` outdated and skips it.
  about.kinds = [1]
  await nextTick()
  await asked[2]!.reply(answer('33%'))
  await asked[1]!.reply(answer('green'))
  expect(brought).toEqual({ count: { shown: '12' }, lights: { shown: 'green' }, rate: { shown: '33%' } })
  expect(asked).toHaveLength(3)
})

test('nothing more is asked for a page that has gone', async () => {
  const { asked } = figures()
  // Disposal clears `newest`, so the loop finds no match for `lights` and ends without sending.
  scope.stop()
  await asked[0]!.reply(answer('12'))
  expect(asked).toHaveLength(1)
})
