import { Capacitor } from '@capacitor/core'
import { ref, watch } from 'vue'
import { topPage } from './pages/stack'

/** How a tap has turned the screen, which then no longer follows the phone. */
const turned = ref<'landscape-primary' | 'portrait-primary'>()
const mayTurn = () => topPage()?.options.pageOrientation === 'auto'

/**
 * Keeps the screen upright, except on pages whose window options let them turn with the phone. These have all of a wide
 * window, too.
 */
export function lockPortrait() {
  watch(mayTurn, (turns) => document.body.classList.toggle('wide', turns), { immediate: true })
  if (!Capacitor.isNativePlatform()) return
  watch(
    () => (mayTurn() ? turned.value : 'portrait'),
    async (orientation) => {
      const { ScreenOrientation } = await import('@capacitor/screen-orientation')
      if (orientation) await ScreenOrientation.lock({ orientation })
      else await ScreenOrientation.unlock()
    },
    { immediate: true },
  )
}

/** Turns the page that may turn, or lets it follow the phone again. False where there is nothing to be turned. */
export function turnScreen(to?: 'landscape' | 'portrait') {
  turned.value = to && `${to}-primary`
  return Capacitor.isNativePlatform()
}
