// Notes: tasks that aren't sent yet, in packages and folders, or in none.
import { area, type Call, ok, type PageAsked, pageInData, refuse, remove, stop } from '../answer'
import { edited, entriesOf, plain, recordsOf } from '../changes'
import { idOf } from '../company'
import { attach } from '../files'
import { looseLog, noteDeletion, ofNote, saveNote, tellNote } from '../notes/access'
import { newPart } from '../notes/note'
import { fault, sendNote } from '../notes/send'
import { allowedOn, looseNotes, notes, partOf, placeOf, places, sharedOf, viewersOf } from '../notes/store'
import { noteRecord, noteRow, packageRow } from '../notes/views'
import { peopleOf } from '../people'
import { EDITS, type Edit, type Sent } from '../tasks/edits'
import { emptyFields } from '../tasks/fields'
import { tasks } from '../tasks/store'
import { newTask, type Task } from '../tasks/task'
import { lately } from '../time'

/**
 * A note stores its quadrant as 1 to 4, so the name is found at that number minus one.
 */
const QUADRANTS = ['重要紧急', '重要不紧急', '不重要紧急', '不重要不紧急']
const namesOf = ({ executorIds }: ReturnType<typeof partOf>, { world }: Call) =>
  peopleOf(world, executorIds)
    .map(({ name }) => name)
    .join('、')

/** What differs from the fields of a task. */
const OWN: Record<string, Edit> = {
  7: {
    name: '负责人',
    text: (note, call) => namesOf(partOf(note), call),
    // Keeps two places in step: the note's part has the whole list, and the task field holds the
    // first of it. For ["a","b"] the executorId becomes a, and for an empty list it becomes empty.
    set(note, json) {
      partOf(note).executorIds = JSON.parse(json)
      note.executorId = partOf(note).executorIds[0] ?? ''
    },
  },
  10: {
    name: '开始时间',
    // The start time lives in the note's own part, not among the fields of the task, so reading
    // and writing both go through partOf.
    text: (note) => partOf(note).startTime,
    set(note, time) {
      partOf(note).startTime = time
    },
  },
  11: {
    name: '所在象限',
    // A quadrant outside 1 to 4 has no name and reads as empty.
    text: (note) => QUADRANTS[partOf(note).quadrant - 1] ?? '',
    set(note, quadrant) {
      // The returned text is the refusal that singleEdit passes on. Both "5" and a text that is no
      // number find no name here, and the note stays as it was.
      if (!QUADRANTS[Number(quadrant) - 1]) return '请选择象限'
      partOf(note).quadrant = Number(quadrant)
    },
  },
  45: { ...EDITS[45]!, set: (note, json, ...rest) => EDITS[45]!.set(note, decodeURIComponent(json), ...rest) },
  49: EDITS[51]!,
}
/**
 * The edit numbers a note accepts, as text because that is how the request sends them. A number
 * that EDITS knows but that is missing here is refused.
 */
const EDITABLE = [1, 2, 3, 4, 5, 6, 7, 8, 10, 11, 18, 45, 49, 54].map(String)

/**
 * Newest first. Array sort works in place, so callers pass it a list that filter has just made.
 */
const byTime = (one: Task, other: Task) => other.createdAt - one.createdAt
/**
 * The notes on which the caller has rights; they are asked of what sharedOf gives for the note,
 * not of the note itself.
 */
const seenBy = ({ world, me }: Call) => notes(world).filter((one) => allowedOn(world, sharedOf(one), me.id))

/**
 * Takes the note out of the tasks and records its deletion. Callers that still have to tell its
 * viewers must collect them beforehand and pass them on.
 */
function deleteNote(call: Call, note: Task) {
  remove(tasks(call.world), note)
  noteDeletion(call, sharedOf(note), `便签：${plain(note.title)}`)
}

/** All that is written in a note, without its markup. */
const textOf = ({ title, content, checkItems }: Task) =>
  [title, content.replace(/<[^>]*>/g, ' '), ...checkItems.map(({ name }) => name)].join('\n')

/**
 * The request carries these as text. The group is a quadrant number, and a priority of 0 or none
 * at all means any.
 */
interface Wanted extends PageAsked {
  keyWord: string
  priority: string
  group: string
}

export default area(
  {
    '/note/note/detail': ofNote((note, _, { world, me }, allowed) => ok(noteRecord(world, note, me, allowed), '')),
    '/note/note/singleEdit': ofNote((note, sent: Sent, call) => {
      // The note's own edits win over the task's for the same number, as with 7 and 45.
      const edit = EDITABLE.includes(sent.type) && (OWN[sent.type] ?? EDITS[sent.type])
      if (!edit) return refuse('不支持的修改')
      // Must be read before set, which changes the note in place; otherwise the record would show
      // the new text on both sides.
      const before = edit.text?.(note, call)
      // An edit answers with a refusal text when it won't take the value and with nothing when it
      // did.
      const wrong = edit.set(note, sent.content, sent, call)
      if (wrong) return refuse(wrong)
      saveNote(call, note, edited(edit.name, before, edit.text?.(note, call)))
      return ok()
    }, 'isPermitEdit'),
    '/note/note/uploadAttach': ofNote((note, { url }: { id: string; url: string }, call) => {
      // The request brings a single url, while attach takes a list.
      attach(call.world, note.id, [url])
      saveNote(call, note, { action: '新增附件', title: '上传了附件' })
      return ok(null, '上传成功')
    }, 'isPermitEdit'),
    '/note/note/add': (sent: Record<'title' | 'priority' | 'executeIds' | 'type' | 'id', string>, call: Call) => {
      const { world, me } = call
      if (!sent.title?.trim()) return refuse('名称不能为空')
      // Without an id the note stays loose, outside the packages. An id that leads nowhere ends
      // the call here, rather than making a note in a package that doesn't exist.
      const place = sent.id && (placeOf(world, sent.id) ?? stop('该便签包已不存在'))
      // The right to edit a package includes adding notes to it.
      if (place && !allowedOn(world, place, me.id)?.isPermitEdit) return refuse('您不能在该便签包中新建便签')
      const executorIds: string[] = JSON.parse(sent.executeIds || '[]')
      // A missing, zero or unreadable priority becomes 3, and such a quadrant becomes 1. The first
      // of the executors is also set as the task's executor, matching what edit 7 does later.
      const note = newTask({
        title: sent.title,
        priority: Number(sent.priority) || 3,
        creatorId: me.id,
        executorId: executorIds[0] ?? '',
        isNote: true,
        fields: emptyFields(),
        note: newPart({ placeId: sent.id || '', quadrant: Number(sent.type) || 1, executorIds }),
      })
      // Notes are kept in the same list as the tasks, told apart by isNote.
      tasks(world).unshift(note)
      tellNote(call, note)
      return ok({ id: note.id }, '新建成功')
    },
    '/note/note/send': ofNote((note, { isRemove }: { id: string; isRemove: string }, call, allowed) => {
      const removes = isRemove === 'true'
      // The guard has checked the right to send, but deleting needs its own. Both this and the
      // check of the note's content come before sendNote, so a refused call sends nothing.
      const wrong = removes && !allowed.isPermitDelete ? '您没有删除该便签的权限，可以只发送' : fault(note)
      if (wrong) return refuse(wrong)
      sendNote(call, note)
      // Collected before a possible deletion, so that the final save can still reach those who saw
      // the note.
      const viewers = viewersOf(call.world, sharedOf(note))
      if (removes) deleteNote(call, note)
      saveNote(call, note, { action: '发送', title: '把便签发送为任务' }, viewers)
      return ok(null, '发送成功')
    }, 'isPermitSend'),
    '/note/note/delete': ofNote((note, _, call) => {
      // Has to come before deleteNote; the viewers are told after the note is gone.
      const viewers = viewersOf(call.world, sharedOf(note))
      deleteNote(call, note)
      tellNote(call, note, viewers)
      return ok(null, '删除成功')
    }, 'isPermitDelete'),
    '/note/note/star': ofNote((note, _, { me }) => {
      // A toggle without a flag in the request: if leaving the caller out changes the length, he
      // was following. With followers a and b, a call by b leaves a; the next call adds b again.
      const others = note.followers.filter((id) => id !== me.id)
      const follows = others.length === note.followers.length
      note.followers = follows ? [...others, me.id] : others
      return ok(null, follows ? '已关注' : '已取消关注')
    }),
    '/note/note/getList': ({ group, ...asked }: Wanted, { world, me }) => {
      // Only loose notes are listed by quadrant here; those in packages come through the package's
      // own list.
      const found = looseNotes(world, me.id).filter((one) => partOf(one).quadrant === Number(group))
      return pageInData(found.sort(byTime), asked, noteRow)
    },
    '/note/note/searchList': ({ keyWord = '', priority, ...asked }: Wanted, call) => {
      // With no keyword the word is empty, which is contained in each text, so the priority alone
      // decides.
      const word = keyWord.trim().toLowerCase()
      // Looks without regard to case in the title, the content without its tags and the names of
      // the check items.
      const isWanted = (one: Task) =>
        textOf(one).toLowerCase().includes(word) && (!Number(priority) || one.priority === Number(priority))
      return pageInData(seenBy(call).filter(isWanted).sort(byTime), asked, noteRow)
    },
    '/note/note/getShareList': (_, { world, me }) => {
      // Takes anything with a list of sharers, so it serves for packages and folders as well as
      // for the part of a note.
      const isMine = ({ sharers }: { sharers: { userId: string }[] }) => sharers.some(({ userId }) => userId === me.id)
      // Counts notes shared with the caller by name. In the answer they follow the shared places
      // and are marked with type 0 instead of 1.
      const shared = notes(world).filter((one) => isMine(partOf(one)))
      return ok([
        ...places(world)
          .filter(isMine)
          .map((place) => ({ ...packageRow(world, place, me), type: 1 })),
        ...shared.sort(byTime).map((one) => ({ ...noteRow(one), type: 0, isStar: one.followers.includes(me.id) })),
      ])
    },
    '/note/note/allRecord': (asked: PageAsked, call) => {
      // Gathers the history of the notes the caller can see.
      const own = seenBy(call).flatMap((one) => {
        // The creation isn't taken from the log but made up from the note's creator and time, so a
        // note without later entries still has a history.
        const start = { action: '新增', title: '创建了便签', byId: one.creatorId, time: one.createdAt }
        return [...entriesOf(call.world, one.id), start].map((entry) => {
          // Entries of many notes are mixed in one list, so each says which note it belongs to.
          return { ...entry, title: `${entry.title}（${plain(one.title)}）` }
        })
      })
      // These are kept for the person rather than for a note, so they are added without a note's
      // title. They join before the sort, which then orders both kinds by time.
      own.push(...entriesOf(call.world, looseLog(call.me.id)))
      return pageInData(
        own.sort((one, other) => other.time - one.time),
        asked,
        (entry) => recordsOf(call, [entry])[0],
      )
    },
  },
  {
    // What a person leaves behind when his work is handed over: the notes he created.
    unfinished: (world, { id }) =>
      notes(world)
        .filter(({ creatorId }) => creatorId === id)
        .map((note) => {
          // The fields are copies for display, while give holds on to the stored note and changes
          // its creator there.
          const { title, priority } = note
          return { about: 'note', id: note.id, title, priority, kind: 'note', give: (to) => (note.creatorId = to) }
        }),
    messages: () => {
      // Receivers are given by name here, but a message needs their ids.
      const to = ['陈志远', '张伟'].map(idOf)
      return [
        { to, time: lately(3.2), about: 'note', id: 'note-1', text: '与您共享了便签「客户拜访要点」', from: '林晓雯' },
        {
          to,
          time: lately(4.1),
          about: 'notePackage',
          id: 'note-bag-1',
          text: '邀请您加入便签包「产品灵感」',
          from: '谢雨欣',
        },
        {
          to: [idOf('陈志远')],
          time: lately(8.2),
          about: 'note',
          id: 'note-2',
          text: '在便签「展会物料清单」中提到了您',
          from: '宋佳',
        },
      ]
    },
  },
)
