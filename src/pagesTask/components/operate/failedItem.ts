import type { ListedFile } from '@/api/res'

/** A check item of a task under review, and why it fails. */
export interface FailedItem {
  id: string
  name: string
  selected: boolean
  reason: string
  attachs: ListedFile[]
}
