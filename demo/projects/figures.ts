// The figures of projects, the same wherever they are shown.
import { isDone } from '../tasks/states'
import type { Task } from '../tasks/task'
import type { Project } from './project'

export const rounded = (number: number, digits = 2) => Number(number.toFixed(digits))
export const sumOf = (tasks: Task[], of: 'score' | 'score1') => rounded(tasks.reduce((sum, task) => sum + task[of], 0))
export const progressOf = (tasks: Task[]) =>
  rounded(tasks.reduce((sum, { progress }) => sum + progress, 0) / (tasks.length || 1), 4)
export const openOf = (tasks: Task[]) => tasks.filter((one) => !isDone(one)).length
/** Where nobody has set a total, it is that of the tasks. */
export const totalOf = ({ totalScore }: Project, tasks: Task[]) => totalScore || sumOf(tasks, 'score')
