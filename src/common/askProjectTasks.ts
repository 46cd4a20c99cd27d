import { ask } from '@/platform/pages/page'

interface Task {
  id: string
  title: string
}

/** Lets the user choose tasks of one project. Resolves to all chosen tasks, including those that were chosen before. */
export const askProjectTasks = (projectId: string, chosen: Task[] = []) =>
  ask<Task[]>('/pagesProject/selectTask', { projectId }, chosen)
