import { beforeEach, expect, test, vi } from 'vitest'

/** What the phone keeps, also when the app is deleted. */
const kept = new Map<string, string>()
vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => true } }))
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
beforeEach(() => localStorage.clear())

test('a sign-in outlives the app’s end, but not its removal from the phone', async () => {
  const { setStorage } = await start()
  setStorage('app_token', 'secret')
  await vi.waitFor(() => expect(kept.size).toBe(1))
  expect((await start()).getStorage('app_token')).toBe('secret')

  localStorage.clear()
  expect((await start()).getStorage('app_token')).toBe(undefined)
  expect((await start()).getStorage('app_token')).toBe(undefined)
  expect(kept.size).toBe(0)
})
