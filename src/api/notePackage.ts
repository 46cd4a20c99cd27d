import { request } from '@/service/request'
import type { NoteRow, QuadrantWanted } from './note'
import type { Sharer } from './sharing'
import type { OperateButton } from './task'

/** A package of notes, as lists give it. */
export interface PackageRow {
  id: string
  title: string
  count?: number
  isStar?: boolean
  isShared?: boolean
}
/** A package, or a folder in one, as its own page loads it. */
export interface PackageRecord extends PackageRow {
  /** HTML */
  remark?: string | null
  isCreUser?: boolean
  /** The user may add notes and folders. */
  isPermitEdit?: boolean
  shareUser?: Sharer[] | null
  operateBtns?: OperateButton[] | null
}
export interface FolderRow {
  id: string
  name: string
  count?: number
  isShared?: boolean
}
/** A package or a folder with all that lies in it. */
export interface PlaceNode {
  id: string
  name: string
  isPackage?: boolean
  children?: PlaceNode[] | null
}

/** All of the user's packages; `total` counts the notes that are in none. */
export const getList = () => request<PackageRow[]>('/note/package/getList', { empty: [] })
/** Code 101: it is gone, or no longer shared with the user. */
export const getDetail = (data: { id: string }, loadingText?: string) =>
  request<PackageRecord>('/note/package/detail', { data, empty: {} }, loadingText)
export const treeAllList = () => request<PlaceNode[]>('/note/package/treeAllList', { empty: [] })

/** Of all quadrants with type 0. */
export const getNoteList = (
  data: { id: string; type: number } & Omit<QuadrantWanted, 'timeStamp' | 'lastTimeStamp'> & Partial<QuadrantWanted>,
) =>
  request<{ noteList: NoteRow[]; folderList: FolderRow[]; count?: number }>('/note/package/getNoteList', {
    data,
    empty: { noteList: [], folderList: [] },
  })

/** The remark is URI-encoded, the people are JSON. */
export const add = (data: { title: string; content: string; userIds: string }) => request('/note/package/add', { data })
/** 1 the title, 2 the remark, URI-encoded. */
export const singleEdit = (data: { id: string; type: number; content?: string }) =>
  request('/note/package/singleEdit', { data })
export const addFolder = ({ pId, title }: { pId: string; title: string }) =>
  request('/note/package/addFolder', { data: { pId, title, type: 1 } })
export const remove = (data: { id: string }) => request('/note/package/delete', { data })
/** Type 0 moves a folder, 1 a note. The nil identifier stands for no package. */
export const move = (data: { type: 0 | 1; sourceId: string; targetId: string }) =>
  request('/note/package/move', { data })
