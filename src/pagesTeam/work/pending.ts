import { useDebounceFn } from '@vueuse/core'
import { shallowRef } from 'vue'
import * as userApi from '@/api/user'
import { BusinessType, onBusinessUpdate } from '@/common/businessUpdate'
import { useListTabs } from '@/common/listTabs'
import { emit } from '@/platform/events'
import { answerOf } from '@/service/request'

/** In the order of the service's categories. */
const TABS: [name: keyof userApi.PendingCounts, title: string][] = [
  ['all', '全部'],
  ['task', '任务'],
  ['report', '汇报'],
  ['score', '贡献'],
  ['other', '其他'],
]

const idOf = ({ type, task, report, scoreApply, operateId }: userApi.PendingWork) =>
  `${type} ${(task ?? report ?? scoreApply)?.id ?? operateId}`

/** A list and a count for each tab. What has changed is loaded again where it is seen, and elsewhere once it is. */
export function usePendingWork(first: number) {
  const counts = shallowRef<userApi.PendingCounts>()

  const work = useListTabs(
    () =>
      TABS.map(([name, title], category) => ({
        name,
        title,
        count: counts.value?.[name],
        load: async (wanted) => {
          const answer = await userApi.getTobeOperatedList({ ...wanted, category })
          if (answer.statusCode !== 100) return answer
          if (counts.value && counts.value[name] !== answer.total) recount()
          emit('updateBadge')
          return { ...answer, rows: answer.rows.map((work) => ({ ...work, id: idOf(work) })) }
        },
      })),
    TABS[first]?.[0],
  )

  /** One look at the counts for all that happens at once. */
  const recount = useDebounceFn(async () => {
    const { statusCode, data } = await answerOf(userApi.getTobeOperatedCount())
    if (statusCode === 100) counts.value = data
  }, 50)
  work.alsoLoad(recount)
  onBusinessUpdate({ businessType: BusinessType.task }, work.renew, work.renew)

  return work
}
