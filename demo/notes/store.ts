// Notes with their packages and folders, and who may do what with them.
import type { Rights } from '../../src/api/sharing'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { records, type World } from '../world'
import { newPart, type Place, type Shared } from './note'
import { samplePlaces } from './samples'

export const places = records('notePlaces', samplePlaces)
export const placeOf = (world: World, id: string) => places(world).find((one) => one.id === id)

export const notes = (world: World) => tasks(world).filter(({ isNote }) => isNote)
/** Drafts and tasks that were taken back become notes without more. */
export function partOf(note: Task) {
  note.note ??= newPart({ executorIds: note.executorId ? [note.executorId] : [] })
  return note.note
}
export const sharedOf = (note: Task): Shared => ({ ...partOf(note), creatorId: note.creatorId })

/** The record, the folders around it, and their package. */
function lineOf(world: World, one: Shared): Shared[] {
  const around = placeOf(world, one.placeId)
  return [one, ...(around ? lineOf(world, around) : [])]
}
export const pathOf = (world: World, placeId: string): Place[] => {
  const place = placeOf(world, placeId)
  return place ? [...pathOf(world, place.placeId), place] : []
}

const RIGHTS = ['isPermitEdit', 'isPermitDelete', 'isPermitSend'] as const
export type Allowed = Rights & { isOwner?: boolean }
/** Nothing for whom it isn't shared with. What holds for a package holds for all in it. */
export function allowedOn(world: World, one: Shared, userId: string): Allowed | undefined {
  const line = lineOf(world, one)
  const isOwner = line.some(({ creatorId }) => creatorId === userId)
  const given = line.flatMap(({ sharers }) => sharers.filter((sharer) => sharer.userId === userId))
  if (!isOwner && !given.length) return
  const rights = RIGHTS.map((right) => [right, isOwner || given.some((sharer) => sharer[right])])
  return { isOwner, ...Object.fromEntries(rights) }
}
export const viewersOf = (world: World, one: Shared) => [
  ...new Set(
    lineOf(world, one).flatMap(({ creatorId, sharers }) => [creatorId, ...sharers.map(({ userId }) => userId)]),
  ),
]

/** The folders under a place, and itself. */
export const placesUnder = (world: World, place: Place): Place[] => [
  place,
  ...places(world)
    .filter(({ placeId }) => placeId === place.id)
    .flatMap((one) => placesUnder(world, one)),
]
export const notesIn = (world: World, placeId: string) => notes(world).filter((one) => partOf(one).placeId === placeId)

/** The user's own that lie in no package, or in one that is closed to him or her by now. */
export const looseNotes = (world: World, userId: string) =>
  notes(world).filter((one) => {
    const place = placeOf(world, partOf(one).placeId)
    return one.creatorId === userId && !(place && allowedOn(world, place, userId))
  })
