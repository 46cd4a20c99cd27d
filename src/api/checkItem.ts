import { request } from '@/service/request'

export interface CheckItemRecord {
  /** Empty until the item has been saved. */
  id?: string
  name: string
  isFinish?: boolean
  /** The executor has asked to change the item, and nobody has decided yet. */
  isChange?: boolean
  /** What that request is about: 6 the text, which is to become `newName`. */
  changeType?: number
  newName?: string
  /** The item was split off into a task of its own. */
  isDecompose?: boolean
  sonTask?: { id: string; executor?: { name: string }; closingTime?: string } | null
  attachList?: unknown[]
}

export enum ItemEdit {
  remove = -1,
  add = 0,
  rename = 1,
  reorder = 2,
}
/** One edit of a saved record's check items. */
export type CheckItemChange =
  | { type: ItemEdit.add; name: string[]; displayOrder?: number }
  | { type: ItemEdit.rename; id: string; name: string[]; displayOrder: number }
  | { type: ItemEdit.remove; id: string }
  | { type: ItemEdit.reorder; displayOrderIds: string[] }

/** The executor asks for another text. */
export interface CheckItemRequest {
  /** The task's. */
  id: string
  checkItemId: string
  contents: string
  type: 6
}

/** The records that have check items, by the number of their kind. */
const PATHS: Record<string, string> = {
  0: '/task/taskInfo',
  1: '/task/taskInfo',
  2: '/task/autoTask',
  3: '/task/rewardTask',
  4: '/note/note',
  6: '/project/task',
}

/** What loads and edits the check items of a saved record; nothing for a kind of record that has none. */
export function checkItemCalls(kind: string | number, id: string) {
  const path = PATHS[kind]
  if (!path) return
  return {
    load: () =>
      request<{ checkItems?: CheckItemRecord[]; items?: CheckItemRecord[] }>(
        `${path}/detail`,
        { data: { id } },
        '加载中...',
      ),
    save: (change: CheckItemChange, loadingText: string) =>
      request(`${path}/singleEdit`, { data: { id, type: 6, content: JSON.stringify(change) } }, loadingText),
  }
}
