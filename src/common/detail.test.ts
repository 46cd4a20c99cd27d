/*
 * Runs `useDetail` in a small mounted app on an open page, and checks what the record shows while
 * loads and saves overlap, fail or arrive late. The tests hold the answers back themselves: each
 * request joins the list `asked`, and `reply` ends the one at the given position. Position 0 is
 * the first load, which `openNote` answers before it returns, so a test's own requests start at 1.
 * Timers are faked where a page closes after a while or a long absence matters.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { shownToast, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { PAGE } from '@/platform/pages/page'
import { closePage, openAddress, topPage } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'
import { freshApp } from '../../tests/service'
import { missing } from './answer'
import { receiveBusinessUpdate } from './businessUpdate'
import { useDetail } from './detail'
import { wait } from './submit'

interface Note {
  id: string
  title: string
  people: string[]
}
/**
 * Each call makes a new `people` array, so a comparison with `toBe` passes only if the old object
 * was kept.
 */
const note = (title = '原标题') => ({ id: 'note-1', title, people: ['张伟'] })
const answer = (data: Note, statusCode = 100, msg = '') => ({ statusCode, msg, data }) as Envelope<Note>

/** A page whose loads and saves end when the test says so, in any order. */
async function openNote(first = answer(note()), closesOn?: number[], isTold = true) {
  await freshApp()
  const page = (await openAddress('/note'))!
  const asked: ((answer: Envelope<Note>) => void)[] = []
  // Loads and saves share this function, so they are numbered together, in the order they are
  // made.
  const ask = () => new Promise<Envelope<Note>>((done) => asked.push(done))
  let detail!: ReturnType<typeof useDetail<Note>>
  const app = createApp({
    setup() {
      detail = useDetail({
        load: ask,
        post: ask,
        updates: isTold ? { businessType: 2, businessId: 'note-1' } : undefined,
        closesOn,
        failed: '加载失败',
      })
    },
    render: () => null,
  }).provide(PAGE, page)
  // Mounting runs `setup` at once, so `detail` is set and the first request waits in `asked`
  // before `reply` ends it.
  app.mount(document.createElement('div'))
  const reply = async (at: number, given: Envelope<Note>) => {
    asked[at]!(given)
    await wait(0)
  }
  await reply(0, first)
  return { ...detail, asked, ask, reply, leave: () => app.unmount() }
}
const tellChange = (eventId: string) =>
  receiveBusinessUpdate({ businessType: 2, businessId: 'note-1', eventId, operatorId: 'colleague' }, 'signalr')

// Runs after a failed test too, so that faked timers don't reach the next one.
afterEach(() => vi.useRealTimers())

test('the newest load counts, and what it leaves as it was stays the same object', async () => {
  const { record, reload, reply } = await openNote()
  const { people } = record.value!
  reload()
  const last = reload()
  // The newer load is answered first; the older one comes last and must not replace it.
  await reply(2, answer(note('新标题')))
  await reply(1, answer(note('过时的标题')))
  await last
  expect(record.value?.title).toBe('新标题')
  expect(record.value?.people).toBe(people)
})

test('a change shows at once; refused, it gives way to what was loaded meanwhile', async () => {
  const { record, change, ask, reload, reply } = await openNote()
  // Request 1 is this save, 2 the reload made while it is under way, 3 the load that follows the
  // refusal.
  const saved = change({ title: '我的标题' }, ask)
  expect(record.value?.title).toBe('我的标题')
  reload()
  await reply(2, answer(note('同事的标题')))
  expect(record.value?.title).toBe('我的标题')
  // What comes back is the colleague's title from request 2, not the title from before the change.
  await reply(1, answer(note(), 101, '您没有修改权限'))
  expect(await saved).toBe(false)
  expect([record.value?.title, shownToast.text]).toEqual(['同事的标题', '您没有修改权限'])
  await reply(3, answer(note('更新的标题'))) // somebody was quicker: a refusal loads again
  expect(record.value?.title).toBe('更新的标题')
})

test('an accepted change stays, even if the record can’t be loaded again', async () => {
  const { record, change, ask, reply } = await openNote()
  const saved = change({ title: '我的标题' }, ask)
  await reply(1, answer(note(), 100, '修改成功'))
  // The load that follows the save fails, so the record keeps the title the user gave it.
  await reply(2, answer(note(), 0))
  expect(await saved).toBe(true)
  expect(record.value?.title).toBe('我的标题')
})

test('whoever has left a record is not told that it is gone', async () => {
  const { reload, reply, leave } = await openNote()
  reload()
  leave()
  await reply(1, answer(note(), 101, '记录不存在或已被删除'))
  expect(shownToast.text).toBe('')
})

// The first two cases are both refused with code 102: without a list the page closes, while a list
// that names only 101 keeps it open.
test.each([
  ['refused', answer(note(), 102, '您无权查看'), undefined, '您无权查看', '/pages/index/index'],
  ['refused with a code that doesn’t close it', answer(note(), 102, '请稍后再试'), [101], '请稍后再试', '/note'],
  ['not to be had at all', await missing<Note>('没有编号'), [101], '没有编号', '/pages/index/index'],
  ['never heard', answer(note(), 0), undefined, '加载失败', '/note'],
])('a page whose first load is %s says why, and closes if nothing can come', async (_, first, closesOn, why, path) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const opened = openNote(first, closesOn)
  // Faked time stands still until it is moved on, so this comes before the wait for `opened`.
  await vi.advanceTimersByTimeAsync(100)
  const { failure } = await opened
  expect([failure.value, shownToast.text]).toEqual([why, why])
  await vi.advanceTimersByTimeAsync(1000)
  expect(topPage()?.path).toBe(path)
})

test('a later load that fails doesn’t cover what the user is told of his step', async () => {
  const { reload, reply } = await openNote(answer(note()))
  toast('可能已经成功')
  reload()
  await reply(1, answer(note(), 0))
  expect(shownToast.text).toBe('可能已经成功')
})

// An empty list keeps the page open on a refusal, whereas without a list 102 closes it. The record
// keeps its title in each case.
test.each([
  ['refused closes the page', 102, undefined, '/pages/index/index'],
  ['refused leaves the record where its page stays', 102, [], '/note'],
  ['refused closes only on the codes that are named', 102, [101], '/note'],
  ['never heard leaves the record to read', 0, undefined, '/note'],
])('a later load that is %s', async (_, code, closesOn, path) => {
  const { record, reload, reply } = await openNote(answer(note()), closesOn)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  reload()
  const replied = reply(1, answer(note(), code, '您没有查看权限'))
  await vi.advanceTimersByTimeAsync(1100)
  await replied
  expect([record.value?.title, topPage()?.path]).toEqual(['原标题', path])
})

test('who deletes a record on another page isn’t told that it is gone', async () => {
  const { reload, reply } = await openNote()
  reload()
  // The page hears of the deletion before its load is refused, so it closes without a message.
  emit('recordGone', { id: 'note-1' })
  await reply(1, answer(note(), 101, '记录不存在或已被删除'))
  expect([topPage()?.path, shownToast.text]).toEqual(['/pages/index/index', ''])
})

test('what others change waits while a question is open, and a page left for long loads again', async () => {
  const { question, asked } = await openNote()
  question.value = { kind: 'text', save: async () => true }
  tellChange('held back')
  // Still just the first load: the change is held back until the question is gone.
  expect(asked).toHaveLength(1)
  question.value = undefined
  await nextTick()
  expect(asked).toHaveLength(2)

  vi.useFakeTimers({ now: Date.now() })
  // Four minutes away cause no load, six do, so the two rounds together add one request.
  for (const minutes of [4, 6]) {
    await openAddress('/above')
    vi.advanceTimersByTime(minutes * 60000)
    await closePage(topPage())
  }
  expect(asked).toHaveLength(3)

  // A form that somebody was quicker than has told why; what it is about is loaded while it still stands there.
  await openAddress('/above')
  emit('formRefused')
  await nextTick()
  expect(asked).toHaveLength(4)
})

test('a record of whose changes the service doesn’t tell loads again whenever the user returns to it', async () => {
  // The third argument leaves `updates` out, so coming back loads again without any long absence.
  const { asked, record, reply } = await openNote(undefined, undefined, false)
  await openAddress('/above')
  await closePage(topPage())
  await reply(1, answer(note('新标题')))
  expect([asked.length, record.value?.title]).toEqual([2, '新标题'])
})

test('an edit that sends colleagues’ values along gets them as they are by now, or nothing', async () => {
  const { edit, reply } = await openNote(undefined, [])
  // Replaced by the function of the editor that `edit` hands over. Each call of that one makes a
  // request, here 1 and 2.
  let latest = async (): Promise<Note | undefined> => undefined
  edit((_, editor) => {
    latest = editor.latest!
  })
  const now = latest()
  await reply(1, answer(note('同事的标题')))
  expect((await now)?.title).toBe('同事的标题')
  const none = latest()
  await reply(2, answer(note(), 0))
  expect(await none).toBeUndefined()
})
