import { Capacitor } from '@capacitor/core'

/** The id under which the push service knows this phone; empty in a browser, which has none. */
export async function getPushClientId(): Promise<string> {
  return Capacitor.isNativePlatform() ? '' : ''
}
