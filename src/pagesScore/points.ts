import { useAnswer } from '@/common/answer'
import type { Envelope } from '@/service/request'
import { onApplicationChange } from './apply/operations'

/** Figures of the user's points: they follow what becomes of applications. */
export function usePoints<T, Row>(ask: () => Promise<Envelope<T, Row>>) {
  const { shown: answer, failure, load } = useAnswer(ask, (found) => found)
  load()
  onApplicationChange(load)
  return { answer, failure, load }
}
