import { Capacitor } from '@capacitor/core'
import type { MediaPlugin } from '@capacitor-community/media'
import { handToBrowser, toBase64 } from './blobs'
import { isAndroid } from './device'
import { showFullScreen } from './fullScreen'
import { askToAllow } from './permission'

/** Makes the picture a JPEG whose sides are no longer than `side` pixels. Rejects if the phone can't read it. */
export async function compressPicture(file: File, { quality = 0.8, side = 4096 } = {}): Promise<File> {
  const picture = await createImageBitmap(file)
  const scale = Math.min(1, side / Math.max(picture.width, picture.height))
  const canvas = new OffscreenCanvas(Math.round(picture.width * scale), Math.round(picture.height * scale))
  const context = canvas.getContext('2d')!
  context.fillStyle = '#ffffff' // transparent parts would turn black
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

const ALBUM = 'Quorvel'

/** Resolves to the path of the app's album, which Android wants to know. On iOS all pictures go into one album. */
async function albumFor(media: MediaPlugin) {
  if (!isAndroid()) return
  await media.createAlbum({ name: ALBUM }).catch(() => {}) // it is there already
  return `${(await media.getAlbumsPath()).path}/${ALBUM}`
}

/**
 * Saves a picture in the phone's album or, in a browser, among the downloads. Resolves to false if that has failed, or
 * to undefined if the user must allow it first, which he has then been told.
 */
export async function savePicture(picture: Blob): Promise<boolean | undefined> {
  if (!Capacitor.isNativePlatform()) {
    handToBrowser(picture, `${Date.now()}.${picture.type === 'image/png' ? 'png' : 'jpg'}`)
    return true
  }
  const { Media } = await import('@capacitor-community/media')
  try {
    const path = `data:${picture.type};base64,${await toBase64(picture)}`
    await Media.savePhoto({ path, albumIdentifier: await albumFor(Media) })
    return true
  } catch (error) {
    if ((error as { code?: string }).code !== 'accessDenied') return false
    askToAllow('需要您授权保存图片到相册')
  }
}
