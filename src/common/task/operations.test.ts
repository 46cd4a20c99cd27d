/*
 * Presses task buttons as a page would and checks what follows: the page on top, the requests
 * sent, the question or toast on the screen and the events that open pages hear. `fakeService`
 * maps paths to answers and returns the list of calls, while three listeners collect events in
 * `told`. Both the app and `told` are renewed before each test. Where a press asks something, the
 * test must hold its promise and answer the question before awaiting it, or it would wait forever.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { OperateButton } from '@/api/task'
import { questions, sheets, shownToast } from '@/platform/dialogs'
import { listen } from '@/platform/events'
import { closePage, openPage, topPage } from '@/platform/pages/stack'
import { fakeService, freshApp, lateAnswer } from '../../../tests/service'
import { getOperateAction } from './operations'
import { getRewardOperateAction } from './reward'

/**
 * The title repeats the name, so a button whose operation sets no text is expected to read like
 * its name.
 */
const given = (name: string, more?: Partial<OperateButton>) => ({ name, title: name, ...more })
const task = (name: string, more: object = {}) => ({ id: 'task-1', operateBtns: [given(name)], ...more })
/**
 * Takes the first button, which is the only one that `task` grants. If the table has no entry for
 * it, nothing runs and the result is undefined, so a test has to check an effect and not just that
 * the press ended.
 */
const press = (one: ReturnType<typeof task>, done?: (result: number) => unknown) =>
  getOperateAction(one, done)[0]?.func?.() as Promise<unknown>
const accepted = { statusCode: 100, msg: '好的' }

/** What open pages were told. */
let told: string[]
beforeEach(async () => {
  await freshApp()
  // Comes after `freshApp`, so events from the renewal itself don't count.
  told = []
})
// These listeners are registered once and stay for all tests. They look up `told` when an event
// arrives, so they fill the array of the current test.
listen('taskListRefresh', () => told.push('list'))
listen('taskDetailRefresh', ({ id }) => told.push(`changed ${id}`))
listen('taskDetailCancel', ({ id }) => told.push(`gone ${id}`))

/** Answers the question that stands on the screen, and tells what it was. */
async function answer(yes = true) {
  // Insists on exactly one question; one left over from an earlier press would make this fail.
  await vi.waitFor(() => expect(questions).toHaveLength(1))
  const { content } = questions[0]!
  questions[0]!.answer(yes)
  return content
}

// Numbers in the table are expected as strings here, such as `type: '1'` for `complete(1)`,
// because that is how a page finds them in its query.
test.each([
  ['pause', '/pagesTask/operate/pause', { id: 'task-1' }],
  ['confBack', '/pagesTask/operate/confirmOverrule', { id: 'task-1' }],
  ['exeComplain', '/pagesTask/operate/toIngComplain', { id: 'task-1' }],
  ['noPass', '/pagesTask/operate/rebut', { id: 'task-1' }],
  ['exeEditNoPass', '/pagesTask/operate/executorEditNoPass', { id: 'task-1' }],
  ['taskComplain', '/pagesTask/operate/complain', { id: 'task-1' }],
  ['complete', '/pagesTask/CompleteAndJudge/index', { taskId: 'task-1', type: '1' }],
  ['checkTask', '/pagesTask/CompleteAndJudge/index', { taskId: 'task-1', type: '2' }],
  ['decompose', '/pagesTask/add/add', { businessId: 'task-1' }],
  [
    'submitProceed',
    '/pagesTask/proceed/submit',
    { taskId: 'task-1', workingHoursUnit: '2', workingHoursEstimated: '3' },
  ],
  ['recoveryExecute', '/pagesTask/detail/detail', { id: 'task-1' }],
  ['auditSettings', '/pagesTask/detail/detail', { id: 'task-1' }],
  ['exeEditPass', '/pagesTask/detail/detail', { id: 'task-1' }], // nobody agrees to what the list doesn't say
  ['EditReason_exeScore', '/pagesTask/exeEdit/exeEdit', { id: 'task-1', type: '3', isEdit: '1' }],
])('%s opens %s', async (name, path, query) => {
  await press(task(name, { workingHoursData: { unit: 2, estimated: 3 } }))
  expect(topPage()).toMatchObject({ path, query })
})

/**
 * The order counts, as `toEqual` compares it: the task's own page is told before the list.
 */
const CHANGED = ['changed task-1', 'list']
// The columns are the button, further fields of the task, the expected question, the last part of
// the path and the expected events. Only `cancelTaskPass` has `closes`, so it alone tells that the
// task is gone.
test.each([
  ['receive', {}, '您确定要接收发起人发送的任务吗？', 'receive', CHANGED],
  ['receive', { creator: { name: '林晓雯' } }, '您确定要接收林晓雯发送的任务吗？', 'receive', CHANGED],
  [
    'exeEditPass',
    { exeEditType: 3, exeEditNew: '12' },
    '负责人申请将任务贡献值修改为12点，您确认通过吗？',
    'exeEditPass',
    CHANGED,
  ],
  ['exeEditPass', { exeEditType: 99 }, '负责人申请修改任务，您确认通过吗？', 'exeEditPass', CHANGED],
  ['cancelTaskPass', {}, '您确定要通过撤销任务申请吗？', 'passCancelTaskApply', ['gone task-1', 'list']],
])('%s asks first, and then tells open pages', async (name, more, question, path, events) => {
  const calls = fakeService({ [`/task/taskInfo/${path}`]: accepted })
  press(task(name, more))
  // Says no first. The empty list of calls proves that the question holds the request back.
  expect(await answer(false)).toBe(question)
  expect(calls).toEqual([])
  const pressed = press(task(name, more))
  await answer()
  await pressed
  expect(calls.map(({ data }) => data)).toEqual([{ id: 'task-1' }])
  expect(told).toEqual(events)
  expect(shownToast.text).toBe('好的')
})

test('a suspension is agreed to without a question', async () => {
  const calls = fakeService({ '/task/taskInfo/passHang': accepted })
  await press(task('passHang'))
  expect(calls.map(({ path }) => path)).toEqual(['/task/taskInfo/passHang'])
  expect(told).toEqual(CHANGED)
})

// The second case has no answer for the path, so nobody knows whether the step was taken and pages
// must load again. Offline the request surely wasn't sent, so nothing has changed and nobody is
// told.
test.each([
  ['is refused, as somebody was quicker', { statusCode: 101, msg: '任务已被撤回' }, '任务已被撤回', CHANGED],
  ['may have been taken, as its answer got lost', undefined, '没有收到回复，可能已经成功，请核实', CHANGED],
  ['never left the phone', 'offline', '网络错误', []],
])('open pages load again after a step that %s', async (_, answer, text, events) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(answer !== 'offline')
  fakeService(typeof answer === 'object' ? { '/task/taskInfo/exeCancelSingleEdit': answer } : {})
  await press(task('exeCancelEdit'))
  expect(shownToast.text).toBe(text)
  expect(told).toEqual(events)
})

test('a task’s buttons wait until its page shows how it stands by now', async () => {
  const calls = fakeService({ '/task/taskInfo/exeCancelSingleEdit': accepted })
  let show = () => {}
  // The promise runs its function at once, so `show` is already the real one when the test calls
  // it.
  const shown = new Promise<void>((done) => {
    show = done
  })
  // A listener may return a promise, and the step ends only when that settles. This one stands for
  // a page that is still loading.
  const stop = listen('taskDetailRefresh', () => shown)
  const first = press(task('exeCancelEdit'))
  await vi.waitFor(() => expect(told).toEqual(CHANGED))
  // The request of the first press has been answered, but its page hasn't loaded. This press
  // therefore ends without sending anything, and the calls stay at one.
  await press(task('exeCancelEdit'))
  expect(calls).toHaveLength(1)
  show()
  await first
  await press(task('exeCancelEdit'))
  expect(calls).toHaveLength(2)
  stop()
})

test('buttons don’t wait for minutes where the page can’t load again', async () => {
  const calls = fakeService({ '/task/taskInfo/exeCancelSingleEdit': accepted })
  // This page never finishes loading, so only a time limit can free the buttons.
  const stop = listen('taskDetailRefresh', () => new Promise(() => {}))
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const first = press(task('exeCancelEdit'))
  await vi.waitFor(() => expect(told).toEqual(CHANGED))
  // Ten simulated seconds must be enough for the first press to give up waiting.
  await vi.advanceTimersByTimeAsync(10_000)
  await first
  vi.useRealTimers()
  // Removed before the next press, which would otherwise hang on the same listener, now with real
  // timers.
  stop()
  await press(task('exeCancelEdit'))
  expect(calls).toHaveLength(2)
})

test('who leaves the page while a step hangs, and opens it again, can take the step', async () => {
  const late = lateAnswer()
  const calls = fakeService({ '/task/taskInfo/exeCancelSingleEdit': late.answer })
  await openPage('/pagesTask/detail/detail', { id: 'task-1' })
  // Kept in an array and not awaited, as its answer comes only after the second press.
  const pressed = [press(task('exeCancelEdit'))]
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  // Closing the page has to free the button: the second request goes out while the first is still
  // unanswered.
  await closePage()
  pressed.push(press(task('exeCancelEdit')))
  await vi.waitFor(() => expect(calls).toHaveLength(2))
  late.give(accepted)
  await Promise.all(pressed)
})

/**
 * `isNeedApply` is unknown on purpose, so that a test can also send a value of the wrong type.
 */
const withdrawal = (isNeedApply: unknown) => ({
  '/task/taskInfo/cancelTaskInit': { statusCode: 100, data: { isNeedApply } },
  '/task/taskInfo/delete': accepted,
})
test('a task is taken back with the consent of who has begun, otherwise at once', async () => {
  fakeService(withdrawal(true))
  await press(task('cancelDelete'))
  expect(topPage()).toMatchObject({ path: '/pagesTask/operate/cancelTask', query: { id: 'task-1' } })

  fakeService(withdrawal(false))
  const pressed = press(task('cancelDelete'))
  await vi.waitFor(() => expect(sheets).toHaveLength(1))
  // Index 1 is the second key of `WITHDRAWALS`, “直接删除”. Of the two questions only its own contains
  // “不可恢复”, so the next check also proves that the order of the sheet matches the table.
  sheets[0]!.answer(1)
  expect(await answer()).toContain('不可恢复')
  await pressed
  expect(told).toEqual(['gone task-1', 'list'])
})

// The string 'false' is truthy and would pass for a need of consent, hence the strict check for a
// boolean. An empty `msg` falls back to a fixed text, and so does a request without an answer.
test.each([
  [withdrawal('false'), '撤回初始化返回异常，请重试'],
  [{ '/task/taskInfo/cancelTaskInit': { statusCode: 101, msg: '' } }, '撤回初始化失败'],
  [{}, '撤回初始化失败，请重试'],
])('without a clear answer nothing is taken back', async (answers, text) => {
  fakeService(answers)
  await press(task('cancelDelete'))
  expect(shownToast.text).toBe(text)
  expect(sheets).toEqual([])
})

test('a copy starts with the whole task', async () => {
  const data = { id: 'task-1', title: '盘点', content: '<p>仓库</p>' }
  fakeService({ '/task/taskInfo/detail': { statusCode: 100, data } })
  await press(task('copy'))
  // The query carries only the flag. The task itself travels beside it, as the third argument of
  // `openPage`.
  expect(topPage()).toMatchObject({ path: '/pagesTask/add/add', query: { copyTask: '1' }, given: data })
})

test('buttons keep the order of the service and read as they should', () => {
  const operateBtns = [
    given('star'),
    given('edit'),
    given('EditReason_hang', { color: '#ff0000' }),
    given('auditComplete'),
    given('passHang', { title: '', icon: 'icon-chehui', color: '#19be6b' }),
  ]
  const func = expect.any(Function)
  // Two of the five buttons drop out: `edit` has no entry, and `auditComplete` belongs to
  // automated tasks only. The operation's own colour beats the service's, so #ff0000 gives way to
  // #6a89e4, while `passHang` has none and keeps #19be6b.
  expect(getOperateAction({ id: 'task-1', isStar: true, operateBtns })).toEqual([
    { name: 'star', text: '取消关注', icon: 'qvi qvi-heart-fill', style: {}, func },
    { name: 'EditReason_hang', text: 'EditReason_hang', icon: '', style: { backgroundColor: '#6a89e4' }, func },
    { name: 'passHang', text: '同意', icon: 'qvi qvi-undo', style: { backgroundColor: '#19be6b' }, isStep: true, func },
  ])
})

test('an automated task has buttons of its own, and its page hears what became of it', async () => {
  // `cycleType` selects the table for automated tasks, which has no `receive`.
  expect(getOperateAction(task('receive', { cycleType: 1 }))).toEqual([])
  fakeService({ '/task/autoTask/delete': accepted, '/task/autoTask/disableTask': accepted })
  const results: number[] = []
  for (const name of ['delete', 'pause']) {
    const pressed = press(task(name, { cycleType: 1 }), (result) => results.push(result))
    await answer()
    await pressed
  }
  // `delete` has `closes` and gives -1, `pause` gives 1. Only `done` hears of it, so `told` stays
  // empty.
  expect(results).toEqual([-1, 1])
  expect(told).toEqual([])
})

test('the page that offers a reward closes once it is claimed, and loads again after a refusal', async () => {
  const done = vi.fn()
  await openPage('/pagesTask/reward/reward')
  const claim = () => getRewardOperateAction(task('get'), done)[0]?.func?.()
  fakeService({ '/task/rewardTask/get': { statusCode: 101, msg: '名额已满' } })
  await claim()
  expect(done).toHaveBeenLastCalledWith(false, true)
  expect(topPage()?.path).toBe('/pagesTask/reward/reward')
  const calls = fakeService({ '/task/rewardTask/get': accepted })
  const claimed = claim()
  // `done` is called before the pause that precedes closing, so the claim is still under way here
  // and the next tap must send nothing.
  await vi.waitFor(() => expect(done).toHaveBeenLastCalledWith(false, false))
  await claim()
  await claimed
  expect(calls).toHaveLength(1)
  expect(topPage()?.path).toBe('/pages/index/index')
})
