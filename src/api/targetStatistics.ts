// How the company uses its targets.
import { type PageWanted, request } from '@/service/request'

export interface DepartmentTargets {
  id: string | number
  name?: string
  memberCount?: number
  /** Members without a target. */
  notCreatedCount?: number
  unalignedCount?: number
  children?: DepartmentTargets[] | null
}
export interface MemberTargets {
  id: string
  member?: { name?: string } | null
  name?: string
  createdCount?: number
  unalignedCount?: number
  lastUpdateProgressTime?: string | null
}
export interface TargetFigures {
  id: string
  name?: string
  member?: { name?: string } | null
  /** In percent. */
  progress?: number | null
  taskCount?: number
}
interface Rows {
  1: DepartmentTargets
  2: MemberTargets
  3: TargetFigures
}

/** By department (1, all at once), by member (2) or by target (3). */
export const getObjectiveStatistics = <Type extends keyof Rows>(
  data: PageWanted & { type: Type; key: string; startTime: string; endTime: string },
) => request<null, Rows[Type]>('/objective/statistics', { data })
