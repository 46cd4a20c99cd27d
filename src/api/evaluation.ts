// Evaluations: how somebody has reached the targets of a period, scored step by step.
import { byPage, type PageWanted, request } from '@/service/request'

interface StatusOption {
  label: string
  value: number | string
}
export interface EvaluationInit {
  /** todo, mine, team, or others, in their order. */
  visibleTabs?: string[] | null
  filters: { statusOptions: StatusOption[] }
  canManageEvaluation?: boolean
  manageActions: { /** What starting evaluations is called. */ generate?: string | null }
}
export const getEvaluationInit = () =>
  request<EvaluationInit>('/objective/evaluation/init', {
    empty: { filters: { statusOptions: [] }, manageActions: {} },
  })

/** Empty texts stand for any. */
export interface EvaluationFilter {
  tab: string
  periodStartDate: string
  periodEndDate: string
  departmentId: string
}
export interface EvaluationRow {
  evaluationId: string
  userName?: string | null
  departmentName?: string | null
  periodLabel?: string | null
  /** From 0 to 1. */
  progress?: number | null
  taskCount?: number | null
  /** The member's targets in a line. */
  objectiveNames?: string | null
  selfScore?: number | null
  managerScore?: number | null
  finalScore?: number | null
  status?: number
  statusText?: string | null
}
export const getEvaluationList = (
  wanted: PageWanted & EvaluationFilter & { status: string | number | null; keyword: string },
) => request<null, EvaluationRow>('/objective/evaluation/list', { data: byPage(wanted) })

export interface EvaluationSummary {
  todoCount?: number | null
  completedCount?: number | null
  /** Those that wait for the last word. */
  pendingGmCount?: number | null
  teamAvgScore?: number | null
}
export const getEvaluationSummary = (data: EvaluationFilter) =>
  request<EvaluationSummary>('/objective/evaluation/summary', { data, empty: {} })

interface EvidenceTask {
  taskId: string
  title?: string | null
  statusText?: string | null
  deadline?: string | null
  /** HTML */
  latestRecord?: string | null
}
/** What a key result has to show for itself. */
export interface EvidenceKeyResult {
  keyResultId: string
  keyResultName?: string | null
  targetValue?: number | string | null
  actualValue?: number | string | null
  /** From 0 to 1, and more. */
  progress?: number | null
  updateDate?: string | null
  tasks: EvidenceTask[]
}
/** A target within the evaluation. */
export interface EvaluationItem {
  itemId: string
  objectiveName?: string | null
  progress?: number | null
  keyResultCount?: number | null
  taskCount?: number | null
  hasEvidence?: boolean
  /** Whether its evidence is shown from the start. */
  evidenceOpen?: boolean
  keyResults: EvidenceKeyResult[]
}
/** A step of the way that an evaluation takes. */
export interface WorkflowNode {
  /** From 1. */
  order: number
  name?: string | null
  statusText?: string | null
  /** Whether this evaluation takes the step at all. */
  enabled?: boolean
  /** 2 done, 3 left out */
  status?: number
  /** Whether it is the user's turn. */
  canOperate?: boolean
  operatorUserName?: string | null
  operateTime?: string | null
  comment?: string | null
  score?: number | null
}
export interface Workflow {
  isReturned?: boolean
  returnReason?: string | null
  /** The step at which the evaluation stands; without it, all are reached. */
  currentNodeOrder?: number | null
  nodes: WorkflowNode[]
}
export interface EvaluationDetail {
  avatar?: string
  userName?: string
  departmentName?: string
  periodLabel?: string
  maxScore?: number | string | null
  overview: {
    objectiveCount?: number
    keyResultCount?: number
    taskCount?: number
    progress?: number
    finalScore?: number | null
  }
  objectives: EvaluationItem[]
  workflow: Workflow
  permissions: { canReturn?: boolean /** The third step takes a score. */; allowAdjustScore?: boolean }
}
const keyResults: { keyResults: [{ tasks: [] }] } = { keyResults: [{ tasks: [] }] }
export const getEvaluationDetail = (data: { evaluationId: string }) =>
  request<EvaluationDetail>('/objective/evaluation/detail', {
    data,
    empty: { overview: {}, objectives: [keyResults], workflow: { nodes: [] }, permissions: {} },
  })
export const getEvaluationEvidence = (data: { evaluationId: string; evaluationItemId: string }) =>
  request<Pick<EvaluationItem, 'keyResults'>>('/objective/evaluation/objectiveEvidence', { data, empty: keyResults })

export const submitEvaluation = (data: {
  evaluationId: string
  nodeOrder: number
  score: number | null
  comment: string
}) => request('/objective/evaluation/submit', { data })
export const returnEvaluation = (data: { evaluationId: string; reason: string }) =>
  request('/objective/evaluation/return', { data })
/** For the members named or, where none are, for everybody but those to be left out. */
export const generateEvaluation = (data: {
  startDate: string
  endDate: string
  employeeIds: string[]
  ignoreEmployeeIds: string[]
  remark: string
}) => request('/objective/evaluation/generate', { data })
