import { emit, emitAndWait } from '@/platform/events'
import { switchTab } from '@/platform/pages/stack'

declare module '@/platform/events' {
  interface AppEvents {
    taskListRefresh: undefined
    /** This task has changed, or this note. */
    taskDetailRefresh: { id: string }
    /** This task is gone: its own page closes. */
    taskDetailCancel: { id: string }
    /** Somebody has reported progress on a task. */
    'task-proceed-submit': undefined
    /** The task tab shows this class of tasks from now on. */
    taskChangeClass: { data: number }
  }
}

/** The tab that lists all tasks of the user. */
export const TASKS = '/pages/task/index'
/** For whoever wants to see whether a new task is there. */
export const showTasks = () => switchTab(TASKS)

/** After a change of a task: open lists load again, and so does the task's own page. */
export function refreshTask(id: string) {
  emit('taskDetailRefresh', { id })
  emit('taskListRefresh')
}
/** The same after a step. Its own page closes where it is `gone`. Ends once all of them show how it stands. */
export const showStep = (id: string, gone: boolean) =>
  Promise.all([emitAndWait(gone ? 'taskDetailCancel' : 'taskDetailRefresh', { id }), emitAndWait('taskListRefresh')])
