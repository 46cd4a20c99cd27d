// Performance reviews: an employee is scored by several people, step by step, as a template says.
import { type PageWanted, request } from '@/service/request'
import type { OperateButton } from './task'

/** Who scores, in this order. The calibrator also adjusts what the others have given. */
export type ScoreRole = 'self' | 'peer' | 'supervisor' | 'calibration'
export type StepType = ScoreRole | 'result'

/** What the user may do; some deployments write the names with a capital. */
export type PerformanceRight =
  | 'canManagePerformance'
  | 'canCreateAssessment'
  | 'canCreateTemplate'
  | 'canCreateIndicator'
  | 'canScore'
  | 'canImportTemplate'
  | 'canExportTemplate'
export type PerformanceConfig = Partial<Record<PerformanceRight | Capitalize<PerformanceRight>, unknown>>
export const getPerformanceConfig = () => request<PerformanceConfig | null>('/performance/config/get')

// Reviews

export interface AssessmentRow {
  id: string
  name?: string | null
  /** 执行中, 已完成 or 已取消 */
  statusStr?: string | null
  templateName?: string | null
  employeeName?: string | null
  examinerName?: string | null
  planStartTime?: string | null
  planEndTime?: string | null
  /** Whose turn it is, in a line. */
  nextOperatorNames?: string | null
  enableSelfEvaluation?: boolean
  currentNodeType?: string | null
  selfScore?: number | string | null
  supervisorScore?: number | string | null
  finalScore?: number | string | null
}
export const getAssessmentList = (
  data: PageWanted & {
    /** 1 running, 2 ended. */
    status: 1 | 2
    keyword: string
    /** Those in which the user has a part. */
    mineOnly: true
    employeeId?: string
    examinerId?: string
  },
) => request<null, AssessmentRow>('/performance/assessment/list', { data })

/** Which fields hold what a role has given, and how the service calls it. */
export interface RoleDisplayConfig {
  scoreKey?: string | null
  commentKey?: string | null
  submitTimeKey?: string | null
  displayName?: string | null
  columnTitle?: string | null
  scoreLabel?: string | null
  commentTitle?: string | null
  summaryTitle?: string | null
  tagText?: string | null
  executorName?: string | null
}
export interface ProcessNode {
  /** A step's, start, cancel, or others. */
  type?: string | null
  name?: string | null
  /** waiting, current or completed */
  state?: string | null
  submittedTime?: string | null
  executorUsers: { name?: string | null }[]
  /** Who acts, where nobody is named. */
  executorType?: string | null
  summary?: string | null
}
/** An indicator of a review, with each role's score and comment under the names that the role says. */
export interface ScoreRow {
  indicatorId: string
  indicatorName?: string | null
  standard?: string | null
  remark?: string | null
  sort?: number | null
  weight?: number | null
  fullScore?: number | string | null
  [given: string]: unknown
}
/** What one colleague has given for one indicator. */
export interface PeerEvaluation {
  evaluatorUserId: string
  evaluatorName?: string | null
  evaluatorHeadImg?: string | null
  /** Over all indicators: the same on each row of this colleague. */
  weightedTotal?: number | null
  indicatorId?: string
  indicatorName?: string | null
  score?: number | null
  comment?: string | null
}
/** By how much the calibration moves the total of each role. */
export interface Adjustments {
  selfTotalCalibrationAdjust: number
  peerTotalCalibrationAdjust: number
  supervisorTotalCalibrationAdjust: number
}
export type AdjustmentKey = keyof Adjustments
export interface Appeal {
  id: string
  appellantName?: string | null
  appealReason?: string | null
}

/** A review as this user may see it. The roles' totals and submit times stand in it under the names that they say. */
export interface Assessment extends Partial<Adjustments> {
  id: string
  name?: string | null
  statusStr?: string | null
  userRoleText?: string | null
  templateId?: string | null
  templateName?: string | null
  planStartTime?: string | null
  planEndTime?: string | null
  createUserName?: string | null
  examinerName?: string | null
  completedTime?: string | null
  finalScore?: number | string | null
  finalGradeName?: string | null
  signaturePhoto?: string | null
  btnList?: OperateButton[] | null
  /** In place of that of the template. */
  process?: { stepList?: ReviewStep[] | null } | null
  processNodes: ProcessNode[]
  currentNodeType?: string | null
  /** What the user does at this step. */
  currentActionText?: string | null
  currentNodeSummary?: string | null
  /** The steps at which the user acts. */
  currentUserNodeTypes: string[]
  operateRecords: { text?: string | null; operateUserName?: string | null; time?: string | null }[]
  selfSubmitTime?: string | null
  supervisorSubmitTime?: string | null
  canSubmit?: boolean
  canEditSelfScore?: boolean
  canEditPeerScore?: boolean
  canEditSupervisorScore?: boolean
  canEditCalibrationAdjust?: boolean
  requiresSignature?: boolean
  canViewPeerDetails?: boolean
  calibrationComment?: string | null
  scores: ScoreRow[]
  roleDisplayConfigs: Partial<Record<ScoreRole, RoleDisplayConfig | null>>
  peerEvaluations: PeerEvaluation[]
  myPeerEvaluations: PeerEvaluation[]
  /** The one that is open. */
  appeal?: Appeal | null
  [given: string]: unknown
}
export const getAssessmentDetail = (data: { id: string }) =>
  request<Assessment>('/performance/assessment/detail', {
    data,
    empty: {
      processNodes: [{ executorUsers: [] }],
      currentUserNodeTypes: [],
      operateRecords: [],
      scores: [],
      roleDisplayConfigs: {},
      peerEvaluations: [],
      myPeerEvaluations: [],
    },
  })

/** One review for each employee. */
export const createAssessment = (data: {
  /** Empty: the service names it. */
  name: string
  templateId: string
  employeeIds: string[]
  /** YYYY-MM-DD HH:mm:ss */
  planStartTime: string
  planEndTime: string
}) => request('/performance/assessment/create', { data })

/** An indicator's score and comment, under the names that the role says. */
export type GivenScore = { indicatorId: string; [given: string]: string | number }
/** Keeps what the user gives at a running step, until the step is submitted. */
export const draftSaveAssessment = (
  data: { assessmentId: string; nodeType: string } & ({ scores: GivenScore[] } | { summary: string }),
) => request('/performance/assessment/draftSave', { data })
export const submitAssessment = (data: {
  assessmentId: string
  nodeType: string
  summary: string
  signaturePhoto: string
  scores: GivenScore[]
}) => request('/performance/assessment/submit', { data })
export const cancelAssessment = (data: { id: string }) => request('/performance/assessment/cancel', { data })

export const submitPeerEvaluation = (data: {
  assessmentId: string
  scores: { indicatorId: string; score: number; comment: string }[]
}) => request('/performance/peerEvaluation/submit', { data })
export const getPeerEvaluationList = (data: { assessmentId: string }) =>
  request<null, PeerEvaluation>('/performance/peerEvaluation/list', { data })

export const submitAppeal = (data: { assessmentId: string; appealReason: string }) =>
  request('/performance/assessment/appeal', { data })
export type AppealAction = 'reject' | 'modify' | 'interview'
export const resolveAppeal = (data: {
  appealId: string
  action: AppealAction
  resolveComment: string
  /** What the result is to be adjusted by, where it is to be modified. */
  scores: (Adjustments & { indicatorId: string; calibrationComment: string })[]
}) => request('/performance/appeal/resolve', { data })
export const getAppealList = (data: PageWanted) => request<null, Appeal>('/performance/appeal/list', { data })

// Templates

export interface TemplateRow {
  id: string
  name?: string | null
  /** 1 enabled, 0 not. */
  status?: number | string | null
  statusStr?: string | null
  departmentName?: string | null
  employeeCount?: number | null
  cycleTypeStr?: string | null
  indicatorCount?: number | null
  updateTime?: string | null
}
/** An empty text stands for any. */
type Status = 0 | 1 | ''
export const getTemplateList = (data: PageWanted & { status: Status; keyword?: string }) =>
  request<null, TemplateRow>('/performance/template/list', { data })

export interface TemplateIndicator {
  /** library, or custom: written into the template. */
  sourceType?: string | null
  indicatorId?: string | null
  indicatorName?: string | null
  indicatorType?: string | null
  standard?: string | null
  remark?: string | null
  weight?: number | null
  /** From 1. */
  sort?: number | null
}
export interface TemplateDimension {
  id?: string | null
  name?: string | null
  score?: number | null
  indicators: TemplateIndicator[]
}
export interface ReviewStep {
  type?: string | null
  name?: string | null
  /** It can't be left out. */
  required?: boolean
  enabled?: boolean
  /** employee, peer, directSupervisor or examiner */
  executorType?: string | null
  /** After the start. */
  deadlineDays?: number | null
  /** 1day, 3day, 7day: how long before. */
  reminders?: string[] | null
  /** Its share of the result, for the steps that score. */
  scoreWeight?: number | null
}
export interface Grade {
  name?: string | null
  /** From this score on. */
  score?: number | null
  sort?: number | null
}
/** What a review measures, and how it runs. */
export interface Template {
  id: string
  name?: string | null
  status?: number | string | null
  /** 1 monthly, 2 quarterly, 3 or 4 yearly, 5 other. */
  cycleType?: number | null
  basic: {
    title?: string | null
    cycleType?: number | null
    department?: { id?: string | number | null; name?: string | null } | null
    employees: { id?: string; name?: string | null; trueName?: string | null }[]
  }
  dimensions: TemplateDimension[]
  process: {
    stepList: ReviewStep[]
    calibrationRules?: string[] | null
    /** auto, manual or signature */
    resultConfirmType?: string | null
    /** For so long the result can be appealed against. */
    appealDays?: number | null
    gradeSettings: Grade[]
  }
}
export const getTemplateDetail = (data: { id: string }) =>
  request<Template>('/performance/template/detail', {
    data,
    empty: {
      basic: { employees: [] },
      dimensions: [{ indicators: [] }],
      process: { stepList: [], gradeSettings: [] },
    },
  })

type Full<T> = { [Key in keyof T]-?: NonNullable<T[Key]> }
/** A template as it is sent. Saving switches it off. */
export interface TemplatePayload {
  /** Empty for a new one. */
  id: string
  status: 0
  basic: {
    title: string
    cycleType: number
    department: { id: string; name: string }
    employees: { id: string; name: string; img: ''; headImg: '' }[]
  }
  dimensions: { id: string; name: string; score: number; indicators: Full<TemplateIndicator>[] }[]
  process: {
    enableSelfEvaluation: true
    selfEvaluationDeadlineDays: number | null
    stepList: (Full<Omit<ReviewStep, 'deadlineDays' | 'scoreWeight'>> & {
      executorUser: null
      deadlineDays: number | null
      visibleScopes: []
      anonymousEnabled: false
      scoreWeight: number | null
    })[]
    calibrationRules: string[]
    resultConfirmType: string
    appealDays: number
    gradeSettings: Full<Grade>[]
  }
}
export const saveTemplate = (data: TemplatePayload) => request('/performance/template/save', { data })
export const copyTemplate = (data: { id: string }) => request('/performance/template/copy', { data })
export const setTemplateStatus = (data: { id: string; status: 0 | 1 }) =>
  request('/performance/template/setStatus', { data })
export const deleteTemplate = (data: { id: string }) => request('/performance/template/delete', { data })

// The library of indicators

export interface Indicator {
  id: string
  name?: string | null
  /** The nil id stands for none. */
  categoryId?: string | null
  category?: string | null
  indicatorType?: string | null
  weight?: number | string | null
  standard?: string | null
  remark?: string | null
  status?: number | string | null
  statusStr?: string | null
  updateTime?: string | null
}
export const getIndicatorList = (data: PageWanted & { status: Status; keyword?: string; categoryId?: string }) =>
  request<null, Indicator>('/performance/indicator/list', { data })
export const saveIndicator = (data: {
  /** Empty for a new one. */
  id: string
  categoryId: string
  indicatorType: string
  name: string
  weight: number
  standard: string
  /** Encoded as a part of an address. */
  remark: string
  status: 0 | 1
}) => request('/performance/indicator/save', { data })
export const setIndicatorStatus = (data: { id: string; status: 0 | 1 }) =>
  request('/performance/indicator/setStatus', { data })
export const deleteIndicator = (data: { id: string }) => request('/performance/indicator/delete', { data })

export interface IndicatorCategory {
  id?: string | null
  name?: string | null
  indicatorCount?: number | null
  /** It stays as it is. */
  locked?: boolean
}
export const getIndicatorCategoryList = () =>
  request<IndicatorCategory[]>('/performance/indicatorCategory/list', { empty: [] })
export const saveIndicatorCategory = (data: { /** Empty for a new one. */ id: string; name: string }) =>
  request('/performance/indicatorCategory/save', { data })
export const deleteIndicatorCategory = (data: { id: string }) =>
  request('/performance/indicatorCategory/delete', { data })
