import type { Call } from '../answer'
import { plain, tellChange } from '../changes'
import { welcome } from '../messages'
import { lineOf } from './store'
import type { Target } from './target'

/** Who is new in a target hears of it. */
export function welcomeTo(call: Pick<Call, 'world' | 'me'>, target: Target, before: string[] = []) {
  const text = `邀请您参与目标「${plain(target.name)}」`
  welcome(call, before, peopleIn(target), { about: 'target', id: target.id, text })
}
export const peopleIn = ({ responsibleIds, participantIds, reviewerIds, reporterIds }: Target) => [
  ...responsibleIds,
  ...participantIds,
  ...reviewerIds,
  ...reporterIds,
]

/** Tells those who have one of these targets open, or one above it: that may have moved on too. */
export function tellTargets(call: Pick<Call, 'world' | 'me'>, ...ids: string[]) {
  const lines = ids.flatMap((id) => lineOf(call.world, id))
  for (const id of new Set(lines)) tellChange(call, 'target', id)
}
