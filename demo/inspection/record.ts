// Inspection plans and the inspections that they issue, as the service keeps them.
import type { InspectionReason, PlanCheckItem, ScoreSetting } from '../../src/api/equipmentInspection'

export enum Status {
  running = 1,
  cancelAsked = 2,
  inAudit = 3,
  refused = 4,
  refusalAppealed = 5,
  toConfirm = 6,
  resultAppealed = 7,
  toRepair = 8,
  finished = 9,
  cancelled = 10,
}

/** A device, or a place. */
export interface Thing {
  id: string
  name: string
  remark: string
  displayOrder: number
}

export interface Schedule {
  /** As `nextRun` takes them. */
  cycleType: number
  days: string[]
  times: [hour: number, minute: number][]
}

/** Whom an inspection needs. */
export interface Staff {
  creatorId: string
  /** Who inspects. */
  executorId: string
  /** Who answers for the device. */
  superintendentId: string
  /** Who audits what is reported; without one, the plan's creator. */
  auditorId: string
  ccIds: string[]
}
export interface Subject {
  equipmentId: string
  placeIds: string[]
}

export interface Plan extends Staff, Subject {
  id: string
  title: string
  isRunning: boolean
  createdAt: number
  checkItems: Required<PlanCheckItem>[]
  schedule: Schedule
  /** Minutes before its time that an inspection is issued, and minutes that it may take. */
  lead: number
  duration: number
  /** What was due until then has been issued, or never will be. */
  since: number
  /** One for each level. */
  results: { level: number; mustAudit: boolean; itemIds: string[] }[]
  scores: (ScoreSetting & { id: string })[]
  /** When its points were last worked out. */
  scoredAt: number
}

/** What somebody wrote, with the id under which its files are. */
export interface Written {
  text: string
  filesId: string
}

export interface Inspection extends Staff, Subject {
  id: string
  planId: string
  title: string
  status: Status
  isReward: boolean
  time: number
  endAt: number
  items: { id: string; planItemId: string; name: string; mustSubmit: boolean; pass?: boolean }[]
  /** The state that was reported; 0 for none. */
  level: number
  report?: Written
  submittedAt?: number
  /** When the responsible person accepted the result: from then on it counts. */
  acceptedAt?: number
  /** When it was found to be late. */
  lateAt?: number
  /** When it got where it is now, and why. */
  changedAt: number
  reason?: Written & { name: InspectionReason }
}
