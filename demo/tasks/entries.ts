import { type Entry, entriesOf } from '../changes'
import type { World } from '../world'
import { tasks } from './store'

/** What was done to any record, latest first. A task's begins with its creation. */
export function allEntries(world: World, id: string): Entry[] {
  const task = tasks(world).find((one) => one.id === id)
  const start = task && {
    action: '新增',
    title: task.isNote ? '创建了便签' : '创建了任务',
    byId: task.creatorId,
    time: task.createdAt,
  }
  return [...entriesOf(world, id), ...(start ? [start] : [])]
}
