/*
 * Gives the four boxes of notes by importance and urgency, each with its own paged list. A box's
 * place in the table plus one is the type it asks for, so changing the order changes which notes
 * it shows.
 */
import { getList, type NoteRow, type QuadrantWanted } from '@/api/note'
import { getNoteList } from '@/api/notePackage'
import { usePagedList } from '@/common/pagedList'
import type { Envelope } from '@/service/request'

export const QUADRANTS = ['重要紧急', '重要不紧急', '不重要紧急', '不重要不紧急'].map((text, index) => ({
  text,
  value: index + 1,
}))

const LOOKS = [
  { title: '重要并紧急', colour: '#f65251' },
  { title: '重要不紧急', colour: '#f8a313' },
  { title: '不重要紧急', colour: '#549ff6' },
  { title: '不重要不紧急', colour: '#45d3a8' },
]

/** Of a package, or of the user's own notes that are in none. */
async function load(type: number, wanted: QuadrantWanted, id?: string): Promise<Envelope<NoteRow[]>> {
  if (!id) return getList({ group: type, ...wanted })
  const answer = await getNoteList({ id, type, ...wanted })
  // A package's answer has its rows and their count inside data; both are lifted out so that the
  // two sources look alike. Without data the list is empty.
  const { noteList = [], count = answer.total } = answer.data ?? {}
  return { ...answer, data: noteList, total: count }
}

/** The four boxes, each with a list of its own. */
export const useQuadrants = (id?: string) =>
  LOOKS.map((look, index) => {
    const type = index + 1
    const list = usePagedList<NoteRow>(({ offset, limit }, last) => {
      // The first page has no row before it and sends 0.
      const lastTimeStamp = last?.timeStamp ?? 0
      const wanted = { limit, offset, startTime: '', endTime: '', timeStamp: Date.now(), lastTimeStamp } as const
      return load(type, wanted, id)
    }, 20)
    return { ...look, type, list }
  })
