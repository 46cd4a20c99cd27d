import { ask } from '@/platform/pages/page'

interface Task {
  id: string
  title: string
}

/** Promises all tasks that are chosen then, in the order in which they were. */
export const askTasks = (chosen: Task[] = []) => ask<Task[]>('/pagesTask/selectTask', undefined, chosen)
