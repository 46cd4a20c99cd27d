import { onUnmounted, ref } from 'vue'
import { $app } from '@/common/mapp'
import { onNetwork } from '@/platform/lifecycle'
import { onPageShow } from '@/platform/pages/page'
import { relaunch } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'
import { store } from '@/store'

/** Who came here signed in only lacked the network, and goes on to the workbench as soon as the service answers. */
export function useResume() {
  const waiting = ref(!!store.token && !!store.userKey)
  let trying = false

  async function resume() {
    if (!waiting.value || trying) return
    trying = true
    try {
      await store.account.getUserInfo({ authFailureRedirect: false })
      await relaunch('/pages/index/index')
    } catch (error) {
      const { statusCode = 0, msg = '' } = (error ?? {}) as Partial<Envelope>
      waiting.value = !statusCode
      if (statusCode > 100) $app.showToast(msg) // of a failed sign-in the user has been told
    } finally {
      trying = false
    }
  }
  onUnmounted(onNetwork(resume))
  onPageShow(resume)
  return { waiting }
}
