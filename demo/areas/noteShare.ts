// With whom notes, packages and folders are shared. The calls are the same for all.
import type { Rights } from '../../src/api/sharing'
import { area, type Call, ok, refuse } from '../answer'
import { type Entry, plain } from '../changes'
import { type MessageKind, notify } from '../messages'
import { type Guard, ofNote, ofPlace, saveNote, savePlace } from '../notes/access'
import type { Shared } from '../notes/note'
import { sharedOf, viewersOf } from '../notes/store'
import { sharersOf } from '../notes/views'
import { peopleOf } from '../people'

/**
 * The same rights as in Rights, but as the request sends them: optional and as text.
 */
type Flags = { [right in keyof Rights]?: string }
type Sent = { id: string; userIds: string; userId: string } & Flags
/**
 * Only the text "true" grants a right, so a flag that is left out takes the right away.
 */
const rightsIn = ({ isPermitEdit, isPermitDelete, isPermitSend }: Flags): Rights => ({
  isPermitEdit: isPermitEdit === 'true',
  isPermitDelete: isPermitDelete === 'true',
  isPermitSend: isPermitSend === 'true',
})

/**
 * What differs between sharing a note and sharing a place: how it is looked up and guarded, where
 * its sharers are kept, how a change is saved, and what the messages call it.
 */
interface Kind<One> {
  of: Guard<One>
  sharing: (one: One) => Shared
  save: (call: Call, one: One, entry: Partial<Entry>, before?: string[]) => void
  about: MessageKind
  name: string
}
/**
 * Builds the same calls under a given path. Looking at the sharers needs no special right;
 * changing them is for the owner.
 */
const sharing = <One extends { id: string; title: string }>(path: string, kind: Kind<One>) => {
  const { of, sharing, save, about, name } = kind
  const namesOf = ({ world }: Call, ids: string[]) =>
    peopleOf(world, ids)
      .map((one) => one.name)
      .join('、')
  return {
    [`${path}/shareRecord`]: of((one, _, { world }) => ok({ shareUser: sharersOf(world, sharing(one)) }, '')),
    [`${path}/share`]: of((one, sent: Sent, call) => {
      const { sharers, creatorId } = sharing(one)
      // The creator can't be a sharer of his own. If he was the only one chosen, nobody is left
      // and the call is refused.
      const userIds = (JSON.parse(sent.userIds) as string[]).filter((id) => id !== creatorId)
      if (!userIds.length) return refuse('请选择共享人员')
      // People chosen again are taken out first and added anew with the rights just sent, so
      // nobody is listed twice.
      const others = sharers.filter(({ userId }) => !userIds.includes(userId))
      const added = userIds.map((userId) => ({ userId, time: Date.now(), ...rightsIn(sent) }))
      // Replaces the contents rather than the list, because sharers is the very list that the
      // record holds.
      sharers.splice(0, sharers.length, ...others, ...added)
      save(call, one, { action: '共享', title: `共享给了${namesOf(call, userIds)}` })
      const text = `与您共享了${name}「${plain(one.title)}」`
      notify(call.world, userIds, { about, id: one.id, text, from: call.me })
      return ok(null, '共享成功')
    }, 'isOwner'),
    [`${path}/editPermission`]: of((one, { userId, ...sent }: Sent, call) => {
      const { sharers } = sharing(one)
      const sharer = sharers.find((known) => known.userId === userId)
      if (!sharer) return refuse('该成员已不在共享名单中')
      // Overwrites the three rights and keeps the sharer's id and the time of sharing.
      Object.assign(sharer, rightsIn(sent))
      save(call, one, { action: '共享', title: `修改了${namesOf(call, [userId])}的权限` })
      return ok(null, '修改成功')
    }, 'isOwner'),
    [`${path}/cancelShare`]: of((one, { userIds }: Sent, call) => {
      const { sharers } = sharing(one)
      const ended: string[] = JSON.parse(userIds)
      // Taken while the list is still whole, so that save also reaches those whose sharing ends
      // here.
      const before = viewersOf(call.world, sharing(one))
      sharers.splice(0, sharers.length, ...sharers.filter(({ userId }) => !ended.includes(userId)))
      save(call, one, { action: '共享', title: `取消了与${namesOf(call, ended)}的共享` }, before)
      return ok(null, '取消成功')
    }, 'isOwner'),
  }
}

export default area({
  ...sharing('/note/note', { of: ofNote, sharing: sharedOf, save: saveNote, about: 'note', name: '便签' }),
  ...sharing('/note/package', {
    of: ofPlace,
    // A place holds its sharers itself, while a note needs sharedOf to find them.
    sharing: (place) => place,
    save: savePlace,
    about: 'notePackage',
    name: '便签包',
  }),
})
