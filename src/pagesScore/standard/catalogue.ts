import { useDebounceFn } from '@vueuse/core'
import { ref, shallowRef, watch } from 'vue'
import { type ContributionStandard, type PraiseChange, setScorePraise } from '@/api/standard'
import type { DepartmentSelectionItem } from '@/common/departments/forest'
import type { PagedRows } from '@/common/pagedList'
import { useSubmit } from '@/common/submit'
import { useEvent } from '@/platform/events'
import type { PageWanted } from '@/service/request'
import '../events'

interface Search {
  limit: number
  offset: number
  key: string
  typeIds: string[]
}

/** What the user looks for in a list of standards. */
export function useSearch<Answer>(ask: (search: Search) => Answer) {
  const keyword = ref('')
  const types = shallowRef<DepartmentSelectionItem[]>([])
  return {
    keyword,
    types,
    load: ({ limit, offset }: PageWanted) =>
      ask({ limit, offset, key: keyword.value, typeIds: types.value.map(({ id }) => id) }),
    clear() {
      keyword.value = ''
      if (types.value.length) types.value = []
    },
    /** Words are looked for once they are typed, types at once. */
    onChange(reload: () => unknown) {
      watch(types, reload)
      watch(keyword, useDebounceFn(reload, 500))
    },
  }
}

/** The user's likes show in the list at once, also those from a standard's own page. */
export function useLikes<Row extends { id: string }>(list: () => PagedRows<Row> | undefined) {
  function show(id: string, change: PraiseChange) {
    const { rows } = list() ?? {}
    if (rows) rows.value = rows.value.map((one) => (one.id === id ? { ...one, ...change } : one))
  }
  useEvent('refreshStandard', ({ id, data }) => show(id, data))
  const { submit } = useSubmit()
  return ({ id }: Pick<ContributionStandard, 'id'>) =>
    submit(
      () => setScorePraise({ id, type: 1 }),
      ({ para }) => para && show(id, JSON.parse(para)),
    )
}
