import { watch } from 'vue'
import { usePagedList } from '@/common/pagedList'
import type { Envelope, PageWanted } from '@/service/request'

/** What a board's labels say: which tasks, and in which order. */
export interface Wanted {
  /** 0 for all that the user may see. */
  depId: string | number
  timeFilter: number
  order: number
}

/** What the result board says without network. */
export const LOST = '看板数据加载失败，请稍后重试'

/** A list that starts over whenever something else is wanted. */
export function useBoardList<Wanted, Row>(
  wanted: () => Wanted,
  load: (wanted: Wanted, page: PageWanted) => Promise<Envelope<Row[]>>,
  limit?: number,
) {
  const list = usePagedList<Row>((page) => load(wanted(), page), limit)
  watch(() => JSON.stringify(wanted()), list.restart, { immediate: true })
  return list
}
