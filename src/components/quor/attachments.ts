import type { DiskItem } from '@/api/disk'
import type { ListedFile } from '@/api/res'
import { isImg } from '@/common/mapp/pictures'
import { ask } from '@/platform/pages/page'

export type { AttachmentGroup, ListedFile } from '@/api/res'

/** A name and its ending, so that a long name can be cut and still tells what kind of file it is. */
export function splitName(given?: string | null): [name: string, mime: string] {
  const name = given ?? ''
  const dot = name.lastIndexOf('.')
  return dot > 0 ? [name.slice(0, dot), name.slice(dot)] : [name, '']
}

/** What a tap on the file shows: the whole picture, or that of its kind. Pictures may have no name, or one without ending. */
export function previewOf({ fileName, isImage, url, thumbnail }: ListedFile) {
  const [, mime] = splitName(fileName)
  return (isImage ?? (!mime || isImg(mime))) ? url : thumbnail
}

/** Lets the user choose files on the company's network disk. */
export async function askDiskFiles(): Promise<ListedFile[]> {
  const files = await ask<DiskItem[]>('/pagesDisk/index', { mode: 'select' })
  return (files ?? []).map(({ id, title, isImage = false, thumbnail = '', url = '', sizeStr = '' }) => ({
    id,
    fileName: title,
    isImage,
    thumbnail,
    url,
    fileSizeStr: sizeStr,
    mySelf: true,
  }))
}
