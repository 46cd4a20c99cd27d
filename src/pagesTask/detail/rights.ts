import type { FieldKey, TaskRecord } from '@/api/task'
import type { Field } from '@/common/fields'
import { canEditTask, canEditTaskField } from '@/common/task/rights'

export type Task = TaskRecord
export type Row = Field<Task>

export const may = (field: FieldKey) => (task: Task) => canEditTaskField(task, field)

/** Some fields are also open to whom the service gives a button for them. */
export const offers = (task: Task, name: string) => !!task.operateBtns?.some((button) => button.name === name)
export const canEditProject = (task: Task) => canEditTask(task) || offers(task, 'relationProject')
export const canEditTarget = (task: Task) => canEditTask(task) || offers(task, 'relationTarget')
