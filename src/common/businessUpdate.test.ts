/*
 * Follows changes of records from their arrival to the pages that show them. The first two tests
 * listen to the emitted event directly and check which changes pass and which are marked as the
 * user's own. The last mounts a component on a real page and moves between pages to see when it is
 * told of a change and when it must catch up. The tests share one store, which is cleared before
 * each of them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { emit, listen } from '@/platform/events'
import { PAGE } from '@/platform/pages/page'
import { closePage, openAddress, setForeground, topPage } from '@/platform/pages/stack'
import { store } from '@/store'
import { freshApp } from '../../tests/service'
import {
  type BusinessUpdate,
  onBusinessUpdate,
  publishLocalBusinessUpdate,
  receiveBusinessUpdate,
} from './businessUpdate'

let heard: BusinessUpdate[]
let stop: () => void
beforeEach(() => {
  store.businessUpdate.clear()
  heard = []
  stop = listen('updateBusinessData', (event) => heard.push(event))
})
afterEach(() => {
  stop()
  vi.useRealTimers()
})

/**
 * The id is a number here, while pages filter by text; `receiveBusinessUpdate` turns it into "42"
 * on the way.
 */
const change = (eventId: string, more: object = {}): Record<string, unknown> => ({
  businessType: 1,
  module: 'task',
  businessId: 42,
  eventId,
  ...more,
})

test('each change is told once, and never an older one after a newer', () => {
  const events = [
    change('a', { version: 3 }),
    change('a', { version: 3 }),
    change('b', { version: 2 }),
    change('c', { patch: { version: 3 } }),
    change('d'),
    change('e', { businessId: 43, version: 1 }),
    { eventId: 'f', businessId: 42 },
  ]
  for (const event of events) receiveBusinessUpdate(event, 'signalr')
  // The second "a" repeats an id, "b" has a lower version than "a", and "f" lacks a business type.
  // "c" carries its version inside `patch`, "d" has none, and "e" belongs to another record, so
  // its version 1 isn't compared with 3.
  expect(heard.map((one) => one.eventId)).toEqual(['a', 'c', 'd', 'e'])
})

test('the hub’s echo of a change made here is marked, for five seconds', () => {
  vi.useFakeTimers()
  publishLocalBusinessUpdate({ businessType: 1, module: 'task', businessId: '42' })
  vi.advanceTimersByTime(3000)
  receiveBusinessUpdate(change('echo'), 'signalr')
  receiveBusinessUpdate(change('of somebody else'), 'signalr')
  publishLocalBusinessUpdate({ businessType: 1, module: 'task', businessId: '42' })
  vi.advanceTimersByTime(6000)
  receiveBusinessUpdate(change('late'), 'signalr')
  // In order: the local change, its echo, a second event that finds the mark used up, another
  // local change, and an event six seconds after it.
  expect(heard.map((one) => !!one.isLocalAck)).toEqual([false, true, false, false, false])

  publishLocalBusinessUpdate(change('mine', { operatorId: 'me' }))
  receiveBusinessUpdate(change('a colleague', { operatorId: 'other' }), 'signalr')
  // A different operator isn't taken for the echo, and doesn't use up the mark: the next event,
  // which names nobody, still gets it.
  expect(heard.at(-1)?.isLocalAck).toBeUndefined()
  receiveBusinessUpdate(change('mine again, by nobody’s name'), 'signalr')
  expect(heard.at(-1)?.isLocalAck).toBe(true)
})

test('a page follows its own records while it is seen, and catches up on its return', async () => {
  await freshApp()
  const page = (await openAddress('/a'))!
  const onChange = vi.fn()
  const catchUp = vi.fn()
  const app = createApp({
    setup: () => onBusinessUpdate({ businessType: 1, module: 'task', businessId: '42' }, onChange, catchUp),
    render: () => null,
  }).provide(PAGE, page)
  app.mount(document.createElement('div'))

  receiveBusinessUpdate(change('1', { businessType: '1' }), 'signalr')
  for (const other of [{ businessType: 2 }, { module: 'autoTask' }, { businessId: 43 }])
    receiveBusinessUpdate(change(JSON.stringify(other), other), 'signalr')
  // The business type '1' passes as text because the filter compares numbers. The other three each
  // differ from the filter in one field.
  expect([onChange.mock.calls.length, catchUp.mock.calls.length]).toEqual([1, 0])

  // Hiding and showing the page isn't enough for a catch-up; a change must have been missed
  // meanwhile, as happens in the next step.
  await openAddress('/b')
  await closePage(topPage())
  expect(catchUp).not.toHaveBeenCalled()

  await openAddress('/b')
  receiveBusinessUpdate(change('2'), 'signalr')
  await closePage(topPage())
  expect([onChange.mock.calls.length, catchUp.mock.calls.length]).toEqual([1, 1])

  setForeground(false)
  // This must come before the app is shown again, because the page compares the store's
  // `resumeVersion` at that moment with the one it saw last.
  store.businessUpdate.markForeground()
  setForeground(true)
  expect(catchUp).toHaveBeenCalledTimes(2)
  emit('reconnected')
  expect(catchUp).toHaveBeenCalledTimes(3)
  app.unmount()
})
