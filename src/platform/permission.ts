import { Capacitor } from '@capacitor/core'
import { isAndroid } from './device'
import { showModal, toast } from './dialogs'
import { getStorage, setStorage } from './storage'

const NEEDS = {
  camera: { name: '相机', why: '拍照和扫描二维码' },
  microphone: { name: '麦克风', why: '语音输入' },
}
type Need = keyof typeof NEEDS
const EXPLAINED = 'permissions_explained'

/** On Android, tells the user what a permission is for, before the system asks him for the first time. */
export async function explainPermission(need: Need) {
  const explained = getStorage<Need[]>(EXPLAINED) ?? []
  if (!isAndroid() || explained.includes(need)) return
  const { name, why } = NEEDS[need]
  await showModal({
    title: `使用${name}`,
    content: `${why}需要使用您的${name}，请在接下来的系统提示中选择允许。`,
    confirmText: '知道了',
    showCancel: false,
  })
  setStorage(EXPLAINED, [...explained, need])
}

/** Tells the user what he must allow. On a phone, offers to open the settings for that. */
export async function askToAllow(content: string) {
  if (!Capacitor.isNativePlatform()) return toast(content)
  if (!(await showModal({ title: '提示', content, confirmText: '去设置' }))) return
  const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App })
}

/** Resolves to the camera's or the microphone's live stream, or to undefined after telling the user why not. */
export async function openStream(need: Need, wanted: MediaStreamConstraints): Promise<MediaStream | undefined> {
  await explainPermission(need)
  try {
    return await navigator.mediaDevices.getUserMedia(wanted)
  } catch (error) {
    const { name } = NEEDS[need]
    if ((error as Error).name === 'NotAllowedError') askToAllow(`请在系统设置中允许使用${name}`)
    else toast(`没有可用的${name}`)
  }
}
