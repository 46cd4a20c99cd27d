// Notifications: those of a push service, the phone's own, and the badge on the app's icon. A browser gets no pushes.
// A deployment's own push kit comes before the system's service, which most Android phones in China lack.
import { Capacitor } from '@capacitor/core'
import { hasVendor, type PushMessage, vendors } from './vendors'

const LONGEST_WAIT = 2000

interface Handlers {
  tap: (data: unknown) => void
  receive: (message: PushMessage) => void
}

const hasKit = () => hasVendor('registerPush')
// Missing from builds that don't know the push service's project.
const hasPush = () => hasKit() || (Capacitor.isNativePlatform() && Capacitor.isPluginAvailable('PushNotifications'))

let clientId = ''
let registering: Promise<void> | undefined
/** The push service didn't answer in time once: nobody waits for it again, though a late answer still counts. */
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

/** The id under which the push service knows this phone; empty where there is none, and while it can't be reached. */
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

/** Asks for the user's consent and follows notifications for as long as the app runs. A tap may be what started it. */
export async function onPush(on: Handlers) {
  if (!Capacitor.isNativePlatform()) return
  const { LocalNotifications } = await import('@capacitor/local-notifications')
  LocalNotifications.addListener('localNotificationActionPerformed', ({ notification }) => on.tap(notification.extra))
  // Android lists it in its settings. It is there already, with an English name; iPhones and old ones have none.
  LocalNotifications.createChannel({ id: 'default', name: '工作消息', description: '' }).catch(() => {})
  if (hasPush()) {
    await follow(on)
    getPushClientId() // a phone must register at each start to go on getting pushes
  }
  await LocalNotifications.requestPermissions()
}

/** Shows a notification of the app's own, beside earlier ones. A tap on it brings the data back. */
export async function showNotification(title: string, body: string, data: object) {
  if (!Capacitor.isNativePlatform()) return
  const { LocalNotifications } = await import('@capacitor/local-notifications')
  const id = Math.floor(Math.random() * 2 ** 31)
  // Whatever wants to be exact sends the user of an Android phone to its settings for alarms first.
  await LocalNotifications.schedule({ notifications: [{ id, title, body, extra: data, isExactNotification: false }] })
}

/** The number on the app's icon, where the phone or the browser shows one. 0 removes it. */
export async function setIconBadge(count: number) {
  try {
    if (!Capacitor.isNativePlatform()) return await navigator.setAppBadge?.(count)
    const { Badge } = await import('@capawesome/capacitor-badge')
    await Badge.set({ count })
  } catch (error) {
    console.debug('setIconBadge', error)
  }
}
