// A dashboard as its form holds it, and as it is stored.
import type { ScreenForm, ScreenRecord, StandardKey } from '@/api/dataCenter'

export const STRATEGY = 6
export const GOODS = 5
const MONTH = 2
/**
 * The value of a range is its place in the list, 0 for 本日 up to 4 for 本年. Slicing for a strategy
 * keeps these values, so its first choice is still 2. Reordering the labels would change what
 * stored numbers mean.
 */
const RANGES = ['本日', '本周', '本月', '本季度', '本年'].map((label, value) => ({ label, value }))
/** A strategy doesn't change from one week to the next. */
export const rangesFor = (type: number) => (type === STRATEGY ? RANGES.slice(MONTH) : RANGES)
/**
 * Raises a range that a strategy doesn't offer to the first one that it does: 0 and 1 become 2,
 * while 4 stays 4. Other types keep what they have.
 */
export const rangeFor = (type: number, range: number) => (type === STRATEGY ? Math.max(MONTH, range) : range)

export const STANDARDS: { key: StandardKey; label: string; missing: string }[] = [
  { key: 'knowledgeShareStandardIds', label: '知识分享行为标准', missing: '请选择知识分享行为标准' },
  { key: 'innovationStandardIds', label: '创新提案行为标准', missing: '请选择创新提案行为标准' },
  { key: 'customerSatisfactionStandardIds', label: '客户满意度行为标准', missing: '请选择客户满意度行为标准' },
]

export interface ChosenStandard {
  id: string
}
export interface ScreenDraft {
  /** The dashboard that it is made from. */
  from: string[]
  screenTemplateName: string
  departmentId: number | string
  sizeType: number
  dataType: number
  templateType: number
  screenTemplateId: string
  standards: Record<StandardKey, ChosenStandard[]>
}
/**
 * A function rather than a constant, so that each form gets arrays and a standards object of its
 * own.
 */
export const newDraft = (): ScreenDraft => ({
  from: [],
  screenTemplateName: '',
  departmentId: 0,
  sizeType: 1,
  dataType: 0,
  templateType: 0,
  screenTemplateId: '',
  standards: {
    knowledgeShareStandardIds: [],
    innovationStandardIds: [],
    customerSatisfactionStandardIds: [],
  },
})

/** What is stored names the standards by their ids alone. What else the service tells of it isn't sent back. */
export function draftOf({ additional, ...record }: Partial<ScreenRecord>): Omit<ScreenDraft, 'from'> {
  // The keys that remain in blank decide which stored fields are taken over, so a field added to
  // newDraft is read from the record too.
  const { from: _, ...blank } = newDraft()
  // Null and undefined are left out, as they would otherwise overwrite the defaults when spread
  // below.
  const stored = Object.fromEntries(Object.entries(record).filter(([name, value]) => name in blank && value != null))
  // Converted first, because the range depends on it. A stored type of '6' with dataType 0 gives 6
  // and 2; a missing or unreadable type gives 0.
  const templateType = Number(record.templateType) || 0
  const ids = (key: StandardKey) => (additional?.[key] ?? []).map((id) => ({ id }))
  return {
    ...blank,
    ...stored,
    templateType,
    dataType: rangeFor(templateType, Number(record.dataType) || 0),
    standards: {
      knowledgeShareStandardIds: ids('knowledgeShareStandardIds'),
      innovationStandardIds: ids('innovationStandardIds'),
      customerSatisfactionStandardIds: ids('customerSatisfactionStandardIds'),
    },
  }
}

const summaryOf = (chosen: ChosenStandard[]) => (chosen.length ? `已选择${chosen.length}项` : '请选择标准项')
/**
 * Sends the chosen standards twice, as bare ids in additional, which draftOf reads back, and as
 * whole objects in standardSelections. What the draft was made from is dropped. The summaries are
 * worked out here from the same lists, so three chosen give 已选择3项 and none gives the prompt.
 */
export function formOf(id: string, { from: _, standards, ...draft }: ScreenDraft, departmentIndex: number): ScreenForm {
  const { knowledgeShareStandardIds, innovationStandardIds, customerSatisfactionStandardIds } = standards
  const idsOf = (chosen: ChosenStandard[]) => chosen.map((one) => one.id)
  return {
    ...draft,
    id,
    departmentIndex,
    additional: {
      knowledgeShareStandardIds: idsOf(knowledgeShareStandardIds),
      innovationStandardIds: idsOf(innovationStandardIds),
      customerSatisfactionStandardIds: idsOf(customerSatisfactionStandardIds),
    },
    standardSelections: standards,
    knowledgeShareStandardSummary: summaryOf(knowledgeShareStandardIds),
    innovationStandardSummary: summaryOf(innovationStandardIds),
    customerSatisfactionStandardSummary: summaryOf(customerSatisfactionStandardIds),
  }
}
