import { Capacitor } from '@capacitor/core'
import { toBase64 } from './blobs'
import { toast } from './dialogs'

export interface Shared {
  title?: string
  text?: string
  url?: string
  picture?: Blob
}

async function shareInShell({ picture, ...words }: Shared) {
  const { Share } = await import('@capacitor/share')
  if (!picture) return Share.share(words)
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const path = picture.type === 'image/png' ? 'shared.png' : 'shared.jpg'
  const data = await toBase64(picture)
  const { uri } = await Filesystem.writeFile({ directory: Directory.Cache, path, data })
  return Share.share({ ...words, files: [uri] })
}

function shareInBrowser({ picture, ...words }: Shared) {
  const files = picture && [new File([picture], 'shared', { type: picture.type })]
  return navigator.share({ ...words, files })
}

/** Opens the phone's share sheet. False: nothing was shared. */
export async function share(what: Shared): Promise<boolean> {
  const native = Capacitor.isNativePlatform()
  if (!native && !navigator.share) {
    toast('当前浏览器不支持分享')
    return false
  }
  try {
    await (native ? shareInShell(what) : shareInBrowser(what))
    return true
  } catch {
    return false // the user left the sheet
  }
}
