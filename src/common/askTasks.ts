import type { TaskRow } from '@/api/task'
import { ask } from '@/platform/pages/page'

/** Promises the tasks in the order in which they were chosen. */
export const askTasks = () => ask<TaskRow[]>('/pagesTask/selectTask')
