import { computed, ref, watch } from 'vue'
import type { LoadRows } from './listPart'
import { onReturn } from './onReturn'
import { type PagedRows, pagedRows } from './pagedList'

export interface ListTab<Row> {
  /** Identifies the tab, and its list. */
  name: string
  title: string
  /** A number beside the title: how many entries the tab has. */
  count?: number
  /** A glyph of the app's icon font, for tabs at the bottom of the page. */
  icon?: string
  /** A tab without `load` shows something other than a list. */
  load?: LoadRows<Row>
  /** Rows per page; Infinity if the service sends the whole list at once. */
  limit?: number
}

/**
 * Several lists on tabs, which `<list-tabs>` draws. A list is refreshed when its tab comes into sight. The list in
 * sight is also refreshed by `onReturn`. The tabs may change while the page lives: a tab with the same name keeps its
 * list.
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
  /** The names of lists that still show the answer to an earlier question, such as another filter. */
  const outdated = new Set<string>()
  function bringCurrent() {
    const list = lists.get(current.value)
    if (outdated.delete(current.value)) list?.restart()
    else list?.catchUp()
  }
  watch(current, bringCurrent)

  const others = new Set<() => unknown>()
  function loadOthers() {
    for (const load of others) load()
  }
  function renew() {
    bringCurrent()
    loadOthers()
  }
  onReturn(renew)

  const all = () => [...lists.keys()]
  function restart(names = all()) {
    for (const name of names) outdated.add(name)
    if (names.includes(current.value)) bringCurrent()
  }

  return {
    tabs,
    /** The name of the tab in sight. */
    current,
    /** Refreshes the list in sight after a change. The other lists are refreshed when they come into sight. */
    renew,
    /** Calls `load` now and whenever `renew` runs, for data such as the counts on the tabs. */
    alsoLoad(load: () => unknown) {
      others.add(load)
      load()
    },
    loadOthers,
    /** Empties the named lists, or all, and loads them again. For a new filter: the old rows don't answer it. */
    restart,
    /** The same for a search word while it is typed: the list in sight keeps its rows until the answer has come. */
    reload(names = all()) {
      restart(names.filter((name) => name !== current.value))
      if (names.includes(current.value)) lists.get(current.value)?.reload()
    },
  }
}

export type ListTabs<Row> = ReturnType<typeof useListTabs<Row>>
