import { Capacitor } from '@capacitor/core'
import { onUnmounted, ref, watch } from 'vue'
import { topPage } from './pages/stack'

/** How a tap has turned the screen, which then no longer follows the phone. */
const turned = ref<'landscape-primary' | 'portrait-primary'>()

/** Keeps the screen upright, except on pages whose window options let them turn with the phone. */
export function lockPortrait() {
  if (!Capacitor.isNativePlatform()) return
  watch(
    () => (topPage()?.options.pageOrientation === 'auto' ? turned.value : 'portrait'),
    async (orientation) => {
      const { ScreenOrientation } = await import('@capacitor/screen-orientation')
      if (orientation) await ScreenOrientation.lock({ orientation })
      else await ScreenOrientation.unlock()
    },
    { immediate: true },
  )
}

/** For a page that may turn: it has all of a wide window, and what this answers turns it, where there is a phone to turn. */
export function useTurning() {
  document.body.classList.add('wide')
  onUnmounted(() => {
    document.body.classList.remove('wide')
    turned.value = undefined
  })
  return (to: 'landscape' | 'portrait') => {
    turned.value = `${to}-primary`
    return Capacitor.isNativePlatform()
  }
}
