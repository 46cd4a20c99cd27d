/*
 * Plays a user who sends, leaves and reopens a form, and checks what is posted, asked and kept.
 * `openForm` mounts a bare component on a page of the stack, `fakeService` answers its posts and
 * records them, and `answer` replies to the question that is open. Opening the same address again
 * within a test stands for a later visit, as what the form remembers is cleared only between tests
 * or by hand. A path for which `fakeService` was given no answer plays one whose answer gets lost.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, reactive } from 'vue'
import { questions, sheets, shownToast } from '@/platform/dialogs'
import { PAGE } from '@/platform/pages/page'
import { closePage, openAddress, stack, userBack } from '@/platform/pages/stack'
import { type Envelope, request } from '@/service/request'
import { fakeService, freshApp, lateAnswer } from '../../tests/service'
import { asRead } from './asRead'
import { useFormPage } from './formPage'
import type { FoundAt } from './sending'
import { wait } from './submit'

const UNHEARD = '没有收到回复，可能已经成功，请核实'
const accepted = { statusCode: 100, msg: '提交成功' }
const RESTORE = '恢复您填写的内容？'
const REPEAT = '再次提交可能会重复'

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
async function answer(yes?: boolean) {
  await vi.waitUntil(() => questions.length)
  // Read before answering, which takes the question off the list. Without `yes` the user goes
  // back, which is neither of the two choices.
  const { content } = questions[0]!
  questions[0]!.answer(yes)
  return content
}
const type = async (draft: object, values: object) => {
  Object.assign(draft, values)
  await nextTick()
}

test('after a lost answer an edit is sent again at once, anything else once the user has read what that means', async () => {
  const calls = fakeService({})
  const edit = await openForm({ isEdit: true })
  await edit.send()
  expect(shownToast.text).toBe(UNHEARD)
  await edit.send()
  expect(calls).toHaveLength(2)
  await edit.leave()

  // The second half is about a form that is no edit, and it must know nothing of the answer lost
  // above. `calls` goes on counting, so the first post here is the third.
  localStorage.clear()
  const { draft, send, form } = await openForm()
  await type(draft, { weight: '12' })
  await send()
  const again = send()
  expect(await answer()).toContain(REPEAT) // a back means neither: he stays
  expect([await again, calls.length, form.unheard.value, stack.at(-1)?.path]).toEqual([false, 3, true, '/form'])
  const agreed = send()
  await answer(true)
  await agreed
  expect(calls).toHaveLength(4)
})

test('who opens the form again is asked once whether his words are to come back, and then sends them unasked', async () => {
  const calls = fakeService({})
  const left = await openForm()
  await type(left.draft, { weight: '12' })
  await left.send()
  await left.leave()

  const looking = await openForm()
  expect(await answer()).toContain('可能已经成功') // a back leaves the form, and the words wait
  await vi.waitFor(() => expect(stack.at(-1)?.path).not.toBe('/form'))
  await looking.leave()

  const { draft, send } = await openForm()
  expect(await answer(true)).toContain(RESTORE)
  await vi.waitFor(() => expect(draft.weight).toBe('12'))
  await send()
  // Two posts in all, one for each visit that sent. Agreeing to have the words back has already
  // covered the risk of a repeat, so no question is open.
  expect([calls.length, questions.length]).toEqual([2, 0])
})

test('who doesn’t want his words back is never asked again', async () => {
  // The service does answer here, if only to refuse, so the later question says that the text
  // wasn't submitted and not that it may have arrived.
  fakeService({ '/send': { statusCode: 101, msg: '名称已被使用' } })
  const left = await openForm()
  await type(left.draft, { weight: '12' })
  await left.send()
  await left.leave()
  const declined = await openForm()
  expect(await answer(false)).toBe(`您上次填写的内容还没有提交。${RESTORE}`)
  await wait(0)
  expect(declined.draft.weight).toBe('')
  await declined.leave()
  await openForm()
  expect(questions).toHaveLength(0)
})

test('a form left while it was sent and opened again says so, and gives the text up once it has arrived', async () => {
  const late = lateAnswer()
  fakeService({ '/send': late.answer })
  const left = await openForm()
  await type(left.draft, { weight: '12', remark: '急' })
  // Not awaited, since the answer comes only with `late.give`: the form is left while its post is
  // on the way.
  const sent = left.send()
  await left.leave()

  const { draft, form } = await openForm()
  await answer(true)
  await vi.waitFor(() => expect([draft.weight, form.unheard.value]).toEqual(['12', true]))
  await wait(0)
  draft.remark = '第二车'
  late.give(accepted)
  await sent
  // The weight is still the 12 that was sent, so it is cleared. The remark was 急 when it was sent
  // and has been changed since, so it stays.
  expect([draft.weight, draft.remark, form.unheard.value]).toEqual(['', '第二车', false])
})

test('a form sent as it opened remembers for a day that its answer was lost, until it is answered', async () => {
  const calls = fakeService({})
  const first = await openForm()
  await first.send()
  await first.leave()
  const { form, send, leave } = await openForm()
  // Nothing was typed, so there are no words to bring back and no question at the opening, only
  // the memory of the lost answer.
  expect([form.unheard.value, form.isTyped()]).toEqual([true, false])
  const again = send()
  expect(await answer()).toContain(REPEAT)
  await again
  expect(calls).toHaveLength(1)
  await leave()
  const tomorrow = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 25 * 3600000)
  expect((await openForm()).form.unheard.value).toBe(false) // it is about something else by then
  tomorrow.mockRestore()
})

test('words typed days later bring back no question about what was sent before them', async () => {
  fakeService({})
  const { send, leave } = await openForm()
  await send()
  await leave()
  const later = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 25 * 3600000)
  const { draft } = await openForm()
  await type(draft, { remark: '下一单' })
  // The clock is still 25 hours ahead at this opening, so the words are fresh while the post
  // before them is more than a day old.
  const { draft: again, form } = await openForm() // the app has started anew
  later.mockRestore()
  expect([again.remark, form.unheard.value]).toEqual(['下一单', false])
})

test('who decides against sending it again still doesn’t know whether it has arrived', async () => {
  fakeService({})
  const { form, send } = await openForm({ isEdit: true })
  await send()
  const load = async () => ({ ...accepted, data: { price: 4 } }) as unknown as Envelope<{ price: number }>
  // The load gives a price of 4 where the user had read 3, so he is asked before anything is
  // posted. His no leaves the first post as uncertain as it was.
  const again = form.send(asRead({ price: 3 }, { 价格: 'price' }, load, () => request('/send')))
  expect(await answer(false)).toContain('现在：4')
  expect([await again, form.unheard.value]).toEqual([false, true])
})

test('a refusal says why at once, asks nothing, and leaves the form with its words', async () => {
  const calls = fakeService({})
  const { draft, send, form } = await openForm({ isEdit: true })
  await type(draft, { remark: '现场照片已上传' })
  await send()
  // This fake keeps a record of its own. `calls` belongs to the first one and stays at the single
  // post that was lost, whatever is sent from here on.
  fakeService({ '/send': { statusCode: 101, msg: '任务状态已变化' } })
  await send()
  expect(shownToast.text).toBe('上次提交可能已经成功。任务状态已变化')
  await send()
  expect(shownToast.text).toBe('任务状态已变化') // what was lost before it has been told by now
  expect([calls.length, questions.length, draft.remark, stack.at(-1)?.path]).toEqual([1, 0, '现场照片已上传', '/form'])
  expect(form.loses()).toBe(false) // whoever goes back isn’t asked: his words wait on the phone
})

test('a decision is never made for the user by what he had chosen before; its words come back', async () => {
  fakeService({})
  // A field listed in `decides` is left out when the words come back: the remark returns, the
  // weight stays empty.
  const options = { isEdit: true, decides: ['weight'] } as never
  const left = await openForm(options)
  await type(left.draft, { weight: '驳回', remark: '扣款有误' })
  await left.send()
  await left.leave()
  const { draft } = await openForm(options)
  await answer(true)
  await vi.waitFor(() => expect(draft).toEqual({ weight: '', remark: '扣款有误' }))
})

const HOME = '/pages/index/index'
// Undefined and null differ here: without `foundAt` the user comes to the page beneath the form,
// with null he stays on the form.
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

/** A record that several people edit, as the service has it. */
function shared(stored: Record<string, string | undefined>, answers: Record<string, unknown> = {}) {
  const calls = fakeService(answers)
  let start: object = accepted
  const options = {
    isEdit: true,
    isShared: true,
    // Copied at each load, so a test plays a colleague by changing `stored` once the form is open.
    // What `answerStart` was given is laid over it and sets the status.
    start: async () => ({ data: { ...stored }, ...start }) as unknown as Envelope,
  }
  return { calls, options, answerStart: (answer: object) => (start = answer) }
}

test('what the user has stored himself, without hearing of it, is no colleague’s change', async () => {
  const stored = { weight: '10', remark: '' }
  const { calls, options } = shared(stored)
  const { draft, send } = await openForm(options)
  draft.weight = '12'
  await send()
  // The 12.00 is the user's own 12, so it raises no conflict with his 13. The remark, which he
  // hasn't touched, is taken over from the service.
  Object.assign(stored, { weight: '12.00', remark: '由同事补充' })
  draft.weight = '13'
  await send()
  expect([sheets.length, calls.length]).toEqual([0, 2])
  expect(draft).toEqual({ weight: '13', remark: '由同事补充' })
})

test('a value that a colleague has removed stays away, and one that the user removes is his change', async () => {
  const stored: Parameters<typeof shared>[0] = { weight: '10', remark: '先到先装' }
  const { options } = shared(stored)
  const { draft, send, form } = await openForm(options)
  draft.weight = '12'
  // The user hasn't touched the remark, so its removal reaches his draft when he sends, while the
  // weight he has changed stays at 12.
  stored.remark = undefined
  await send()
  expect(draft).toEqual({ weight: '12', remark: undefined })
  Object.assign(draft, { weight: undefined })
  expect(form.isTyped()).toBe(true)
})

test('where the load before it is refused, the form goes out as it stands; without an answer nothing does', async () => {
  const { calls, options, answerStart } = shared({ weight: '10', remark: '' }, { '/send': accepted })
  const { draft, send } = await openForm(options)
  draft.weight = '12'
  // Status 0 plays a load that got no answer, 101 one that was refused. The count of posts goes
  // from 0 to 1 only with the second.
  answerStart({ statusCode: 0, msg: '' })
  expect([await send(), calls.length, shownToast.text]).toEqual([false, 0, '提交失败，请重试'])
  answerStart({ statusCode: 101, msg: '系统繁忙' })
  expect([await send(), calls.length]).toEqual([true, 1])
})

test('who wants back while the record is loaded sends nothing, whatever he then answers', async () => {
  const { calls, options } = shared({ weight: '10', remark: '' }, { '/send': accepted })
  const late = lateAnswer()
  let loads = 0
  // The load at the opening is answered at once, the one before the post waits for `late.give`.
  const start = async () => (loads++ ? late.answer() : options.start()) as Promise<Envelope>
  const { draft, send } = await openForm({ ...options, start })
  draft.weight = '12'
  const sent = send()
  // A back counts only once the page of the test before has slid away.
  await vi.waitUntil(() => questions.length > 0 || userBack().then(() => false))
  // The record arrives while the question is still open. The post is given up all the same, before
  // the user has chosen.
  late.give({ ...accepted, data: { weight: '10', remark: '' } })
  expect([await sent, calls.length]).toEqual([false, 0])
  await answer(false)
})
