import { Capacitor } from '@capacitor/core'
import { onUnmounted, ref, watch } from 'vue'
import { topPage } from './pages/stack'

/** The direction that the user has chosen by a button. The screen then no longer turns with the phone. */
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

/**
 * For a page that may turn. Lets it fill a wide window, and returns a function that turns the screen. That function
 * returns false in a browser, which can't be turned.
 */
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
