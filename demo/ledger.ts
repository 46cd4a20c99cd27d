// An entry in the ledger of contribution points.
import type { Standard } from './standards'

export interface Points {
  id: string
  /** Who got them. */
  userId: string
  time: number
  /** Below 0 for a deduction. */
  score: number
  kind: 'base' | 'system' | 'task' | 'report' | 'behaviour' | 'other'
  /** For what, in words. */
  reason: string
  /** The task, report or application that brought them. */
  recordId: string
  /** Who gave them; nobody where the company does by itself. */
  byId?: string
  /** By which standard, with its category. */
  standard?: Pick<Standard, 'id' | 'active' | 'typeId' | 'typeNameStr'>
}
