import { computed, ref, watch } from 'vue'
import type { LoadRows } from './listPart'
import { onReturn } from './onReturn'
import { type PagedRows, pagedRows } from './pagedList'

export interface ListTab<Row> {
  /** What the page calls it. */
  name: string
  title: string
  /** How much there is on it, beside the title. */
  count?: number
  /** For tabs that stand at the bottom: a glyph of the app's font. */
  icon?: string
  /** Without it, the tab holds something else than a list. */
  load?: LoadRows<Row>
  /** Rows a page; Infinity where the service gives the whole list at once. */
  limit?: number
}

/**
 * Lists that stand side by side; `<list-tabs>` draws them. Each is loaded when it is first seen, and brought up to date
 * when the user returns to its page. The tabs may change while the page lives: a list stays as long as its name.
 */
export function useListTabs<Row>(given: () => ListTab<Row>[], first = given()[0]?.name ?? '') {
  const lists = new Map<string, PagedRows<Row>>()
  function listOf({ name, load, limit }: ListTab<Row>) {
    const list = lists.get(name) ?? (load && pagedRows(load, limit))
    if (list) lists.set(name, list)
    return list
  }
  const tabs = computed(() => given().map((tab) => ({ ...tab, list: listOf(tab) })))

  const current = ref(first)
  /** What the lists out of sight have to do once they are seen. */
  const due = new Map<string, 'catchUp' | 'restart'>()
  function bringCurrent() {
    const how = due.get(current.value)
    due.delete(current.value)
    if (how) lists.get(current.value)?.[how]()
  }
  watch(current, bringCurrent)

  const all = () => [...lists.keys()]
  function renew(names = all()) {
    for (const name of names) if (!due.has(name)) due.set(name, 'catchUp')
    bringCurrent()
  }
  function restart(names = all()) {
    for (const name of names) due.set(name, 'restart')
    bringCurrent()
  }
  onReturn(() => renew())

  return {
    tabs,
    /** The name of the tab that is seen. */
    current,
    /** Something has changed on these tabs, or on all: the one that is seen is loaded again at once, others once they are. */
    renew,
    /** Another question to these lists, or to all, such as a filter: what is shown doesn't answer it. */
    restart,
    /** Likewise while a word is typed: the list that is seen keeps its rows until the answer is there. */
    reload(names = all()) {
      restart(names.filter((name) => name !== current.value))
      if (names.includes(current.value)) lists.get(current.value)?.reload()
    },
  }
}

export type ListTabs<Row> = ReturnType<typeof useListTabs<Row>>
