// What the home's lists show.
import type { AssessmentRow, Indicator, TemplateRow } from '@/api/performance'
import type { Card } from '@/components/comm/card'
import { store } from '@/store'
import { scoreText, weightText } from './numbers'
import { rangeText, selfProgress, supervisorProgress } from './texts'

/** Whose review it is, and how far it has come. */
export function reviewCard(row: AssessmentRow, ended: boolean): Card {
  // The names come as one string joined by '、'. Of '甲、乙' the card is active for a user called 乙,
  // since whole names are compared and not parts of them. Without a next operator the line shows
  // '-'.
  const next = row.nextOperatorNames || '-'
  return {
    title: row.name || '-',
    status: row.statusStr || '-',
    tone: row.statusStr === '已取消' ? 'danger' : ended ? 'success' : undefined,
    isActive: !ended && next.split('、').includes(store.userInfo?.trueName ?? ''),
    figure: ended ? ['最终评分', scoreText(row.finalScore)] : undefined,
    lines: [
      ['被考核人', row.employeeName || '-'],
      ['考核官', row.examinerName || '-'],
      ...(ended
        ? []
        : ([
            ['自评进度', selfProgress(row)],
            ['上级进度', supervisorProgress(row)],
          ] as const)),
      ['模板', row.templateName || '-'],
      ['计划时间', rangeText(row)],
      ['下一个操作人', next],
    ],
    page: '/pagesPerformance/detail',
    query: { id: row.id },
  }
}

/**
 * Both 1 and '1' are a success; whatever doesn't convert to 1, a missing status included, is a
 * warning.
 */
const toneOf = (status: unknown) => (Number(status) === 1 ? 'success' : 'warning')
/**
 * Texts use || so that an empty one shows '-' too, while a missing count shows 0.
 */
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
/**
 * The whole row goes along as given, beside the id, because the edit page is filled from the list.
 * After a reload that page has no row and asks the user to come from the list again.
 */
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
