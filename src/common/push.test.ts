/*
 * Sends pushes and taps through an imitated phone, and checks the page that opens, the
 * notification shown and the entries in `confirmWork`. The order at the top matters: the bridge
 * must exist before the app's modules load, and the listeners are installed once, before the first
 * sign-in sets them going. They then serve all tests, while each test starts with a fresh app, a
 * fake clock and empty records.
 */
import { runInThisContext } from 'node:vm'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { bridge, makePhone } from '../../tests/phone'

const phone = makePhone()
runInThisContext(bridge)
// Only now: the app looks once whether it runs on a phone.
const { fakeService, freshApp } = await import('../../tests/service')
/**
 * Static imports would be hoisted above the call that sets up the bridge, so the app's modules are
 * imported dynamically.
 */
const { installPushListeners } = await import('./push')
const { listen } = await import('@/platform/events')
const { topPage } = await import('@/platform/pages/stack')
const { store } = await import('@/store')

installPushListeners()
await freshApp() // somebody signs in
// Listening begins only once, so this request for permission won't come again. It has to be over
// before `beforeEach` empties `phone.asked`.
await vi.waitFor(() => expect(phone.asked).toHaveProperty(['LocalNotifications.requestPermissions']))
const recounted = vi.fn()
listen('updateBadge', recounted)

const tap = (data: object) => phone.tell('pushNotificationActionPerformed', { notification: { data } })
const opened = () => [topPage()?.path, topPage()?.query]
/**
 * What `opened` gives when a tap has led nowhere.
 */
const HOME = ['/pages/index/index', {}]

beforeEach(async () => {
  await freshApp()
  vi.useFakeTimers()
  phone.asked = {}
  recounted.mockClear()
  store.work.setConfirmWork([])
})
// The next `freshApp` runs before the clock is faked again, and so on real time.
afterEach(() => vi.useRealTimers())

// The id 'a%2Fb&c' must arrive unchanged, neither decoded nor cut at the '&'. A salary id has a
// kind before the colon, and without an id behind it nothing opens. 'constructor' is a name that
// plain objects inherit, so a careless lookup would find something. The payload that breaks off is
// no valid JSON and counts as having no fields.
test.each([
  [{ type: 'task', businessId: 'a%2Fb&c' }, '/pagesTask/detail/detail', { id: 'a%2Fb&c' }],
  [{ payload: '{"type":"workReport","operator":7,"businessId":"1"}' }, '/pagesReport/kaohe/kaohe', { id: '1' }],
  [{ payload: { type: 'workReport', operator: '8', businessId: '1' } }, '/pagesReport/detail/detail', { id: '1' }],
  [{ type: 'salary', businessId: 'Paid:1' }, '/pagesSalary/detail/index', { id: '1' }],
  [{ type: 'salary', businessId: 'AppealHandled:1' }, '/pagesSalary/appeal/detail', {}],
  [{ type: 'salary', businessId: 'Paid:' }, ...HOME],
  [{ type: 'salary', businessId: 'Paid' }, ...HOME],
  [
    { type: 'VornelDigitalSafeOrderNotice', operator: 9, businessId: '1' },
    '/pagesPlugin/vornelDigital/exProofAxialFanInstallation/detail',
    { orderId: '1' },
  ],
  [{ type: 'VornelDigitalSafeOrderNotice', operator: 4, businessId: '1' }, ...HOME],
  [{ type: 'newer', businessId: '1' }, ...HOME],
  [{ type: 'constructor', businessId: '1' }, ...HOME],
  [{ payload: '{"type":"ta' }, ...HOME],
  [{}, ...HOME],
])('a tap on %o', async (data, ...page) => {
  tap(data)
  await vi.advanceTimersByTimeAsync(0)
  expect(opened()).toEqual(page)
  // The badges are counted anew even if the tap opens nothing.
  expect(recounted).toHaveBeenCalledOnce()
})

test('the message of a tapped notification is read half a second later', async () => {
  const calls = fakeService({ '/message/notice/read': { statusCode: 100 } })
  tap({ type: 'task', businessId: '1', noticeId: 'n' })
  await vi.advanceTimersByTimeAsync(499)
  expect(calls).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  await vi.waitFor(() => expect(calls[0]?.data).toEqual({ id: 'n' }))
})

// The number is the `type` of the new entry in `confirmWork`, or undefined where nothing has to be
// confirmed. In the first case the fields are spread over both levels, and `operate` stands in for
// `operator`.
test.each([
  [{ type: 'workReport', operate: 8, businessId: '1', payload: '{"contents":"请确认"}' }, 1],
  [{ payload: { type: 'honourMsgNotice', operator: '9', businessId: '1', contents: '请确认' } }, 2],
  [{ type: 'achievementMsgNotice', operator: 20, businessId: '1', contents: '请确认' }, 4],
  [{ type: 'workReport', operator: 7, businessId: '1', contents: '请确认' }, undefined],
])('a push to the open app, %o, is shown and may have to be confirmed', async (data, question) => {
  // An entry that is already waiting must survive, with the new one behind it.
  const earlier = { id: '0', type: 3, businessId: '0' }
  store.work.setConfirmWork([earlier])
  phone.tell('pushNotificationReceived', { title: '汇报', data })
  expect(store.confirmWork).toEqual([earlier, ...(question ? [{ id: '1', type: question, businessId: '1' }] : [])])

  await vi.waitFor(() => expect(phone.asked['LocalNotifications.schedule']).toHaveLength(1))
  const [{ notifications }] = phone.asked['LocalNotifications.schedule'] as [{ notifications: [{ extra: object }] }]
  expect(notifications).toMatchObject([{ title: '汇报', body: '请确认' }])
  // The notification that the app shows itself must carry the notice's fields, or a tap on it
  // couldn't find the record.
  phone.tell('localNotificationActionPerformed', { notification: notifications[0] })
  await vi.advanceTimersByTimeAsync(0)
  expect(opened()[1]).toEqual({ id: '1' })
})

test('a push without a text is not for the user', async () => {
  const data = { type: 'workReport', operate: 8, businessId: '1' }
  phone.tell('pushNotificationReceived', { data })
  phone.tell('pushNotificationReceived', { data: { contents: '您好' } })
  // Arrays must match in length, so this also proves that the first push was not shown. Its type
  // and operator would otherwise have asked for a confirmation.
  const shown = [{ notifications: [{ body: '您好' }] }]
  await vi.waitFor(() => expect(phone.asked['LocalNotifications.schedule']).toMatchObject(shown))
  expect(store.confirmWork).toEqual([])
})

test('while nobody is signed in, a push shows nothing', async () => {
  // The listeners stay installed after signing out, so each push has to check the token itself.
  store.config.setToken('')
  phone.tell('pushNotificationReceived', {
    data: { type: 'workReport', operate: 8, businessId: '1', contents: '机密' },
  })
  // Something that must not happen can't be waited for, so the clock gets some time in which a
  // notification could have come.
  await vi.advanceTimersByTimeAsync(100)
  expect(phone.asked).not.toHaveProperty(['LocalNotifications.schedule'])
  expect(store.confirmWork).toEqual([])
})
