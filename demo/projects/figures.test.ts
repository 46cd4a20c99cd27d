/*
 * Pins down how the share of a project that is done is averaged over its tasks, and what decides
 * it when there are none.
 */
import { expect, test } from 'vitest'
import { newTask, type Task } from '../tasks/task'
import { progressOf } from './figures'
import { newProject } from './project'

const task = (given: Partial<Task>) => newTask({ title: '', creatorId: '', ...given })
const done = task({ status: 3 })
// The first row averages 1 and 0.5 to 0.75; in the second the stopped task adds nothing, so 1 over
// 2 tasks gives 0.5.
test.each<[what: string, tasks: Task[], status: number, progress: number]>([
  ['a finished task counts whole, whatever was reported', [done, task({ status: 1, progress: 0.5 })], 2, 0.75],
  ['one that was ended by force counts as far as it got', [done, task({ status: 3, isStopped: true })], 4, 0.5],
  ['without any task the judgement decides', [], 4, 1],
  ['until then nothing is done', [], 2, 0],
])('progress of a project: %s', (_, tasks, status, progress) => {
  expect(progressOf(tasks, newProject({ name: '', creatorId: '', status }))).toBe(progress)
})
