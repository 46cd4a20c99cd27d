// A note is a task that isn't sent yet. This is what it has beyond a task, and where notes are kept.
import type { Rights } from '../../src/api/sharing'

export interface Sharer extends Rights {
  userId: string
  time: number
}

/** What can be shared, and lies in something that can be shared. */
export interface Shared {
  creatorId: string
  sharers: Sharer[]
  /** The package or folder around it; empty for none. */
  placeId: string
}

export interface NotePart extends Omit<Shared, 'creatorId'> {
  /** From 1 to 4. */
  quadrant: number
  startTime: string
  executorIds: string[]
}
export const newPart = (given: Partial<NotePart> = {}): NotePart => ({
  placeId: '',
  sharers: [],
  quadrant: 1,
  startTime: '',
  executorIds: [],
  ...given,
})

/** A package of notes, or a folder in one. */
export interface Place extends Shared {
  id: string
  title: string
  remark: string
  /** Who has starred it. */
  followers: string[]
}
