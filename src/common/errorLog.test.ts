/*
 * Runs error reports and usage counts against a faked service, and compares the data that reaches
 * it with what the callers passed in. The error test also reads the store's log, which is filled
 * before the report is sent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { ComponentPublicInstance } from 'vue'
import { openPage } from '@/platform/pages/stack'
import { store } from '@/store'
import { fakeService, freshApp } from '../../tests/service'
import { handleError } from './errorLog'
import { upOperation } from './usage'

beforeEach(freshApp)

test('an error is reported with its page, and the last hundred are kept', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const calls = fakeService({ '/comm/comm/exception': { statusCode: 100 } })
  await openPage('/pagesTask/add/add')
  const component = { $options: { __name: 'AddButton' }, phone: '138' } as unknown as ComponentPublicInstance
  await handleError(new Error('坏了'), component, 'setup')
  // `handleError` doesn't wait for the report, so the call may arrive after it has resolved.
  await expect.poll(() => calls).toHaveLength(1)
  const { msg, stack, url } = calls[0]!.data
  // The component's `phone` must not appear here: only the hook, the component's name and the
  // error's text are sent.
  expect([decodeURIComponent(msg!), url]).toEqual(['setup in AddButton\r坏了', 'app端：pagesTask/add/add'])
  expect(decodeURIComponent(stack!)).toContain('errorLog.test')

  fakeService({})
  for (let number = 1; number <= 100; number++) await handleError(number)
  // With the first error 101 have been logged, so that one has dropped out and the numbers 1 to
  // 100 remain, oldest first.
  expect(store.errorLog.logs.map((one) => one.err)).toEqual(Array.from({ length: 100 }, (_, index) => index + 1))
})

test('a use is counted, and nobody hears when it can’t be', async () => {
  const path = '/Comm/Statistics/AddBuryingPoint'
  const calls = fakeService({ [path]: { statusCode: 100 } })
  await upOperation(15, 30, { phone: '138' })
  // Without a user the use is still counted, with empty ids.
  store.account.setUserInfo(undefined)
  await upOperation(8, 1)
  const counted = {
    platformType: '3',
    moduleType: '15',
    operateType: '30',
    userId: 'user-1',
    enterpriseId: 'company-1',
  }
  expect(calls.map((call) => call.data)).toEqual([
    { ...counted, dataParam: encodeURIComponent('{"phone":"138"}') },
    { ...counted, moduleType: '8', operateType: '1', userId: '', enterpriseId: '' },
  ])
  fakeService({})
  await expect(upOperation(8, 1)).resolves.toBeUndefined()
})
