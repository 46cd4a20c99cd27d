import { beforeEach, expect, test, vi } from 'vitest'
import { questions, shownToast } from '@/platform/dialogs'
import { listen } from '@/platform/events'
import { type Envelope, request } from '@/service/request'
import { fakeService, freshApp } from '../../tests/service'
import type { Question } from './fields'
import { type Operated, operate } from './operations'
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

test('a step whose answer was lost is over where the record no longer has its button', async () => {
  const calls = fakeService({})
  const record = (name: string) => ({ id: 'p-1', operateBtns: [{ name, title: name }] })
  let now = record('finish')
  const load = async () => ({ statusCode: 100, msg: '', data: now }) as Envelope<Operated>
  let asked: Question | undefined
  const ask = (question: Question) => {
    asked = question
  }
  const save = (text: string) => asked?.kind === 'text' && asked.save(text)
  const finish = { post: () => request('/finish'), asks: {} }
  await operate('p-1', finish, { load, ask }, 'finish')
  expect(await save('提前结束')).toBe(false)
  expect([await save('提前结束'), calls.length]).toEqual([false, 2]) // still open: it hasn’t arrived

  now = record('restart')
  const outdated = vi.fn()
  const stop = listen('outdated', outdated)
  expect([await save('提前结束'), calls.length]).toEqual([true, 2])
  stop()
  expect(outdated).toHaveBeenCalled()
  expect(shownToast.text).toBe('已有新进展，上次提交可能已经成功')
})
