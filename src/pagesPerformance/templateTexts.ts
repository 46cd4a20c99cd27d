// The words for the codes of a template.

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
