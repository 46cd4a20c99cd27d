/*
 * Describes the filter of the history list and turns its values into the service's question.
 * `period` and `deadline` set each other through `sets`, so whichever the user touches last brings
 * the other into line.
 */
import type { HistoryFilter } from '@/api/task'
import { getDateRange } from '@/common/mapp/format'
import type { Filter, FilterFields } from '@/components/comm/filterFields'

/**
 * Not among the options of `period`, so no listed label matches it.
 */
const CUSTOM = -1

export const FIELDS = {
  labels: { kind: 'labels', title: '标签' },
  completed: { kind: 'range', title: '完成时间' },
  period: {
    kind: 'choice',
    title: '起止时间',
    options: [
      { value: 0, label: '全部时间' },
      { value: 1, label: '本周任务' },
      { value: 2, label: '上周任务' },
      { value: 3, label: '本月任务' },
    ],
    placeholder: '自定义时间',
    sets: (period: number) => ({ deadline: getDateRange(period) }),
  },
  deadline: {
    kind: 'range',
    title: '自定义起止',
    placeholder: '请选择自定义时间',
    // Picking days makes the period `CUSTOM`; clearing them returns it to 0, all time.
    sets: (days: string[]) => ({ period: days.length ? CUSTOM : 0 }),
  },
  creator: { kind: 'people', title: '发起人' },
  executor: { kind: 'people', title: '负责人' },
} satisfies FilterFields

/** The service takes an empty text for a period of the user's own. */
export const questionOf = ({ labels, completed, period, deadline, creator, executor }: Filter<typeof FIELDS>) => {
  // A range may hold one day: ['2027-03-05'] gives that start and an empty end.
  const [completeStartDate = '', completeEndDate = ''] = completed
  const [closingTimeFrom = '', closingTimeTo = ''] = deadline
  return {
    closingTimeType: period === CUSTOM ? '' : period,
    closingTimeFrom,
    closingTimeTo,
    completeStartDate,
    completeEndDate,
    creater: creator[0]?.id ?? '',
    executor: executor[0]?.id ?? '',
    LabelIdArray: labels.map(({ id }) => id),
  } satisfies Partial<HistoryFilter>
}
