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

/** Resolves to a kept file's address on the phone. It isn't stored, as an update of the app may move all files. */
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

/** Downloads a file and keeps it. Resolves to its path, which ends with its name. Rejects if the download fails. */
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

/** Resolves to the content of a kept file, or to undefined if the file no longer exists. */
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
 * Opens a kept file: a picture in the app, any other file in the browser or in another app of the phone. If the phone
 * has no app for it, the user reads `unshown`.
 */
export async function openFile(path: string, unshown = CANNOT) {
  // The app never installs a package that somebody has sent. Its own updates go through `installUpdate`.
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
