/*
 * Says how notes and packages are shared: which rights can be given, where people are added and
 * what happens after a change.
 */
import { sharersOf } from '@/api/note'
import type { Sharing } from '@/common/sharing'
import { tellNotes } from './tell'

const sharing = (kind: 'note' | 'package'): Sharing => ({
  rights: [
    { right: 'isPermitEdit', text: '可编辑' },
    { right: 'isPermitDelete', text: '可删除' },
    { right: 'isPermitSend', text: '可发送' },
  ],
  title: '共享类型',
  page: '/pagesNote/addPerson',
  mode: 'task',
  ...sharersOf(kind),
  onChange: (id) => tellNotes(kind, id),
})
/** What is shared, as the address of its sharers says. */
export enum Shared {
  note = 1,
  /** Or a folder. */
  package = 2,
}
const KINDS = { [Shared.note]: sharing('note'), [Shared.package]: sharing('package') }
/**
 * The text '2' gives the package; a missing type becomes NaN, matches no key and falls back to the
 * note.
 */
export const sharingOf = (type?: string) => KINDS[Number(type) as Shared] ?? KINDS[Shared.note]
