import type { Call } from '../answer'
import { tellChange } from '../changes'
import { lineOf } from './store'

/** Tells those who have one of these targets open, or one above it: that may have moved on too. */
export function tellTargets(call: Pick<Call, 'world' | 'me'>, ...ids: string[]) {
  const lines = ids.flatMap((id) => lineOf(call.world, id))
  for (const id of new Set(lines)) tellChange(call, 'target', id)
}
