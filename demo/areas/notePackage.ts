// Packages of notes and the folders in them.
import { area, type Call, ok, type PageAsked, refuse, remove } from '../answer'
import { edited, plain } from '../changes'
import { notify } from '../messages'
import { noteDeletion, ofNote, ofPlace, saveNote, savePlace } from '../notes/access'
import type { Place } from '../notes/note'
import {
  allowedOn,
  looseNotes,
  notesIn,
  partOf,
  placeOf,
  places,
  placesUnder,
  sharedOf,
  viewersOf,
} from '../notes/store'
import { folderRows, noteRow, packageRecord, packageRow, treeOf } from '../notes/views'
import { tasks } from '../tasks/store'
import { NOBODY } from '../tasks/task'

/**
 * Makes both packages and folders: a folder is a place whose placeId names its parent, and a
 * package has it empty. The given fields come last so that they replace the defaults.
 */
const newPlace = (given: Partial<Place> & Pick<Place, 'title' | 'creatorId'>): Place => ({
  id: crypto.randomUUID(),
  remark: '',
  placeId: '',
  sharers: [],
  followers: [],
  ...given,
})
const GONE = '目标便签包已不存在'

type Wanted = { id: string; type: string } & PageAsked

/**
 * One page of what lies directly in a place: folders and notes count as a single list, but are
 * answered separately.
 */
function contents({ id }: Place, { type, offset = '0', limit = '20' }: Wanted, { world }: Call) {
  // A type of 0, or one that is no number, lets notes of any quadrant through.
  const isWanted = (quadrant: number) => !Number(type) || quadrant === Number(type)
  const notes = notesIn(world, id)
    .filter((one) => isWanted(partOf(one).quadrant))
    .sort((one, other) => other.createdAt - one.createdAt)
  // Folders have no quadrant, so they vanish as soon as one is asked for.
  const folders = Number(type) ? [] : folderRows(world, id)
  const from = Number(offset)
  // With 3 folders and a limit of 20, the first page takes the 3 folders and notes 0 to 16. The
  // next, from 20 to 40, has no folders left and takes notes 17 to 36. Without the lower bound of
  // zero, slice would count from the end.
  const to = from + Number(limit)
  // One list, with the folders first.
  const noteList = notes.slice(Math.max(0, from - folders.length), Math.max(0, to - folders.length)).map(noteRow)
  // The total covers folders and notes and belongs to the paging; count is for the notes alone.
  const total = folders.length + notes.length
  return ok({ noteList, folderList: folders.slice(from, to), count: notes.length }, '', { total })
}

/** Where something is to be moved; empty for out of all packages. */
function targetOf({ world, me }: Call, id: string) {
  // Three answers are possible: empty for out of all packages, a place, or undefined when it is
  // gone or the caller may not edit it. Callers must tell empty and undefined apart.
  if (id === NOBODY) return ''
  const place = placeOf(world, id)
  return place && allowedOn(world, place, me.id)?.isPermitEdit ? place : undefined
}

const moveNote = ofNote((note, { targetId }: { id: string; targetId: string }, call) => {
  const place = targetOf(call, targetId)
  // Compared with undefined on purpose: the empty answer is a valid target here and makes the note
  // loose.
  if (place === undefined) return refuse(GONE)
  // Taken before placeId changes, so that those who saw the note in its old place are passed on to
  // saveNote.
  const viewers = viewersOf(call.world, sharedOf(note))
  partOf(note).placeId = place ? place.id : ''
  saveNote(call, note, { action: '移动', title: `把便签移到了${place ? plain(place.title) : '我的便签'}` }, viewers)
  return ok(null, '移动成功')
}, 'isOwner')

const moveFolder = ofPlace((folder, { targetId }: { id: string; targetId: string }, call) => {
  const place = targetOf(call, targetId)
  // Unlike for notes, the empty target is refused as well: a folder can't exist outside a package.
  if (!place) return refuse(GONE)
  // An empty placeId marks a package, which has no parent to change.
  if (!folder.placeId) return refuse('便签包不能移动')
  // The list from placesUnder includes the folder itself. Moving it beneath itself would make a
  // ring that no package leads to.
  if (placesUnder(call.world, folder).includes(place)) return refuse('不能移动到该便签夹自身或其子文件夹中')
  const viewers = viewersOf(call.world, folder)
  folder.placeId = place.id
  savePlace(call, folder, { action: '移动', title: `把便签夹移到了${plain(place.title)}` }, viewers)
  return ok(null, '移动成功')
}, 'isOwner')

export default area(
  {
    '/note/package/getList': (_, { world, me }) => {
      // Folders are places too, so the empty placeId is what singles out the packages. The total
      // sent along is the number of the caller's loose notes, not of packages.
      const own = places(world).filter(({ creatorId, placeId }) => creatorId === me.id && !placeId)
      return ok(
        own.map((place) => packageRow(world, place, me)),
        '',
        { total: looseNotes(world, me.id).length },
      )
    },
    '/note/package/treeAllList': (_, { world, me }) => ok(treeOf(world, me), ''),
    '/note/package/detail': ofPlace((place, _, { world, me }, allowed) =>
      ok(packageRecord(world, place, me, allowed), ''),
    ),
    '/note/package/getNoteList': ofPlace(contents),
    '/note/package/add': (sent: Record<'title' | 'content' | 'userIds', string>, call: Call) => {
      const { world, me } = call
      if (!sent.title?.trim()) return refuse('便签包名称不能为空')
      // The creator owns the package already, so he is left out of its sharers even if he chose
      // himself.
      const userIds = (JSON.parse(sent.userIds || '[]') as string[]).filter((id) => id !== me.id)
      // These sharers get no rights flags, just an id and the time; editPermission can set the
      // flags later. The remark arrives encoded for a URL, the title doesn't.
      const place = newPlace({
        title: sent.title,
        remark: decodeURIComponent(sent.content ?? ''),
        creatorId: me.id,
        sharers: userIds.map((userId) => ({ userId, time: Date.now() })),
      })
      places(world).unshift(place)
      savePlace(call, place, { action: '新增', title: '创建了便签包' })
      const text = `与您共享了便签包「${plain(place.title)}」`
      notify(world, userIds, { about: 'notePackage', id: place.id, text, from: me })
      return ok({ id: place.id }, '新建成功')
    },
    '/note/package/addFolder': ({ pId, title }: { pId: string; title: string }, call) =>
      ofPlace((parent) => {
        // The request names the parent pId while the guard looks for id, so the guard is built
        // inside the handler and called with the name changed.
        if (!title?.trim()) return refuse('便签夹标题不能为空')
        // The folder belongs to whoever adds it, who may be somebody other than the owner of the
        // package.
        const folder = newPlace({ title, creatorId: call.me.id, placeId: parent.id })
        places(call.world).push(folder)
        // Recorded on the parent, where the change is to be seen.
        savePlace(call, parent, { action: '新增', title: `新建了便签夹：${plain(title)}` })
        return ok({ id: folder.id }, '新建成功')
      }, 'isPermitEdit')({ id: pId }, call),
    '/note/package/singleEdit': ofPlace(
      (place, { type, content = '' }: Record<'id' | 'type' | 'content', string>, call) => {
        // Type 1 is the title and anything else the remark. Only the title must not be empty, and
        // only the remark is decoded.
        const isTitle = type === '1'
        if (isTitle && !content.trim()) return refuse('标题不能为空')
        // Kept before the assignment below overwrites it, for the record of the change.
        const before = isTitle ? place.title : place.remark
        const now = isTitle ? content : decodeURIComponent(content)
        Object.assign(place, isTitle ? { title: now } : { remark: now })
        savePlace(call, place, edited(isTitle ? '标题' : '备注', before, now))
        return ok(null, '修改成功')
      },
      'isOwner',
    ),
    '/note/package/move': ({ type, sourceId, targetId }: Record<'type' | 'sourceId' | 'targetId', string>, call) =>
      (type === '1' ? moveNote : moveFolder)({ id: sourceId, targetId }, call),
    '/note/package/star': ofPlace((place, _, { me }) => {
      // Works as a toggle: an unchanged length means that the caller wasn't following yet.
      const others = place.followers.filter((id) => id !== me.id)
      const follows = others.length === place.followers.length
      place.followers = follows ? [...others, me.id] : others
      return ok(null, follows ? '已关注' : '已取消关注')
    }),
    '/note/package/delete': ofPlace((place, _, call) => {
      const { world } = call
      // Viewers, places and notes are all collected before anything is removed, since each is
      // found through places that are about to go.
      const viewers = viewersOf(world, place)
      const all = placesUnder(world, place)
      // Deleting a place takes along the notes in it and in the folders at any depth beneath it.
      const gone = all.flatMap((one) => notesIn(world, one.id))
      for (const note of gone) remove(tasks(world), note)
      for (const one of all) remove(places(world), one)
      const what = `${place.placeId ? '便签夹' : '便签包'}：${plain(place.title)}`
      noteDeletion(call, place, what)
      savePlace(call, place, { action: '删除', title: `删除了${what}` }, viewers)
      // Tells the other owners whose notes went with it, once each: if two notes by one person and
      // one by another are gone, two messages go out, the first naming both titles. The caller is
      // left out, as he knows.
      for (const userId of new Set(gone.map(({ creatorId }) => creatorId).filter((id) => id !== call.me.id))) {
        const own = gone.filter(({ creatorId }) => creatorId === userId).map(({ title }) => `「${plain(title)}」`)
        const text = `删除了${what}，其中有您的便签${own.join('、')}`
        notify(world, [userId], { about: 'notePackage', id: place.id, text, from: call.me })
      }
      return ok(null, '删除成功')
    }, 'isPermitDelete'),
  },
  {
    // Packages alone are offered for handing over; folders go along with the package they lie in.
    unfinished: (world, { id }) =>
      places(world)
        .filter(({ creatorId, placeId }) => creatorId === id && !placeId)
        .map((place) => ({
          about: 'notePackage',
          id: place.id,
          title: place.title,
          // The folders beneath change hands if the same person created them, while those made by
          // others keep their creator. The loop relies on placesUnder including the package
          // itself.
          give(to) {
            for (const one of placesUnder(world, place)) if (one.creatorId === id) one.creatorId = to
            // The new owner may have been a sharer until now. An owner isn't listed among the
            // sharers, so his entry goes.
            place.sharers = place.sharers.filter(({ userId }) => userId !== to)
          },
        })),
  },
)
