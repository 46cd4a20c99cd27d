import { computed, ref, watch } from 'vue'
import type { LoadRows } from './listPart'
import { onNews } from './onNews'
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
 * Lists that stand side by side; `<list-tabs>` draws them. Each is brought up to date whenever it comes into sight, and
 * while it is there, with news. The tabs may change while the page lives: a list stays as long as its name.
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
  /** These answer another question by now. */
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
  onNews(renew)

  const all = () => [...lists.keys()]
  function restart(names = all()) {
    for (const name of names) outdated.add(name)
    if (names.includes(current.value)) bringCurrent()
  }

  return {
    tabs,
    /** The name of the tab that is seen. */
    current,
    /** Something has changed: the list that is seen is loaded again at once, others once they are. */
    renew,
    /** Loads what tells of these lists, such as the counts on their tabs, now and whenever they are brought up to date. */
    alsoLoad(load: () => unknown) {
      others.add(load)
      load()
    },
    loadOthers,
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
