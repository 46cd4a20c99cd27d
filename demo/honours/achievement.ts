/*
 * Describes achievements as ordered levels; a gain refers to one by `achievementId` and a `level`
 * counted from 1, so its definition is `levels[level - 1]`.
 */
import type { Condition } from './conditions'
import type { Emblem } from './pictures'

export interface Level {
  conditions: Condition[]
  enough?: number
  score: number
  medalIds?: string[]
}
export interface Achievement extends Emblem {
  id: string
  typeId: string
  remark: string
  levels: Level[]
}

/** One level that somebody has reached. */
export interface Gain {
  id: string
  achievementId: string
  userId: string
  level: number
  time: number
  isReceived: boolean
  isSeen: boolean
}
