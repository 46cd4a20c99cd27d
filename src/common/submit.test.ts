import { beforeEach, expect, test, vi } from 'vitest'
import { shownToast } from '@/platform/dialogs'
import { listen } from '@/platform/events'
import { request } from '@/service/request'
import { fakeService, freshApp, lateAnswer } from '../../tests/service'
import { useSubmit } from './submit'

beforeEach(freshApp)

test('a second tap does nothing until the answer has come', async () => {
  const late = lateAnswer()
  const calls = fakeService({ '/comment': late.answer })
  const { submit } = useSubmit()
  const send = () => submit(() => request('/comment'))
  const first = send()
  expect(await send()).toBe(false)
  late.give({ statusCode: 100, msg: '' })
  expect([await first, calls.length]).toEqual([true, 1])
})

test.each([
  ['that changes something may have arrived: open pages load again', {}, '没有收到回复，可能已经成功，请核实', 1],
  ['that only asks for something has failed', { changesNothing: true }, '网络错误', 0],
])('a call without an answer %s', async (_, options, told, times) => {
  fakeService({})
  const outdated = vi.fn()
  const stop = listen('outdated', outdated)
  expect(await useSubmit(options).submit(() => request('/send'))).toBe(false)
  stop()
  expect([shownToast.text, outdated.mock.calls.length]).toEqual([told, times])
})
