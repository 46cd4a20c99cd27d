import { computed, shallowRef } from 'vue'

/** What the user has chosen, in that order: kept by id, whatever the list shows by now. */
export function useChosen<Row extends { id: string }>(given: Row[] = [], multiple = true) {
  const chosen = shallowRef(given)
  const ids = computed(() => new Set(chosen.value.map(({ id }) => id)))
  return {
    chosen,
    isChosen: ({ id }: { id: string }) => ids.value.has(id),
    /** A tap on a row: in a choice of one the last tap counts. */
    toggle(row: Row) {
      const others = multiple ? chosen.value.filter(({ id }) => id !== row.id) : []
      chosen.value = multiple && ids.value.has(row.id) ? others : [...others, row]
    },
  }
}
