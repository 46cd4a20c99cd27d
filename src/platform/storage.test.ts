/*
 * Checks what `storage.ts` keeps across restarts, on a phone and in a browser. `kept` plays the
 * phone's secure store and outlives `start`, which reloads the module so that its in-memory map
 * begins empty. Whatever a test reads after a new `start` must therefore have come from `kept` or
 * from `localStorage`.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/** What the phone keeps, also when the app is deleted. */
const kept = new Map<string, string>()
/**
 * The mock reads this at each call, so a test can change it even after the mock is set up.
 */
let isPhone = true
vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => isPhone } }))
const toast = vi.fn()
vi.mock('./dialogs', () => ({ toast }))
vi.mock('@aparajita/capacitor-secure-storage', () => ({
  SecureStorage: {
    getItem: async (key: string) => kept.get(key) ?? null,
    setItem: async (key: string, text: string) => kept.set(key, text),
    removeItem: async (key: string) => kept.delete(key),
  },
}))

/** The app, started anew. */
async function start() {
  vi.resetModules()
  const storage = await import('./storage')
  await storage.openStorage()
  return storage
}
beforeEach(() => {
  localStorage.clear()
  isPhone = true
})

test('a sign-in outlives the app’s end, but not its removal from the phone', async () => {
  const { setStorage } = await start()
  setStorage('app_token', 'secret')
  // `setStorage` returns before the secure store has the value, and gives no promise to await. A
  // restart before this point could miss it.
  await vi.waitFor(() => expect(kept.size).toBe(1))
  expect((await start()).getStorage('app_token')).toBe('secret')

  // This also removes the `started` mark, so the next start counts as a new installation and
  // deletes the secure values. The start after that finds the mark and reads the store again,
  // which shows that the value was really deleted and not just skipped.
  localStorage.clear()
  expect((await start()).getStorage('app_token')).toBe(undefined)
  expect((await start()).getStorage('app_token')).toBe(undefined)
  expect(kept.size).toBe(0)
})

test('without room, conversations go first; then a sign-in and typed words last until the app ends', async () => {
  isPhone = false
  const { getStorage, setStorage, removeSpare } = await start()
  for (const user of ['zhang', 'li']) setStorage(`chat_ai_v3_sessions_v1_${user}_1`, ['你好'])
  removeSpare('li')
  expect(Object.keys(localStorage)).toEqual(['chat_ai_v3_sessions_v1_li_1'])

  const full = () => {
    throw new DOMException('', 'QuotaExceededError')
  }
  const real = localStorage
  // Only writing fails. Reads, key lists and removals still reach the real storage, so the freeing
  // of room can be observed.
  const get = (_: Storage, name: string) => (name === 'setItem' ? full : Reflect.get(real, name))
  vi.stubGlobal('localStorage', new Proxy(real, { get }))
  // Off the phone this key goes to `localStorage` too. The first try fails, `removeSpare()`
  // without a user drops even li's conversation, the second try fails, and the value stays in
  // memory without a toast.
  setStorage('app_token', 'secret')
  expect(Object.keys(localStorage)).toEqual([])
  expect(toast).not.toHaveBeenCalled()
  // The first text is told to the user. The second finds its key already held in memory, so it
  // replaces the text silently.
  for (const words of ['本周', '本周计划']) setStorage('forms', words)
  expect(toast).toHaveBeenCalledTimes(1)
  expect([getStorage('app_token'), getStorage('forms')]).toEqual(['secret', '本周计划'])
  vi.unstubAllGlobals()
  // With room again, the write succeeds and drops the copy in memory. The restart then reads the
  // text from `localStorage`.
  setStorage('forms', '本周计划')
  expect((await start()).getStorage('forms')).toBe('本周计划')
})
