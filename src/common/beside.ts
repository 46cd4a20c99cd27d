import type { Envelope } from '@/service/request'
import { useAnswer } from './answer'

/**
 * `useAnswer` for a list that a page shows beside its record. A failed load shows no message, as the record's load
 * already tells the user.
 */
export function useBeside<T, Row, Item>(
  ask: () => Promise<Envelope<T, Row>>,
  listOf: (answer: Envelope<T, Row>) => Item[] | null | undefined,
) {
  const {
    shown: list,
    failure,
    load,
  } = useAnswer(
    ask,
    (answer) => listOf(answer) ?? [],
    () => {},
  )
  return { list, shown: list, failure, load }
}
