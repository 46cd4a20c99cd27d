import { computed, ref, watch } from 'vue'
import { type PagedRows, usePagedList } from './pagedList'

export interface ListTab<Row> {
  /** What the page calls it. */
  name: string
  title: string
  /** How much there is on it, beside the title. */
  count?: number
  /** For tabs that stand at the bottom: a glyph of the app's font. */
  icon?: string
  /** Without it, the tab holds something else than a list. */
  load?: Parameters<typeof usePagedList<Row>>[0]
  /** Rows a page; Infinity where the service gives the whole list at once. */
  limit?: number
}

/**
 * Lists that stand side by side; `<list-tabs>` draws them. Each is loaded when it is first seen. The tabs may change
 * while the page lives: a list stays as long as its name.
 */
export function useListTabs<Row>(given: () => ListTab<Row>[], first = given()[0]?.name ?? '') {
  const lists = new Map<string, PagedRows<Row>>()
  function listOf({ name, load, limit }: ListTab<Row>) {
    const list = lists.get(name) ?? (load && usePagedList(load, limit))
    if (list) lists.set(name, list)
    return list
  }
  const tabs = computed(() => given().map((tab) => ({ ...tab, list: listOf(tab) })))

  const current = ref(first)
  const stale = new Set<string>()
  function bringCurrent() {
    if (stale.delete(current.value)) lists.get(current.value)?.refresh()
  }
  watch(current, bringCurrent)

  return {
    tabs,
    /** The name of the tab that is seen. */
    current,
    /** Something has changed on these tabs, or on all: the one that is seen is loaded again at once, others once they are. */
    renew(names = [...lists.keys()]) {
      for (const name of names) stale.add(name)
      bringCurrent()
    },
  }
}

export type ListTabs<Row> = ReturnType<typeof useListTabs<Row>>
