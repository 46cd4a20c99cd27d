/*
 * Turns a fixed table of status pairs into list tabs, each with a title and a loader of its own.
 * The totals given to `tabsOf` decide the number in a title and whether an exceptional tab stands
 * at all, while the words and the filter are asked for anew at each load.
 */
import {
  getList,
  type ProjectFilter,
  type ProjectRow,
  type ProjectStatus,
  type ProjectTotals,
  type RunningStatus,
} from '@/api/project'
import type { ListTab } from '@/common/listTabs'

interface Tab {
  name: string
  status: { planStatus: ProjectStatus; ingStatus?: RunningStatus }
  count?: keyof ProjectTotals
  /** Stands only where there are such projects. */
  exception?: true
}
const TO_START = '待执行'
export const RUNNING = '进行中'
export const ENDED = '已结束'
const TABS: Tab[] = [
  { name: TO_START, status: { planStatus: 0 }, count: 'tobeRelease' },
  { name: RUNNING, status: { planStatus: 2, ingStatus: 0 }, count: 'ing' },
  { name: '有风险', status: { planStatus: 2, ingStatus: 1 }, count: 'risk', exception: true },
  { name: '失控', status: { planStatus: 2, ingStatus: 2 }, count: 'outOfControl', exception: true },
  { name: '暂停', status: { planStatus: 2, ingStatus: 3 }, count: 'pause', exception: true },
  { name: '待评定', status: { planStatus: 3 } },
  { name: ENDED, status: { planStatus: 4 } },
]
export const showsProgress = (tab: string) => tab !== TO_START && tab !== ENDED

/** `wanted`: the words and the filter, which hold on all tabs. `onStart` hears when a list begins anew. */
export const tabsOf = (
  totals: Partial<ProjectTotals> = {},
  wanted: () => ProjectFilter,
  onStart: () => unknown,
): ListTab<ProjectRow>[] =>
  TABS.flatMap(({ name, status, count, exception }) => {
    const number = count && totals[count]
    // Holds for a total of 0 as for one that is missing: with `{ risk: 2 }` the tab 有风险(2) stands,
    // but 失控 and 暂停 don't.
    if (exception && !number) return []
    const load: ListTab<ProjectRow>['load'] = (part) => {
      if (!part.offset) onStart()
      // The status is spread last, so that neither the part nor the filter can replace the tab's
      // own.
      return getList({ ...part, ...wanted(), ...status })
    }
    return { name, title: number ? `${name}(${number})` : name, load }
  })
