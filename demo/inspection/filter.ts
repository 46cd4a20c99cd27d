// What lists of plans and inspections can be asked for.
import type { PageAsked } from '../answer'
import type { Staff, Subject } from './record'

export interface Wanted extends PageAsked {
  key?: string
  status?: string
  equipmentId?: string
  placeId?: string
  superintendentId?: string
  creatorId?: string
  executorId?: string
}
/** What the filter leaves out may be anything. */
export const isWanted = (one: Staff & Subject & { title: string }, { key = '', placeId, ...asked }: Wanted) =>
  one.title.includes(key.trim()) &&
  (!placeId || one.placeIds.includes(placeId)) &&
  (['equipmentId', 'superintendentId', 'creatorId', 'executorId'] as const).every(
    (name) => !asked[name] || one[name] === asked[name],
  )
