import { computed, reactive } from 'vue'
import * as reportApi from '@/api/report'
import { useBeside } from '@/common/beside'
import { useEvent } from '@/platform/events'
import { onPageHide, onPageShow, onPullDownRefresh } from '@/platform/pages/page'
import type { Envelope } from '@/service/request'

/** What was said of tasks, by the user or an earlier report: whether they go along. */
export type Said = Record<string, boolean>

/** Tasks to tick. What was said of one holds, also when the list comes anew; of the others `isProposed` decides. */
function useTicks(
  ask: () => Promise<Envelope<reportApi.WorkRow[]>>,
  said: Said,
  isProposed: (row: reportApi.WorkRow) => boolean = () => false,
) {
  const { list, failure, load } = useBeside(ask, ({ data }) => data)
  const isTicked = (row: reportApi.WorkRow) => said[row.id] ?? isProposed(row)
  load()
  return reactive({
    list,
    failure,
    load,
    /** Of those that are ticked. */
    ids: computed(() => (list.value ?? []).filter(isTicked).map(({ id }) => id)),
    isTicked,
    tick(rows: reportApi.WorkRow[], ticked: boolean) {
      for (const { id } of rows) said[id] = ticked
    },
  })
}
export type Ticks = ReturnType<typeof useTicks>

const TOO_OLD = 300000

/** The work that the report being written can speak of. `proposes`: tasks that have moved are ticked from the start. */
export function useWork(said: Record<'done' | 'check' | 'plan', Said>, proposes: () => unknown) {
  const hasMoved = ({ taskProgressChange = 0 }: reportApi.WorkRow) => !!proposes() && taskProgressChange > 0
  const done = useTicks(reportApi.getDoneTaskList, said.done, hasMoved)
  const check = useTicks(reportApi.getCheckTaskList, said.check)
  const plan = useTicks(reportApi.getTomorrowPlanList, said.plan)

  const loadTask = () => Promise.all([done.load(), check.load()])
  const loadAll = () => Promise.all([loadTask(), plan.load()])
  useEvent('taskListRefresh', loadTask)
  onPullDownRefresh(loadAll)
  let left = Number.POSITIVE_INFINITY
  onPageHide(() => {
    left = Date.now()
  })
  onPageShow(() => {
    if (Date.now() - left > TOO_OLD) loadAll()
  })
  return { done, check, plan }
}
