// Files that the app keeps: in its own folder on the phone, or in the browser's cache storage.
import { Capacitor } from '@capacitor/core'
import { handToBrowser } from './blobs'
import { toast } from './dialogs'
import { download, NetworkError } from './http'
import { previewPictures } from './media'

const PICTURE = /\.(png|jpe?g|gif)$/i
const PACKAGE = /\.apk$/i
const CANNOT = '无法打开该文件'
const native = Capacitor.isNativePlatform()
const cache = () => caches.open('saved-files')
const folder = async () => {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  return { Filesystem, directory: Directory.Data }
}

/** Where a kept file lies on the phone today; an update of the app may move them all. */
async function placeOf(path: string) {
  const { Filesystem, directory } = await folder()
  return (await Filesystem.getUri({ directory, path })).uri
}

async function downloadTo(path: string, url: string) {
  const { Filesystem, directory } = await folder()
  const { FileTransfer } = await import('@capacitor/file-transfer')
  await Filesystem.mkdir({ directory, path: path.slice(0, path.lastIndexOf('/')), recursive: true })
  await FileTransfer.downloadFile({ url, path: await placeOf(path) })
}

/** Downloads a file and keeps it for good. Promises its path, which ends with its name; rejects when it can't be had. */
export async function saveFile(url: string, name: string): Promise<string> {
  const path = `saved/${Date.now()}/${(name || '文件').replace(/[\\/:*?"<>|#%]/g, '_').slice(-80)}`
  if (native) await downloadTo(path, url)
  else {
    const { status, file } = await download(url)
    if (status !== 200) throw new NetworkError(`${url}: ${status}`)
    await (await cache()).put(`/${path}`, new Response(file))
  }
  return path
}

/** What a kept file holds; nothing when it has gone. */
export async function readFile(path: string): Promise<Blob | undefined> {
  const found = native
    ? await fetch(Capacitor.convertFileSrc(await placeOf(path))).catch(() => undefined)
    : await (await cache()).match(`/${path}`)
  if (found?.ok) return found.blob()
}

export async function removeSavedFile(path: string) {
  if (!native) return (await cache()).delete(`/${path}`)
  const { Filesystem, directory } = await folder()
  await Filesystem.deleteFile({ directory, path })
}

/**
 * Shows a kept file: a picture in the app, everything else with what the phone or the browser has for it. `unshown` is
 * what the user is told when the phone has nothing.
 */
export async function openFile(path: string, unshown = CANNOT) {
  // Whoever sends one could have it installed in the app's name. The app's own update takes another way.
  if (native && PACKAGE.test(path)) return toast(CANNOT)
  if (native && !PICTURE.test(path)) {
    const { FileViewer } = await import('@capacitor/file-viewer')
    return FileViewer.openDocumentFromLocalPath({ path: await placeOf(path) }).catch(() => toast(unshown))
  }
  const file = await readFile(path)
  if (!file) return toast('文件已不存在，请重新下载')
  if (!PICTURE.test(path)) return handToBrowser(file, path.slice(path.lastIndexOf('/') + 1))
  const url = URL.createObjectURL(file)
  await previewPictures([url])
  URL.revokeObjectURL(url)
}
