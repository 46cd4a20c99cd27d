import { ask } from '@/platform/pages/page'

interface Task {
  id: string
  title: string
}

/** Lets the user choose among the tasks of one project; the answer holds all that are chosen then. */
export const askProjectTasks = (projectId: string, chosen: Task[] = []) =>
  ask<Task[]>('/pagesProject/selectTask', { projectId }, chosen)
