// Handlers of one note, or of one package or folder, and how their changes are told.
import type { Right } from '../../src/api/sharing'
import { type Call, refuse, stop } from '../answer'
import { type Entry, note as noteDown, tellChange } from '../changes'
import type { Task } from '../tasks/task'
import type { Place, Shared } from './note'
import { type Allowed, allowedOn, notes, placeOf, sharedOf, viewersOf } from './store'

export type Needed = Right | 'isOwner'

/** Makes handlers of one such record, for those who may. */
export type Guard<One> = <Sent extends { id: string }>(
  answer: (one: One, sent: Sent, call: Call, allowed: Allowed) => unknown,
  needed?: Needed,
) => (sent: Sent, call: Call) => unknown

const guarded =
  <One>(find: (call: Call, id: string) => One | undefined, sharing: (one: One) => Shared, gone: string): Guard<One> =>
  (answer, needed) =>
  (sent, call) => {
    const one = find(call, sent.id) ?? stop(gone)
    const allowed = allowedOn(call.world, sharing(one), call.me.id) ?? stop(gone)
    return needed && !allowed[needed] ? refuse('您没有此操作的权限') : answer(one, sent, call, allowed)
  }

export const ofNote = guarded(
  ({ world }, id) => notes(world).find((one) => one.id === id),
  sharedOf,
  '便签已被删除，或不再与您共享',
)
export const ofPlace = guarded(
  ({ world }, id) => placeOf(world, id),
  (place) => place,
  '该便签包已不存在',
)

/** Who sees the note, or saw it until now, hears of its change. */
export const tellNote = (call: Call, one: Task, before: string[] = []) =>
  tellChange(call, 'note', one.id, { to: [...new Set([...before, ...viewersOf(call.world, sharedOf(one))])] })

/** Where it stands what became of the notes that lie in no package. */
export const looseLog = (userId: string) => `notes of ${userId}`
/** A deletion stands in the records of what it was deleted from. */
export const noteDeletion = (call: Call, { placeId, creatorId }: Pick<Shared, 'placeId' | 'creatorId'>, what: string) =>
  noteDown(call, placeId || looseLog(creatorId), { action: '删除', title: `删除了${what}` })

/** Ends every change: writes it down, and tells of it. */
export function saveNote(call: Call, one: Task, entry: Partial<Entry>, before?: string[]) {
  one.changedAt = Date.now()
  noteDown(call, one.id, entry)
  tellNote(call, one, before)
}
export function savePlace(call: Call, place: Place, entry: Partial<Entry>, before: string[] = []) {
  noteDown(call, place.id, entry)
  tellChange(call, 'package', place.id, { to: [...new Set([...before, ...viewersOf(call.world, place)])] })
}
