import { computed, shallowRef } from 'vue'
import { idKey } from '@/service/ids'

/** Keeps the chosen rows in the order of choosing, even if the list no longer shows them. */
export function useChosen<Row extends { id: string }>(given: Row[] = [], multiple = true) {
  const chosen = shallowRef(given)
  const ids = computed(() => new Set(chosen.value.map(({ id }) => idKey(id))))
  return {
    chosen,
    isChosen: ({ id }: { id: string }) => ids.value.has(idKey(id)),
    /** Chooses a row, or takes it back. If only one row can be chosen, it replaces the one before. */
    toggle(row: Row) {
      const others = multiple ? chosen.value.filter(({ id }) => idKey(id) !== idKey(row.id)) : []
      chosen.value = multiple && ids.value.has(idKey(row.id)) ? others : [...others, row]
    },
  }
}
