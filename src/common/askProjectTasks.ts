import { ask } from '@/platform/pages/page'

/** Lets the user choose among the tasks of one project. */
export const askProjectTasks = (projectId: string) =>
  ask<{ id: string; title: string }[]>('/pagesProject/selectTask', { projectId })
