import type { EditPermission, FieldKey } from '@/api/task'

type Task = { editPermission?: EditPermission | null } | null | undefined

const fieldOf = (task: Task, field: FieldKey) => task?.editPermission?.[field]

/** Title, content, priority, project and target. */
export const canEditTask = (task: Task) => task?.editPermission?.general === true
export const canEditTaskField = (task: Task, field: FieldKey) => fieldOf(task, field)?.canEdit === true
/** How a change of the field is made; independent of whether it is offered. */
export const getTaskEditMode = (task: Task, field: FieldKey) => fieldOf(task, field)?.mode || 'none'
