import type { DiskItem } from '@/api/disk'
import type { ListedFile } from '@/api/res'
import { isImg } from '@/common/mapp/pictures'
import { ask } from '@/platform/pages/page'

export type { AttachmentGroup, ListedFile } from '@/api/res'

/** Splits a file name before its ending, so that a long name can be cut and still shows the kind of file. */
export function splitName(given?: string | null): [name: string, mime: string] {
  const name = given ?? ''
  const dot = name.lastIndexOf('.')
  return dot > 0 ? [name.slice(0, dot), name.slice(dot)] : [name, '']
}

/**
 * Returns the address of the picture to show after a tap: the file itself if it is one, else the icon of its kind.
 * Pictures may have no name, or one without an ending.
 */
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
