// A message, and what it can be about.
/** What a message can be about: the category that lists it, and the number by which the app finds the record's page,
 * with a word more where that number has several. */
export const KINDS = {
  task: [1, 1],
  projectTask: [3, 10],
  autoTask: [1, 4],
  rewardTask: [1, 0], // has no page to open
  report: [2, 2],
  project: [3, 3],
  application: [4, 6],
  standard: [4, 7],
  identity: [4, 20],
  publication: [5, 5],
  note: [5, 8],
  notePackage: [5, 9],
  leave: [5, 17],
  salary: [5, 34],
  medal: [6, 13],
  like: [9, 12],
  target: [10, 18],
  achievement: [11, 21],
  welfare: [12, 14],
  inspectionPlan: [13, 22],
  inspectionTask: [13, 23],
  assuranceTask: [13, 32, 'task'],
  assuranceFeedback: [13, 32, 'feedback'],
  dutyShift: [13, 33], // has no page of its own: its text says where to go
  carOrder: [14, 24],
  safeOrder: [15, 25],
  platform: [16, 33],
} as const
export type MessageKind = keyof typeof KINDS

export interface Message {
  about: MessageKind
  /** The record's. */
  id: string
  /** HTML; before it stands the sender's name. */
  text: string
  /** A colleague, who is told nothing of what he does himself, or the name of another system. */
  from?: { id: string; name: string } | string
  /** What has happened, where the record's page depends on it. */
  operator?: number
  /** Where its receiver goes on, if neither its page nor the pending work leads there. */
  place?: string
  /** Who is told when it has been read, and in which words. */
  receipt?: { to: string; text: string }
}
/** One that was received before anybody looked, by everybody unless it says by whom. */
export interface Sent extends Message {
  to?: string[]
  time: number
  isRead?: boolean
}
