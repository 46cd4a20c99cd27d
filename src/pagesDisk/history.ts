import type { DiskItem, DiskType } from '@/api/disk'
import type { Attachment } from '@/api/res'
import { dateOf } from '@/common/date'
import { getStorage, setStorage } from '@/platform/storage'
import { store } from '@/store'

/** What was moved between this phone and a disk: downloads as the disk lists them, uploads as they were stored. */
export type Transfer = (DiskItem | Attachment) & { handleTime: string }

const keyOf = (type: DiskType) => `disk_record${type}${store.userInfo?.userId ?? ''}`

/** Oldest first. */
export function transfersOf(type: DiskType): Transfer[] {
  const kept = getStorage<Transfer[]>(keyOf(type))
  return Array.isArray(kept) ? kept : []
}

export function addTransfers(type: DiskType, moved: (DiskItem | Attachment)[]) {
  const handleTime = dateOf().format('YYYY-MM-DD HH:mm:ss')
  setStorage(keyOf(type), [...transfersOf(type), ...moved.map((one) => ({ ...one, handleTime }))])
}
