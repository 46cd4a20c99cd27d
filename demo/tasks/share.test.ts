/*
 * Shares a task through the same requests a user would send, then opens the link with its password
 * and looks for known texts in the answer.
 */
import { expect, test } from 'vitest'
import type { ShareRecord } from '../../src/api/task'
import { company } from '../played'
import { inDays } from '../time'

const ME = '陈志远'

test('a shared page shows what is ticked and nothing else, and says when its task is gone', async () => {
  const { ask } = company()
  const share = (taskId: string, ...ticked: string[]) => {
    const names = ['record', 'result', 'atta', 'checkItem']
    const permission = JSON.stringify(Object.fromEntries(names.map((name) => [name, ticked.includes(name)])))
    ask(ME, '/task/taskInfo/shareAdd', { taskId, password: '1234', expireTime: inDays(3).slice(0, 10), permission })
    const [{ link = '' }] = ask<[ShareRecord]>(ME, '/task/taskInfo/shareRecord', { taskId }).data
    const id = new URL(link, 'http://quorvel').searchParams.get('id')
    return async () => {
      const answer = ask(ME, '/comm/comm/sharedTask', { id, password: '1234' }) as unknown as Response
      return answer.text()
    }
  }
  const parts = ['现场勘察', '自评：达到预期', '创建了任务']
  const shown = async (...ticked: string[]) => {
    const text = await share('task-inReview-checker', ...ticked)()
    return parts.filter((part) => text.includes(part))
  }
  // With nothing ticked, none of the three texts may appear. With three ticked, all must, while
  // 'atta' stays unticked in both cases.
  expect([await shown(), await shown('record', 'result', 'checkItem')]).toEqual([[], parts])

  // The link is made once and read twice, so the second answer shows that the task's present state
  // counts, not the one it was shared in.
  const read = share('task-toConfirm-creator')
  expect(await read()).toContain('更新官网')
  ask(ME, '/task/taskInfo/cancel', { id: 'task-toConfirm-creator' }) // it lives on as a note
  expect(await read()).toContain('该任务已被撤回或删除')
})
