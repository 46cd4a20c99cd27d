import type { ListedFile } from '@/api/res'

/** A stored file as this area of the service names it; the size is in megabytes, or a text that says more. */
interface StoredFile {
  id?: string
  fileName?: string
  fileSize?: number | string
  fileSizeStr?: string
  isImage?: boolean
  thumbnail: string
  url: string
}

const sizeOf = (size: number | string = '') => {
  const megabytes = Number(size)
  return size !== '' && Number.isFinite(megabytes) ? `${megabytes.toFixed(2)}MB` : String(size)
}

/** Ready for the list that shows and downloads them. */
export const listed = (files?: StoredFile[] | null): ListedFile[] =>
  (files ?? []).map(({ id = '', fileName = '', fileSize, fileSizeStr, isImage, thumbnail, url }) => ({
    id,
    fileName,
    isImage,
    thumbnail,
    url,
    fileSizeStr: fileSizeStr ?? sizeOf(fileSize),
    mySelf: false,
  }))
