import type { Period, SubmitCycle } from '../../src/api/target'

/** Another target's key result moves this one on: when it has reached `completeValue`, by `pushValue`. */
export interface Push {
  keyResultId: string
  completeValue: number
  pushValue: number
}
export interface KeyResult {
  id: string
  name: string
  explain: string
  /** From 0 to 1; those of a target come to 1 at most. */
  weight: number
  unit: string
  startingValue: number
  targetNum: number
  /** What people have reported. What others push comes on top. */
  completeNum: number
  /** From 0 to 10. */
  confidence: number
  pushes: Push[]
  updatedAt: number
}

/** A target as the service keeps it. Its period and what is reached are worked out as they are asked for. */
export interface Target {
  id: string
  name: string
  remark: string
  /** 1 the company's, 2 a department's, 3 a person's */
  level: number
  departmentId: number
  cycleId: string
  date: Period
  score: number
  isLockScore: boolean
  weight: number
  priority: number
  confidenceIndicator: number
  /** 1: only for those who have a part in it. */
  visibleRange: number
  creatorId: string
  responsibleIds: string[]
  participantIds: string[]
  followers: string[]
  /** The target that this one serves and stands below, and which of its key results. */
  alignId: string
  alignKeyResultIds: string[]
  keyResults: KeyResult[]
  /** 2: what is reported is added. */
  updateMode: number
  reviewerIds: string[]
  reviewSettings: SubmitCycle | null
  reporterIds: string[]
  reportSettings: SubmitCycle | null
  createdAt: number
}

export const newKeyResult = (given: Partial<KeyResult> & Pick<KeyResult, 'name'>): KeyResult => ({
  id: crypto.randomUUID(),
  explain: '',
  weight: 0,
  unit: '%',
  startingValue: 0,
  targetNum: 100,
  completeNum: 0,
  confidence: 0,
  pushes: [],
  updatedAt: 0,
  ...given,
})

export const newTarget = (
  given: Partial<Target> & Pick<Target, 'name' | 'creatorId' | 'cycleId' | 'date'>,
): Target => ({
  id: crypto.randomUUID(),
  remark: '',
  level: 1,
  departmentId: 0,
  score: 0,
  isLockScore: false,
  weight: 0,
  priority: 3,
  confidenceIndicator: 0,
  visibleRange: 0,
  responsibleIds: [],
  participantIds: [],
  followers: [],
  alignId: '',
  alignKeyResultIds: [],
  keyResults: [],
  updateMode: 1,
  reviewerIds: [],
  reviewSettings: null,
  reporterIds: [],
  reportSettings: null,
  createdAt: Date.now(),
  ...given,
})
