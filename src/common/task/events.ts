import { emit, emitAndWait } from '@/platform/events'

declare module '@/platform/events' {
  interface AppEvents {
    taskListRefresh: undefined
    /** The task or the note `id` has changed. */
    taskDetailRefresh: { id: string }
    /** The task `id` is gone: its page closes. */
    taskDetailCancel: { id: string }
    /** Somebody has reported progress on a task. */
    'task-proceed-submit': undefined
    /** Switches the task tab to the class `data` of `TASK_CLASSES`. */
    taskChangeClass: { data: number }
  }
}

/** Call it after a change of a task: the open lists and the task's page load again. */
export function refreshTask(id: string) {
  emit('taskDetailRefresh', { id })
  emit('taskListRefresh')
}
/** The same after an operation. If the task is `gone`, its page closes. Resolves once the open pages are up to date. */
export const showStep = (id: string, gone: boolean) =>
  Promise.all([emitAndWait(gone ? 'taskDetailCancel' : 'taskDetailRefresh', { id }), emitAndWait('taskListRefresh')])
