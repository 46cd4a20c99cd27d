import { computed, ref, shallowRef } from 'vue'
import { answerOf, type Envelope } from './request'

export interface PageWanted {
  offset: number
  limit: number
  /** For lists that count pages, from 1. */
  page: number
}

/**
 * A list that the service gives page by page. `<PagedList>` draws it and asks for more as the user scrolls.
 * What is shown stays until something newer has come; an answer that a newer load has overtaken is dropped.
 */
export function usePagedList<Row>(load: (wanted: PageWanted) => Promise<Envelope<unknown, Row>>, limit = 10) {
  const rows = shallowRef<Row[]>([])
  const total = ref(0)
  const status = ref<'loadmore' | 'loading' | 'nomore'>('loadmore')
  /** Why the last load gave nothing; empty when it went well. */
  const failure = ref('')
  const loaded = ref(false)
  let turn = 0

  async function fetch(offset: number) {
    const mine = ++turn
    status.value = 'loading'
    failure.value = ''
    const answer = await answerOf(load({ offset, limit, page: offset / limit + 1 }))
    if (mine !== turn) return
    if (answer.statusCode !== 100) {
      failure.value = answer.msg || '加载失败'
      status.value = 'loadmore'
      return
    }
    const found = answer.rows ?? []
    rows.value = offset ? [...rows.value, ...found] : found
    total.value = answer.total ?? rows.value.length
    loaded.value = true
    next = offset + limit
    status.value = found.length < limit || (answer.total && rows.value.length >= answer.total) ? 'nomore' : 'loadmore'
  }
  let next = 0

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
    more: async () => {
      if (status.value === 'loadmore') await fetch(loaded.value ? next : 0)
    },
    /** Forgets what is shown, for another question to the same list. */
    restart: () => {
      rows.value = []
      loaded.value = false
      return fetch(0)
    },
  }
}

export type PagedRows<Row> = ReturnType<typeof usePagedList<Row>>
