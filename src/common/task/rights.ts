import type { EditPermission, FieldKey } from '@/api/task'

type Task = { editPermission?: EditPermission | null } | null | undefined

const fieldOf = (task: Task, field: FieldKey) => task?.editPermission?.[field]

/** Whether the user may edit title, content, priority, project and target. */
export const canEditTask = (task: Task) => task?.editPermission?.general === true
export const canEditTaskField = (task: Task, field: FieldKey) => fieldOf(task, field)?.canEdit === true
/**
 * Whether a change of the field takes effect directly or must be requested. It doesn't tell whether the user may edit.
 */
export const getTaskEditMode = (task: Task, field: FieldKey) => fieldOf(task, field)?.mode || 'none'
