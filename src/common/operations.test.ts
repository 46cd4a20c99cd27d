/*
 * Holds back the reload after an accepted call and checks that a second tap meanwhile sends
 * nothing.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { shownToast } from '@/platform/dialogs'
import { fakeService, freshApp } from '../../tests/service'
import { operate } from './operations'

beforeEach(freshApp)

test('a record’s buttons wait until what is shown has loaded again', async () => {
  const calls = fakeService({ '/pass': { statusCode: 100, msg: '已通过' } })
  let renewed = () => {}
  const done = () =>
    new Promise<void>((resolve) => {
      renewed = resolve
    })
  const tap = () => operate('apply-1', { post: '/pass' }, { done })
  const first = tap()
  // The toast comes just before `done` is called, so from here on only the reload keeps the record
  // busy.
  await vi.waitFor(() => expect(shownToast.text).toBe('已通过'))
  await tap()
  expect(calls).toHaveLength(1)
  renewed()
  await first
})
