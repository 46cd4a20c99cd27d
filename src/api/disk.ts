import { request } from '@/service/request'
import type { RecordGroup } from './operationRecord'
import type { ChangedSharer, FormerSharers, NewSharers, Sharer } from './sharing'

/** 1 the user's own, 2 the company's, 3 what colleagues share with the user. */
export type DiskType = 1 | 2 | 3

/** A file or a folder. */
export interface DiskItem {
  id: string
  title: string
  isFolder?: boolean
  isImage?: boolean
  /** The ending of the file's name with its dot. */
  format?: string
  url?: string
  thumbnail?: string
  sizeStr?: string
  uploadName?: string
  uploadTime?: string
  /** Of a folder. */
  color?: string | null
  /** The user shares it with others. */
  isShare?: boolean
  /** What the user may do with something that a colleague shares. */
  isPermitDown?: boolean
  isPermitEdit?: boolean
  isPermitDelete?: boolean
}

export interface DiskListQuery {
  /** The folder. */
  id: string
  limit: number
  offset: number
  search: string
  /** 0 as the service has them, 1 by size, 2 by creation, 3 by last change. */
  orderFilter: number
  orderType: 0
  type: DiskType
}

/** A folder in a tree of them. */
export interface DiskFolder {
  id: string
  title: string
  count?: number
  isHasChild?: boolean
}

/** `id`: the folder around a new one, or the item to change. `type`: for a new one at the root, its disk. */
export interface EditedItem {
  id: string
  title: string
  color: string
  type: '1' | '2'
  isFolder: boolean
}

/** The ids are a list, as JSON. */
export interface Placing {
  sourceId: string
  targetId: string
  /** 1 copies, 0 moves. */
  type: 0 | 1
  diskType: DiskType
  sourceType: DiskType
}

export const getDiskList = (data: DiskListQuery) =>
  request<DiskItem[]>('/disk/folder/list', { data, empty: [{ title: '' }] })
export const getFolderList = (data: { id: string; type: DiskType }) =>
  request<DiskFolder[]>('/disk/folder/topList', { data, empty: [{ title: '' }] })
export const addFolder = (data: EditedItem) => request('/disk/folder/add', { data })
export const editFolder = (data: EditedItem) => request('/disk/folder/edit', { data })
export const copyFolder = (data: Placing) => request('/disk/move', { data })
export const diskDelete = (data: { ids: string }) => request('/disk/delete', { data })
/** Answers the id of what to fetch: the file, or an archive of several. */
export const diskDownload = (data: { ids: string }) => request<string>('/disk/download', { data })
/** Puts a stored file, known by its address, into a folder. */
export const uploadFile = (data: { id: string; url: string; diskType: DiskType }) => request('/disk/upload', { data })
export const getRecord = (data: { offset: number; limit: number; type: DiskType }) =>
  request<RecordGroup[]>('/disk/operateList', { data, empty: [] })

export const getShareUserList = (id: string) =>
  request<Sharer[]>('/disk/folder/ShareUserList', { data: { id }, empty: [] })
export const setShareUser = (data: NewSharers) => request('/disk/folder/Share', { data })
export const editAuth = (data: ChangedSharer) => request('/disk/folder/EditPermission', { data })
export const cancelShare = (data: FormerSharers) => request('/disk/folder/cancelShare', { data })
