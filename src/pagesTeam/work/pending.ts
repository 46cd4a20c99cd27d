import { useDebounceFn } from '@vueuse/core'
import { ref, shallowRef, watch } from 'vue'
import * as userApi from '@/api/user'
import { onBusinessUpdate } from '@/common/businessUpdate'
import { usePagedList } from '@/common/pagedList'
import { emit } from '@/platform/events'
import { onPageShow } from '@/platform/pages/page'
import { answerOf } from '@/service/request'

/** In the order of the service's categories. */
const TABS: [label: string, kind: keyof userApi.PendingCounts][] = [
  ['全部', 'all'],
  ['任务', 'task'],
  ['汇报', 'report'],
  ['贡献', 'score'],
  ['其他', 'other'],
]

const idOf = ({ type, task, report, scoreApply, operateId }: userApi.PendingWork) =>
  `${type} ${(task ?? report ?? scoreApply)?.id ?? operateId}`

/** A list and a count for each tab. What has changed is loaded again where it is seen, and elsewhere once it is. */
export function usePendingWork(first: number) {
  const current = ref(first)
  const counts = shallowRef<userApi.PendingCounts>()

  const tabs = TABS.map(([label, kind], category) => {
    const list = usePagedList(async ({ page, limit }) => {
      const answer = await userApi.getTobeOperatedList({ category, page, limit })
      if (answer.statusCode !== 100) return { ...answer, rows: [] }
      if (counts.value && counts.value[kind] !== answer.total) recount()
      emit('updateBadge')
      return { ...answer, rows: answer.rows.map((work) => ({ ...work, id: idOf(work) })) }
    })
    return { label, kind, list }
  })

  async function recount() {
    const { statusCode, data } = await answerOf(userApi.getTobeOperatedCount())
    if (statusCode === 100) counts.value = data
  }

  const upToDate = new Set<number>()
  function bringCurrent() {
    if (upToDate.has(current.value)) return
    upToDate.add(current.value)
    tabs[current.value]?.list.refresh()
  }
  watch(current, bringCurrent, { immediate: true })

  /** One look at the counts for all that happens at once. */
  const follow = useDebounceFn(async () => {
    await recount()
    tabs.forEach(({ kind, list }, index) => {
      if (list.loaded.value && list.total.value !== counts.value?.[kind]) upToDate.delete(index)
    })
    bringCurrent()
  }, 50)
  function renew() {
    upToDate.clear()
    follow()
  }
  onBusinessUpdate({ businessType: 1 }, renew, renew)
  onPageShow(follow)

  return { current, tabs, counts }
}
