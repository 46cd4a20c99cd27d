import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, reactive } from 'vue'
import { questions, sheets, shownToast } from '@/platform/dialogs'
import { PAGE } from '@/platform/pages/page'
import { closePage, openAddress, stack, topPage } from '@/platform/pages/stack'
import { type Envelope, request } from '@/service/request'
import { fakeService, freshApp, lateAnswer } from '../../tests/service'
import { asRead } from './asRead'
import { useFormPage } from './formPage'
import type { FoundAt } from './sending'
import { wait } from './submit'

const UNHEARD = '没有收到回复，可能已经成功，请核实'
const accepted = { statusCode: 100, msg: '提交成功' }

beforeEach(async () => {
  localStorage.clear()
  await freshApp()
})

/** A form on a page of its own, always about the same record. */
async function openForm(options: Parameters<typeof useFormPage<unknown>>[1] = {}) {
  const page = (await openAddress('/form?id=order-1'))!
  const draft = reactive({ weight: '', remark: '' })
  let form!: ReturnType<typeof useFormPage>
  const app = createApp({
    setup() {
      form = useFormPage<unknown>(draft, { stay: 0, take: (given) => Object.assign(draft, given), ...options })
    },
    render: () => null,
  }).provide(PAGE, page)
  app.mount(document.createElement('div'))
  await wait(0)
  return {
    draft,
    form,
    send: () => form.send(() => request('/send')),
    async leave() {
      await closePage(page)
      app.unmount()
    },
  }
}
/** What the user is asked, once he has answered. */
async function answer(yes: boolean) {
  await vi.waitUntil(() => questions.length)
  const { content } = questions[0]!
  questions[0]!.answer(yes)
  return content
}

test('after a lost answer an edit is sent again at once, anything else once the user has read what that means', async () => {
  const calls = fakeService({})
  const edit = await openForm({ isEdit: true })
  await edit.send()
  expect(shownToast.text).toBe(UNHEARD)
  await edit.send()
  expect(calls).toHaveLength(2)

  const { draft, send } = await openForm()
  draft.weight = '12'
  await nextTick()
  await send()
  const again = send()
  expect(await answer(true)).toContain('再次提交可能会重复')
  await again
  expect(calls).toHaveLength(4)
})

test('who goes to look finds his text again, however often', async () => {
  fakeService({})
  let { draft, send, leave } = await openForm()
  draft.weight = '12'
  await nextTick()
  await send()
  await leave()
  for (const _ of [1, 2]) {
    ;({ draft, send, leave } = await openForm())
    expect(draft.weight).toBe('12')
    const again = send()
    await answer(false)
    await again
    await leave()
  }
})

test('a step that the record no longer allows isn’t sent again: the user is led back to see why', async () => {
  const calls = fakeService({})
  let isOpen = true
  const start = async () =>
    ({ ...accepted, ...(!isOpen && { statusCode: 101, msg: '当前节点暂不可提交' }) }) as Envelope
  const { send } = await openForm({ start })
  await send()
  isOpen = false
  const again = send()
  expect(await answer(true)).toBe('已有新进展，上次提交可能已经成功。\n当前节点暂不可提交')
  await again
  expect([calls.length, topPage()?.path]).toEqual([1, '/pages/index/index'])
})

test('a form that was left while it was sent and opened again says so, and gives the text up once it has arrived', async () => {
  const late = lateAnswer()
  fakeService({ '/send': late.answer })
  const left = await openForm()
  Object.assign(left.draft, { weight: '12', remark: '急' })
  await nextTick()
  const sent = left.send()
  await left.leave()

  const { draft, form } = await openForm()
  expect([draft.weight, form.unheard.value]).toEqual(['12', true])
  draft.remark = '第二车'
  late.give(accepted)
  await sent
  expect([draft.weight, draft.remark, form.unheard.value]).toEqual(['', '第二车', false])
})

test('a form sent as it opened remembers that its answer was lost, until it is answered', async () => {
  const calls = fakeService({})
  const first = await openForm()
  await first.send()
  await first.leave()
  await (await openForm()).leave()
  const { form, send } = await openForm()
  expect([form.unheard.value, form.isTyped()]).toEqual([true, false])
  const tomorrow = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 25 * 3600000)
  expect((await openForm()).form.unheard.value).toBe(false) // it is about something else by then
  tomorrow.mockRestore()
  const again = send()
  expect(await answer(false)).toContain('再次提交可能会重复')
  await again
  expect(calls).toHaveLength(1)

  fakeService({ '/send': accepted })
  const { send: sendAgain } = await openForm()
  const accepting = sendAgain()
  await answer(true)
  await accepting
  expect((await openForm()).form.unheard.value).toBe(false)
})

test('words typed days later bring back no question about what was sent before them', async () => {
  fakeService({})
  const { send, leave } = await openForm()
  await send()
  await leave()
  const later = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 25 * 3600000)
  const { draft } = await openForm()
  draft.remark = '下一单'
  await nextTick()
  const { draft: again, form } = await openForm() // the app has started anew
  later.mockRestore()
  expect([again.remark, form.unheard.value]).toEqual(['下一单', false])
})

test('who leaves while the record is asked about a lost answer hears no more of it', async () => {
  fakeService({})
  let tell: ((answer: Envelope) => void) | undefined
  const check = () => new Promise<Envelope>((done) => (tell = done))
  const { send, leave } = await openForm({ check })
  await send()
  const again = send()
  await leave()
  tell?.(accepted as Envelope)
  expect([await again, questions.length]).toEqual([false, 0])
})

test('who decides against sending it again still doesn’t know whether it has arrived', async () => {
  fakeService({})
  const { form, send } = await openForm()
  await send()
  const load = async () => ({ ...accepted, data: { price: 4 } }) as unknown as Envelope<{ price: number }>
  const again = form.send(asRead({ price: 3 }, { 价格: 'price' }, load, () => request('/send')))
  await answer(true)
  expect(await answer(false)).toContain('现在：4')
  expect([await again, form.unheard.value]).toEqual([false, true])
})

test('who is refused because the record has moved on is led back, and finds his text once the step is open again', async () => {
  fakeService({ '/send': { statusCode: 101, msg: '任务状态已变化' } })
  let isOpen = true
  const start = async () => ({ statusCode: isOpen ? 100 : 101, msg: '当前不可提交' }) as Envelope
  const { draft, send } = await openForm({ start })
  draft.remark = '现场照片已上传'
  await nextTick()
  await send()
  await vi.waitFor(() => expect(shownToast.text).toBe('任务状态已变化'))
  expect(topPage()?.path).toBe('/form')

  isOpen = false
  await send()
  expect(await answer(true)).toBe('任务状态已变化')
  await vi.waitFor(() => expect(topPage()?.path).toBe('/pages/index/index'))
  isOpen = true
  const again = await openForm({ start })
  await vi.waitFor(() => expect(again.draft.remark).toBe('现场照片已上传'))
  expect(again.form.unheard.value).toBe(false)
})

const HOME = '/pages/index/index'
test.each<[string, FoundAt | undefined, string[]]>([
  ['the page beneath', undefined, [HOME, '/project']],
  ['the list that has it', { page: '/pagesReport/list/index' }, [HOME, '/project', '/pagesReport/list/index']],
  ['the tab that has it', { page: HOME, isTab: true }, [HOME]],
  ['the form, where no list has it', null, [HOME, '/project', '/form']],
])('who looks first comes to %s', async (_, foundAt, paths) => {
  fakeService({})
  await openAddress('/project')
  const { send } = await openForm({ foundAt })
  await send()
  const again = send()
  await answer(false)
  await again
  expect(stack.map(({ path }) => path)).toEqual(paths)
})

test('what the user has stored himself, without hearing of it, is no colleague’s change', async () => {
  const calls = fakeService({})
  const stored = { weight: '10', remark: '' }
  const start = async () => ({ ...accepted, data: { ...stored } }) as unknown as Envelope
  const { draft, send } = await openForm({ isEdit: true, isShared: true, start })
  draft.weight = '12'
  await send()
  Object.assign(stored, { weight: '12', remark: '由同事补充' })
  draft.weight = '13'
  await send()
  expect([sheets.length, calls.length]).toEqual([0, 2])
  expect(draft).toEqual({ weight: '13', remark: '由同事补充' })
})
