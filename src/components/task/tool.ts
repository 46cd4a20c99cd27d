import { request } from '@/common/request'

/** The company's rates for contribution points. */
export interface ToolData {
  /** Points for 100 yuan. */
  moneyScore?: number
  /** Hours in a work-hour unit, and the points for one. */
  workingHours?: number
  workingScore?: number
  difficultyList: { name: string; value: number }[]
  priorityList: { value: number }[]
}

export interface WorkingHoursData {
  estimated: number | string
  unit: number
}

export interface Proposal {
  score: number
  /** Counts from 1. */
  difficulty: number
  workingHoursData: WorkingHoursData
  /** 1 from the working hours, 2 from the cost. */
  type: 1 | 2
}

export const getToolData = () => request<{ tool?: ToolData }>('/task/taskInfo/createInit')

const rounded = (points: number) => Math.round(points * 100) / 100

/** Difficulty and priority count from 1; without either there is nothing to propose. */
export function scoreOfHours(hours: number, tool: ToolData, difficulty: number, priority: number) {
  const factors = [tool.difficultyList[difficulty - 1], tool.priorityList[priority - 1]]
  return rounded(factors.reduce((points, factor) => points * (factor?.value ?? 0), hours * (tool.workingScore ?? 0)))
}
export const scoreOfCost = (cost: number, tool: ToolData) => rounded((cost / 100) * (tool.moneyScore ?? 0))
