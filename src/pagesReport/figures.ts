import type { PeriodFigures } from '@/api/report'

/** What a week or month is measured by, in the service's order. `show`: the list behind it is about points. */
export const FIGURES: { key: keyof PeriodFigures; text: string; show?: 2 }[] = [
  { key: 'complete', text: '已完成任务' },
  { key: 'noComplete', text: '未完成任务' },
  { key: 'over', text: '已超期任务' },
  { key: 'getScore', text: '已获得贡献', show: 2 },
  { key: 'noGetScore', text: '未获得贡献' },
  { key: 'taskScore', text: '已扣除贡献', show: 2 },
]
export const periodName = (reportType: number) => (reportType === 2 ? '本周' : '本月')
