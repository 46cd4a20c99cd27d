/*
 * Checks that the pop-ups of several pages take turns over one list. Each `openHost` mounts an app
 * of its own, but the module's `busy` flag and the store are common to all of them. The tests
 * drive the hosts by list changes, page hooks and unmounting, and wait with `settled` until the
 * watchers have run.
 */
import { afterEach, expect, test } from 'vitest'
import { createApp } from 'vue'
import type { ConfirmWork } from '@/api/workbench'
import { PAGE } from '@/platform/pages/page'
import type { Page } from '@/platform/pages/stack'
import { store } from '@/store'
import { useConfirmWork } from './queue'

const work = (id: string, type = 1): ConfirmWork => ({ id, type, businessId: id })
const settled = () => new Promise((done) => setTimeout(done))
const ends: (() => void)[] = []
// Unmounting a host that still holds an item frees `busy`, which would otherwise keep the next
// test's hosts from asking.
afterEach(() => {
  for (const end of ends.splice(0)) end()
  store.work.setConfirmWork([])
})

/** A page with a host, as it stands in front. */
function openHost() {
  const hooks = { show: new Set<() => void>(), hide: new Set<() => void>() }
  let host!: ReturnType<typeof useConfirmWork>
  const app = createApp({
    setup() {
      host = useConfirmWork()
      return () => null
    },
  })
  app.provide(PAGE, { shown: true, hooks } as unknown as Page).mount(document.createElement('div'))
  ends.push(() => app.unmount())
  const call = (name: keyof typeof hooks) => () => {
    for (const hook of hooks[name]) hook()
  }
  return { asks: () => host.item.value?.id, done: host.operateSuccess, hide: call('hide'), show: call('show'), app }
}

test('two pages share one queue: the one in front asks, one item at a time', async () => {
  const workbench = openHost()
  workbench.hide()
  const me = openHost()
  const asked = () => [workbench.asks(), me.asks()]

  store.work.setConfirmWork([work('odd', 9), work('a'), work('b')])
  await settled()
  expect(asked()).toEqual([undefined, 'a'])
  // Hidden in the middle of 'a', `me` keeps `busy` set, so the workbench gets nothing although it
  // is in front.
  me.hide()
  workbench.show()
  await settled()
  expect(asked()).toEqual([undefined, 'a'])

  store.work.setConfirmWork([work('new'), work('a'), work('b')]) // came anew meanwhile
  me.done()
  await settled()
  expect(asked()).toEqual(['new', undefined])
  expect(store.confirmWork.map(({ id }) => id)).toEqual(['new', 'b'])
})

test('a page that closes in the middle of an item leaves it to the next page', async () => {
  const first = openHost()
  store.work.setConfirmWork([work('a')])
  await settled()
  expect(first.asks()).toBe('a')
  first.app.unmount()
  // This host is unmounted already, so the cleanup must not do it again.
  ends.pop()
  const second = openHost()
  // The watch isn't immediate: the second host looks at the list only once something changes.
  store.work.setConfirmWork([work('a')])
  await settled()
  expect(second.asks()).toBe('a')
})
