/*
 * Plays a creator, an executor and a colleague through the service's requests to check how a task
 * shares its points with subtasks. Each test starts from a received task with one check item,
 * splits a part off and reads the parent again, since the limits and the remaining points follow
 * from the subtasks that exist at that moment.
 */
import { expect, test } from 'vitest'
import type { DecomposeDefaults, TaskRecord } from '../../src/api/task'
import { idOf } from '../company'
import { company } from '../played'
import { inDays } from '../time'

const [CREATOR, EXECUTOR, COLLEAGUE] = ['陈志远', '李思涵', '张伟'] as const

/** A task under way, and what becomes of it. */
function given(score: number) {
  const { ask, ...more } = company()
  const call = <T = null>(name: string, path: string, data: object) => ask<T>(name, `/task/taskInfo/${path}`, data)
  const form = { title: '筹备展会', priority: 3, score, closingTime: inDays(2), checkItems: [{ name: '搭建展台' }] }
  const { id } = call<{ id: string }>(CREATOR, 'add', { ...form, exeIds: [idOf(EXECUTOR)] }).data
  call(EXECUTOR, 'receive', { id })
  const detail = (of = id) => call<TaskRecord>(CREATOR, 'detail', { id: of }).data
  const item = () => detail().checkItems![0]!
  const split = (points: number) =>
    call<{ id: string }>(EXECUTOR, 'decompose', {
      ...{ title: '搭建', priority: 3, score: points, closingTime: inDays(1), exeIds: [idOf(COLLEAGUE)] },
      ...{ parentId: id, decomposeCheckItemId: item().id },
    })
  return { ...more, ask, call, id, detail, item, split }
}

test('a subtask never has more points than its task can give, also once it is edited', () => {
  const { call, split, detail, id } = given(10)
  // Subtasks may have 20 percent more than the task: 10 points allow 12, so 12.5 is refused.
  expect(split(12.5).msg).toBe('贡献点不能超过可分解的12点')
  const child = split(4).data.id
  const score = (points: number) =>
    call(EXECUTOR, 'singleEdit', { id: child, type: 3, content: JSON.stringify({ score: points }) }).msg
  // The subtask's own 4 points don't count against it when it is edited, so the limit is still 12,
  // not 8.
  expect([score(13), score(6)]).toEqual(['贡献点不能超过可分解的12点', '修改成功'])
  expect(detail().score).toMatchObject({ decomposedScore: 6, remainScore: 4 })
  expect(call<{ score: number }>(CREATOR, 'judgeInit', { id }).data.score).toBe(4)

  // 20 percent on top of 0 is still 0: one point is too many, but a subtask without points goes
  // through.
  const none = given(0)
  expect([none.split(1).msg, none.split(0).statusCode]).toEqual(['贡献点不能超过可分解的0点', 100])
})

test('a subtask that is withdrawn gives back its points and its check item', () => {
  const { call, split, detail, item, id } = given(10)
  const child = split(4).data.id
  expect(item().isDecompose).toBe(true)
  call(EXECUTOR, 'cancel', { id: child }) // it becomes a note
  // Once no subtask is left, the score is a plain number again instead of an object with its
  // shares.
  expect([item().isDecompose, detail().score, detail().subTaskList]).toEqual([false, 10, []])
  const { surplus } = call<DecomposeDefaults>(EXECUTOR, 'decomposeInit', { id, checkItemId: item().id }).data
  expect(surplus).toBe(10)
})
