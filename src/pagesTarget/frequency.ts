import type { SubmitCycle } from '@/api/target'
import { nameOfDay } from '@/components/task/recurrence'

export const FREQUENCIES = ['每天', '每周', '每月', '每年'].map((label, at) => ({ label, value: at + 1 }))

/** How often, with its days in words; nothing while days are missing. */
export function frequencyOf(cycleType: number, days: string[] = []): SubmitCycle | undefined {
  const each = FREQUENCIES[cycleType - 1]?.label
  if (!each || (cycleType > 1 && !days.length)) return
  if (cycleType === 1) return { cycleType, cycleData: '', cycleDataStr: each }
  const names = days.map((day) => nameOfDay(cycleType, day)).join('、')
  return { cycleType, cycleData: days.join('|'), cycleDataStr: (cycleType === 2 ? '每' : each) + names }
}
