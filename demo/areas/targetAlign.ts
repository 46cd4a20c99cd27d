/*
 * Answers the key results of a target, page by page, from a fixed table, numbering them as it
 * reads.
 */
import type { KeyResult } from '../../src/api/target'
import { area, page } from '../answer'

const KEY_RESULTS: Record<string, Omit<KeyResult, 'id'>[]> = {
  'target-1': [
    { name: '新签 30 家年度合同客户', progress: 0.6 },
    { name: '老客户续约率达到 92%', progress: 0.875 },
    { name: '把重点客户从提出需求到首次上门的平均时间缩短到两个工作日以内', progress: 0 },
  ],
  'target-2': [{ name: '主要页面 1 秒内打开', progress: 0.3333 }],
  'target-3': [],
}

/**
 * Ids come from the position, counted from 1: the second is `target-1-key-2`. Reordering the table
 * changes them; unknown targets give an empty list.
 */
export const keyResultsOf = (targetId: string): KeyResult[] =>
  (KEY_RESULTS[targetId] ?? []).map((one, index) => ({ id: `${targetId}-key-${index + 1}`, ...one }))

export default area({
  '/objective/keyResultList': ({ targetId, ...wanted }: { targetId: string; page: string; limit: string }) =>
    page(keyResultsOf(targetId), wanted),
})
