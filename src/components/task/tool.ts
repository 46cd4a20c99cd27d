import type { ToolData, WorkingHoursData } from '@/api/task'

export interface Proposal {
  score: number
  /** Counts from 1. */
  difficulty: number
  workingHoursData: WorkingHoursData
  /** 1 from the working hours, 2 from the cost. */
  type: 1 | 2
}

const rounded = (points: number) => Math.round(points * 100) / 100

/** Difficulty and priority count from 1; without either there is nothing to propose. */
export function scoreOfHours(hours: number, tool: ToolData, difficulty: number, priority: number) {
  const factors = [tool.difficultyList[difficulty - 1], tool.priorityList[priority - 1]]
  return rounded(factors.reduce((points, factor) => points * (factor?.value ?? 0), hours * (tool.workingScore ?? 0)))
}
export const scoreOfCost = (cost: number, tool: ToolData) => rounded((cost / 100) * (tool.moneyScore ?? 0))
