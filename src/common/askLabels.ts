import type { Label, LabelCategory } from '@/api/label'
import { ask } from '@/platform/pages/page'

/** Lets the user choose labels. Resolves to all chosen ones. For a saved `record`, each choice is stored at once. */
export const askLabels = (chosen: Label[], record?: { id: string; category: LabelCategory }) =>
  ask<Label[]>('/pagesTask/label/label', record, chosen)
