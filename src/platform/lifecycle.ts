import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { toast } from './dialogs'

/** Calls the handler with true when the app comes to the foreground and with false when it leaves it. */
export function onForeground(handler: (foreground: boolean) => void) {
  if (Capacitor.isNativePlatform()) App.addListener('appStateChange', ({ isActive }) => handler(isActive))
  else document.addEventListener('visibilitychange', () => handler(document.visibilityState === 'visible'))
}

export const onPhoneBack = (handler: () => void) => {
  if (Capacitor.isNativePlatform()) App.addListener('backButton', handler)
}

export const onNetwork = (handler: () => void) => {
  addEventListener('online', handler)
  return () => removeEventListener('online', handler)
}

/**
 * Calls the handler with each uncaught error, also with those of promises. Errors that Vue has caught go to Vue's own
 * handler instead. Returns a function that removes the handler.
 */
export function onUncaughtError(handler: (error: unknown) => void) {
  const onError = ({ error }: ErrorEvent) => handler(error)
  const onRejection = ({ reason }: PromiseRejectionEvent) => handler(reason)
  addEventListener('error', onError)
  addEventListener('unhandledrejection', onRejection)
  return () => {
    removeEventListener('error', onError)
    removeEventListener('unhandledrejection', onRejection)
  }
}

/** Returns whether the app can quit by itself. On iPhones and in browsers only the user can close it. */
export const endsItself = () => Capacitor.getPlatform() === 'android'
export function quitApp() {
  if (endsItself()) App.exitApp()
  else toast(Capacitor.isNativePlatform() ? '请上滑返回主屏幕' : '请关闭浏览器标签页')
}
