// Small values kept on the phone, read and written at once. Each is stored as JSON.
// The values named here lie in the phone's secure store: read once at the start, held in memory, written behind.
import { Capacitor } from '@capacitor/core'
import { toast } from './dialogs'

const SECURE = ['app_token', 'app_userkey', 'app_deviceId', 'quor_app_token_refresh_meta']
/** The service has these as well: they go where there is no room for anything else. */
const SPARE = ['chat_ai_v3_sessions_v1', 'chatAI_config']
const FULL = '手机存储空间不足，关闭应用后，未提交的内容将不会保留'

/** The secure values, and those that found no room: they last until the app ends. */
const held = new Map<string, string>()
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
/** Removes what the service has as well; who has just signed in keeps his own. */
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

/** Without room the value lasts until the app ends. The user hears so, once, of what isn't stored anywhere else. */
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
