/*
 * Passes words and a picture to other apps. In the shell the picture first becomes a file, whose
 * address goes to the target's kit or the share sheet; a browser gets it as a `File`. Errors of
 * both ways end up in `share`, which turns them into false.
 */
import { Capacitor } from '@capacitor/core'
import { toBase64 } from './blobs'
import { toast } from './dialogs'
import { hasVendor, type ShareTarget, vendors } from './vendors'

export interface Shared {
  title?: string
  text?: string
  url?: string
  picture?: Blob
}

async function layDown(picture: Blob) {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  // The names are fixed, so a new picture overwrites the last one of its kind and the cache
  // doesn't grow. Whatever isn't PNG is named .jpg.
  const path = picture.type === 'image/png' ? 'shared.png' : 'shared.jpg'
  const { uri } = await Filesystem.writeFile({ directory: Directory.Cache, path, data: await toBase64(picture) })
  return uri
}

async function shareInShell({ picture, ...words }: Shared, target?: ShareTarget) {
  const imageUrl = picture && (await layDown(picture))
  if (target && hasVendor('share')) return vendors.share({ ...target, title: words.title, imageUrl })
  const { Share } = await import('@capacitor/share')
  return Share.share({ ...words, files: imageUrl ? [imageUrl] : undefined })
}

function shareInBrowser({ picture, ...words }: Shared) {
  const files = picture && [new File([picture], 'shared', { type: picture.type })]
  return navigator.share({ ...words, files })
}

/** Shares by `target` or, without its kit, by the phone's share sheet. Resolves to whether something was shared. */
export async function share(what: Shared, target?: ShareTarget): Promise<boolean> {
  const native = Capacitor.isNativePlatform()
  if (!native && !navigator.share) {
    toast('当前浏览器不支持分享')
    return false
  }
  try {
    // Must be awaited here, or a rejection would slip past the `catch`.
    await (native ? shareInShell(what, target) : shareInBrowser(what))
    return true
  } catch (error) {
    // A user who has closed the sheet himself needs no message.
    if (!/cancel|abort/i.test(String(error))) toast('分享失败')
    return false
  }
}
