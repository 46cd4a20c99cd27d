// What opens outside the app. The shell hands every address that isn't the app's own to the phone.
import { Capacitor } from '@capacitor/core'
import { toast } from './dialogs'

export function openExternal(address: string) {
  if (/^https?:\/\//i.test(address)) window.open(address, '_blank', 'noopener')
  else toast('无法打开该链接')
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
