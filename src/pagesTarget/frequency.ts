/*
 * Turns a kind of repetition and its days into the settings of a target, both as the service
 * stores them and in words.
 */
import type { SubmitCycle } from '@/api/target'
import { Cycle, nameOfDay } from '@/components/task/recurrence'

/**
 * The order matters: the value is the place in this list plus one, and frequencyOf goes back from
 * cycleType to the label by it.
 */
export const FREQUENCIES = ['每天', '每周', '每月', '每年'].map((label, at) => ({ label, value: at + 1 }))

/** How often, with its days in words; nothing while days are missing. */
export function frequencyOf(cycleType: Cycle, days: string[] = []): SubmitCycle | undefined {
  const each = FREQUENCIES[cycleType - 1]?.label
  if (!each || (cycleType !== Cycle.daily && !days.length)) return
  if (cycleType === Cycle.daily) return { cycleType, cycleData: '', cycleDataStr: each }
  const names = days.map((day) => nameOfDay(cycleType, day)).join('、')
  // The names of weekdays contain 周 already, so weekly adds 每 alone: 每周一、周三. The days keep the
  // order in which they are given.
  return { cycleType, cycleData: days.join('|'), cycleDataStr: (cycleType === Cycle.weekly ? '每' : each) + names }
}
