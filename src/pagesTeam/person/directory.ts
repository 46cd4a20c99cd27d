/*
 * Finds people in three ways: frequent contacts, members by letter and the tree of departments.
 * Each has its own search key, loading state and failure, and turns the service's answer into rows
 * of one common shape for the list. Changing a key searches by itself.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import * as memberApi from '@/api/member'
import type { MemberPick } from '@/common/ask'
import { answerOf, type Envelope } from '@/service/request'

export type Row =
  | { kind: 'letter'; letter: string }
  | { kind: 'department'; department: memberApi.MemberDepartment }
  | { kind: 'member'; name: string; isExternal: boolean; pick: MemberPick }

/**
 * The pick carries the true name where there is one, while the row shows the plain name.
 */
const memberRow = ({ id, name, trueName, isExternal }: memberApi.MemberRecord, img: string): Row => ({
  kind: 'member',
  name,
  isExternal,
  pick: { id, name: trueName || name, img },
})

/** One way to look people up. The service searches; an answer that a newer search has overtaken is dropped. */
function useLookup<T>(load: (key: string) => Promise<Envelope<T>>, toRows: (found: T) => Row[]) {
  const key = ref('')
  const found = shallowRef<T>()
  const loading = ref(false)
  const failure = ref('')
  let asked = ''
  let turn = 0

  /** True once the service has answered this very question. */
  async function search() {
    // The same question is not sent twice at once, but a different key overtakes the one under
    // way.
    if (loading.value && asked === key.value) return false
    const mine = ++turn
    asked = key.value
    loading.value = true
    const { statusCode, msg, data } = await answerOf(load(asked))
    if (mine !== turn) return false
    loading.value = false
    failure.value = statusCode === 100 ? '' : msg || '加载失败'
    // After a failure the earlier rows stay, next to the message.
    if (statusCode === 100) found.value = data
    return statusCode !== 0
  }
  // Fires only on a change, so the first list needs a call of search.
  watch(key, search)

  return reactive({
    key,
    found,
    loading,
    failure,
    search,
    rows: computed(() => (found.value ? toRows(found.value) : [])),
  })
}

export function useDirectory({ mode = '', bizType = '0', bizId = '' }: Record<string, string>) {
  const scope = { mode, bizType, bizId }
  const frequent = useLookup(
    (key) => memberApi.getFrequentList({ key }),
    (groups) => (groups.at(-1)?.children ?? []).map((one) => memberRow(one, one.img)),
  )
  const letters = useLookup(
    (key) => memberApi.getMemberList({ ...scope, key, groupBy: 1 }),
    (groups) =>
      groups.flatMap(({ letter, userList }) => [
        { kind: 'letter' as const, letter },
        ...(userList ?? []).map((one) => memberRow(one, one.headImg)),
      ]),
  )

  /** The way down from the company to the department that is shown. */
  const trail = shallowRef<memberApi.MemberDepartment[]>([])
  // The rows come from the end of the trail, not from the answer, so going down a level needs no
  // request. The trail is shallow: replace the array, as pushing to it updates nothing.
  const departments = useLookup(
    (key) => memberApi.getMemberList({ ...scope, key, groupBy: 2 }),
    () =>
      (trail.value.at(-1)?.children ?? []).map((one) =>
        one.type === 1 ? memberRow(one, one.img) : { kind: 'department' as const, department: one },
      ),
  )
  // Runs at once, so that new results are never read with the old trail.
  watch(
    () => departments.found,
    (root) => {
      trail.value = root ? [root] : []
    },
    { flush: 'sync' },
  )
  return { frequent, letters, departments, trail }
}
