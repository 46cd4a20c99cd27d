import type { CustomItem } from '@/api/rank'

/** What a member has got, as the item counts it. */
export function figureOf({ itemType, sortType }: Pick<CustomItem, 'itemType' | 'sortType'>, score?: number | null) {
  const unit = itemType === 0 || itemType === 2 ? '点' : '金币'
  const count = score ?? 0
  return { 1: `${count} ${unit}`, 2: `${count}${unit}`, 3: `${count}次` }[sortType] ?? ''
}

/** What is counted, how often, in which order and of what. */
export const remarkOf = ({ itemTypeStr, cycleStr, sortTypeStr, itemStr }: CustomItem) =>
  [itemTypeStr, cycleStr, sortTypeStr, itemStr].filter(Boolean).join('\n')
