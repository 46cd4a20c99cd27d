import type { CheckItemRecord } from '../../src/api/checkItem'
import type { CustomFieldGroup } from '../../src/api/customField'
import type { WorkingHoursData } from '../../src/api/task'
import type { NotePart } from '../notes/note'
import { Status, TaskType } from './codes'

/** What somebody has asked for or decided with a reason, as the buttons that change it call it. */
export interface Step {
  /** Its files are attached to this id, those of a check item to it and the item's. */
  id: string
  kind:
    | 'refuse'
    | 'noPass'
    | 'hang'
    | 'hangFiringApply'
    | 'cancelTask'
    | 'complete'
    | 'overrule'
    | 'taskComplain'
    | 'changeToIng'
    | 'exeScore'
    | 'exeClosingTime'
    | 'exeCheckItems'
    | 'exeIndicator'
  byId: string
  time: number
  reason: string
  reasonType?: string
  /** What is wanted in place of what is. */
  value?: string
  checkItems?: { id: string; reason: string }[]
  /** Of an appeal: the review that it is against. */
  before?: Step
}

/** A task as the service keeps it. Times of the clock are texts, moments are numbers. */
export interface Task {
  id: string
  title: string
  content: string
  type: number
  status: number
  priority: number
  difficulty: number
  score: number
  isFloat: boolean
  creatorId: string
  executorId: string
  /** In place of a person; 0 for none. */
  departmentId: number
  ccIds: string[]
  checkerId: string
  checkerType: number
  auditScore: string
  /** Who was asked to check in the checker's place. */
  askedCheckerId: string
  approverId: string
  /** What it was before a change that waits for the approver. */
  before?: Pick<Task, 'status' | 'score' | 'executorId' | 'sentAt' | 'receivedAt'>
  /** To whom the executor wants to hand the task on, and what it was before. */
  relay?: { toId: string; status: number; time: number }
  /** Who has handed it on before: they still follow it. */
  relayerIds: string[]
  step?: Step
  closingTime: string
  sendTime: string
  createdAt: number
  /** When it last went out to its executor; 0 for the samples, which went out as they were made. */
  sentAt: number
  changedAt: number
  receivedAt: number
  completedAt: number
  progress: number
  confidenceIndicator: number
  checkItems: CheckItemRecord[]
  fields: CustomFieldGroup[]
  workingHoursData: WorkingHoursData
  completeAttachment: boolean
  isLandmark: boolean
  followers: string[]
  apiKeyName: string
  targetId: string
  keyResultIds: string[]
  planId: string
  groupId: string
  parentId: string
  /** The check item that this task was split off from. */
  parentItemId: string
  /** What must be finished first. */
  preIds: string[]
  noPassCount: number
  /** The judgement: points and words. */
  score1: number
  judgement: string
  /** Names of buttons that no state brings with it. */
  more: string[]
  /** Kept as a note, out of the lists. */
  isNote: boolean
  /** It ended with its project, by force: it is over, but nobody has done it. */
  isStopped?: boolean
  /** What only a note has. */
  note?: NotePart
}

export const NOBODY = '00000000-0000-0000-0000-000000000000'

export const newTask = (given: Partial<Task> & Pick<Task, 'title' | 'creatorId'>): Task => ({
  id: crypto.randomUUID(),
  content: '',
  type: TaskType.collaboration,
  status: Status.toConfirm,
  priority: 3,
  difficulty: 2,
  score: 0,
  isFloat: false,
  executorId: '',
  departmentId: 0,
  ccIds: [],
  relayerIds: [],
  checkerId: '',
  checkerType: 2,
  auditScore: '',
  askedCheckerId: '',
  approverId: '',
  closingTime: '',
  sendTime: '',
  createdAt: Date.now(),
  sentAt: 0,
  changedAt: Date.now(),
  receivedAt: 0,
  completedAt: 0,
  progress: 0,
  confidenceIndicator: 0,
  checkItems: [],
  fields: [],
  workingHoursData: { estimated: 0, unit: 1 },
  completeAttachment: false,
  isLandmark: false,
  followers: [],
  apiKeyName: '',
  targetId: '',
  keyResultIds: [],
  planId: '',
  groupId: '',
  parentId: '',
  parentItemId: '',
  preIds: [],
  noPassCount: 0,
  score1: 0,
  judgement: '',
  more: [],
  isNote: false,
  ...given,
})

export const progressOf = ({ checkItems, progress }: Task) =>
  checkItems.length
    ? Math.round((100 * checkItems.filter((item) => item.isFinish).length) / checkItems.length) / 100
    : progress

/** It is no longer to be handed on. */
export const takeBack = (task: Task) => {
  task.status = task.relay?.status ?? task.status
  task.relay = undefined
}
