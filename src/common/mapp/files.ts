import type { Attachment } from '@/api/res'
import { chooseFiles, choosePictures, takePictures } from '@/platform/choose'
import { cover, showActionSheet, showModal, toast } from '@/platform/dialogs'
import { openFile, readFile, removeSavedFile, saveFile } from '@/platform/files'
import { compressPicture } from '@/platform/media'
import { getStorage, setStorage } from '@/platform/storage'
import { answerOf, type Envelope, requestUpload } from '@/service/request'
import { settings } from '@/service/settings'
import { store } from '@/store'
import { imgFormat } from './pictures'

const LARGE = 10485760

/** Uploads files in one request. If that fails, tells the user and returns undefined. */
export async function uniUpload(files: File[]): Promise<Attachment | undefined> {
  const { statusCode, msg, data } = await answerOf(requestUpload<Attachment | null>('/comm/res/upload', files))
  if (statusCode === 100 && data) return { ...data, size: data.fileSize ? `${Number(data.fileSize).toFixed(2)}MB` : '' }
  toast(statusCode === 100 ? '抱歉，上传出现错误请重试！' : msg)
}

export const upload = (file: File) => uniUpload([file])

/** Uploads a picture. A very large one is made smaller first. */
export async function uploadPicture(file: File) {
  if (!file.type.startsWith('image/') || file.size <= LARGE) return upload(file)
  const smaller = await compressPicture(file).catch(() => toast('上传图片出错!'))
  if (smaller) return upload(smaller)
}

type Source = 'album' | 'camera' | 'files'

async function choose(num: number, sources: Source[]): Promise<File[]> {
  const source = sources.length > 1 ? sources[await showActionSheet(sources.map((one) => NAMES[one]))] : sources[0]
  return source ? SOURCES[source](num) : []
}
const NAMES: Record<Source, string> = { album: '相册', camera: '拍摄', files: '文件' }
const SOURCES = { album: choosePictures, camera: takePictures, files: chooseFiles }

export interface UploadOptions {
  /** How many pictures the user may choose, from 1 to 9. */
  num?: number
  /** Where the pictures come from. If there are several sources, the user is asked. `files` offers any file. */
  sourceType?: Source[]
  /** Called with each chosen file. If it returns false for one of them, none is uploaded. */
  beforeUpload?: (file: File) => unknown
  /** Called with each picture as soon as it has been uploaded. */
  onUploaded?: (picture: Attachment) => unknown
  /** Covers the page until all pictures have been uploaded. */
  loading?: boolean
}

/** Lets the user choose or take pictures, and uploads them. Resolves to the uploaded ones, in the order of choosing. */
export async function uploadImg(options: UploadOptions = {}): Promise<Attachment[]> {
  const { num, sourceType = ['album', 'camera'], beforeUpload, onUploaded, loading } = options
  const files = await choose(Math.min(num || 1, 9), sourceType)
  if (!files.length || files.some((file) => beforeUpload?.(file) === false)) return []
  const storing = Promise.all(
    files.map(async (file) => {
      const picture = await uploadPicture(file)
      if (picture) onUploaded?.(picture)
      return picture
    }),
  )
  return (await (loading ? cover(storing, '正在上传...') : storing)).filter((one) => one !== undefined)
}

export interface DownloadRecord {
  filePath: string
  createTime: number
  fileName: string
}

/** The storage key for the list of files that the signed-in user has downloaded on this phone, oldest first. */
const listKey = () => `download_${store.userInfo?.userId ?? ''}`
export const getDownloadFile = () => getStorage<DownloadRecord[]>(listKey()) ?? []
export const setDownloadFile = (list: DownloadRecord[]) => setStorage(listKey(), list)

/**
 * To refuse a download, the service sends an answer in place of the file. Returns the answer's message, if it is one.
 */
async function refusalIn(path: string): Promise<string | undefined> {
  const file = await readFile(path)
  if (!file || file.size > 2000) return
  try {
    const { statusCode, msg } = JSON.parse(await file.text()) as Envelope
    return typeof statusCode === 'number' ? msg : undefined
  } catch {
    return
  }
}

/** Downloads a file to the phone. If that fails, tells the user and returns undefined. */
export async function saveStored(url: string, givenName: string, failed = '网络错误') {
  // Characters that turn the reading direction can make a name seem to end in another extension.
  const fileName = (givenName || '文件').replace(/\p{Bidi_Control}/gu, '')
  const filePath = await cover(saveFile(url, fileName), '正在下载...').catch(() => toast(failed))
  if (!filePath) return
  const refusal = await refusalIn(filePath)
  if (!refusal) return { filePath, fileName }
  await removeSavedFile(filePath)
  toast(refusal)
}

export async function offerToOpen(filePath: string) {
  if (await showModal({ title: '提示', content: '保存成功,是否预览?' })) await openFile(filePath)
}

/** Downloads a file of the service, adds it to the user's list of downloads, and offers to open it. */
export async function downloadFile(address: string, givenName: string) {
  const url = new URL(imgFormat(address), settings.baseUrl)
  url.searchParams.set('down', 'true')
  const saved = await saveStored(url.href, givenName)
  if (!saved) return
  setDownloadFile([...getDownloadFile(), { ...saved, createTime: Date.now() }])
  await offerToOpen(saved.filePath)
}
