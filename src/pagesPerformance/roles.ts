// Who scores a review, and what of it this user may see and change.
import type {
  Assessment,
  ProcessNode,
  ReviewStep,
  RoleDisplayConfig,
  ScoreRole,
  ScoreRow,
  Template,
} from '@/api/performance'
import { isGiven } from './numbers'

type Flag = 'canEditSelfScore' | 'canEditPeerScore' | 'canEditSupervisorScore' | 'canEditCalibrationAdjust'
const RIGHTS: Record<ScoreRole, Flag> = {
  self: 'canEditSelfScore',
  peer: 'canEditPeerScore',
  supervisor: 'canEditSupervisorScore',
  calibration: 'canEditCalibrationAdjust',
}
export const ROLES = Object.keys(RIGHTS) as ScoreRole[]
export const isRole = (type: unknown): type is ScoreRole => ROLES.some((role) => role === type)

export const isCancelled = ({ statusStr }: Assessment) => statusStr === '已取消'
export const isCompleted = ({ completedTime, statusStr }: Assessment) => !!completedTime || statusStr === '已完成'

/** The steps that a review takes. Its own ones hold over those of its template. */
export const stepsOf = ({ process }: Assessment, template?: Template): ReviewStep[] =>
  (process ? process.stepList : template?.process.stepList)?.filter(({ enabled }) => enabled) ?? []
function enabledRoles(review: Assessment, template?: Template) {
  const roles = stepsOf(review, template).flatMap(({ type }) => (isRole(type) ? [type] : []))
  return roles.length ? [...new Set(roles)] : (['self', 'supervisor'] satisfies ScoreRole[])
}

/** The role in which the user scores. */
export const editableRole = (review: Assessment) => ROLES.find((role) => review[RIGHTS[role]])
/** Whether that is due now. */
export const mayScore = (review: Assessment, role: ScoreRole) => !!review.canSubmit && editableRole(review) === role

/** Where the service says nothing of a role, its fields bear the role's name. */
export function configOf({ roleDisplayConfigs }: Assessment, role: ScoreRole) {
  const { scoreKey, commentKey, submitTimeKey, ...texts }: RoleDisplayConfig = roleDisplayConfigs[role] ?? {}
  return {
    ...texts,
    scoreKey: scoreKey || `${role}Score`,
    commentKey: commentKey || `${role}Comment`,
    submitTimeKey: submitTimeKey || `${role}SubmitTime`,
  }
}
/** Whose review it is: who scores himself. */
export const employeeOf = (review: Assessment) => configOf(review, 'self').executorName ?? ''
export const nodeOf = ({ processNodes }: Assessment, role: string): ProcessNode | undefined =>
  processNodes.find(({ type }) => type === role)

export const textOf = (value: unknown) => String(value ?? '').trim()
/** What the user himself has written at the step that is due. Where several act, the step's summary is a colleague's, too. */
export function ownSummary(review: Assessment, role: ScoreRole) {
  const { currentNodeType, currentNodeSummary, currentUserNodeTypes } = review
  const isMine = mayScore(review, role) || (currentNodeType === role && currentUserNodeTypes.includes(role))
  return isMine ? textOf((role !== 'peer' && nodeOf(review, role)?.summary) || currentNodeSummary) : ''
}
export const commentsOf = ({ scores }: Assessment, key: string) => scores.map((row) => textOf(row[key])).filter(Boolean)
const isScored = (row: ScoreRow, { scoreKey, commentKey }: ReturnType<typeof configOf>) =>
  isGiven(row[scoreKey]) || !!textOf(row[commentKey])

/** Whether there is anything to show of a role. */
export function hasEvaluation(review: Assessment, role: ScoreRole) {
  const config = configOf(review, role)
  if (review[config.submitTimeKey]) return true
  if (role === 'supervisor' && (review.supervisorSubmitTime || review.completedTime)) return true
  if (role === 'calibration' && review.completedTime && isGiven(review[config.scoreKey])) return true
  return review.scores.some((row) => isScored(row, config))
}

function isVisible(review: Assessment, role: ScoreRole) {
  if (mayScore(review, role)) return true
  if (!hasEvaluation(review, role)) return false
  const node = nodeOf(review, role)
  if (node?.submittedTime) return true
  if (isCompleted(review) || isCancelled(review)) return false
  return node?.state === 'current' && review.currentUserNodeTypes.includes(role)
}
/** The roles whose scores this user sees. */
export function visibleRoles(review: Assessment, template?: Template) {
  const enabled = enabledRoles(review, template)
  const own = ROLES.filter((role) => mayScore(review, role) && !enabled.includes(role))
  return [...enabled, ...own].filter((role) => isVisible(review, role))
}
