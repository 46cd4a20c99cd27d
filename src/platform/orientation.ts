import { Capacitor } from '@capacitor/core'
import { watch } from 'vue'
import { topPage } from './pages/stack'

/** Keeps the screen upright, except on pages whose window options let them turn with the phone. */
export function lockPortrait() {
  if (!Capacitor.isNativePlatform()) return
  watch(
    () => topPage()?.options.pageOrientation === 'auto',
    async (turns) => {
      const { ScreenOrientation } = await import('@capacitor/screen-orientation')
      if (turns) await ScreenOrientation.unlock()
      else await ScreenOrientation.lock({ orientation: 'portrait' })
    },
    { immediate: true },
  )
}
