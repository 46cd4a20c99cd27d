import { useIntervalFn } from '@vueuse/core'
import { onUnmounted, ref } from 'vue'
import { $app } from '@/common/mapp'
import { cover } from '@/platform/dialogs'
import { onNetwork } from '@/platform/lifecycle'
import { onPageShow, usePage } from '@/platform/pages/page'
import { relaunch } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'
import { store } from '@/store'

/** Who came here signed in only lacked an answer, and goes on to the workbench as soon as the service gives one. */
export function useResume() {
  const waiting = ref(!!store.token && !!store.userKey)
  const { isShown } = usePage()

  async function resume() {
    try {
      await store.account.getUserInfo({ authFailureRedirect: false })
      if (isShown()) await relaunch('/pages/index/index')
    } catch (error) {
      const { statusCode = 0, msg = '' } = (error ?? {}) as Partial<Envelope>
      waiting.value = !statusCode
      if (statusCode > 100) $app.showToast(msg) // of a failed sign-in the user has been told
    }
  }

  let trying = false
  async function tryAgain() {
    if (!waiting.value || trying || !isShown()) return
    trying = true
    await resume()
    trying = false
  }
  useIntervalFn(tryAgain, 5000)
  onUnmounted(onNetwork(tryAgain))
  onPageShow(tryAgain)

  /** The user's own wish doesn't wait for the end of a try that may hang. */
  async function retry() {
    await cover(resume(), '加载中...')
    if (waiting.value && isShown()) $app.toast('仍无法连接，请稍后再试')
  }
  return { waiting, retry }
}
