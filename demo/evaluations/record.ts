/** What was given at a step. */
export interface Given {
  byId: string
  time: number
  score: number | null
  comment: string
}
export interface Evaluation {
  id: string
  userId: string
  /** The first and the last day that it is about. */
  from: string
  to: string
  remark: string
  /** The step that is due; DONE after the last. */
  at: number
  given: Partial<Record<number, Given>>
  /** By step. */
  judges: Partial<Record<number, string>>
  /** Why the head has sent it back to the leader, until the leader scores anew. */
  returned: string
  changedAt: number
}
