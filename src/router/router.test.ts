/*
 * Runs the real router against a fake service to check which page the guard lets open. Each test
 * begins signed in but without a loaded user, so the guard has to ask for the profile before it
 * shows the workbench. Only the first test calls `startRouter` here; the others navigate with
 * `relaunch` and `openPage`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { overlay, questions } from '@/platform/dialogs'
import { openPage, relaunch, stack, topPage, userBack } from '@/platform/pages/stack'
import { store } from '@/store'
import { fakeService, lateAnswer, signedIn } from '../../tests/service'
import { LOGIN, startRouter } from '.'

const HOME = '/pages/index/index'
const SERVICE = {
  '/user/userManage/getProfile': { statusCode: 100, data: { userId: 'user-1', enterpriseId: 'company-1' } },
  '/user/userManage/config': { statusCode: 100, data: {} },
  '/user/userManage/getAiEmployeeIds': { statusCode: 100, data: [] },
}

beforeEach(() => {
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  // The stack is shared by the tests, so it is emptied in place.
  stack.splice(0)
  signedIn()
  // With a user already in the store, the guard would return early and never ask for the profile.
  store.account.setUserInfo(undefined)
})
afterEach(() => topPage()?.drawn)

test('a start with a stored sign-in loads the user before the workbench', async () => {
  // Holding the answer back keeps the guard waiting, so that the loading overlay can be seen
  // before the start goes on.
  const profile = lateAnswer()
  const calls = fakeService({ ...SERVICE, '/user/userManage/getProfile': profile.answer })
  const start = startRouter()
  await expect.poll(() => overlay.value?.text).toBe('加载中...')
  profile.give(SERVICE['/user/userManage/getProfile'])
  await start
  expect([topPage()?.path, store.userInfo?.userId, overlay.value]).toEqual([HOME, 'user-1', undefined])
  // The guard fetches the device id and version before it makes a call, so even the first one
  // carries both.
  expect(calls.every((call) => call.headers.deviceId && call.headers.ver)).toBe(true)

  userBack()
  await expect.poll(() => questions[0]).toMatchObject({ title: '提示', content: '您确定要退出应用吗？' })
  questions[0]!.answer(false)
})

// The last column is the token left afterwards. A refusal with code 10 clears it, while a missing
// user key or a dead network leaves `token-1`, so the sign-in page can try again.
test.each([
  ['signed out', SERVICE, '', 'key', ''],
  ['without a user key', SERVICE, 'token-1', '', 'token-1'],
  ['refused by the service', { ...SERVICE, '/user/userManage/getProfile': { statusCode: 10 } }, 'token-1', 'key', ''],
  ['without network', {}, 'token-1', 'key', 'token-1'],
])('%s the sign-in page opens', async (_, service, token, userKey, tokenLeft) => {
  store.config.setToken(token)
  store.config.setUserKey(userKey)
  fakeService(service)
  await relaunch(HOME)
  expect([stack.map((page) => page.path), store.token, overlay.value]).toEqual([[LOGIN], tokenLeft, undefined])
})

// The path matches a public prefix, so the guard returns before it looks at the token or asks for
// the profile. Hence no calls.
test('the pages around the sign-in are open to everybody', async () => {
  store.config.setToken('')
  const calls = fakeService({})
  await openPage('/pagesTeam/login/phoneLogin')
  expect([topPage()?.path, calls]).toEqual(['/pagesTeam/login/phoneLogin', []])
})
