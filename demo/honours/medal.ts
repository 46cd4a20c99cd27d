import type { Condition } from './conditions'
import type { Emblem } from './pictures'

export interface Medal extends Emblem {
  id: string
  typeId: string
  remark: string
  isDepartment?: boolean
  /** Who meets them gets it from the service. */
  conditions?: Condition[]
  /** So many of them suffice; without it, all. */
  enough?: number
  /** 0 nobody, 1 everybody, 2 the department with those below it, 3 the department alone, 4 some people. */
  tells?: number
  toldIds?: string[]
  score: number
  /** What comes with it. */
  achievementIds?: string[]
}

export interface Award {
  id: string
  medalId: string
  userId: string
  /** Nobody where the service has awarded it. */
  issuerId: string
  remark: string
  time: number
  isReceived: boolean
  /** The winner has been congratulated: the workbench asks no more. */
  isSeen: boolean
}
