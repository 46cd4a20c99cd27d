import { ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialogs'
import { answerOf, type Envelope } from '@/service/request'
import { onApplicationChange } from './apply/operations'

/** Figures of the user's points: they follow what becomes of applications. The latest question counts. */
export function useAnswer<T, Row>(ask: () => Promise<Envelope<T, Row>>) {
  const answer = shallowRef<Envelope<T, Row>>()
  /** Why there are none. Those that are shown stay. */
  const failure = ref('')
  let turn = 0
  async function load() {
    const mine = ++turn
    const found = await answerOf(ask())
    if (mine !== turn) return
    failure.value = found.statusCode === 100 ? '' : found.msg || '加载失败'
    if (!failure.value) answer.value = found
    else if (answer.value) toast(failure.value)
  }
  load()
  onApplicationChange(load)
  return { answer, failure, load }
}
