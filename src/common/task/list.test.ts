import { afterEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import type { TaskRow } from '@/api/task'
import { PAGE } from '@/platform/pages/page'
import { topPage } from '@/platform/pages/stack'
import { guid } from '@/service/ids'
import { freshApp } from '../../../tests/service'
import { receiveBusinessUpdate } from '../businessUpdate'
import { pagedRows } from '../pagedList'
import { executorOf, followTasks, patchTask } from './list'

afterEach(() => {
  vi.useRealTimers()
})

const task: TaskRow = { id: 'task-1', title: '旧标题', type: 2, status: 1, priority: 3, executeId: 'A1', creatorId: '' }

test.each([
  ['what the list shows', { title: '新标题', progress: 0.5, role: 1 }, { title: '新标题', progress: 0.5 }],
  ['an emptied value', { status: '1', closingTime: '' }, { closingTime: '' }],
  [
    'the same people, written differently',
    { executeId: ' a1 ', creatorId: guid, title: '新标题' },
    { title: '新标题' },
  ],
])('a change is set in its row: %s', (_, patch, changes) => {
  expect(patchTask(task, patch)).toEqual({ ...task, ...changes })
})

test.each([
  ['no details', undefined],
  ['another state', { status: 2, title: '新标题' }],
  ['another executor', { executeId: guid, title: '新标题' }],
  ['a whole new task', { title: '新标题', changeScopes: ['task', 'fullDetail'] }],
  ['more than it says', { title: '新标题', requiresBaseDetail: true }],
  ['nothing that the list shows', { checkItems: [] }],
])('the list loads again after %s', (_, patch) => {
  expect(patchTask(task, patch)).toBeUndefined()
})

test('a new deadline may end a delay, which only the service counts', () => {
  expect(patchTask({ ...task, overTime: 90 }, { closingTime: '2027-03-01 18:00' })).toBeUndefined()
})

test('the nil identifier stands for nobody: then a department carries the task out', () => {
  const [nobody, somebody] = [guid, 'user-1'].map((id) => ({ id, name: '', headImg: '' }))
  const executeDep = { id: '4', name: '前端组' }
  expect([nobody, somebody].map((executor) => executorOf({ executor, executeDep }))).toEqual([executeDep, somebody])
})

test.each([
  ['a short list loads again with each change of others', 100, [1, 2, 3]],
  ['a long one gathers them for ten seconds, unless they say what is new', 101, [0, 0, 1]],
])('%s', async (_, length, loads) => {
  await freshApp()
  const rows = Array.from({ length }, (_, at) => ({ ...task, id: `task-${at}` }))
  const load = vi.fn(async () => ({ statusCode: 100, msg: '', data: null, rows, total: length }))
  const list = pagedRows<TaskRow>(load, Number.POSITIVE_INFINITY)
  await list.reload()
  const app = createApp({ setup: () => followTasks(list), render: () => null }).provide(PAGE, topPage()!)
  app.mount(document.createElement('div'))
  load.mockClear()

  vi.useFakeTimers()
  const seen = []
  for (const wait of [1000, 8000, 1001]) {
    receiveBusinessUpdate({ businessType: 1, module: 'task', businessId: 'task-7', patch: { status: 2 } }, 'signalr')
    await vi.advanceTimersByTimeAsync(wait)
    seen.push(load.mock.calls.length)
  }
  expect(seen).toEqual(loads)
  receiveBusinessUpdate({ businessType: 1, module: 'task', businessId: 'task-7', patch: { title: '新' } }, 'signalr')
  expect([list.rows.value[7]?.title, load.mock.calls.length]).toEqual(['新', loads.at(-1)])
  app.unmount()
})
