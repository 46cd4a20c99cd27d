/*
 * Holds the state behind the target list: the filter, the groups with their counts, and the tabs
 * made from them. A change of days or word makes a new filter, which has the groups counted again
 * and the lists started anew; a change of department does so for the department's tab alone.
 * Counting and loading run side by side, and only the latest count may write its result. The
 * groups decide which tabs exist, so there are none until the first count has succeeded.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import type { TargetGroup, TargetRow } from '@/api/target'
import * as targetApi from '@/api/target'
import { BusinessType, onBusinessUpdate } from '@/common/businessUpdate'
import { type ListTab, useListTabs } from '@/common/listTabs'
import { $app } from '@/common/mapp'
import { answerOf } from '@/service/request'
import { counted } from './tabs'

/** Groups that the page knows by their type; any other is simply a list. */
export const GROUP = { all: '1', own: '2', department: '5', statistics: '6', evaluations: '7' }

/**
 * Equals the value that the last of the presets gets below: index 4 plus 1. The two must change
 * together.
 */
export const OWN_DAYS = 5
const PRESETS = ['本周', '本月', '本季', '本年', '自定义时间'].map((label, at) => ({ label, value: at + 1 }))
export const PERIODS = { kind: 'choice' as const, title: '时间', options: PRESETS, placeholder: '自定义时间' }
/**
 * In the order of the first four presets, since a preset's value minus 1 is the index here.
 */
const DAYS = [$app.getCurrentWeek, $app.getCurrentMonth, $app.getThisQuarter, $app.getThisYear]
const THIS_MONTH = 2

/** The user's targets in the groups of the service: of a period, with a word and, on its own tab, of one department. */
export function useTargets() {
  /** 0 while the days are the user's own. */
  const preset = ref(THIS_MONTH)
  const days = ref(DAYS[THIS_MONTH - 1]!())
  // Values 0 and 5 find nothing in DAYS, at index -1 and 4, so the days stay as they are until
  // others are set.
  watch(preset, (chosen) => {
    days.value = DAYS[chosen - 1]?.() ?? days.value
  })
  const key = ref('')
  const department = shallowRef<{ id: string; name: string }>()
  // A new object comes with each recomputation, so setting the days again restarts the lists even
  // if they are the same dates. A single day is both start and end.
  const filter = computed(() => ({ startTime: days.value[0] ?? '', endTime: days.value.at(-1) ?? '', key: key.value }))

  /** Nothing until they have come. */
  const groups = shallowRef<TargetGroup[]>()
  const failure = ref('')
  const departmentCount = ref<number>()
  const isHosted = (name: string) => name === GROUP.statistics || name === GROUP.evaluations

  const tabs = useListTabs(
    () =>
      (groups.value ?? []).map(({ type: group, name: title, count }): ListTab<TargetRow> => {
        const name = String(group)
        const isDepartment = name === GROUP.department
        // A function, so that the department is read when a list loads. Without one, and on the
        // other tabs, it gives 0.
        const depId = () => (isDepartment && department.value?.id) || 0
        return {
          name,
          title:
            isDepartment && department.value
              ? counted('部门目标', departmentCount.value ?? count)
              : counted(title ?? '', count),
          load: isHosted(name)
            ? undefined
            : (part) => targetApi.getList({ ...part, ...filter.value, group, depId: depId() }),
        }
      }),
    GROUP.own,
  )

  let turn = 0
  async function count() {
    const mine = ++turn
    const depId = department.value?.id
    const [all, ofDepartment] = await Promise.all([
      answerOf(targetApi.getGroup(filter.value)),
      depId ? answerOf(targetApi.getDepCount({ ...filter.value, depId })) : undefined,
    ])
    // If the filter changes twice quickly, the first count holds 1 while turn is already 2; its
    // late answer is dropped instead of replacing the newer one.
    if (mine !== turn) return
    // A failed department count is no failure of the page: the title falls back to the group's own
    // count.
    departmentCount.value = ofDepartment?.statusCode === 100 ? ofDepartment.data : undefined
    failure.value = all.statusCode === 100 ? '' : all.msg || '加载失败'
    // Groups that came earlier stay, with their tabs; only the failure text changes.
    if (all.statusCode !== 100) return
    groups.value = all.data
    const names = all.data.map(({ type }) => String(type))
    // The open tab is kept while its group is still offered. Otherwise the user's own is taken,
    // then the first there is.
    if (!names.includes(tabs.current.value))
      tabs.current.value = names.includes(GROUP.own) ? GROUP.own : (names[0] ?? GROUP.own)
  }
  function restart(concerned?: string[]) {
    count()
    tabs.restart(concerned)
  }
  tabs.alsoLoad(count)
  watch(filter, () => restart())
  watch(department, () => restart([GROUP.department]))
  onBusinessUpdate({ businessType: BusinessType.target }, tabs.renew, tabs.renew)

  return { preset, days, key, department, filter, groups, failure, tabs, count }
}
