import type { Task } from '../tasks/task'
import type { Rule } from './rule'

export interface Terms {
  /** Whose members may claim it. */
  departmentIds: string[]
  /** How many people, and how often each. */
  peopleNumber: number
  count: number
  /** Hours that a claimed task may take. */
  duration: number
}
export interface Claim {
  userId: string
  taskId: string
  time: number
}
export interface Reward extends Task, Terms {
  /** Until when it can be claimed. */
  cancelTime: string
  isWithdrawn: boolean
  claims: Claim[]
  /** Of the automated task that has issued it. */
  rule?: Rule
  sourceId?: string
}

/** Kept as a task is, with states of its own. */
export interface AutoTask extends Task {
  /** 1 runs, 2 is stopped, 0 waits for approval, -1 was refused */
  status: number
  rule: Rule
  executorIds: string[]
  /** It issues rewards, on these terms, in place of tasks. */
  terms?: Terms
  /** Hours in which such a reward can be claimed. */
  cancelHours: number
  /** How often it has run. */
  runs: number
  nextAt?: number
}
