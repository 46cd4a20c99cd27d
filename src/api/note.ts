import { byPage, type Envelope, type PageWanted, request } from '@/service/request'
import type { CheckItemRecord } from './checkItem'
import type { CustomFieldGroup } from './customField'
import type { Label } from './label'
import type { Involved, Person } from './member'
import type { RecordGroup } from './operationRecord'
import type { ListedFile } from './res'
import type { ChangedSharer, FormerSharers, NewSharers, Sharer } from './sharing'
import type { FieldEdit, OperateButton, WorkingHoursData } from './task'

/** A note as lists give it. */
export interface NoteRow {
  id: string
  title: string
  priority?: number
  /** Its place in the list of its quadrant, from which the next page goes on. */
  timeStamp?: number
  isShared?: boolean
  isLandmark?: boolean
}

/** A task that isn't sent yet, as its own page loads it. */
export interface NoteRecord {
  id: string
  title: string
  /** HTML */
  content?: string | null
  /** The quadrant, from 1 to 4. */
  type: number
  priority: number
  /** 0001-01-01 stands for none, in both. */
  startTime?: string | null
  endTime?: string | null
  score?: number | null
  difficulty?: number
  difficultyList?: { name: string; value: number }[] | null
  difficultyStr?: string
  workingHoursData?: WorkingHoursData | null
  labels?: Label[] | null
  checkItems?: CheckItemRecord[] | null
  customItemList?: CustomFieldGroup[] | null
  /** The nil identifier: nobody. */
  checker?: (Person & { img?: string }) | null
  checkerType?: number
  /** Type 0 is a department. */
  exeUsers?: (Person & { img?: string; type?: number })[] | null
  cusers?: (Person & { img?: string })[] | null
  creUser?: Person | null
  relativeUsers?: Involved[] | null
  attach?: ListedFile[] | null
  /** The package and the folders in which it lies, from the top. */
  path?: string[] | null
  role?: number
  status?: number
  isPermitEdit?: boolean
  /** Either of them: the executor needn't ask for changes. */
  isEdit?: boolean
  isExeEdit?: boolean
  /** The executor may ask for another deadline. */
  exeEnableEditOverTime?: boolean
  hasNewNotice?: boolean
  operateBtns?: OperateButton[] | null
}

/** Code 101: the note is gone, or no longer shared with the user. */
export const getNoteDetail = (data: { id: string }, loadingText?: string) =>
  request<NoteRecord>('/note/note/detail', { data, empty: {} }, loadingText)
export const noteSingleEdit = (data: Omit<FieldEdit, 'auditScore'>, loadingText?: string) =>
  request('/note/note/singleEdit', { data }, loadingText)
export const uploadAttach = (data: { id: string; url: string }) => request('/note/note/uploadAttach', { data })

export const add = (data: {
  title: string
  priority: number
  /** The ids, as JSON. */
  executeIds: string
  /** The quadrant. */
  type: number
  /** The package or folder. */
  id?: string
}) => request('/note/note/add', { data })
/** As a task; `isRemove` leaves only that. */
export const send = (data: { id: string; isRemove: boolean }) => request('/note/note/send', { data })

/** Priority 0 stands for any. */
export const getSearchList = (wanted: PageWanted & { keyWord: string; priority: number }) =>
  request<NoteRow[]>('/note/note/searchList', { data: byPage(wanted), empty: [] })
/** What the user's colleagues share with him or her: packages, which have type 1, and notes. */
export const getShareList = () => request<SharedRow[]>('/note/note/getShareList', { empty: [] })
export interface SharedRow extends NoteRow {
  type?: number
  count?: number
  isStar?: boolean
}
/** What was done to any of the user's notes. */
export const getAllRecord = (data: PageWanted) => request<RecordGroup[]>('/note/note/allRecord', { data, empty: [] })

/** One quadrant, page by page. */
export interface QuadrantWanted {
  startTime: ''
  endTime: ''
  limit: number
  offset: number
  timeStamp: number
  /** Of the last note that is there, 0 for none. */
  lastTimeStamp: number
}
/** Of the user's own notes that are in no package. */
export const getList = (data: QuadrantWanted & { group: number }) =>
  request<NoteRow[]>('/note/note/getList', { data, empty: [] })

/** With whom notes, packages and folders are shared; the paths are alike. */
export const sharersOf = (kind: 'note' | 'package') => ({
  load: async (data: { id: string }): Promise<Envelope<Sharer[]>> => {
    const answer = await request<{ shareUser: Sharer[] }>(`/note/${kind}/shareRecord`, {
      data,
      empty: { shareUser: [] },
    })
    return { ...answer, data: answer.data?.shareUser }
  },
  add: (data: NewSharers) => request(`/note/${kind}/share`, { data }),
  change: (data: ChangedSharer) => request(`/note/${kind}/editPermission`, { data }),
  cancel: (data: FormerSharers) => request(`/note/${kind}/cancelShare`, { data }),
})
