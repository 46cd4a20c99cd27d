/*
 * Runs `useFormPage` in a small app that renders nothing, against a fake service, and checks what
 * is sent, what the user is told and what stays of his text. `openForm` mounts a draft on a page
 * and hands out the ways to send and leave; `answer` plays the user in the shared queue
 * `questions`. `shared` adds a record that colleagues change while the form is open, `lasting` a
 * form whose text outlives the app. Storage is emptied before each test, so a text that returns
 * was typed in the same test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, reactive } from 'vue'
import { questions, shownToast } from '@/platform/dialogs'
import { PAGE } from '@/platform/pages/page'
import { closePage, openAddress, stack, userBack } from '@/platform/pages/stack'
import { type Envelope, request } from '@/service/request'
import { fakeService, freshApp, lateAnswer } from '../../tests/service'
import { missing } from './answer'
import { useFormPage } from './formPage'
import { wait } from './submit'

const UNHEARD = '没有收到回复，可能已经成功，请核实'
const DROP = '放弃已输入的内容？'
const RESTORE = '恢复您上次填写的内容？'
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
  // Gives the load by `start` its turn, so that its values don't land on what the test types.
  await wait(0)
  return {
    draft,
    form,
    /** What goes out is read when the call is made. */
    send: () => form.send(() => request('/send', { data: draft })),
    // Closes the page first: when the form is unmounted, its page has already gone.
    async leave() {
      await closePage(page)
      app.unmount()
    },
  }
}
/** What the user is asked or told, once he has answered. */
async function answer(yes?: boolean) {
  await vi.waitUntil(() => questions.length)
  const { content } = questions[0]!
  questions[0]!.answer(yes)
  await wait(0)
  return content
}
/** Whether a back asks before it drops the text. The page stays open. */
async function asksToDrop() {
  // A back counts only once the page of the test before has slid away.
  await vi.waitUntil(() => {
    // The back is repeated until a question comes or another page is on top.
    userBack()
    return questions.length || stack.at(-1)?.path !== '/form'
  })
  // Without the check of the length, `answer` would wait in vain when the back has simply left.
  // The answer `false` keeps the form open.
  return questions.length > 0 && (await answer(false)) === DROP
}

test('a lost answer is told in a dialog; the text stays, a back asks, and the next tap simply sends', async () => {
  const calls = fakeService({})
  const { draft, send } = await openForm()
  draft.weight = '12'
  expect(await send()).toBe(false)
  // `showCancel` is read while the dialog is still open, as the list is evaluated from left to
  // right. It is false: the user is told, not asked.
  expect([questions[0]?.showCancel, await answer(true)]).toEqual([false, UNHEARD])
  expect([draft.weight, await asksToDrop()]).toEqual(['12', true])
  await send()
  await answer(true)
  expect(calls).toHaveLength(2)
})

test('a refusal says why in one line, and leaves the form with its words', async () => {
  fakeService({ '/send': { statusCode: 101, msg: '任务状态已变化' } })
  const { draft, send } = await openForm()
  draft.remark = '现场照片已上传'
  expect(await send()).toBe(false)
  expect([shownToast.text, questions.length, draft.remark]).toEqual(['任务状态已变化', 0, '现场照片已上传'])
  expect(await asksToDrop()).toBe(true)
})

test('who leaves while a form is sent reads on another page what became of it', async () => {
  const late = lateAnswer()
  fakeService({ '/send': late.answer })
  const { draft, send, leave } = await openForm()
  draft.weight = '12'
  // Not awaited yet: the answer is held back until the user has left.
  const sent = send()
  await leave()
  late.give({ statusCode: 101, msg: '名称已被使用' })
  await sent
  expect(await answer(true)).toBe('名称已被使用')
})

/** A record that several people edit, as the service has it. */
function shared(stored: Record<string, string>, answers: Record<string, unknown> = { '/send': accepted }) {
  const calls = fakeService(answers)
  const given = { answer: accepted as object }
  // Serves the first load and the one before a send. The copy keeps a later change of `stored` out
  // of the values already loaded, and `given.answer` lets a test make a load fail.
  const start = async () => ({ data: { ...stored }, ...given.answer }) as unknown as Envelope
  const sent = () => calls.map(({ data }) => ({ weight: data.weight, remark: data.remark }))
  return { calls, sent, given, options: { isShared: true, start } }
}

test('a whole record goes out with what the user has typed, and with all else as it is by now', async () => {
  const stored = { weight: '10', remark: '' }
  const { sent, options } = shared(stored)
  const { draft, form } = await openForm(options)
  const save = () => form.save(() => request('/send', { data: draft }))
  draft.weight = '12'
  // Colleagues change both fields. The typed 12 wins over their 11, while the untouched remark is
  // taken from the record.
  Object.assign(stored, { weight: '11', remark: '由同事补充' })
  await save()
  expect(sent()).toEqual([{ weight: '12', remark: '由同事补充' }])
  // What the user has saved himself is no longer his typing: the later one wins.
  Object.assign(stored, { weight: '13' })
  await save()
  expect(sent()[1]).toEqual({ weight: '13', remark: '由同事补充' })
})

test('what the record doesn’t have goes out each time as it stands there', async () => {
  const stored = { weight: '10' }
  const { sent, options } = shared(stored)
  const { draft, form } = await openForm(options)
  // The record has no `remark`, so no load can supply it after the first save; the draft's own
  // value must go out again.
  draft.remark = '已签字'
  for (let times = 0; times < 2; times++) await form.save(() => request('/send', { data: draft }))
  expect(sent().map(({ remark }) => remark)).toEqual(['已签字', '已签字'])
})

test('a value that was set back after a lost answer goes out', async () => {
  const stored = { weight: '10', remark: '' }
  const { sent, options } = shared(stored, {})
  const { draft, send } = await openForm(options)
  draft.weight = '12'
  await send()
  await answer(true)
  stored.weight = '12' // it has arrived
  // 10 is also what the form opened with. Measured against that alone it would look untouched, and
  // the record's 12 would go out in its place.
  draft.weight = '10'
  await send()
  await answer(true)
  expect(sent().map(({ weight }) => weight)).toEqual(['12', '10'])
})

test('what the page only proposes goes out as the user saw it', async () => {
  const stored = { weight: '16', remark: '' }
  const { sent, options } = shared(stored)
  // Nobody types here: 16 goes out because `weight` is named in `proposes`, though the record says
  // 8 by then. The remark isn't named and follows the record.
  const { send } = await openForm({ ...options, proposes: ['weight'] as never })
  Object.assign(stored, { weight: '8', remark: '由同事补充' })
  await send()
  expect(sent()).toEqual([{ weight: '16', remark: '由同事补充' }])
})

test.each([
  [{ statusCode: 0, msg: '' }, '提交失败，请重试'],
  [{ statusCode: 101, msg: '该订单已取消' }, '该订单已取消'],
])('without the record as it is by now, nothing of it is sent: %j', async (answerOfLoad, told) => {
  const { calls, options, given } = shared({ weight: '10', remark: '' })
  const { draft, send } = await openForm(options)
  draft.weight = '12'
  // The form has opened normally; it is the load before the send that fails now. `/send` isn't
  // called, though the service would accept it.
  given.answer = answerOfLoad
  expect([await send(), calls.length, shownToast.text]).toEqual([false, 0, told])
  expect(draft.weight).toBe('12')
})

/** A long form; `asks` is what it asks for, `isLast` whether it has come to its last step. */
function lasting(asks: unknown = ['valve'], isLast = true) {
  const start = async () => ({ ...accepted, data: { weight: '', remark: '' } }) as unknown as Envelope
  return { start, lasting: { record: 'order-1', asks: (): unknown => asks, isLast: () => isLast } }
}
/**
 * Leaves the form mounted, so opening it again is like starting the app after it was killed. The
 * tick lets the text be stored first.
 */
async function fillIn(options = lasting()) {
  const opened = await openForm(options)
  Object.assign(opened.draft, { weight: '12', remark: '已检查' })
  await nextTick()
  return opened
}

test('a long form outlives the app: all of it returns, or nothing', async () => {
  await fillIn()
  const asked = await openForm(lasting())
  expect(await answer()).toBe(RESTORE) // a back decides nothing
  await asked.leave()

  const { draft, leave } = await openForm(lasting())
  await answer(true)
  expect(draft).toEqual({ weight: '12', remark: '已检查' })
  expect(await asksToDrop()).toBe(false) // it stays on the phone
  await leave()

  const declined = await openForm(lasting())
  await answer(false)
  await declined.leave()
  await openForm(lasting())
  expect(questions).toHaveLength(0)
})

test.each([
  ['is accepted', accepted, lasting(), 0],
  ['gets no answer', undefined, lasting(), 0],
  ['is refused', { statusCode: 101, msg: '请稍后再试' }, lasting(), 1],
  ['is accepted, but has another step', accepted, lasting(['valve'], false), 1],
])('a long form that %s: what is left of it?', async (_, given, options, left) => {
  fakeService(given ? { '/send': given } : {})
  const { draft, form } = await fillIn(options)
  await form.save(() => request('/send'))
  if (!given) await answer(true)
  // Typing goes on after the send: once the last step is accepted or its answer lost, even new
  // words aren't kept, while a refusal or a further step keeps the form going.
  draft.remark = '现场已清理'
  await nextTick()
  await openForm(lasting())
  expect(questions).toHaveLength(left)
  questions[0]?.answer(false)
})

test.each([
  ['asks for something else by now', lasting(['valve', 'pipe'])],
  ['can’t be sent any more', { ...lasting(), lasting: { record: 'order-1', asks: (): unknown => undefined } }],
  ['is about nothing any more', { ...lasting(), start: () => missing('任务已完成') }],
])('nothing returns to a long form that %s, and nothing stays of it', async (_, options) => {
  await fillIn()
  const { leave } = await openForm(options)
  expect(questions).toHaveLength(0)
  await leave()
  // Opened as it was at first, the form would ask again if the text had merely been passed over.
  // That it doesn't shows that the text is deleted.
  await openForm(lasting())
  expect(questions).toHaveLength(0)
})

test('a load that is refused leaves what the phone has kept: it may be over the next time', async () => {
  await fillIn()
  // Unlike `missing` above, this refusal doesn't say that the record is gone, so the kept text
  // must survive it.
  const busy = async () => ({ statusCode: 101, msg: '系统繁忙' }) as Envelope
  const { leave } = await openForm({ ...lasting(), start: busy })
  await leave()
  await openForm(lasting())
  expect(await answer(false)).toBe(RESTORE)
})

test('a back asks for what stands beside the record, also after a refusal', async () => {
  const { options } = shared({ weight: '10' }, { '/send': { statusCode: 101, msg: '没有权限' } })
  const { draft, send } = await openForm(options)
  // The record has no `remark`; comparing the draft with the record's own fields alone would miss
  // this text.
  draft.remark = '已签字'
  expect(await send()).toBe(false)
  expect(await asksToDrop()).toBe(true)
})
