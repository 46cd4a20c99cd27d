// Notes, packages and folders as one person is told of them.
import type { NoteRecord, NoteRow } from '../../src/api/note'
import type { FolderRow, PackageRecord, PackageRow, PlaceNode } from '../../src/api/notePackage'
import type { Sharer } from '../../src/api/sharing'
import type { OperateButton } from '../../src/api/task'
import type { Person } from '../company'
import { attach, attachmentsOf } from '../files'
import { departmentsOf, involvedOf, peopleOf, personOf } from '../people'
import { roleOf } from '../tasks/parts'
import { NOBODY, type Task } from '../tasks/task'
import { filesOf, recordOf } from '../tasks/views'
import { textOf } from '../time'
import type { World } from '../world'
import type { Place, Shared } from './note'
import { type Allowed, allowedOn, notesIn, partOf, pathOf, places, sharedOf, viewersOf } from './store'

/**
 * The order of this table is the order in which the buttons appear, whatever order the callers
 * name them in.
 */
const BUTTONS: [name: string, color: string, granted: (allowed: Allowed) => boolean | undefined, title: string][] = [
  ['send', '#4892e1', ({ isPermitSend }) => isPermitSend, '发送'],
  ['share', '#45d3a8', ({ isOwner }) => isOwner, '共享'],
  ['move', '#f8a313', ({ isOwner }) => isOwner, '移动'],
  ['star', '#f8a313', () => true, '关注'],
  ['delete', '#ff5555', ({ isPermitDelete }) => isPermitDelete, '删除'],
]
/**
 * The names are searched as plain text, not split into words. This works as long as no button's
 * name is contained in another's.
 */
const buttonsFor = (allowed: Allowed, names: string, isStar: boolean): OperateButton[] =>
  BUTTONS.filter(([name, , granted]) => names.includes(name) && granted(allowed)).map(([name, color, , title]) => {
    return { name, icon: name, color, title: name === 'star' && isStar ? '取消关注' : title }
  })

/** Whose it is stands first. */
export function sharersOf(world: World, { creatorId, sharers }: Shared): Sharer[] {
  // Somebody who can't be found gets an empty name and picture instead of failing. Of several
  // departments, only the first is shown.
  const shown = (userId: string) => {
    const person = world.people.find(({ id }) => id === userId)
    const [department] = person ? departmentsOf(world, person) : []
    const { name: trueName = '', headImg: img = '' } = personOf(world, userId) ?? {}
    return { id: userId, trueName, img, depName: department?.name }
  }
  // The time is taken out of the rights and made into text; the remaining flags pass through as
  // they are. The creator's entry has neither a time nor rights.
  return [
    { ...shown(creatorId), isCreater: true },
    ...sharers.map(({ userId, time, ...rights }) => ({ ...shown(userId), time: `${textOf(time)} 共享`, ...rights })),
  ]
}

/**
 * Looks only at the note's own sharers. A note that others see because its package is shared still
 * counts as not shared here.
 */
export const noteRow = (note: Task): NoteRow => ({
  id: note.id,
  title: note.title,
  priority: note.priority,
  timeStamp: note.createdAt,
  isShared: partOf(note).sharers.length > 0,
  isLandmark: note.isLandmark,
})

const withImg = (people: NonNullable<ReturnType<typeof personOf>>[]) =>
  people.map((one) => ({ ...one, img: one.headImg }))

/** A task's files are kept by who added them, a note's are all its own. */
export function filesOfNote(world: World, note: Task, me: Person) {
  // Flattens the groups into one list of ids, puts it under the note's own id and reads it back
  // from there. Merely showing a note therefore writes to the world, and sendNote goes the same
  // way to find the files to copy.
  const ofTask = filesOf(world, note, me).flatMap(({ list }) => list.map(({ id }) => id))
  attach(world, note.id, ofTask)
  return attachmentsOf(world, note.id, me)
}

export function noteRecord(world: World, note: Task, me: Person, allowed: Allowed): NoteRecord {
  const { placeId, quadrant, startTime, executorIds } = partOf(note)
  // A task has one executor, a note may have several. The single one is dropped here and exeUsers
  // is filled from the note part instead.
  const { creUser, ccUsers, setChecker, userLabels, exeUser: _, ...task } = recordOf(world, note, me)
  // A negative role becomes 11, both for the reader and for the related people below.
  const roleIn = (userId: string) => (roleOf(note, userId) < 0 ? 11 : roleOf(note, userId))
  // The set keeps each person once, say a creator who is also an executor. Through viewersOf it
  // also takes in those with whom only a surrounding folder is shared.
  const related = [...new Set([...viewersOf(world, sharedOf(note)), ...executorIds, ...note.ccIds])]
  // Dates that aren't set are sent as 0001-01-01. The path leaves out places closed to the reader:
  // if only note-bag-2-1 were shared with somebody, its title would show, but not that of
  // note-bag-2 above it.
  return {
    ...task,
    type: quadrant,
    score: note.score,
    startTime: startTime || '0001-01-01',
    endTime: note.closingTime || '0001-01-01',
    labels: userLabels,
    checker: setChecker && { ...setChecker, img: setChecker.id === NOBODY ? '' : setChecker.headImg },
    exeUsers: withImg(peopleOf(world, executorIds)),
    cusers: withImg(ccUsers ?? []),
    creUser,
    relativeUsers: involvedOf(world, related, roleIn),
    attach: filesOfNote(world, note, me),
    path: pathOf(world, placeId)
      .filter((place) => allowedOn(world, place, me.id))
      .map(({ title }) => title),
    role: roleIn(me.id),
    isPermitEdit: !!allowed.isPermitEdit,
    isEdit: !!allowed.isPermitEdit,
    operateBtns: buttonsFor(allowed, 'send share move star delete', note.followers.includes(me.id)),
  }
}

/**
 * An empty id finds the packages, since they have no parent.
 */
const foldersIn = (world: World, id: string) => places(world).filter(({ placeId }) => placeId === id)
/**
 * Counts only what lies directly inside. In the samples note-bag-2 gives 6, from two folders and
 * four notes; note-bag-2-3 lies one level deeper and isn't included.
 */
const countOf = (world: World, id: string) => foldersIn(world, id).length + notesIn(world, id).length

export const packageRow = (world: World, place: Place, me: Person): PackageRow => ({
  id: place.id,
  title: place.title,
  count: countOf(world, place.id),
  isStar: place.followers.includes(me.id),
  isShared: place.sharers.length > 0,
})
/**
 * The inner id hides the parameter, so each count belongs to the folder in the row and not to its
 * parent.
 */
export const folderRows = (world: World, id: string): FolderRow[] =>
  foldersIn(world, id).map(({ id, title: name, sharers }) => {
    return { id, name, count: countOf(world, id), isShared: sharers.length > 0 }
  })
/**
 * Only a place with a parent offers the move button, so packages stay at the top even for their
 * owners.
 */
export const packageRecord = (world: World, place: Place, me: Person, allowed: Allowed): PackageRecord => ({
  ...packageRow(world, place, me),
  remark: place.remark,
  isCreUser: !!allowed.isOwner,
  isPermitEdit: !!allowed.isPermitEdit,
  shareUser: sharersOf(world, place),
  operateBtns: buttonsFor(
    allowed,
    place.placeId ? 'share move star delete' : 'share star delete',
    isStarred(place, me),
  ),
})
const isStarred = ({ followers }: Place, me: Person) => followers.includes(me.id)

/** Where this person may put something. */
export const treeOf = (world: World, me: Person, parentId = ''): PlaceNode[] =>
  foldersIn(world, parentId)
    .filter((place) => allowedOn(world, place, me.id)?.isPermitEdit)
    .map(({ id, title: name }) => ({ id, name, isPackage: !parentId, children: treeOf(world, me, id) }))
