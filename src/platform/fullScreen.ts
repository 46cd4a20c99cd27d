import { Capacitor, SystemBars, SystemBarType } from '@capacitor/core'
import { type Component, createApp, ref } from 'vue'
import { stopBack } from './pages/stack'

/** Shows a component over the app until it emits `close` or the user goes back. Resolves to the event's value. */
export const showFullScreen = <T>(view: Component, props: object = {}) =>
  new Promise<T | undefined>((done) => {
    const close = (answer?: T) => {
      release()
      app.unmount()
      host.remove()
      done(answer)
    }
    const release = stopBack(() => close())
    const host = document.createElement('div')
    const app = createApp(view, { ...props, onClose: close })
    document.getElementById('app')?.append(host)
    app.mount(host)
  })

/** Whether the phone's status bar is hidden or, in a browser, the app fills the screen. */
export const isFullScreen = ref(false)
document.addEventListener('fullscreenchange', () => {
  isFullScreen.value = !!document.fullscreenElement // the browser has a key of its own to leave
})

/**
 * Hides the phone's status bar, or shows it again. In a browser, the app fills the screen. If that fails, the bar
 * stays, and the page uses the rest of the screen.
 */
export async function setFullScreen(on: boolean) {
  if (isFullScreen.value === on) return
  isFullScreen.value = on
  try {
    if (Capacitor.isNativePlatform()) {
      const bar = { bar: SystemBarType.StatusBar }
      await (on ? SystemBars.hide(bar) : SystemBars.show(bar))
    } else if (on) await document.documentElement.requestFullscreen()
    else if (document.fullscreenElement) await document.exitFullscreen()
  } catch (error) {
    console.debug('full screen', error)
  }
}
