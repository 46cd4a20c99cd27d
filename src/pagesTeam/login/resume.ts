import { onUnmounted, ref } from 'vue'
import { onNetwork } from '@/platform/lifecycle'
import { onPageShow } from '@/platform/pages/page'
import { relaunch } from '@/platform/pages/stack'
import { store } from '@/store'

/** Who is still signed in and only lacked the network goes on to the workbench as soon as the service answers. */
export function useResume() {
  const signedIn = () => !!store.token && !!store.userKey
  const waiting = ref(signedIn())
  let trying = false

  async function resume() {
    if (!signedIn() || trying) return
    trying = true
    try {
      await store.account.getUserInfo({ authFailureRedirect: false })
      await relaunch('/pages/index/index')
    } catch {
      waiting.value = signedIn()
    } finally {
      trying = false
    }
  }
  onUnmounted(onNetwork(resume))
  onPageShow(resume)
  return { waiting }
}
