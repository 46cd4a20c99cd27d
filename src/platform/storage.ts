// Small values kept on the phone, read and written at once. Each is stored as JSON.
// The values named here lie in the phone's secure store: read once at the start, held in memory, written behind.
import { Capacitor } from '@capacitor/core'

const SECURE = ['app_token', 'app_userkey', 'app_deviceId', 'quor_app_token_refresh_meta']
const secure = new Map<string, string>()
const isSecure = (key: string) => Capacitor.isNativePlatform() && SECURE.includes(key)
// The module, not the plugin in it: a promise takes a plugin for another promise, and never ends.
const secureStore = () => import('@aparajita/capacitor-secure-storage')

/** Must have ended before the first value is read. */
export async function openStorage() {
  if (!Capacitor.isNativePlatform()) return
  const { SecureStorage } = await secureStore()
  // An iPhone's secure store outlives the app: whoever installs it again starts signed out.
  const isNew = !localStorage.length
  for (const key of SECURE) {
    if (isNew) await SecureStorage.removeItem(key).catch(() => {})
    const text = await SecureStorage.getItem(key).catch(() => null) // a restored phone can't read the old one's values
    if (text !== null) secure.set(key, text)
  }
  localStorage.setItem('started', 'true')
}

export function getStorage<T>(key: string): T | undefined {
  const text = isSecure(key) ? secure.get(key) : localStorage.getItem(key)
  if (text === undefined || text === null) return
  try {
    return JSON.parse(text) as T
  } catch {
    return // not written by this app: as good as absent
  }
}

export function setStorage(key: string, value: unknown) {
  if (value === undefined) return removeStorage(key)
  const text = JSON.stringify(value)
  if (!isSecure(key)) return localStorage.setItem(key, text)
  secure.set(key, text)
  secureStore().then(({ SecureStorage }) => SecureStorage.setItem(key, text))
}

export function removeStorage(key: string) {
  if (!isSecure(key)) return localStorage.removeItem(key)
  secure.delete(key)
  secureStore().then(({ SecureStorage }) => SecureStorage.removeItem(key))
}
