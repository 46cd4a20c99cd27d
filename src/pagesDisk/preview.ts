/*
 * Opens one file from a disk list according to its kind. Pictures go to the picture viewer
 * together with the others of the list. For anything else the service is first asked for a link; a
 * video ending tries the full-screen player, and whatever isn't shown there is saved on the phone
 * and handed to its viewer.
 */
import type { DiskItem } from '@/api/disk'
import { publicShow } from '@/api/res'
import { $app } from '@/common/mapp'
import { cover, showModal, toast } from '@/platform/dialogs'
import { openFile, removeSavedFile } from '@/platform/files'
import { showFullScreen } from '@/platform/fullScreen'
import { previewPictures } from '@/platform/media'
import { getStorage, setStorage } from '@/platform/storage'
import { answerOf } from '@/service/request'
import VideoPlayer from './components/VideoPlayer.vue'
import { fileNameOf } from './types'

const VIDEOS = '.mp4 .flv .avi .3gp .webm .ts .ogv .m3u8 .asf .wmv .rm .rmvb .mov .mkv'.split(' ')
/** Cameras write it in capitals. */
const endingOf = ({ format }: DiskItem) => format?.toLowerCase() ?? ''
const isPicture = (item: DiskItem) => item.isImage || ['.jpg', '.png', '.jpeg'].includes(endingOf(item))

/** Shows a file; a picture among the others of the list. */
export async function preview(item: DiskItem, list: DiskItem[]) {
  if (!isPicture(item)) return previewFile(item)
  const pictures = list.filter(isPicture)
  const urls = pictures.map(({ url = '' }) => $app.imgFormat(url))
  // The place is found by identity, so `item` must be an object out of `list`; a copy would give
  // -1.
  await previewPictures(urls, pictures.indexOf(item))
}

async function previewFile(item: DiskItem) {
  const id = $app.getQueryVariable(item.url ?? '', 'id') ?? ''
  const { statusCode, msg, data } = await cover(answerOf(publicShow({ id, down: true, redirect: 1 })))
  if (!statusCode) return toast(msg)
  if (statusCode !== 100 || !data)
    return showModal({ title: '提示', content: '抱歉，您查看的资源不存在！', showCancel: false })
  const url = $app.imgFormat(data)
  // The player is tried for video endings only; when it gives false, the video too goes on to
  // openDocument.
  const isShown = VIDEOS.includes(endingOf(item)) && (await showFullScreen(VideoPlayer, { url, title: item.title }))
  if (!isShown) await openDocument(url, fileNameOf(item))
}

const COPY = 'disk_preview'
/** The phone's viewer reads a copy for as long as it likes: that one goes when the next comes. */
async function openDocument(url: string, name: string) {
  const last = getStorage<string>(COPY)
  if (last) await removeSavedFile(last).catch(() => {})
  const saved = await $app.saveStored(url, name)
  // Stored before opening, so the next call can remove this copy even if opening it fails.
  setStorage(COPY, saved?.filePath)
  if (saved) await openFile(saved.filePath)
}
