// Small values that are kept on the phone as JSON, and read and written at once. Those named in `SECURE` lie in the
// phone's secure store: they are read into memory when the app starts, and written in the background.
import { Capacitor } from '@capacitor/core'
import { toast } from './dialogs'

const SECURE = ['app_token', 'app_userkey', 'app_deviceId', 'quor_app_token_refresh_meta']
/** Copies of values that the service has as well. They are removed if there is no room for another value. */
const SPARE = ['chat_ai_v3_sessions_v1', 'chatAI_config']
const FULL = '手机存储空间不足，关闭应用后，未提交的内容将不会保留'

/** The secure values, and those for which the phone had no room. The latter are lost when the app ends. */
const held = new Map<string, string>()
const isSecure = (key: string) => Capacitor.isNativePlatform() && SECURE.includes(key)
// Resolves to the module, not to the plugin in it. A promise would take the plugin for another promise, and never end.
const secureStore = () => import('@aparajita/capacitor-secure-storage')

/** Reads the secure values. Must have ended before the first call of `getStorage`. */
export async function openStorage() {
  if (!Capacitor.isNativePlatform()) return
  const { SecureStorage } = await secureStore()
  // An iPhone keeps the secure store when the app is removed. After a new installation the user starts signed out.
  const isNew = !localStorage.length
  for (const key of SECURE) {
    if (isNew) await SecureStorage.removeItem(key).catch(() => {})
    const text = await SecureStorage.getItem(key).catch(() => null) // a restored phone can't read the old one's values
    if (text !== null) held.set(key, text)
  }
  localStorage.setItem('started', 'true')
}

export function getStorage<T>(key: string): T | undefined {
  const text = held.get(key) ?? (isSecure(key) ? undefined : localStorage.getItem(key))
  if (text === undefined || text === null) return
  try {
    return JSON.parse(text) as T
  } catch {
    return // not written by this app: as good as absent
  }
}

const isSpare = (key: string) => SPARE.some((name) => key.startsWith(name))
/** Removes all copies named in `SPARE`, except those of the user `userId`. */
export function removeSpare(userId?: string) {
  const others = Object.keys(localStorage).filter((key) => isSpare(key) && !(userId && key.includes(`_${userId}_`)))
  for (const key of others) localStorage.removeItem(key)
}

function store(key: string, text: string) {
  try {
    localStorage.setItem(key, text)
    held.delete(key)
    return true
  } catch {
    return false
  }
}

/**
 * Stores a value. If the phone has no room for it, it is kept until the app ends, and the user is told so once, unless
 * the service has the value as well.
 */
export function setStorage(key: string, value: unknown) {
  if (value === undefined) return removeStorage(key)
  const text = JSON.stringify(value)
  if (isSecure(key)) {
    held.set(key, text)
    secureStore().then(({ SecureStorage }) => SecureStorage.setItem(key, text))
    return
  }
  if (store(key, text)) return
  removeSpare()
  if (store(key, text)) return
  if (!held.has(key) && !isSpare(key) && !SECURE.includes(key)) toast(FULL)
  held.set(key, text)
}

export function removeStorage(key: string) {
  held.delete(key)
  if (!isSecure(key)) return localStorage.removeItem(key)
  secureStore().then(({ SecureStorage }) => SecureStorage.removeItem(key))
}
