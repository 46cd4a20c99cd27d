import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dateOf } from '@/common/date'
import { shownToast } from '@/platform/dialogs'
import { topPage } from '@/platform/pages/stack'
import { store } from '@/store'
import { fakeService, freshApp, lateAnswer, signedIn } from '../../tests/service'
import { answerOf, request } from './request'
import { clearTokenRefreshSchedule, navigateLogin, refreshTokenSilently, startTokenRefreshSchedule } from './signIn'

const REFRESH = '/user/token/refresh'
const REFUSED = { statusCode: 10, msg: '已失效' }
const MINUTE = 60000
const DAY = 24 * 60 * MINUTE
const inTime = (milliseconds: number) => dateOf().add(milliseconds).format('YYYY-MM-DD HH:mm:ss')

beforeEach(async () => {
  await freshApp()
  vi.useFakeTimers({ now: new Date('2026-03-02 10:00:00') })
})
afterEach(() => {
  clearTokenRefreshSchedule()
  vi.useRealTimers()
})

test.each([
  ['when it is due', 2 * MINUTE, 2 * MINUTE],
  ['after a minute, when it was due before', 10000, MINUTE],
  ['after months, longer than a timer can wait', 60 * DAY, 60 * DAY],
])('the token is renewed %s', async (_, due, renewed) => {
  const calls = fakeService({
    '/a': () => ({ statusCode: 100, data: { refreshBeforeAt: inTime(due) } }),
    [REFRESH]: () => ({ statusCode: 100, token: 'token-2', data: { refreshBeforeAt: inTime(DAY) } }),
  })
  await request('/a')
  await vi.advanceTimersByTimeAsync(renewed - 1000)
  expect(calls).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1000)
  expect(calls).toMatchObject([{}, { path: REFRESH, headers: { token: 'token-1' } }])
  expect(store.token).toBe('token-2')
})

test('a new sign-in, of which no time is known, is renewed once, whoever asks', async () => {
  const calls = fakeService({ [REFRESH]: () => ({ statusCode: 100, data: { refreshBeforeAt: inTime(DAY) } }) })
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
  await vi.advanceTimersByTimeAsync(0)
  signedIn('token-2', 'user-2')
  give(REFUSED)
  await late
  expect([store.token, topPage()?.path]).toEqual(['token-2', '/pages/index/index'])

  fakeService({ [REFRESH]: REFUSED })
  await refreshTokenSilently()
  await vi.advanceTimersByTimeAsync(0)
  expect([store.token, topPage()?.path]).toEqual(['', '/pagesTeam/login/index'])
})

test('a refusal that comes after that of the renewal still tells the reason', async () => {
  const { answer, give } = lateAnswer()
  fakeService({ [REFRESH]: REFUSED, '/a': answer })
  const late = answerOf(request('/a'))
  await refreshTokenSilently()
  expect(shownToast.text).toBe('')
  give(REFUSED)
  await late
  expect(shownToast.text).toBe('已失效')
})

test('nobody signed in, nothing to renew', async () => {
  const calls = fakeService({})
  store.config.setToken('')
  startTokenRefreshSchedule()
  await refreshTokenSilently()
  expect([calls.length, vi.getTimerCount()]).toEqual([0, 0])
})

test('after the sign-out the app’s icon counts nothing', async () => {
  const counted = vi.fn()
  vi.stubGlobal('navigator', Object.assign(Object.create(navigator), { setAppBadge: counted }))
  await navigateLogin()
  expect(counted).toHaveBeenLastCalledWith(0)
  vi.unstubAllGlobals()
})
