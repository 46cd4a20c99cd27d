// The words for the codes of a template.
import type { Naming } from '@/common/form'

/** A year has two codes, as companies have stored both. */
export const CYCLES: Record<number, string> = { 1: '月度', 2: '季度', 3: '年度', 4: '年度', 5: '自定义' }

export const EXECUTORS: Record<string, string> = {
  employee: '被考核人本人',
  peer: '同级',
  directSupervisor: '直接上级',
  examiner: '考核官',
  hr: '考核官',
}
export const REMINDERS: Record<string, string> = { '1day': '提前1天', '3day': '提前3天', '7day': '提前7天' }

const optionsOf = (texts: Record<string, string>) => Object.entries(texts).map(([value, label]) => ({ value, label }))
/** What the fields of dimensions, indicators, steps and grades are called. */
export const ROW_NAMES: Naming[] = [
  { key: 'score', label: '分值' },
  { key: 'weight', label: '权重' },
  { key: 'standard', label: '考核标准' },
  { key: 'remark', label: '备注' },
  { key: 'enabled', label: '启用' },
  { key: 'executorType', label: '执行人类型', options: optionsOf(EXECUTORS) },
  { key: 'deadlineDays', label: '截止时间(天)' },
  { key: 'scoreWeight', label: '评分权重(%)' },
  { key: 'reminders', label: '到期提醒', options: optionsOf(REMINDERS) },
]
