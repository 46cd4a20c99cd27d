import { records } from '../world'

/** What somebody writes looking back at a target. Its files are attached to the id. */
export interface Review {
  id: string
  targetId: string
  byId: string
  time: number
  /** What it brought, what fell short, what is to change. */
  texts: [string, string, string]
  participantIds: string[]
}
/** Latest first. */
export const reviews = records<Review>('targetReviews')
