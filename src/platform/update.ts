import { isAndroid } from './device'

const orSay = <T>(text: string, step: Promise<T>) =>
  step.catch((cause) => {
    throw new Error(text, { cause })
  })

async function downloadPackage(url: string) {
  if (!isAndroid() || !url.startsWith('https://')) throw new Error(`no package for this phone: ${url}`)
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const { FileTransfer } = await import('@capacitor/file-transfer')
  const { uri } = await Filesystem.getUri({ directory: Directory.Cache, path: 'update.apk' })
  await FileTransfer.downloadFile({ url, path: uri })
  return uri
}

async function openInstaller(path: string) {
  const { FileViewer } = await import('@capacitor/file-viewer')
  await FileViewer.openDocumentFromLocalPath({ path })
}

/**
 * Downloads a newer package of the app and hands it to the phone's installer, which only takes one that is signed like
 * this app. Rejects with an error whose message is for the user.
 */
export async function installUpdate(url: string, onDownloaded = () => {}) {
  const path = await orSay('下载失败！', downloadPackage(url))
  onDownloaded()
  await orSay('安装失败！', openInstaller(path))
}
