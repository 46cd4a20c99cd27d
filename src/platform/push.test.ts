/*
 * Runs the push code against pretend plugins. Each test sets `kits` to choose between the
 * deployment's kit and the system's service, imports the module afresh, and plays the service's
 * part by calling the stored listeners.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

/**
 * Hoisted because the mocks below are moved to the top of the module and need it there.
 */
const phone = vi.hoisted(() => ({
  /** The methods that the deployment's plugin has. */
  kits: [] as string[],
  listeners: new Map<string, (told: object) => void>(),
  registerPush: async () => ({ clientId: 'kit-id' }),
  /** The system's service, where there is one, answers with an event. */
  register: async () => {},
}))
const addListener = async (event: string, listener: (told: object) => void) => phone.listeners.set(event, listener)
vi.mock('@capacitor/core', () => ({
  Capacitor: {
    isNativePlatform: () => true,
    isPluginAvailable: () => true,
    // A getter, so that each look sees the `kits` of the current test.
    get PluginHeaders() {
      return [{ name: 'Vendors', methods: phone.kits.map((name) => ({ name })) }]
    },
  },
  registerPlugin: () => ({ addListener, registerPush: () => phone.registerPush() }),
}))
vi.mock('@capacitor/push-notifications', () => ({
  PushNotifications: { addListener, register: () => phone.register() },
}))
vi.mock('@capacitor/local-notifications', () => ({
  LocalNotifications: { addListener, createChannel: async () => {}, requestPermissions: async () => {} },
}))

beforeEach(() => {
  // The push module keeps its id and its waiting state in variables. Without a new copy, 'kit-id'
  // from the first test would answer the later ones at once.
  vi.resetModules()
  vi.useFakeTimers()
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  phone.listeners.clear()
})
afterEach(() => vi.useRealTimers())

test('a deployment’s push kit gives the id, its pushes and its taps; WeChat’s isn’t there for that', async () => {
  phone.kits = ['registerPush']
  const { getPushClientId, onPush } = await import('./push')
  const { hasVendor } = await import('./vendors')
  expect(hasVendor('signIn')).toBe(false)
  expect(await getPushClientId()).toBe('kit-id')

  const on = { tap: vi.fn(), receive: vi.fn() }
  await onPush(on)
  phone.listeners.get('push')?.({ title: '汇报', data: { type: 'task' } })
  phone.listeners.get('pushTap')?.({ data: { type: 'task' } })
  expect(on.receive).toHaveBeenCalledWith({ title: '汇报', data: { type: 'task' } })
  expect(on.tap).toHaveBeenCalledWith({ type: 'task' })
})

test('a push service that keeps silent is waited for once, and heard when it answers after all', async () => {
  phone.kits = ['signIn', 'getUserInfo', 'share']
  const { getPushClientId } = await import('./push')
  const first = getPushClientId()
  await vi.advanceTimersByTimeAsync(2000)
  expect(await first).toBe('')
  // The clock is faked, so a second wait of 2000 ms would never end here.
  expect(await getPushClientId()).toBe('') // no time passes here
  // The first registration is still pending, and its listener stores the id although nobody waits.
  phone.listeners.get('registration')?.({ value: 'late-id' })
  expect(await getPushClientId()).toBe('late-id')
})

test('after a refusal, as without network, the next sign-in asks again', async () => {
  phone.kits = []
  phone.register = vi.fn().mockRejectedValueOnce(new Error('no network')).mockResolvedValue(undefined)
  const { getPushClientId } = await import('./push')
  expect(await getPushClientId()).toBe('')
  const second = getPushClientId()
  // Gives the second call time to put its own listener into the map. The first call's listener
  // would store the id but not end the second wait.
  await vi.advanceTimersByTimeAsync(100)
  phone.listeners.get('registration')?.({ value: 'push-id' })
  expect(await second).toBe('push-id')
})
