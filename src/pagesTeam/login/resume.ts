import { onUnmounted, ref } from 'vue'
import { $app } from '@/common/mapp'
import { cover } from '@/platform/dialogs'
import { onNetwork } from '@/platform/lifecycle'
import { onPageShow, usePage } from '@/platform/pages/page'
import { relaunch } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'
import { store } from '@/store'

/** Who came here signed in only lacked an answer, and goes on to the workbench as soon as there is a network. */
export function useResume() {
  const waiting = ref(!!store.token && !!store.userKey)
  const { isShown } = usePage()

  async function resume() {
    try {
      await store.account.getUserInfo({ authFailureRedirect: false })
      if (!waiting.value || !isShown()) return
      waiting.value = false
      await relaunch('/pages/index/index')
    } catch (error) {
      const { statusCode = 0, msg = '' } = (error ?? {}) as Partial<Envelope>
      waiting.value = !statusCode
      if (statusCode > 100) $app.showToast(msg) // of a failed sign-in the user has been told
    }
  }

  const goOn = () => waiting.value && isShown() && resume()
  onUnmounted(onNetwork(goOn))
  // At first this tells why the service refuses somebody; later the network may have come back while the app was away.
  onPageShow(goOn)

  async function retry() {
    await cover(resume(), '加载中...')
    if (waiting.value && isShown()) $app.toast('仍无法连接，请稍后再试')
  }
  return { waiting, retry }
}
