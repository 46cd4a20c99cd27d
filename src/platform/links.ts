// Opens addresses outside the app. The shell hands every address that isn't the app's own to the phone.
import { Capacitor } from '@capacitor/core'
import { toast } from './dialogs'

const CANNOT = '无法打开该链接'

/**
 * Returns whether an address is a web page of somebody else. Files that people have sent may lie at the app's own
 * address. Opened as a page, they could do all that the app can.
 */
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

/** Opens the phone's own browser over the app. Returns false if this isn't a phone. */
export function openPhoneBrowser(url: string): boolean {
  if (!Capacitor.isNativePlatform()) return false
  import('@capacitor/browser').then(({ Browser }) => Browser.open({ url })).catch(() => toast(CANNOT))
  return true
}

export const phoneCall = (number: string) => location.assign(`tel:${number.replace(/[^\d+*#]/g, '')}`)

/** Opens the app's page in the phone's store. `appleId` is the app's number in Apple's store. */
export async function openAppStore(appleId: string) {
  const platform = Capacitor.getPlatform()
  if (platform === 'web') return toast('请在手机的应用商店中更新')
  const { App } = await import('@capacitor/app')
  const { id } = await App.getInfo()
  location.assign(platform === 'ios' ? `itms-apps://apps.apple.com/app/id${appleId}` : `market://details?id=${id}`)
}
