// What narrows the targets that can be chosen. A year alone is enough here, or a quarter.
import { computed, shallowRef } from 'vue'
import type { TargetCycle, TargetFilter } from '@/api/target'
import * as targetApi from '@/api/target'
import type { MemberPick } from '@/common/ask'
import { dateOf } from '@/common/date'
import type { Option } from '@/common/form'
import type { FilterField } from '@/components/comm/filterFields'
import { toast } from '@/platform/dialogs'
import { answerOf } from '@/service/request'
import { depthOf } from './period'

/**
 * Runs from coarse to fine. The position is compared with the depth of a cycle and also fixes the
 * place of each number in the date sent.
 */
const PARTS = ['year', 'quarter', 'month', 'week'] as const
type Part = (typeof PARTS)[number]
export type Chosen = Record<Part | 'level', number> & { cycleId: string; key: string; responsible: MemberPick[] }
/**
 * Zero means not chosen, matching the value of the prompt in the option lists.
 */
export const NOTHING: Chosen = {
  cycleId: '',
  year: 0,
  quarter: 0,
  month: 0,
  week: 0,
  level: 0,
  responsible: [],
  key: '',
}

/**
 * The prompt takes value 0 and the others count from 1, so a count of 0 leaves the prompt alone.
 */
const options = (prompt: string, count: number, optionOf: (at: number) => Option) => [
  { value: 0, label: prompt },
  ...Array.from({ length: count }, (_, at) => optionOf(at + 1)),
]
const numbered = (prompt: string, unit: string, count: number) =>
  options(prompt, count, (value) => ({ value, label: `第${value}${unit}` }))

/** One for every seven days that begin in the month. */
export function weeksIn({ year, quarter, month }: Pick<Chosen, 'year' | 'quarter' | 'month'>) {
  // The month counts within its quarter, 1 to 3. Quarter 2 and month 2 give 5, and day 0 of the
  // month with index 5 is 31 May; 31 days make 5 weeks, while a February of 28 makes 4.
  const days = new Date(year, 3 * (quarter - 1) + month, 0).getDate()
  return year && quarter && month ? Math.ceil(days / 7) : 0
}

/** What the service is asked: no more of the period than the chosen cycle has. */
export function askedFor(chosen: Chosen, depth: number): Omit<TargetFilter, 'targetId'> {
  const { key, level, cycleId, responsible } = chosen
  // Parts beyond the depth are sent as 0 even if still chosen: with depth 2, year 2026, quarter 2
  // and month 3 become [2026,2,0,0].
  const date = PARTS.map((part, at) => (at < depth ? chosen[part] : 0))
  // Only the first person picked is sent.
  return { key, level, cycleId, responsibleId: responsible[0]?.id ?? '', date: JSON.stringify(date) }
}

/**
 * Both lists are loaded once per call and independently of each other. Until one arrives, or if it
 * fails, its field offers just the prompt.
 */
export function useTargetFilter() {
  const cycles = shallowRef<TargetCycle[]>([])
  const levels = shallowRef<Option[]>([])
  answerOf(targetApi.getCycleList()).then(({ statusCode, msg, data }) => {
    // Status 100 is success. The service's message is shown only along with a status; otherwise
    // the general text is used.
    if (statusCode === 100) cycles.value = data
    else toast((statusCode && msg) || '周期加载失败')
  })
  answerOf(targetApi.createInit()).then(({ statusCode, msg, data }) => {
    if (statusCode === 100) levels.value = data.level.map(({ value, name }) => ({ value, label: name }))
    else toast((statusCode && msg) || '目标级别加载失败')
  })
  // An empty or unknown cycle, or one not loaded yet, hands undefined to depthOf.
  const depth = (cycleId: unknown) => depthOf(cycles.value.find(({ id }) => id === cycleId)?.type)

  /** One number of the period; another one starts those after it anew. */
  const part = (name: Part, title: string, choices: Option[], more?: (chosen: Chosen) => Option[]): FilterField => {
    const at = PARTS.indexOf(name)
    return {
      kind: 'choice',
      title,
      options: choices,
      // Choosing a quarter sets month and week to 0, since a fifth week, for instance, may not
      // exist in the new month.
      sets: () => Object.fromEntries(PARTS.slice(at + 1).map((later) => [later, 0])),
      // The result is false when the cycle does not reach this part. Otherwise the options are
      // worked out anew, which the weeks need because their number depends on the month.
      depends: (filter) => depth(filter.cycleId) > at && { options: more?.(filter as Chosen) ?? choices },
    }
  }
  const now = dateOf().year()
  // Starts with next year and runs back: in 2026 the choices are 2027 down to 2007...
  const years = options('请选择年份', 20, (at) => ({ value: now + 1 - at, label: `${now + 1 - at}年` }))
  // Computed, so that the options follow when cycles or levels arrive.
  const fields = computed(() => ({
    cycleId: {
      kind: 'choice' as const,
      title: '选择周期',
      options: [
        { value: '', label: '请选择周期' },
        ...cycles.value.map(({ id, name }) => ({ value: id, label: name })),
      ],
    },
    year: part('year', '选择年份', years),
    quarter: part('quarter', '选择季度', numbered('请选择季度', '季度', 4)),
    month: part('month', '选择月份', numbered('请选择月份', '月', 3)),
    week: part('week', '选择周', numbered('请选择周', '周', 0), (chosen) =>
      numbered('请选择周', '周', weeksIn(chosen)),
    ),
    level: {
      kind: 'choice' as const,
      title: '选择等级',
      options: [{ value: 0, label: '请选择等级' }, ...levels.value],
    },
    responsible: { kind: 'people' as const, title: '负责人' },
    key: { kind: 'text' as const, title: '关键字' },
  }))
  return { fields, asked: (chosen: Chosen) => askedFor(chosen, depth(chosen.cycleId)) }
}
