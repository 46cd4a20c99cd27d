import type { GasOrder } from '@/api/vornelDigital'
import { answerOf, type Envelope } from '@/service/request'

/**
 * Sends the materials of an order, which the service adds up. They may have arrived though the answer got lost: whoever
 * sends them again hears first what stands there by now, lest anything is charged twice.
 */
export function useResending(load: () => Promise<Envelope<GasOrder>>) {
  let isAgain = false
  return async <T>(post: (now?: GasOrder) => Promise<Envelope<T>>): Promise<Envelope<T | null>> => {
    const now = isAgain ? await answerOf(load()) : undefined
    if (now && now.statusCode !== 100) return { ...now, data: null, rows: [] } // as unheard as before
    isAgain = true
    return post(now?.data)
  }
}
