/*
 * Tests the shared store against a fake service: loading the user and his settings, late answers,
 * the wizard, the list of AI employees, and the retry of the configuration. `freshApp` runs before
 * each test, and the real clock returns after it, because two tests move time by hand.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { questions } from '@/platform/dialogs'
import { openPage, stack } from '@/platform/pages/stack'
import { guid } from '@/service/ids'
import { store } from '@/store'
import { fakeService, freshApp, lateAnswer, signedIn } from '../../tests/service'

const PROFILE = '/user/userManage/getProfile'
const CONFIG = '/user/userManage/config'
const WIZARD = '/pagesTeam/user/reg/reg'
const profile = (more: object = {}) => ({
  statusCode: 100,
  data: { userId: 'user-1', enterpriseId: 'company-1', ...more },
})

beforeEach(freshApp)
afterEach(() => vi.useRealTimers())

test.each([
  ['is refused', { statusCode: 101, msg: 'x' }, true],
  ['finds no network', undefined, true],
  ['comes too early', { statusCode: 93, msg: '稍等' }, true],
  ['ends the sign-in', { statusCode: 10, msg: '已失效' }, false],
])('a user whose settings’ call %s', async (_, answer, staysSignedIn) => {
  // One setting differs from the defaults, so a fall back to them would show.
  const before = { ...store.userConfig, enableBatchImportApply: true }
  store.account.userConfig = before
  fakeService({ [PROFILE]: profile({ trueName: '李思涵' }), [CONFIG]: answer })
  await expect(store.account.getUserInfo()).resolves.toMatchObject({ trueName: '李思涵' })
  // `getUserInfo` doesn't wait for the settings, so the sign-in may end after it has resolved.
  await expect.poll(() => !!store.token).toBe(staysSignedIn)
  expect(store.userConfig).toEqual(before)
})

test.each([
  ['another signs in', () => signedIn('token-2', 'user-2'), 'user-2'],
  ['the user changes his team', () => store.account.setUserInfo(undefined), undefined],
])('a record that was asked for before %s is not taken over', async (_, change, userId) => {
  const { answer, give } = lateAnswer()
  const calls = fakeService({ [PROFILE]: answer })
  const late = store.account.getUserInfo()
  // The change has to fall between the question and its answer: `setUserInfo` raises `outdated` to
  // the number of this call, whose answer is then thrown.
  await expect.poll(() => calls.length).toBeGreaterThan(0)
  change()
  give(profile())
  await expect(late).rejects.toBeTruthy()
  expect(store.userInfo?.userId).toBe(userId)
})

test('who has no team gets the wizard once, on top of the first page', async () => {
  vi.useFakeTimers()
  fakeService({ [PROFILE]: profile({ enterpriseId: guid }), [CONFIG]: { statusCode: 100, data: {} } })
  // Without a page the wizard's timer only sets itself anew, every 200 ms. Once the first page is
  // back, the next round opens the wizard.
  const first = stack.splice(0)
  await store.account.getUserInfo()
  await vi.advanceTimersByTimeAsync(1000)
  expect(stack).toEqual([])
  stack.push(...first)
  await vi.advanceTimersByTimeAsync(200)
  await store.account.getUserInfo()
  await openPage('/pagesTeam/selectDep')
  await vi.advanceTimersByTimeAsync(200)
  expect(stack.map((page) => page.path)).toEqual(['/pages/index/index', WIZARD, '/pagesTeam/selectDep'])
  // Closes the wizard. The stored record already has `guid`, so `isNews` is false and it stays
  // closed.
  stack.splice(1)
  await store.account.getUserInfo()
  await vi.advanceTimersByTimeAsync(200)
  expect(stack).toEqual(first)
})

test('the AI employees of a company are asked for once in five minutes', async () => {
  vi.useFakeTimers()
  const { aiEmployee } = store
  const calls = fakeService({ '/user/userManage/getAiEmployeeIds': { statusCode: 100, data: ['A-1'] } })
  // The first call sets `loading` before it waits, so the second returns false even with `force`.
  await Promise.all([aiEmployee.loadIfNeeded(), aiEmployee.loadIfNeeded({ force: true })])
  await aiEmployee.loadIfNeeded()
  expect([calls.length, aiEmployee.isAiEmployeeUser('a-1'), aiEmployee.isAiEmployeeUser('')]).toEqual([1, true, false])
  // `force` makes the second call to the service. After exactly 300000 ms the list no longer
  // counts as fresh, which makes the third.
  await aiEmployee.loadIfNeeded({ force: true })
  await vi.advanceTimersByTimeAsync(300000)
  await aiEmployee.loadIfNeeded()
  expect(calls).toHaveLength(3)

  // For another company `ids` is emptied before the service is asked, so the former ones go
  // whatever it answers.
  store.account.setUserInfo({ ...store.userInfo!, enterpriseId: 'company-2' })
  fakeService({})
  await aiEmployee.loadIfNeeded()
  expect(aiEmployee.ids).toEqual([])
})

test('who can’t go on without the service asks it again, until it has recovered', async () => {
  fakeService({ '/comm/comm/AppConfig': { statusCode: 101, msg: '请升级' } })
  // Not awaited: it resolves only after the service has accepted, and until then an answered
  // question leads to another call.
  store.config.getAppConfig()
  const question = { title: '提示', content: '请升级', confirmText: '重试', showCancel: false }
  await expect.poll(() => questions[0]).toMatchObject(question)
  questions[0]!.answer(true)
  await expect.poll(() => questions[0]).toMatchObject(question)
  fakeService({ '/comm/comm/AppConfig': { statusCode: 100, data: { appName: '新名字' } } })
  questions[0]!.answer(true)
  await expect.poll(() => store.config.appConfig.appName).toBe('新名字')
  expect(questions).toHaveLength(0)
})
