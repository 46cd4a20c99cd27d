// The work that is linked to targets, as their pages show it.
import type { LinkedProject, LinkedTask } from '../../src/api/targetWork'
import type { Person } from '../company'
import type { Project } from '../projects/project'
import { rowOf as projectRowOf } from '../projects/views'
import { autoTasks } from '../recurring/autoTasks'
import type { AutoTask } from '../recurring/record'
import { wordingOf } from '../recurring/rule'
import type { Task } from '../tasks/task'
import { rowOf } from '../tasks/views'
import { momentOf } from '../time'
import type { World } from '../world'

/**
 * `overTime` is in whole minutes: closed 90.5 minutes ago gives 90, a closing time still ahead
 * gives 0. With status 4 it is 0 however late it is.
 */
export function projectRow(world: World, project: Project): LinkedProject {
  const { status, closingTime } = project
  const late = Math.floor((Date.now() - momentOf(closingTime)) / 60000)
  return { ...projectRowOf(world, project), overTime: status === 4 ? 0 : Math.max(0, late) }
}

/** Whether a task is one of those that an automated one issues. */
export const isIssuedBy = ({ title, creatorId }: AutoTask, task: Task) =>
  task.type === 1 && task.title === title && task.creatorId === creatorId

/**
 * Nothing on the task points to its automated one, so the source is the first that agrees in title
 * and creator. A task without such a source has no `cycleStr`, and so has one whose title was
 * changed since.
 */
export function taskRow(world: World, task: Task, me: Person): LinkedTask {
  const source = autoTasks(world).find((one) => isIssuedBy(one, task))
  return { ...rowOf(world, task, me), executorCount: 1, cycleStr: source && wordingOf(source.rule) }
}
