import { BusinessType, publishLocalBusinessUpdate, type UpdateFilter } from '@/common/businessUpdate'
import { store } from '@/store'

/** The changes of all notes and packages. */
export const ALL: UpdateFilter = { businessType: BusinessType.note }

/** Lets the open pages of notes follow what the user has just changed. */
export const tellNotes = (module: 'note' | 'package' = 'note', businessId = '') =>
  publishLocalBusinessUpdate({ ...ALL, module, businessId, operatorId: store.userInfo?.userId })
