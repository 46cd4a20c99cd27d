import { Capacitor } from '@capacitor/core'
import { handToBrowser, toBase64 } from './blobs'
import { isAndroid } from './device'
import { showModal } from './dialogs'
import { showFullScreen } from './fullScreen'
import { share } from './share'

/** The picture as a JPEG whose sides are no longer than `side` pixels. Rejects when the phone can't read it. */
export async function compressPicture(file: File, { quality = 0.8, side = 4096 } = {}): Promise<File> {
  const picture = await createImageBitmap(file)
  const scale = Math.min(1, side / Math.max(picture.width, picture.height))
  const canvas = new OffscreenCanvas(Math.round(picture.width * scale), Math.round(picture.height * scale))
  const context = canvas.getContext('2d')!
  context.fillStyle = '#ffffff' // what is see-through would turn black
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  const blob = await canvas.convertToBlob({ type: 'image/jpeg', quality })
  return new File([blob], `${file.name.replace(/\.\w+$/, '')}.jpg`, { type: blob.type })
}

/** Shows pictures full screen, to swipe and to zoom, until the user closes them. */
export async function previewPictures(urls: string[], index = 0) {
  const { default: PicturePreview } = await import('./PicturePreview.vue')
  await showFullScreen(PicturePreview, { urls, index })
}

const NOT_ALLOWED = 'OS-PLUG-FILE-0007'

/** Puts a picture into the album, in a browser among its downloads. False: it isn't there. */
export async function savePicture(picture: Blob): Promise<boolean> {
  const name = `${Date.now()}.${picture.type === 'image/png' ? 'png' : 'jpg'}`
  if (!Capacitor.isNativePlatform()) {
    handToBrowser(picture, name)
    return true
  }
  if (!isAndroid()) return share({ picture }) // the system's sheet offers to keep it in the album
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const data = await toBase64(picture)
  return Filesystem.writeFile({ directory: Directory.ExternalStorage, path: `Pictures/${name}`, data, recursive: true })
    .then(() => true)
    .catch(async ({ code }) => {
      const content = '需要您授权保存图片到相册，请在系统设置中允许'
      if (code === NOT_ALLOWED) await showModal({ title: '提示', content, showCancel: false })
      return false
    })
}
