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
  ...sharersOf(kind),
  onChange: (id) => tellNotes(kind, id),
})
const KINDS: Record<string, Sharing> = { 1: sharing('note'), 2: sharing('package') }

/** Type 1 is a note, 2 a package or a folder. */
export const sharingOf = (type = '1') => KINDS[type] ?? KINDS[1]!
