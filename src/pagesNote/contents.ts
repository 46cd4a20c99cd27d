import { computed } from 'vue'
import type { NoteRow } from '@/api/note'
import { type FolderRow, getNoteList } from '@/api/notePackage'
import { usePagedList } from '@/common/pagedList'
import type { Envelope } from '@/service/request'

export interface Content extends NoteRow {
  /** Where the row is one. */
  folder?: FolderRow
}
const ofFolder = (folder: FolderRow): Content => {
  const { id, name: title, isShared } = folder
  return { id, title, isShared, folder }
}

/** What lies in a package or a folder. The folders stand first, whichever page has brought them. */
export function useContents(id: string, limit: number) {
  const list = usePagedList<Content>(async ({ offset, limit }): Promise<Envelope<Content[]>> => {
    const answer = await getNoteList({ id, limit, offset, startTime: '', endTime: '', type: 0 })
    const { folderList = [], noteList = [] } = answer.data ?? {}
    return { ...answer, data: [...folderList.map(ofFolder), ...noteList] }
  }, limit)
  const rows = computed(() => {
    const isFolder = ({ folder }: Content) => !!folder
    return [...list.rows.value.filter(isFolder), ...list.rows.value.filter((row) => !isFolder(row))]
  })
  return { ...list, rows }
}
