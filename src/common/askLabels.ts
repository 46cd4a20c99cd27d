import type { Label, LabelCategory } from '@/api/label'
import { ask } from '@/platform/pages/page'

/** With a saved record, each choice is saved at once. Promises all labels that are chosen in the end. */
export const askLabels = (chosen: Label[], record?: { id: string; category: LabelCategory }) =>
  ask<Label[]>('/pagesTask/label/label', record, chosen)
