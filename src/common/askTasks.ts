import { ask } from '@/platform/pages/page'

interface Task {
  id: string
  title: string
}

/** Lets the user choose tasks. Resolves to all chosen tasks in the order of choosing, including those chosen before. */
export const askTasks = (chosen: Task[] = []) => ask<Task[]>('/pagesTask/selectTask', undefined, chosen)
