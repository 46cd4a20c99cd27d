// Notifications: those of the push service, the phone's own, and the badge on the app's icon. A browser gets no pushes.
import { Capacitor } from '@capacitor/core'

const LONGEST_WAIT = 2000

// Missing from builds that don't know the push service's project.
const hasPush = () => Capacitor.isNativePlatform() && Capacitor.isPluginAvailable('PushNotifications')

let clientId = ''
let registering: Promise<void> | undefined

async function register() {
  const { PushNotifications } = await import('@capacitor/push-notifications')
  await new Promise<void>((done) => {
    PushNotifications.addListener('registration', ({ value }) => {
      clientId = value
      done()
    })
    PushNotifications.addListener('registrationError', () => done())
    PushNotifications.register().catch(() => done())
    setTimeout(done, LONGEST_WAIT)
  })
}

/** The id under which the push service knows this phone; empty where there is none, and while it can't be reached. */
export async function getPushClientId(): Promise<string> {
  if (clientId || !hasPush()) return clientId
  registering ??= register().finally(() => {
    registering = undefined
  })
  await registering
  return clientId
}

export interface PushMessage {
  title?: string
  /** What the service put into it. */
  data: unknown
}

/** Asks for the user's consent and follows notifications for as long as the app runs. A tap may be what started it. */
export async function onPush(on: { tap: (data: unknown) => void; receive: (message: PushMessage) => void }) {
  if (!Capacitor.isNativePlatform()) return
  const { LocalNotifications } = await import('@capacitor/local-notifications')
  LocalNotifications.addListener('localNotificationActionPerformed', ({ notification }) => on.tap(notification.extra))
  if (hasPush()) {
    const { PushNotifications } = await import('@capacitor/push-notifications')
    PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) => on.tap(notification.data))
    PushNotifications.addListener('pushNotificationReceived', on.receive)
    getPushClientId() // a phone must register at each start to go on getting pushes
  }
  await LocalNotifications.requestPermissions()
}

/** Shows a notification of the app's own, beside earlier ones. A tap on it brings the data back. */
export async function showNotification(title: string, body: string, data: object) {
  if (!Capacitor.isNativePlatform()) return
  const { LocalNotifications } = await import('@capacitor/local-notifications')
  const id = Math.floor(Math.random() * 2 ** 31)
  await LocalNotifications.schedule({ notifications: [{ id, title, body, extra: data }] })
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
