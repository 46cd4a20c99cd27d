/*
 * Turns the totals of projects into the tabs of a list, each with the status to filter by and a
 * title. The order of the table is the order of the tabs.
 */
import type { ProjectStatus, ProjectTotals, RunningStatus } from '@/api/project'

export interface Status {
  planStatus: ProjectStatus
  ingStatus?: RunningStatus
}
interface Tab {
  name: string
  status: Status
  count?: keyof ProjectTotals
  /** Stands only where there are such projects. */
  exception?: true
}
const TABS: Tab[] = [
  { name: '待执行', status: { planStatus: 0 }, count: 'tobeRelease' },
  { name: '进行中', status: { planStatus: 2, ingStatus: 0 }, count: 'ing' },
  { name: '有风险', status: { planStatus: 2, ingStatus: 1 }, count: 'risk', exception: true },
  { name: '失控', status: { planStatus: 2, ingStatus: 2 }, count: 'outOfControl', exception: true },
  { name: '暂停', status: { planStatus: 2, ingStatus: 3 }, count: 'pause', exception: true },
  { name: '待评定', status: { planStatus: 3 } },
]

export const tabsOf = (totals: ProjectTotals) =>
  TABS.flatMap(({ name, status, count, exception }) => {
    // With `ing` at 3 the title is 进行中(3), and at 0 plain 进行中; with `risk` at 0 that tab is
    // dropped. A tab without `count` always shows its bare name.
    const number = count ? totals[count] : 0
    return exception && !number ? [] : { status, title: number ? `${name}(${number})` : name }
  })
