// What opens outside the app. The shell hands every address that isn't the app's own to the phone.
import { Capacitor } from '@capacitor/core'
import { toast } from './dialogs'

const CANNOT = '无法打开该链接'

/** A web page of somebody else. On the app's own address lie files that people sent, which would run there in its name. */
export function isForeign(address: string) {
  try {
    const { protocol, origin } = new URL(address)
    return /^https?:$/.test(protocol) && origin !== location.origin
  } catch {
    return false
  }
}

export function openExternal(address: string) {
  if (!isForeign(address)) toast(CANNOT)
  // iPhones refuse a new window unless the user has tapped this very moment.
  else if (Capacitor.isNativePlatform()) location.assign(address)
  else window.open(address, '_blank', 'noopener')
}

/** Lays the phone's own browser over the app. False: this is no phone. */
export function openPhoneBrowser(url: string): boolean {
  if (!Capacitor.isNativePlatform()) return false
  import('@capacitor/browser').then(({ Browser }) => Browser.open({ url })).catch(() => toast(CANNOT))
  return true
}

export const phoneCall = (number: string) => location.assign(`tel:${number.replace(/[^\d+*#]/g, '')}`)

/** Opens the app's page in the phone's store; Apple's knows it by a number of its own. */
export async function openAppStore(appleId: string) {
  const platform = Capacitor.getPlatform()
  if (platform === 'web') return toast('请在手机的应用商店中更新')
  const { App } = await import('@capacitor/app')
  const { id } = await App.getInfo()
  location.assign(platform === 'ios' ? `itms-apps://apps.apple.com/app/id${appleId}` : `market://details?id=${id}`)
}
