// What the home's lists show of a template and of an indicator.
import type { Indicator, TemplateRow } from '@/api/performance'
import type { Card } from '@/components/comm/card'
import { weightText } from './numbers'

const toneOf = (status: unknown) => (Number(status) === 1 ? 'success' : 'warning')
export const templateCard = (row: TemplateRow): Card => ({
  title: row.name || '-',
  status: row.statusStr || '-',
  tone: toneOf(row.status),
  lines: [
    ['所属部门', row.departmentName || '-'],
    ['绩效表人数', row.employeeCount ?? 0],
    ['周期', row.cycleTypeStr || '-'],
    ['指标数量', row.indicatorCount ?? 0],
    ['更新时间', row.updateTime || '-'],
  ],
  page: '/pagesPerformance/templateDetail',
  query: { id: row.id },
})
export const indicatorCard = (row: Indicator): Card => ({
  title: row.name || '-',
  status: row.statusStr || '-',
  tone: toneOf(row.status),
  lines: [
    ['所属分类', row.category || '未分类'],
    ['指标类型', row.indicatorType || '-'],
    ['指标权重', `${weightText(row.weight)}%`],
    ['更新时间', row.updateTime || '-'],
  ],
  page: '/pagesPerformance/indicatorEdit',
  query: { id: row.id },
  given: row,
})
