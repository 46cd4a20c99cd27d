// Which tasks must be finished before which. Each task remembers those before it. Some still wait in their project.
import type { Call } from '../answer'
import { plain } from '../changes'
import { findUnsent, unsent } from '../projects/store'
import type { World } from '../world'
import { Status } from './codes'
import { involved } from './parts'
import { save } from './save'
import { findTask, tasks } from './store'
import { progressOf, type Task } from './task'

const findAny = (world: World, id: string) => findUnsent(world, id) ?? findTask(world, id)
const filterAll = (world: World, fits: (task: Task) => boolean) =>
  [unsent(world), tasks(world)].flatMap((all) => all.filter(fits))

export const precedersOf = (world: World, { preIds }: Task) =>
  preIds.length ? filterAll(world, ({ id, isNote }) => preIds.includes(id) && !isNote) : []
export const followersOf = (world: World, { id }: Task) => filterAll(world, ({ preIds }) => preIds.includes(id))
export const isBlocked = (world: World, task: Task) =>
  precedersOf(world, task).some(({ status }) => status !== Status.finished)

const precedes = (world: World, first: string, id: string): boolean =>
  first === id || !!findAny(world, id)?.preIds.some((before) => precedes(world, first, before))
const CIRCLE = '任务不能是自己的前置任务'

/** What a task waits for from now on; answers what speaks against it. */
export function setPredecessors(world: World, task: Task, ids: string[]) {
  if (ids.some((id) => precedes(world, task.id, id))) return CIRCLE
  task.preIds = [...new Set(ids)]
}
/** What waits for a task from now on. */
export function setFollowers(world: World, task: Task, ids: string[]) {
  if (ids.some((id) => precedes(world, id, task.id))) return CIRCLE
  for (const one of followersOf(world, task)) one.preIds = one.preIds.filter((id) => id !== task.id)
  for (const id of ids) findAny(world, id)?.preIds.push(task.id)
}

/** Once the last one before them is finished, tasks start by themselves. */
export function startFollowers(call: Pick<Call, 'world' | 'me'>, task: Task) {
  for (const one of followersOf(call.world, task)) {
    if (one.status !== Status.toStart || isBlocked(call.world, one)) continue
    one.status = Status.running
    save(call, one, { action: '开始', title: '前置任务已完成，任务自动开始' }, [])
  }
}

/** A check item that was split off is done once its task is, until that is done again. */
export function settleItem(call: Pick<Call, 'world' | 'me'>, task: Task) {
  const parent = task.parentItemId ? findTask(call.world, task.parentId) : undefined
  const item = parent?.checkItems.find(({ id }) => id === task.parentItemId)
  const isFinish = task.status === Status.finished
  if (!parent || !item || !!item.isFinish === isFinish) return
  item.isFinish = isFinish
  if (parent.status === Status.running) parent.progress = progressOf(parent)
  const title = `${isFinish ? '完成了' : '重新打开了'}检查项：${plain(item.name)}`
  save(call, parent, { action: '检查项', title }, involved(parent))
}
