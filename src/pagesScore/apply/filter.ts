/*
 * Describes the fields of a filter over applications and turns the chosen values into the query
 * for the service. `period` and `days` keep each other in step through their `sets`.
 */
import type { HistoryFilter } from '@/api/scoreApply'
import { getDateRange } from '@/common/mapp/format'
import type { Filter, FilterFields } from '@/components/comm/filterFields'

const OWN = -1
const options = (...labels: string[]) => labels.map((label, value) => ({ label, value }))

export const FIELDS = {
  creator: { kind: 'people', title: '发起人' },
  executor: { kind: 'people', title: '奖扣对象' },
  period: {
    kind: 'choice',
    title: '起止时间',
    options: options('全部', '本周', '上周', '本月', '上月'),
    placeholder: '自定义时间',
    sets: (period: number) => ({ days: getDateRange(period) }),
  },
  days: {
    kind: 'range',
    title: '自定义起止',
    placeholder: '请选择起止日期',
    // Picked days set the period to -1, which no option has, as options count from 0; cleared days
    // set it back to 0, 全部.
    sets: (days: string[]) => ({ period: days.length ? OWN : 0 }),
  },
  range: { kind: 'choice', title: '奖励/扣除', options: options('全部', '奖励', '扣除') },
} satisfies FilterFields

/**
 * A single day serves as both start and end; whatever is not chosen goes out as an empty text.
 */
export const questionOf = ({ creator, executor, days, range }: Filter<typeof FIELDS>) =>
  ({
    creater: creator[0]?.id ?? '',
    executor: executor[0]?.id ?? '',
    createTime: days[0] ?? '',
    endTime: days.at(-1) ?? '',
    range,
  }) satisfies Partial<HistoryFilter>
