import { type Component, createApp } from 'vue'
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
