import { expect, test } from 'vitest'
import type { TaskRow } from '@/api/task'
import { guid } from '@/service/ids'
import { executorOf, patchTask } from './list'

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
