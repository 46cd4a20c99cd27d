import type { GasOrder } from '@/api/vornelDigital'
import { answerOf, type Envelope } from '@/service/request'

/**
 * Sends a step of an order. It may have been done though its answer got lost: whoever sends it again hears first how the
 * order stands by now, lest anything is stored or charged twice.
 */
export function useResending(load: () => Promise<Envelope<GasOrder>>) {
  let isAgain = false
  return async <T>(post: (now?: GasOrder) => Promise<Envelope<T>>): Promise<Envelope<T | null>> => {
    const now = isAgain ? await answerOf(load()) : undefined
    if (now && now.statusCode !== 100) return { ...now, data: null, rows: [] }
    isAgain = true
    return post(now?.data)
  }
}

/** The answer that got lost: the step is done. */
export const done = async (msg: string): Promise<Envelope<null>> => ({
  statusCode: 100,
  msg,
  data: null,
  rows: [],
  total: 0,
})
