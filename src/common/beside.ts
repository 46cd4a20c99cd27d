import type { Envelope } from '@/service/request'
import { useAnswer } from './answer'

/** A list that a page shows beside its record, as `useAnswer` has it. A later load that fails says nothing: the record's does. */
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
