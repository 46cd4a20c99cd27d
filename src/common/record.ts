import { ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import { pageInitError } from './mapp/messages'

/**
 * Loads the record that a page is about. If the first load fails, the user is told why, and the page closes. During
 * later loads, the old record stays.
 */
export function useRecord<T>(load: () => Promise<Envelope<T>>) {
  const page = usePage()
  const record = shallowRef<T>()
  const loading = ref(false)
  let turn = 0

  async function reload() {
    const mine = ++turn
    loading.value = true
    const answer = await answerOf(load())
    if (mine !== turn) return
    loading.value = false
    if (answer.statusCode === 100 && answer.data) record.value = answer.data
    else if (record.value === undefined) pageInitError(page, answer.statusCode > 100 ? answer.msg : undefined)
    else toast(answer.msg)
  }
  reload()

  return { record, loading, reload }
}
