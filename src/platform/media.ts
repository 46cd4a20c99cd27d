import { Capacitor } from '@capacitor/core'
import type { MediaPlugin } from '@capacitor-community/media'
import { handToBrowser, toBase64 } from './blobs'
import { isAndroid } from './device'
import { showFullScreen } from './fullScreen'
import { askToAllow } from './permission'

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

const ALBUM = 'Quorvel'

/** Android wants to know the album; iOS has one for all pictures. */
async function albumFor(media: MediaPlugin) {
  if (!isAndroid()) return
  await media.createAlbum({ name: ALBUM }).catch(() => {}) // it is there already
  return `${(await media.getAlbumsPath()).path}/${ALBUM}`
}

/**
 * Puts a picture into the album, in a browser among its downloads. False: it isn't there; nothing: the user must allow it
 * first, and has been told.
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
