/*
 * Checks when the sign-in token is renewed, and what happens to calls that run beside a renewal.
 * Time is faked and stands at 10:00 in Beijing until a test moves it, so a wait of months takes no
 * time and each timer fires at a known moment. The faked service records its calls in order; their
 * number and their `token` header show whether something waited, was sent again or was left alone.
 * `lateAnswer` holds an answer back until the test calls `give`, which fixes the order of events.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shownToast } from '@/platform/dialogs'
import { topPage } from '@/platform/pages/stack'
import { store } from '@/store'
import { type Call, fakeService, freshApp, lateAnswer, signedIn } from '../../tests/service'
import { answerOf, request, requestUpload } from './request'
import { requestStream } from './requestStream'
import { clearTokenRefreshSchedule, navigateLogin, refreshTokenSilently, startTokenRefreshSchedule } from './signIn'

const REFRESH = '/user/token/refresh'
const REFUSED = { statusCode: 10, msg: '已失效' }
const MINUTE = 60000
const DAY = 24 * 60 * MINUTE
/** By the service's clock, in Beijing. */
const clockAt = (time: number) => new Date(time + 8 * 60 * MINUTE).toISOString().slice(0, 19).replace('T', ' ')
/**
 * Only the gap between the two moments counts. At 10:00:00, `dueIn(2 * MINUTE)` gives 10:02:00 and
 * 10:00:00, so two minutes are left, even if `serverTime` is hours off the phone's clock.
 */
const dueIn = (life: number, serverTime = Date.now()) => ({
  refreshBeforeAt: clockAt(serverTime + life),
  serverTime: clockAt(serverTime),
})

beforeEach(async () => {
  await freshApp()
  vi.useFakeTimers({ now: new Date('2026-03-02T10:00:00+08:00') })
})
// The schedule's timer belongs to the faked clock, so it is cleared before the real one comes
// back.
afterEach(() => {
  clearTokenRefreshSchedule()
  vi.useRealTimers()
})

// The schedules are functions because the table is built before `beforeEach` sets the clock. A
// timer can wait for about 24.8 days at most, so the 60 days need more than one. Without
// `serverTime`, the time left counts from the moment the answer came: from 10:00 to 10:05.
test.each([
  ['when it is due', () => dueIn(2 * MINUTE), 2 * MINUTE],
  ['after a minute, when it was due before', () => dueIn(10000), MINUTE],
  ['after months, longer than a timer can wait', () => dueIn(60 * DAY), 60 * DAY],
  ['in time by a phone whose clock is hours wrong', () => dueIn(3 * MINUTE, Date.now() + DAY / 3), 3 * MINUTE],
  ['in time where the service doesn’t tell its own', () => ({ refreshBeforeAt: '2026/3/2 10:05' }), 5 * MINUTE],
  ['in time with the service’s other dates', () => ({ refreshBeforeAt: `/Date(${Date.now() + DAY})/` }), DAY],
])('the token is renewed %s', async (_, schedule, renewed) => {
  const calls = fakeService({
    '/a': () => ({ statusCode: 100, data: schedule() }),
    [REFRESH]: () => ({ statusCode: 100, token: 'token-2', data: dueIn(DAY) }),
  })
  await request('/a')
  // One second before the moment only `/a` may have been called, so a renewal that comes too early
  // fails as well.
  await vi.advanceTimersByTimeAsync(renewed - 1000)
  expect(calls).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1000)
  expect(calls).toMatchObject([{}, { path: REFRESH, headers: { token: 'token-1' } }])
  expect(store.token).toBe('token-2')
})

test('a clock that is set back changes nothing for the timer, and makes the token due at the next look', async () => {
  const calls = fakeService({ [REFRESH]: () => ({ statusCode: 100, data: dueIn(60 * MINUTE) }) })
  await refreshTokenSilently()
  await vi.advanceTimersByTimeAsync(50 * MINUTE)
  // The phone's clock goes from 10:50 to 10:10. That is still later than the answer of 10:00, so
  // the token isn't taken as due.
  vi.setSystemTime(Date.now() - 40 * MINUTE)
  await refreshTokenSilently()
  expect(calls).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(10 * MINUTE)
  expect(calls).toHaveLength(2)
  // The second renewal was heard at 10:20 by the phone's clock, which now says 10:19. An answer
  // from the future has no known age, so `timeLeft` returns 0.
  vi.setSystemTime(Date.now() - MINUTE)
  await refreshTokenSilently()
  expect(calls).toHaveLength(3)
})

test('a new sign-in, of which no time is known, is renewed once, whoever asks', async () => {
  const calls = fakeService({ [REFRESH]: () => ({ statusCode: 100, data: dueIn(DAY) }) })
  // The two that ask at once share one call. The third finds a schedule with a day left and sends
  // nothing.
  await Promise.all([refreshTokenSilently(), refreshTokenSilently()])
  await refreshTokenSilently()
  expect(calls).toHaveLength(1)
})

test('a renewal without network is tried again', async () => {
  const calls = fakeService({})
  await expect(refreshTokenSilently()).rejects.toThrow()
  await vi.advanceTimersByTimeAsync(30000)
  expect(calls).toHaveLength(2)
})

test('a refused renewal starts over on the sign-in page, unless somebody else has signed in', async () => {
  const { answer, give } = lateAnswer()
  fakeService({ [REFRESH]: answer })
  const late = refreshTokenSilently()
  // Lets the renewal go out with the first user's token before the second one signs in.
  await vi.advanceTimersByTimeAsync(0)
  signedIn('token-2', 'user-2')
  give(REFUSED)
  await late
  expect([store.token, topPage()?.path]).toEqual(['token-2', '/pages/index/index'])

  // This time the refused token is the current one, so the sign-in ends.
  fakeService({ [REFRESH]: REFUSED })
  await refreshTokenSilently()
  await vi.advanceTimersByTimeAsync(0)
  expect([store.token, topPage()?.path]).toEqual(['', '/pagesTeam/login/index'])
})

const DONE = { statusCode: 100 }
/** A service that ends the old token as soon as it gives the new one. */
const strictly =
  (refusal: () => unknown) =>
  ({ headers }: Call) =>
    headers.token === 'token-1' ? refusal() : DONE

test('a call beside the renewal doesn’t wait; refused for its old token, it is sent once more', async () => {
  const [renewal, slow] = [lateAnswer(), lateAnswer()]
  // For the old token, `/a` is refused at once and `/b` only when `slow` gives its answer. With
  // the new token both succeed.
  const calls = fakeService({ [REFRESH]: renewal.answer, '/a': strictly(() => REFUSED), '/b': strictly(slow.answer) })
  refreshTokenSilently()
  const asked = Promise.all([request('/a', { data: { a: 1 } }), request('/b')])
  await vi.advanceTimersByTimeAsync(0)
  // All three calls are out while the renewal is still open, so neither request waited for it.
  expect(calls).toHaveLength(3)
  renewal.give({ statusCode: 100, token: 'token-2' })
  await vi.advanceTimersByTimeAsync(0)
  // The data is “1” as text because the body is form-encoded.
  expect(calls[3]).toMatchObject({ path: '/a', headers: { token: 'token-2' }, data: { a: '1' } })
  // This refusal comes after the renewal has ended, and must lead to a second sending all the
  // same. That makes five calls: the renewal and two for each request.
  slow.give(REFUSED)
  await expect(asked).resolves.toMatchObject([DONE, DONE])
  expect([store.token, shownToast.text, calls.length]).toEqual(['token-2', '', 5])
})

test('what can’t be sent twice waits for the renewal', async () => {
  const { answer, give } = lateAnswer()
  const calls = fakeService({ [REFRESH]: answer, '/upload': DONE, '/stream': new Response('{"eventName":"done"}') })
  refreshTokenSilently()
  // `requestStream` returns no promise, so `onComplete` resolves one. The answer's `eventName`
  // makes it count as a whole event, after which `onComplete` is called.
  const sent = [
    requestUpload('/upload', new File(['x'], 'x.txt')),
    new Promise<void>((onComplete) => requestStream('/stream', {}, { onComplete })),
  ]
  await vi.advanceTimersByTimeAsync(0)
  expect(calls).toHaveLength(1)
  give({ statusCode: 100, token: 'token-2' })
  await Promise.all(sent)
  expect(calls.slice(1).map(({ headers }) => headers.token)).toEqual(['token-2', 'token-2'])
})

test('without a new token the refusal counts', async () => {
  const calls = fakeService({ '/a': strictly(() => REFUSED) })
  // The service has no answer for the renewal, so it fails and leaves the old token. The refusal
  // of `/a` then stands, without a second sending.
  refreshTokenSilently().catch(() => {})
  await answerOf(request('/a'))
  expect([store.token, shownToast.text, calls.length]).toEqual(['', '已失效', 2])
})

test('a refusal that comes after that of the renewal still tells the reason', async () => {
  const { answer, give } = lateAnswer()
  fakeService({ [REFRESH]: REFUSED, '/a': answer })
  const late = answerOf(request('/a'))
  await refreshTokenSilently()
  // The refused renewal ends the sign-in without a toast, so the reason has to come from the later
  // refusal, though its token is gone by then.
  expect(shownToast.text).toBe('')
  give(REFUSED)
  await late
  expect(shownToast.text).toBe('已失效')
})

test('a refusal that keeps the sign-in is told, also if the token was renewed meanwhile', async () => {
  const { answer, give } = lateAnswer()
  fakeService({ [REFRESH]: { ...DONE, token: 'token-2' }, '/a': answer })
  const late = answerOf(request('/a'))
  await refreshTokenSilently()
  // Unlike code 10, this one leaves the token in place, so only the message shows that the call
  // was refused.
  give({ statusCode: 95, msg: '稍等' })
  await late
  expect([store.token, shownToast.text]).toEqual(['token-2', '稍等'])
})

test('nobody signed in, nothing to renew', async () => {
  const calls = fakeService({})
  store.config.setToken('')
  startTokenRefreshSchedule()
  await refreshTokenSilently()
  // The timer count shows that `startTokenRefreshSchedule` has set nothing to fire later.
  expect([calls.length, vi.getTimerCount()]).toEqual([0, 0])
})

test('after the sign-out the app’s icon counts nothing', async () => {
  const counted = vi.fn()
  vi.stubGlobal('navigator', Object.assign(Object.create(navigator), { setAppBadge: counted }))
  await navigateLogin()
  expect(counted).toHaveBeenLastCalledWith(0)
  vi.unstubAllGlobals()
})
