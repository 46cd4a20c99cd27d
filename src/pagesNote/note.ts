/*
 * Loads one note, renames its fields to the ones the task pages use, and gives a page the detail
 * object with which it shows and edits that note. What the service answers passes through read on
 * its way in; a single edit goes out through post with the note's id added. The detail also
 * reloads itself when a package changes.
 */
import * as noteApi from '@/api/note'
import { RecordsOf } from '@/api/operationRecord'
import { getOperateList } from '@/api/task'
import { onBusinessUpdate } from '@/common/businessUpdate'
import { GONE } from '@/common/detail'
import { Field } from '@/common/task/codes'
import { useTaskDetail } from '@/components/task/taskDetail'
import { ALL } from './tell'

type Sent = { id: string; name: string; headImg?: string; img?: string }
/**
 * An undefined headImg takes the value of img, and without either it is an empty string. img
 * itself doesn't come out again.
 */
const personOf = ({ img = '', headImg = img, ...person }: Sent) => ({ ...person, headImg })

/** With the names that the pages of all tasks give its parts. */
const read = (sent: noteApi.NoteRecord) => {
  const { type: quadrant, endTime, cusers, exeUsers, checker, labels, attach, ...note } = sent
  return {
    ...note,
    quadrant,
    closingTime: endTime,
    ccUsers: cusers?.map(personOf),
    exeUsers: exeUsers?.map(personOf),
    setChecker: checker && personOf(checker),
    userLabels: labels,
    attachments: attach,
  }
}
export type Note = ReturnType<typeof read>

async function loadNote(id: string, loadingText?: string) {
  const answer = await noteApi.getNoteDetail({ id }, loadingText)
  // An answer without data keeps its status and message and doesn't reach read, which can't take
  // null apart.
  return { ...answer, data: answer.data && read(answer.data) }
}

export const mayEdit = ({ isPermitEdit }: Note) => !!isPermitEdit

export function useNote(id: string) {
  const detail = useTaskDetail<Note>({
    id,
    load: (loadingText) => loadNote(id, loadingText),
    // auditScore is taken out here so that it doesn't travel on with the rest of the edit. A
    // missing content is sent as an empty string.
    post({ auditScore: _, content = '', ...edit }, loadingText) {
      // Of a note, the company's own fields are URI-encoded too.
      const sent = edit.type === Field.customFields ? encodeURIComponent(content) : content
      return noteApi.noteSingleEdit({ id, content: sent, ...edit }, loadingText)
    },
    closesOn: [GONE],
    updates: { ...ALL, module: 'note', businessId: id },
    can: mayEdit,
    content: 'note_detail_content',
    checkItems: 4,
    comments: 1,
    records: () => getOperateList({ id, type: RecordsOf.note }),
    attach: ({ url }) => noteApi.uploadAttach({ id, url }),
  })
  // With the package around it, the user may lose the note.
  const follow = () => detail.reload()
  onBusinessUpdate({ ...ALL, module: 'package' }, follow, follow)
  return detail
}
