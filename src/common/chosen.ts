import { computed, shallowRef } from 'vue'
import { idKey } from '@/service/ids'

/** What the user has chosen, in that order: kept by id, whatever the list shows by now. */
export function useChosen<Row extends { id: string }>(given: Row[] = [], multiple = true) {
  const chosen = shallowRef(given)
  const ids = computed(() => new Set(chosen.value.map(({ id }) => idKey(id))))
  return {
    chosen,
    isChosen: ({ id }: { id: string }) => ids.value.has(idKey(id)),
    /** A tap on a row: in a choice of one the last tap counts. */
    toggle(row: Row) {
      const others = multiple ? chosen.value.filter(({ id }) => idKey(id) !== idKey(row.id)) : []
      chosen.value = multiple && ids.value.has(idKey(row.id)) ? others : [...others, row]
    },
  }
}
