/*
 * Sends requests through the real code to a fake service, and checks what the caller gets, what
 * the user is told and where the app ends up. The status code drives most cases: it decides
 * between resolving and rejecting, a toast, and a sign-out with a move to the sign-in page.
 * `freshApp` runs before each test, as the store, the toast and the page stack are shared.
 */
import { beforeEach, expect, test } from 'vitest'
import { overlay, shownToast } from '@/platform/dialogs'
import { listen } from '@/platform/events'
import { NetworkError } from '@/platform/http'
import { topPage } from '@/platform/pages/stack'
import { store } from '@/store'
import { fakeService, freshApp, lateAnswer, signedIn } from '../../tests/service'
import { answerOf, request } from './request'

const HOME = '/pages/index/index'
const LOGIN = '/pagesTeam/login/index'
const CONFIRM_FIRST = '您有待确认的派发/收回单，请先到“我的背包-派发收回单”完成确认后再提交。'

beforeEach(freshApp)

// After the name come the path, the answer, how the call ends, the toast and the page shown last.
// The two 404 rows differ only in path: the code has a special meaning for the assistant's calls,
// and elsewhere it is an ordinary refusal that resolves.
test.each([
  ['a refusal is the caller’s to tell', '/a', { statusCode: 101, msg: '不行' }, 'resolves', '', HOME],
  ['a gateway’s page is no answer of the service', '/a', new Response('<h1>502</h1>'), 'rejects', '', HOME],
  ['a failed sign-in starts over', '/a', { statusCode: 10, msg: '已失效' }, 'rejects', '已失效', LOGIN],
  ['so it does with a new token', '/a', { statusCode: 10, msg: '停用', token: 'new' }, 'rejects', '停用', LOGIN],
  ['93 and 95 keep the sign-in', '/a', { statusCode: 95, msg: '稍等' }, 'rejects', '稍等', HOME],
  ['2002 is told and goes on', '/a', { statusCode: 2002, msg: '已改' }, 'resolves', '已改', HOME],
  ['3004 is silent', '/a', { statusCode: 3004, msg: '无' }, 'rejects', '', HOME],
  ['404 on an AI path', '/chatAI/send', { statusCode: 404, msg: 'x' }, 'rejects', '该功能暂不可用，请稍后重试', HOME],
  ['404 elsewhere', '/task/detail', { statusCode: 404, msg: 'x' }, 'resolves', '', HOME],
])('%s', async (_, path, answer, outcome, told, page) => {
  fakeService({ [path]: answer })
  const ended = await request(path).then(
    () => 'resolves',
    () => 'rejects',
  )
  // The move to the sign-in page is started but not awaited by the call, so the page may change
  // after the call has rejected.
  await expect.poll(() => topPage()?.path).toBe(page)
  expect([ended, shownToast.text, !!store.token]).toEqual([outcome, told, page === HOME])
})

test('an expired conversation is told to its page', async () => {
  const events: unknown[] = []
  const stop = listen('chatAI_v2_cursor_expired', (data) => events.push(data))
  fakeService({ '/chatAI/stream': { statusCode: 244, data: { sessionId: '1' } } })
  await expect(request('/chatAI/stream')).rejects.toMatchObject({ statusCode: 244 })
  stop()
  expect(events).toEqual([{ sessionId: '1' }])
})

// An empty message is replaced, and so is one that contains 待确认. 库存不足 tells the user something
// else and stays. Outside the gas orders' paths, 147 has no text of its own.
test.each([
  ['/plugin/vornelDigital/x', '', CONFIRM_FIRST],
  ['/plugin/vornelDigital/x', '有待确认单据', CONFIRM_FIRST],
  ['/plugin/vornelDigital/x', '库存不足', '库存不足'],
  ['/task/x', '', ''],
])('147 on %s with the message "%s"', async (path, msg, shown) => {
  fakeService({ [path]: { statusCode: 147, msg } })
  expect((await request(path)).msg).toBe(shown)
})

test('a late answer to an older sign-in touches nothing', async () => {
  const [renewal, refusal] = [lateAnswer(), lateAnswer()]
  const calls = fakeService({ '/a': renewal.answer, '/b': refusal.answer })
  const late = [request('/a'), answerOf(request('/b'))]
  // Both calls must have left with the old token before the sign-in changes, or they would count
  // as calls of the new user.
  await expect.poll(() => calls.length).toBe(2)
  signedIn('token-2', 'user-2')
  renewal.give({ statusCode: 100, token: 'renewed-1' })
  refusal.give({ statusCode: 10, msg: '已失效' })
  await Promise.all(late)
  // The renewed token isn't taken over, and the refusal neither signs out the second user nor
  // shows its message.
  expect([store.token, shownToast.text, topPage()?.path, calls.length]).toEqual(['token-2', '', HOME, 2])
})

// The option only prevents the change of page. The token is still cleared, in the store and in
// `localStorage`.
test('who asks so is not sent to the sign-in page', async () => {
  fakeService({ '/a': { statusCode: 10, msg: '已失效' } })
  await expect(request('/a', { authFailureRedirect: false })).rejects.toMatchObject({ statusCode: 10 })
  expect([store.token, localStorage.getItem('app_token'), topPage()?.path]).toEqual(['', null, HOME])
})

// An empty loading text still covers the page; only an absent one leaves it uncovered. A covering
// call shows its own network error, so its caller needn't.
test.each([
  ['a call that covers the page says so', '', '网络错误'],
  ['another leaves it to the caller', undefined, ''],
])('without network %s', async (_, loadingText, told) => {
  fakeService({})
  const asked = request('/a', {}, loadingText)
  // Checked before anything is awaited: the overlay must be there as soon as the call is made.
  expect(!!overlay.value).toBe(loadingText !== undefined)
  await expect(asked).rejects.toThrow(NetworkError)
  expect([overlay.value, shownToast.text]).toEqual([undefined, told])
})

// `extraHeaders` win over the common headers, here `ver`. `type: 1` puts `/console` before the
// path.
test('a question carries the sign-in, and what the caller sets holds', async () => {
  const calls = fakeService({ '/a': { statusCode: 100 }, '/console/a': { statusCode: 100 } })
  await request('/a', { data: { ids: ['x'] }, extraHeaders: { ver: '9' } })
  await request('/a', { type: 1, data: { a: 1 }, jsonBody: true })
  expect(calls[0]).toMatchObject({
    headers: { token: 'token-1', userKey: 'key of user-1', ver: '9' },
    data: { 'ids[0]': 'x' },
  })
  // The JSON body shows up as one key with an empty value, because the fake service reads bodies
  // as forms.
  expect(calls[1]).toMatchObject({ path: '/console/a', data: { '{"a":1}': '' } })
  expect(calls[1]?.headers['content-type']).toBe('application/json')
})

// With `mayBeNone`, the null record is replaced by the empty one instead of rejecting the call.
test('a record that isn’t there is no answer, unless there may be none', async () => {
  fakeService({ '/a': { statusCode: 100, data: null } })
  await expect(request('/a', { empty: { rows: [] } })).rejects.toThrow(NetworkError)
  expect((await request('/a', { empty: { rows: [] }, mayBeNone: true })).data).toEqual({ rows: [] })
})
