// Pushes from the service, notifications of the app itself, and the badge on the app's icon. A browser gets no pushes.
// A deployment's own push kit replaces the system's push service, which most Android phones in China lack.
import { Capacitor } from '@capacitor/core'
import { hasVendor, type PushMessage, vendors } from './vendors'

const LONGEST_WAIT = 2000

interface Handlers {
  tap: (data: unknown) => void
  receive: (message: PushMessage) => void
}

const hasKit = () => hasVendor('registerPush')
// The plugin `PushNotifications` is missing from builds that don't name a project of the system's push service.
const hasPush = () => hasKit() || (Capacitor.isNativePlatform() && Capacitor.isPluginAvailable('PushNotifications'))

let clientId = ''
let registering: Promise<void> | undefined
/** The push service once hasn't answered in time, and nobody waits for it any more. A late answer still counts. */
let isSilent = false

async function register() {
  if (hasKit()) {
    clientId = (await vendors.registerPush()).clientId
    return
  }
  const { PushNotifications } = await import('@capacitor/push-notifications')
  await new Promise<void>((done, fail) => {
    PushNotifications.addListener('registration', ({ value }) => {
      clientId = value
      done()
    })
    PushNotifications.addListener('registrationError', fail)
    PushNotifications.register().catch(fail)
  })
}

/** Resolves to the push service's id for this phone. Empty if there is none, or if it can't be reached. */
export async function getPushClientId(): Promise<string> {
  if (clientId || !hasPush()) return clientId
  registering ??= register()
    .catch((error) => console.debug('push service', error))
    .finally(() => {
      registering = undefined
    })
  if (isSilent) return clientId
  isSilent = await Promise.race([
    registering.then(() => false),
    new Promise<boolean>((done) => setTimeout(done, LONGEST_WAIT, true)),
  ])
  return clientId
}

async function follow(on: Handlers) {
  if (hasKit()) {
    vendors.addListener('pushTap', ({ data }) => on.tap(data))
    vendors.addListener('push', on.receive)
    return
  }
  const { PushNotifications } = await import('@capacitor/push-notifications')
  PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) => on.tap(notification.data))
  PushNotifications.addListener('pushNotificationReceived', on.receive)
}

/** Asks the user to allow notifications, and adds the handlers. `tap` also gets the tap that has started the app. */
export async function onPush(on: Handlers) {
  if (!Capacitor.isNativePlatform()) return
  const { LocalNotifications } = await import('@capacitor/local-notifications')
  LocalNotifications.addListener('localNotificationActionPerformed', ({ notification }) => on.tap(notification.extra))
  // Android's settings list this channel. It exists already, and gets a Chinese name here. iPhones and old Android
  // phones have no channels.
  LocalNotifications.createChannel({ id: 'default', name: '工作消息', description: '' }).catch(() => {})
  if (hasPush()) {
    await follow(on)
    getPushClientId() // a phone must register at each start to go on getting pushes
  }
  await LocalNotifications.requestPermissions()
}

/** Shows a notification of the app itself. Earlier ones stay. A tap on it passes `data` to the handler `tap`. */
export async function showNotification(title: string, body: string, data: object) {
  if (!Capacitor.isNativePlatform()) return
  const { LocalNotifications } = await import('@capacitor/local-notifications')
  const id = Math.floor(Math.random() * 2 ** 31)
  // For an exact notification, Android would first send the user to its settings for alarms.
  await LocalNotifications.schedule({ notifications: [{ id, title, body, extra: data, isExactNotification: false }] })
}

/** Sets the number on the app's icon, if the phone or the browser can show one. 0 removes it. */
export async function setIconBadge(count: number) {
  try {
    if (!Capacitor.isNativePlatform()) return await navigator.setAppBadge?.(count)
    const { Badge } = await import('@capawesome/capacitor-badge')
    await Badge.set({ count })
  } catch (error) {
    console.debug('setIconBadge', error)
  }
}
