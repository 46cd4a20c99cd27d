// What evaluations are told by: their figures, and the steps that they take.
import type { EvaluationDetail, Workflow, WorkflowNode } from '@/api/evaluation'
import { BusinessType, publishLocalBusinessUpdate } from '@/common/businessUpdate'

/** How the service calls what concerns targets when it tells of a change. */
export const UPDATES = { businessType: BusinessType.target }
/** Some were started, scored or sent back: their lists load again. */
export const tellEvaluations = () => publishLocalBusinessUpdate({ ...UPDATES, module: 'evaluation' })

/** 0.456 reads 45.6. */
export const percentOf = (fraction?: number | null) => {
  const value = Math.round(10000 * Number(fraction)) / 100
  return Number.isFinite(value) ? value : 0
}
/** As a bar shows it. */
export const barOf = (fraction?: number | null) => Math.min(100, Math.max(0, percentOf(fraction)))

const GREY = '#909399'
const COLOURS = ['', '#2d8cf0', '#e6a23c', '#e6a23c', '#f56c6c', '#36b988', GREY]
export const colourOf = (status = 0) => COLOURS[status] || GREY

export const maxScoreOf = ({ maxScore }: Pick<EvaluationDetail, 'maxScore'>) => {
  const score = Number(maxScore)
  return Number.isInteger(score) && score > 0 ? score : 100
}

export const isReached = ({ currentNodeOrder }: Workflow, { enabled, order }: WorkflowNode) =>
  !!enabled && (currentNodeOrder == null || order <= currentNodeOrder)
/** The step that waits for this user. */
export const currentOf = (workflow: Workflow) =>
  workflow.nodes.find((node) => node.canOperate && isReached(workflow, node))

/** What the steps before have given, the last one first. Who begins has nothing to start from. */
export function givenScore({ nodes }: Workflow, { order }: WorkflowNode) {
  if (order === 1) return undefined
  return nodes.findLast((node) => node.order < order && node.score != null)?.score ?? undefined
}

export const takesScore = ({ permissions }: Pick<EvaluationDetail, 'permissions'>, { order }: WorkflowNode) =>
  order === 1 || order === 2 || (order === 3 && !!permissions.allowAdjustScore)

export type StepState = 'skipped' | 'done' | 'current' | 'waiting'
export function stateOf({ enabled, status, canOperate }: WorkflowNode): StepState {
  if (!enabled || status === 3) return 'skipped'
  if (status === 2) return 'done'
  return canOperate ? 'current' : 'waiting'
}
