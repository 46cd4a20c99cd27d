// What the service keeps of performance reviews.
import type { Adjustments, ScoreRole, StepType } from '../../src/api/performance'

export interface StoredIndicator {
  sourceType: string
  indicatorId: string
  indicatorName: string
  indicatorType: string
  standard: string
  remark: string
  weight: number
  sort: number
}
export interface StoredStep {
  type: StepType
  name: string
  required: boolean
  enabled: boolean
  executorType: string
  deadlineDays: number | null
  reminders: string[]
  scoreWeight: number | null
}
export interface StoredTemplate {
  id: string
  status: 0 | 1
  updatedAt: number
  title: string
  cycleType: number
  departmentId: string
  employeeIds: string[]
  dimensions: { id: string; name: string; score: number; indicators: StoredIndicator[] }[]
  process: {
    stepList: StoredStep[]
    calibrationRules: string[]
    resultConfirmType: string
    appealDays: number
    gradeSettings: { name: string; score: number; sort: number }[]
  }
}

/** What somebody gives at a step: a draft until it is submitted. */
export interface Sheet {
  type: StepType
  byId: string
  /** By indicator. */
  marks: Record<string, { score: number | null; comment: string }>
  summary: string
  /** 0 for a draft. */
  submittedAt: number
}
export interface StoredAppeal {
  id: string
  reason: string
  time: number
  isClosed: boolean
}
export interface Review {
  id: string
  name: string
  employeeId: string
  /** Who started it. */
  creatorId: string
  /** Who calibrates it and answers appeals: never the employee. */
  examinerId: string
  /** As it was at the start, under an id of its own. */
  template: StoredTemplate
  planStartTime: string
  planEndTime: string
  startedAt: number
  changedAt: number
  /** The steps that it takes, and who acts there. */
  steps: { type: StepType; peopleIds: string[] }[]
  /** The step that is due; after the last, the result stands. */
  at: number
  isCancelled: boolean
  completedAt: number
  sheets: Sheet[]
  adjustments: Adjustments
  /** Of the calibration. */
  note: string
  signature: string
  /** Latest last. */
  appeals: StoredAppeal[]
  /** The reminders that were sent. */
  reminded: string[]
}

export const SCORING: ScoreRole[] = ['self', 'peer', 'supervisor', 'calibration']
export const isScoring = (type: StepType): type is ScoreRole => type !== 'result'
