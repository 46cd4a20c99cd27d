import { computed, getCurrentInstance, ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { keepSame, type LoadRows, loadPart } from './listPart'
import { onReturn } from './onReturn'

interface Options {
  /** The service alone knows how long a page is: it is never asked for several at once. */
  pageByPage?: boolean
}

/** A list that doesn't know when the user returns to it: `catchUp` is for that moment. */
export function pagedRows<Row>(load: LoadRows<Row>, limit = 10, { pageByPage }: Options = {}) {
  const page = getCurrentInstance() && usePage()
  const rows = shallowRef<Row[]>([])
  const total = ref(0)
  const status = ref<'loadmore' | 'loading' | 'nomore'>('loadmore')
  /** Why the last load gave nothing; empty when it went well. */
  const failure = ref('')
  const loaded = ref(false)
  /** What comes next: the load that failed, or the page after those shown. */
  let next = { offset: 0, count: limit }
  /** How far into the service's list the rows reach that are shown. */
  let reached = 0
  let turn = 0
  let due = false
  /** Until the question is on its way: what happens in the same moment is in the answer. */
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
      // The end of the list, which says so, may be far away. Who has left the page doesn't ask.
      if (!offset && rows.value.length && page?.isShown() !== false) toast(part)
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

  /** Brings all that is shown up to date, in its place. Changes during a load are made up for after it, at once. */
  async function refresh() {
    if (status.value !== 'loading') await fetch(0, Math.max(limit, reached))
    else if (!asking) due = true
  }

  return {
    rows,
    total,
    status,
    failure,
    /** False until the first answer: the page then keeps its shape. */
    loaded,
    empty: computed(() => loaded.value && !rows.value.length),
    /** Starts again with the first page. */
    reload: () => fetch(0),
    refresh,
    /** The same for a list that has been asked for before. */
    catchUp: async () => {
      if (turn) await refresh()
    },
    more: async () => {
      if (status.value === 'loadmore') await fetch(next.offset, next.count)
    },
    /** Forgets what is shown, for another question to the same list. */
    restart: () => {
      rows.value = []
      loaded.value = false
      reached = 0
      return fetch(0)
    },
  }
}

/**
 * A list that the service gives page by page, or whole: then `limit` is Infinity. `<PagedList>` draws it and asks for
 * more as the user scrolls. It is brought up to date whenever the user returns to its page. What is shown stays until
 * something newer has come; an answer that a newer load has overtaken is dropped.
 */
export function usePagedList<Row>(load: LoadRows<Row>, limit?: number, options?: Options) {
  const list = pagedRows(load, limit, options)
  onReturn(list.catchUp)
  return list
}

export type PagedRows<Row> = ReturnType<typeof pagedRows<Row>>
