import type { Rights } from '../../src/api/sharing'

/** The folder that isn't one: the top of a disk. */
export const ROOT = '00000000-0000-0000-0000-000000000000'

export interface Sharer extends Rights {
  userId: string
  time: number
}
export interface Item {
  id: string
  title: string
  /** 1 its owner's, 2 the company's. */
  disk: 1 | 2
  /** The folder around it, or ROOT. */
  parentId: string
  /** Whose disk it lies on. */
  ownerId: string
  uploaderId: string
  /** A folder has none. */
  fileId?: string
  color?: string
  createdAt: number
  changedAt: number
  sharers: Sharer[]
}
