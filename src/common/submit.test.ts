import { beforeEach, expect, test, vi } from 'vitest'
import { questions, shownToast } from '@/platform/dialogs'
import { listen } from '@/platform/events'
import { request } from '@/service/request'
import { fakeService, freshApp } from '../../tests/service'
import { operate } from './operations'
import { useSubmit } from './submit'

beforeEach(freshApp)
async function answer(yes: boolean) {
  await vi.waitUntil(() => questions.length)
  questions[0]?.answer(yes)
}

test('the same comment is sent again only by who knows that it may stand there already', async () => {
  const calls = fakeService({})
  const { submit } = useSubmit()
  const send = (text: string) => submit(() => request('/comment'), undefined, { makes: `comment ${text}` })
  await send('好的')
  await send('收到')
  expect([calls.length, questions.length]).toEqual([2, 0])
  const again = send('好的')
  await answer(false)
  expect([await again, calls.length]).toEqual([false, 2])

  fakeService({ '/comment': { statusCode: 100, msg: '' } })
  const agreed = send('好的')
  await answer(true)
  expect([await agreed, await send('好的')]).toEqual([true, true]) // heard by now: nothing is asked any more
})

test('where the record knows whether it has arrived, nobody is asked', async () => {
  const calls = fakeService({})
  let isDone: boolean | undefined = false
  const { submit } = useSubmit()
  const add = () => submit(() => request('/add'), undefined, { makes: 'item', isDone: async () => isDone })
  await add()
  expect([await add(), calls.length]).toEqual([false, 2]) // it hasn’t
  isDone = undefined // the record can’t be had
  const unsure = add()
  await answer(false)
  expect([await unsure, calls.length]).toEqual([false, 2])
  isDone = true
  const outdated = vi.fn()
  const stop = listen('outdated', outdated)
  expect([await add(), calls.length, shownToast.text]).toEqual([true, 2, '上次提交已经成功'])
  stop()
  expect(outdated).toHaveBeenCalled()
})

test('a record’s buttons wait until what is shown has loaded again', async () => {
  const calls = fakeService({ '/pass': { statusCode: 100, msg: '已通过' } })
  let renewed = () => {}
  const done = () =>
    new Promise<void>((resolve) => {
      renewed = resolve
    })
  const tap = () => operate('apply-1', { post: '/pass' }, { done })
  const first = tap()
  await vi.waitFor(() => expect(shownToast.text).toBe('已通过'))
  await tap()
  expect(calls).toHaveLength(1)
  renewed()
  await first
})
