// What a task gives away to those that are split off from it.
import type { Call } from '../answer'
import { plain } from '../changes'
import { cents } from '../numbers'
import { unsent } from '../projects/store'
import type { World } from '../world'
import { save } from './save'
import { findTask, tasks } from './store'
import type { Task } from './task'

/** By so many percent, subtasks may have more points than the task. */
export const RISE = 20

/** What was ended by force brings nobody points, and takes none. */
const subtasksOf = (world: World, id: string) =>
  [unsent(world), tasks(world)].flatMap((all) =>
    all.filter(({ parentId, isNote, isStopped }) => parentId === id && !isNote && !isStopped),
  )
const scoreOf = (list: Task[]) => cents(list.reduce((sum, { score }) => sum + score, 0))

/** The points that went to subtasks. */
export const givenAway = (world: World, { id }: Task) => scoreOf(subtasksOf(world, id))
/** The points that are left for the task itself. */
export const scoreLeft = (world: World, task: Task) => Math.max(0, cents(task.score - givenAway(world, task)))

/** What speaks against a subtask with so many points. */
export function overParent(world: World, { id, parentId }: Pick<Task, 'id' | 'parentId'>, score: number) {
  const parent = parentId && findTask(world, parentId)
  if (!parent) return
  const others = subtasksOf(world, parentId).filter((one) => one.id !== id)
  const left = Math.max(0, cents((parent.score * (100 + RISE)) / 100 - scoreOf(others)))
  return score > left ? `贡献点不能超过可分解的${left}点` : undefined
}

/** A new subtask takes over its check item. */
export function splitOff(call: Call, { parentId, parentItemId }: Task) {
  const parent = findTask(call.world, parentId)
  if (!parent) return
  const item = parent.checkItems.find(({ id }) => id === parentItemId)
  if (item) item.isDecompose = true
  save(call, parent, { action: '分解', title: '分解了任务' }, [])
}

/** One that is withdrawn gives it back, as it does its points, and is nobody's subtask any more. */
export function giveBack(call: Pick<Call, 'world' | 'me'>, task: Task) {
  if (!task.parentId) return
  const parent = findTask(call.world, task.parentId)
  const item = parent?.checkItems.find(({ id }) => id === task.parentItemId)
  Object.assign(task, { parentId: '', parentItemId: '' })
  if (item) item.isDecompose = false
  if (parent) save(call, parent, { action: '撤回', title: `撤回了子任务：${plain(task.title)}` }, [])
}
