import { request } from '@/service/request'

/** A stored file, as uploads and lists give it. */
export interface Attachment {
  id: string
  fileName: string
  /** Where it is left out, the name tells. */
  isImage?: boolean
  /** A small picture; of a file that is none, a picture of its kind. */
  thumbnail: string
  url: string
  /** In megabytes. */
  fileSize: number
  fileSizeStr: string
  /** The size of a file that was just uploaded, such as 1.50MB. */
  size?: string
  /** Added by the user who looks at it. */
  mySelf: boolean
  /** The file name's ending with its dot; empty where there is none. */
  mime?: string
}

export type ListedFile = Omit<Attachment, 'fileSize'>

/** The attachments of a record that one of its people, or one of its steps, has added. */
export interface AttachmentGroup {
  group?: string
  groupName: string
  list: ListedFile[]
}

export const getAttachs = (data: { bId: string; type: number; group: number; filter: number }) =>
  request<(Attachment | AttachmentGroup)[]>('/comm/res/attachs', { data, empty: [] })
/** The address under which a stored file can be read for a while. */
export const publicShow = (data: { id: string; down: true; redirect: 1 }) => request<string>('/comm/res/show', { data })
export const resDelete = (data: { operateId: string; attId: string }) => request('/comm/res/delete', { data })
