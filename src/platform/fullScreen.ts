import { Capacitor, SystemBars, SystemBarType } from '@capacitor/core'
import { type Component, createApp, ref } from 'vue'
import { stopBack } from './pages/stack'

/** Shows a view over the whole app until it emits `close`, and promises what it then gave. The user's back closes it too. */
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

/** Whether the app has the phone's status bar hidden, or a browser's window to itself. */
export const isFullScreen = ref(false)
document.addEventListener('fullscreenchange', () => {
  isFullScreen.value = !!document.fullscreenElement // a browser leaves by a key of its own
})

/** What can't be hidden stays: the page has the rest. */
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
