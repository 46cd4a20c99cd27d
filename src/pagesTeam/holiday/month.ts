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

/**
 * The days that something covers, as YYYY-MM-DD. What ends at the time of day at which it began has lasted whole days:
 * the last one isn't another. Without an end, it is known to cover its first.
 */
export function daysOf(event: Pick<WorkEvent, 'start' | 'end'>) {
  if (!event.end) return [dateOf(event.start).format()]
  const [from, to] = [dateOf(event.start), dateOf(event.end)]
  const end = from.format('HH:mm') === to.format('HH:mm') ? to.clone().startOf('day') : to
  const days: string[] = []
  for (const at = from.clone().startOf('day'); at.valueOf() < end.valueOf(); at.add(1, 'day'))
    days.push(at.format('YYYY-MM-DD'))
  return days
}
