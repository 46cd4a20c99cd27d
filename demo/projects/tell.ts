import type { Call } from '../answer'
import { tellChange } from '../changes'

/** Tells those who have the project open, or a list of projects. */
export function tellProject(call: Pick<Call, 'world' | 'me'>, id: string) {
  if (id) tellChange(call, 'project', id)
}
