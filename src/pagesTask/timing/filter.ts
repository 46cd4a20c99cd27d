/*
 * Asks the service for the filter options as soon as the composable is called and builds four
 * choice fields from them. The fields are computed from the stored answer, so they exist at once
 * with the entry for ANY alone and grow when the answer arrives. A failed load leaves them as they
 * were and shows a toast.
 */
import { computed, shallowRef } from 'vue'
import { getFilterOptions } from '@/api/task'
import { ANY } from '@/common/task/codes'
import type { FilterFields } from '@/components/comm/filterFields'
import { toast } from '@/platform/dialogs'
import { answerOf } from '@/service/request'

/** The list's filter. The service says what there is to choose; until then, and without an answer, that is "any". */
export function useFilterFields() {
  const options = shallowRef<Partial<Awaited<ReturnType<typeof getFilterOptions>>['data']>>({})
  async function load() {
    const { statusCode, msg, data } = await answerOf(getFilterOptions({ viewType: 4 }))
    // The service's own words are shown only if a status code came with them.
    if (statusCode === 100 && data) options.value = data
    else toast((statusCode && msg) || '筛选项加载失败')
  }
  load()

  return computed(() => {
    const { statusList, taskTypeList, priorityList, cycleTypeList } = options.value
    const choice = (title: string, any: string, given: typeof statusList) => {
      // A list missing from the answer counts as empty, so ANY still leads the options.
      return { kind: 'choice' as const, title, options: [{ label: any, value: ANY as number }, ...(given ?? [])] }
    }
    return {
      status: choice('状态', '全部状态', statusList),
      taskType: choice('任务类型', '全部任务', taskTypeList),
      priority: choice('优先级', '全部优先级', priorityList),
      cycleType: choice('任务周期', '全部周期', cycleTypeList),
    } satisfies FilterFields
  })
}
