import { computed, ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialogs'
import { answerOf, type Envelope, type PageWanted } from '@/service/request'

const idOf = (row: unknown) => (row as { id?: string }).id
/** Something that was added meanwhile moves the last rows of a page to the next one, which brings them again. */
const isNew = (shown: unknown[]) => {
  const known = new Set(shown.map(idOf).filter(Boolean))
  return (row: unknown) => !known.has(idOf(row))
}

/** Some lists of the service answer in `data` in place of `rows`. */
type Answer<Row> = Envelope<unknown, Row> | Envelope<Row[]>
const rowsOf = <Row>({ rows, data }: Answer<Row>): Row[] => (rows?.length || !Array.isArray(data) ? (rows ?? []) : data)

/**
 * A list that the service gives page by page, or whole: then `limit` is Infinity. `<PagedList>` draws it and asks for
 * more as the user scrolls. What is shown stays until something newer has come; an answer that a newer load has
 * overtaken is dropped.
 */
export function usePagedList<Row>(load: (wanted: PageWanted) => Promise<Answer<Row>>, limit = 10) {
  const rows = shallowRef<Row[]>([])
  const total = ref(0)
  const status = ref<'loadmore' | 'loading' | 'nomore'>('loadmore')
  /** Why the last load gave nothing; empty when it went well. */
  const failure = ref('')
  const loaded = ref(false)
  /** What comes next: the load that failed, or the page after those shown. */
  let next = { offset: 0, count: limit }
  let turn = 0
  let due = false

  async function fetch(offset: number, count = limit) {
    const mine = ++turn
    next = { offset, count }
    if (!offset) due = false
    status.value = 'loading'
    failure.value = ''
    const answer = await answerOf(load({ offset, limit: count, page: offset / limit + 1 }))
    if (mine !== turn) return
    if (answer.statusCode === 100) take(answer, offset, count)
    else {
      failure.value = answer.msg || '加载失败'
      status.value = 'loadmore'
      // The end of the list, which says so, may be far away.
      if (!offset && rows.value.length) toast(failure.value)
    }
    if (due) await refresh()
  }

  function take(answer: Answer<Row>, offset: number, count: number) {
    const found = rowsOf(answer)
    const shown = offset ? rows.value : []
    const added = found.filter(isNew(shown))
    rows.value = [...shown, ...added]
    total.value = answer.total ?? rows.value.length
    loaded.value = true
    // A service may give less than was asked for at once.
    const taken = Math.min(count, limit * Math.max(1, Math.ceil(found.length / limit)))
    next = { offset: offset + taken, count: limit }
    const ended = found.length < limit || (answer.total ? rows.value.length >= answer.total : !added.length)
    status.value = ended ? 'nomore' : 'loadmore'
  }

  /** Brings all that is shown up to date, in its place. Changes during a load are made up for after it, at once. */
  async function refresh() {
    if (status.value === 'loading') due = true
    else await fetch(0, limit * Math.max(1, Math.ceil(rows.value.length / limit)))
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
    more: async () => {
      if (status.value === 'loadmore') await fetch(next.offset, next.count)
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
