// What the service wants to know about the phone.
import { Capacitor } from '@capacitor/core'

export interface Device {
  os: string
  osVer: string
  model: string
  vendor: string
}

/** The service's names for the systems. */
const SYSTEMS: Record<string, string> = { android: 'Android', ios: 'iOS' }
const systemOf = (name: string) => SYSTEMS[name] ?? name

/** Names only the system, for a phone that doesn't tell more, or whose user hasn't accepted the privacy policy. */
export const unnamedDevice = (): Device => ({
  os: systemOf(Capacitor.getPlatform()),
  osVer: '',
  model: '',
  vendor: '',
})

const read = async (): Promise<Device> => {
  if (!Capacitor.isNativePlatform())
    return { os: 'web', osVer: '', model: navigator.userAgent, vendor: navigator.vendor }
  const { Device } = await import('@capacitor/device')
  const { operatingSystem, osVersion, model, manufacturer } = await Device.getInfo()
  return { os: systemOf(operatingSystem), osVer: osVersion, model, vendor: manufacturer }
}

let known: Promise<Device> | undefined
export const getDevice = () => {
  known ??= read().catch(unnamedDevice)
  return known
}

export const isIos = () => Capacitor.getPlatform() === 'ios'
export const isAndroid = () => Capacitor.getPlatform() === 'android'

/** The installed app's version; in a browser, that of the build. */
export async function getVersion(): Promise<string> {
  if (!Capacitor.isNativePlatform()) return import.meta.env.APP_VERSION
  const { App } = await import('@capacitor/app')
  return (await App.getInfo()).version
}
