// What the lists of the payroll show of each record.
import type { Appeal, BatchRow, Payslip, SchemeRow } from '@/api/salary'
import type { Card, CardLine } from '@/components/comm/card'
import { momentOf, money, monthOf, periodOf, schemeOf, yuan } from './texts'

/**
 * Statuses count from 1: 1 and 2 give `warning`, 3 `success` and 4 `danger`. A missing status
 * becomes 0 and looks up index -1, so there is no tone, as with numbers above 4.
 */
export const appealTone = (status?: number) => (['warning', 'warning', 'success', 'danger'] as const)[(status ?? 0) - 1]

/**
 * The default mark and the remark get a line only where there is one; the other lines stay, with
 * `-` or 0 for what is missing. `given` hands the row itself along beside the query.
 */
export const schemeCard = (row: SchemeRow): Card => ({
  title: row.name,
  status: row.statusStr,
  tone: row.status === 1 ? 'success' : undefined,
  lines: [
    ...(row.isDefault ? [['默认方案', '是'] as CardLine] : []),
    ['适用范围', row.scopeText || '-'],
    ['工资项数', row.itemCount ?? 0],
    ['版本', row.version ?? 0],
    ...(row.remark ? [['备注', row.remark] as CardLine] : []),
    ['创建时间', row.createTime || '-'],
  ],
  page: '/pagesSalary/scheme/edit',
  query: { id: row.id, mode: 'view' },
  given: row,
})

/**
 * The third entry marks a line: that of the failures from the first failed record on, that of the
 * rejection wherever it appears. With 2 failed and no unmatched count it reads `2 / 0` and is
 * marked.
 */
export const batchCard = (row: BatchRow): Card => {
  const failed = row.failedCount ?? 0
  return {
    title: periodOf(row),
    status: row.statusStr,
    figure: ['实发合计', money(row.totalAmount)],
    lines: [
      ['方案', schemeOf(row)],
      ['总人数', row.totalCount ?? 0],
      ['失败 / 未匹配', `${failed} / ${row.unmatchedCount ?? 0}`, failed > 0],
      ...(row.rejectReason ? [['驳回原因', row.rejectReason, true] as CardLine] : []),
      ['提交时间', row.submitTime || '-'],
      ['发放时间', row.payTime || '-'],
    ],
    page: '/pagesSalary/batch/detail',
    query: { id: row.id },
  }
}

export const appealCard = (row: Appeal): Card => ({
  title: row.userName || '-',
  status: row.statusStr,
  tone: appealTone(row.status),
  text: row.content || '-',
  lines: [
    ['工资年月', periodOf(row)],
    ['附件数', row.attachmentCount ?? 0],
    ['提交时间', momentOf(row.createTime) || '-'],
  ],
  page: '/pagesSalary/appeal/handle',
  query: { id: row.id },
})

/**
 * Exactly 0 gives `warning`; other values, a missing one included, give `success`.
 */
export const slipCard = (row: Payslip): Card => ({
  title: monthOf(row),
  status: row.confirmStatusStr,
  tone: row.confirmStatus === 0 ? 'warning' : 'success',
  figure: ['实发', yuan(row.totalActual)],
  lines: [['方案', row.schemeName || '-']],
  page: '/pagesSalary/detail/index',
  query: { id: row.id },
})
