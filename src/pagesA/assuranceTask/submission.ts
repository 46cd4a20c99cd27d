// What the executor fills in, and what is sent of it.
import type { Contribution, DutyItem, DutyTaskDetail, submitMyTask } from '@/api/assuranceTask'
import type { ListedFile } from '@/api/res'
import { text } from './texts'

/**
 * Ticks and photos are looked up by item id, and a missing key counts as not ticked or as no
 * photos.
 */
export interface TaskDraft {
  remark: string
  files: ListedFile[]
  /** By the ids of the check items. */
  checked: Record<string, boolean>
  photos: Record<string, ListedFile[]>
}

/**
 * Copies the lists, so that adding or removing a file in the draft leaves the task as it was
 * loaded. An item starts ticked when its resultType is above 0, and without a task the draft is
 * empty.
 */
export function draftOf(task?: DutyTaskDetail | null): TaskDraft {
  const items = task?.checkItems ?? []
  return {
    remark: task?.submitRemark ?? '',
    files: [...(task?.attachments ?? [])],
    checked: Object.fromEntries(items.map(({ id, resultType }) => [id, Number(resultType) > 0])),
    photos: Object.fromEntries(items.map(({ id, photoResources }) => [id, [...photoResources]])),
  }
}

const photosOf = (draft: TaskDraft, { id }: DutyItem) => draft.photos[id] ?? []

/** The first item that isn't done yet, and what is missing there. */
export function faultOf({ checkItems }: DutyTaskDetail, draft: TaskDraft): { at: number; why: string } | undefined {
  // The tick is asked for before the photos, item by item. `at` counts from 0 and the text from 1,
  // so index 2 is called 3.
  for (const [at, item] of checkItems.entries()) {
    if (!draft.checked[item.id]) return { at, why: text('taskResultRequiredTemplate', at + 1) }
    // A minimum that is missing or 0 still asks for one photo.
    const isProven = !item.needPhoto || photosOf(draft, item).length >= (item.minPhotoCount || 1)
    if (!isProven) return { at, why: text('taskPhotoRequiredTemplate', at + 1) }
  }
}

const urls = (files: ListedFile[]) => files.map(({ url }) => url)
export const submissionOf = (task: DutyTaskDetail, draft: TaskDraft): Parameters<typeof submitMyTask>[0] => ({
  id: task.id,
  submitRemark: draft.remark,
  attachments: urls(draft.files),
  checkItems: task.checkItems.map((item) => ({
    id: item.id,
    resultType: 1,
    submitContent: item.submitContent ?? '',
    photoUrls: urls(photosOf(draft, item)),
  })),
})

/**
 * Two decimals: 5 gives 5.00, and null, undefined or an empty text gives 0.00.
 */
export const amount = (value?: Contribution['displayValue']) => Number(value || 0).toFixed(2)
