import { ref, shallowRef } from 'vue'
import type { WorkEvent, WorkMonth } from '@/api/holiday'
import { dateOf } from '@/common/date'
import { answerOf, type Envelope } from '@/service/request'

/** The user's month. What is shown belongs to the month that was asked for last. */
export function useMonth(ask: () => Promise<Envelope<WorkMonth>>) {
  const month = shallowRef<WorkMonth>()
  /** Why there is none. */
  const failure = ref('')
  let turn = 0
  async function load() {
    const mine = ++turn
    const { statusCode, msg, data } = await answerOf(ask())
    if (mine !== turn) return
    failure.value = statusCode === 100 ? '' : msg || '加载失败'
    month.value = statusCode === 100 ? data : undefined
  }
  return { month, failure, load }
}

/** The days that something covers, as YYYY-MM-DD: those on which its own time of day lies before its end. */
export function daysOf({ start, end }: Pick<WorkEvent, 'start' | 'end'>) {
  const [from, to] = [dateOf(start), dateOf(end)]
  const days: string[] = []
  for (const at = from.clone(); at.valueOf() < to.valueOf(); at.add(1, 'day')) days.push(at.format('YYYY-MM-DD'))
  return days
}
