import { request } from '@/common/request'
import type { CheckItemChange, CheckItemRecord, CheckItemRequest } from './checkItems'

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

export const changeCheckItem = (data: { id: string; taskId: string }) =>
  request('/task/taskInfo/changeCheckItem', { data }, '正在保存...')
export const exeSingleEdit = (data: CheckItemRequest) =>
  request('/task/taskInfo/exeSingleEdit', { data }, '正在修改...')
export const exeCancelSingleEdit = (data: { id: string }) => request('/task/taskInfo/exeCancelSingleEdit', { data }, '')
