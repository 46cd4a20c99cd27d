import { computed, getCurrentInstance, ref, shallowRef } from 'vue'
import { toastFailedLoad } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { keepSame, type LoadRows, loadPart } from './listPart'
import { onReturn } from './onReturn'

interface Options {
  /** The service decides how long a page is, so that each request must ask for a single one. */
  pageByPage?: boolean
}

/** Like `usePagedList`, but isn't refreshed when the user returns to the page: call `catchUp` then. */
export function pagedRows<Row>(load: LoadRows<Row>, limit = 10, { pageByPage }: Options = {}) {
  const page = getCurrentInstance() && usePage()
  const rows = shallowRef<Row[]>([])
  const total = ref(0)
  const status = ref<'loadmore' | 'loading' | 'nomore'>('loadmore')
  /** Why the last load failed; empty if it went well. */
  const failure = ref('')
  const loaded = ref(false)
  /** What `more` loads: the part that couldn't be loaded, or the page after the shown rows. */
  let next = { offset: 0, count: limit }
  /** The offset in the service's list up to which rows are shown. */
  let reached = 0
  let turn = 0
  let due = false
  /** True until the request has been sent. Its answer will contain a change that happens in the same moment. */
  let asking = false

  async function fetch(offset: number, count = limit) {
    const mine = ++turn
    next = { offset, count }
    if (!offset) due = false
    asking = !offset
    queueMicrotask(() => {
      asking = false
    })
    status.value = 'loading'
    failure.value = ''
    const before = offset ? rows.value : []
    const part = await loadPart(load, { before, offset, count, limit, pageByPage, isWanted: () => mine === turn })
    if (mine !== turn) return
    if (typeof part === 'string') {
      failure.value = part
      status.value = 'loadmore'
      // The end of the list shows the reason too, but may be out of sight. Nobody is told after leaving the page.
      if (!offset && rows.value.length && page?.isShown() !== false) toastFailedLoad(part)
    } else {
      rows.value = offset ? part.rows : keepSame(rows.value, part.rows)
      total.value = part.total
      loaded.value = true
      reached = Math.max(part.at, part.rows.length)
      next = { offset: part.at, count: limit }
      status.value = part.ended ? 'nomore' : 'loadmore'
    }
    if (due) await refresh()
  }

  /** Loads all shown rows again, and keeps them meanwhile. If a load is under way, the refresh follows it. */
  async function refresh() {
    if (status.value !== 'loading') await fetch(0, Math.max(limit, reached))
    else if (!asking) due = true
  }

  return {
    rows,
    total,
    status,
    failure,
    /** False until the first answer has come. */
    loaded,
    empty: computed(() => loaded.value && !rows.value.length),
    /** Loads the first page again, and keeps the shown rows until the answer has come. */
    reload: () => fetch(0),
    refresh,
    /** Refreshes the list, unless it has never been loaded. */
    catchUp: async () => {
      if (turn) await refresh()
    },
    more: async () => {
      if (status.value === 'loadmore') await fetch(next.offset, next.count)
    },
    /** Empties the list and loads the first page, for another question such as a new filter. */
    restart: () => {
      rows.value = []
      loaded.value = false
      reached = 0
      return fetch(0)
    },
  }
}

/**
 * A list that the service sends page by page, or whole if `limit` is Infinity. `<paged-list>` draws it, and loads more
 * as the user scrolls. The list is refreshed whenever the user returns to its page. If a newer load has begun, the
 * answer to an older one is ignored.
 */
export function usePagedList<Row>(load: LoadRows<Row>, limit?: number, options?: Options) {
  const list = pagedRows(load, limit, options)
  onReturn(list.catchUp)
  return list
}

export type PagedRows<Row> = ReturnType<typeof pagedRows<Row>>
