import { ref, shallowRef } from 'vue'
import { answerOf, type Envelope } from '@/service/request'

/**
 * A list that a page shows beside its record. It is undefined until it has come, and null where it couldn't be had: offer
 * to load again. What is shown stays until there is something newer.
 */
export function useBeside<T, Row, Item>(
  ask: () => Promise<Envelope<T, Row>>,
  listOf: (answer: Envelope<T, Row>) => Item[] | null | undefined,
) {
  const list = shallowRef<Item[] | null>()
  /** Why there is none. */
  const failure = ref('')
  let turn = 0

  async function load() {
    const mine = ++turn
    const answer = await answerOf(ask())
    if (mine !== turn) return
    if (answer.statusCode === 100) list.value = listOf(answer) ?? []
    else {
      failure.value = answer.msg
      list.value ??= null
    }
  }
  return { list, failure, load }
}
