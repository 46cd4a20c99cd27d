import { ask } from '@/platform/pages/page'

/** Lets the user choose the project that something belongs to. */
export const askProject = (chosenId?: string) =>
  ask<{ id: string; name: string }>('/pagesProject/index', { mode: 'select' }, chosenId ? [chosenId] : [])
