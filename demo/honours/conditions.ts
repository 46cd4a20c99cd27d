// What medals and achievements ask for, measured by what people have really done.

import { pointsOf } from '../points'
import { isDone } from '../tasks/states'
import { tasks } from '../tasks/store'
import type { World } from '../world'

export interface Condition {
  remark: string
  need: number
  count: (world: World, userId: string) => number
}
export const doneTasks = (need: number): Condition => ({
  remark: `完成 ${need} 个任务`,
  need,
  count: (world, userId) => tasks(world).filter((task) => isDone(task) && task.executorId === userId).length,
})
export const judgedReports = (need: number): Condition => ({
  remark: `${need} 份工作汇报获得贡献`,
  need,
  count: (world, userId) => pointsOf(world, { userId }).filter(({ kind }) => kind === 'report').length,
})

/** How far somebody has come, from 0 to 1. Where fewer than all conditions are `enough`, the best count. */
export function progressOf(world: World, userId: string, conditions: Condition[], enough = 0) {
  const shares = conditions.map(({ count, need }) => Math.min(1, count(world, userId) / need)).sort((a, b) => b - a)
  const counted = enough > 0 && enough < shares.length ? shares.slice(0, enough) : shares
  return counted.length ? counted.reduce((sum, share) => sum + share, 0) / counted.length : 0
}

export const showConditions = (world: World, userId: string, conditions: Condition[]) =>
  conditions.map(({ remark, count, need }) => ({ remark, progress: Number(count(world, userId) >= need) }))
