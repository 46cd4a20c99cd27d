// The figures of projects, the same wherever they are shown.
import { isDone } from '../tasks/states'
import type { Task } from '../tasks/task'
import type { Project } from './project'

export const rounded = (number: number, digits = 2) => Number(number.toFixed(digits))
export const sumOf = (tasks: Task[], of: 'score' | 'score1') => rounded(tasks.reduce((sum, task) => sum + task[of], 0))
/** How much of a task is done: all of it once it is finished, whatever was reported on the way. */
export const partDone = (task: Task) => (isDone(task) ? 1 : task.progress)
/** Of a project without any tasks only its judgement says that it is done. */
export const progressOf = (tasks: Task[], project?: Project) =>
  tasks.length
    ? rounded(tasks.reduce((sum, task) => sum + partDone(task), 0) / tasks.length, 4)
    : Number(project?.status === 4)
export const openOf = (tasks: Task[]) => tasks.filter((one) => !isDone(one)).length
/** Where nobody has set a total, it is that of the tasks. */
export const totalOf = ({ totalScore }: Project, tasks: Task[]) => totalScore || sumOf(tasks, 'score')
