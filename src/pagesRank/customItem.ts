import type { CustomItem } from '@/api/rank'

/** What a member has got, as the item counts it. */
export function figureOf({ itemType, sortType }: Pick<CustomItem, 'itemType' | 'sortType'>, score = 0) {
  const unit = itemType === 0 || itemType === 2 ? '点' : '金币'
  return { 1: `${score} ${unit}`, 2: `${score}${unit}`, 3: `${score}次` }[sortType] ?? ''
}

/** What is counted, how often, in which order and of what. */
export const remarkOf = ({ itemTypeStr, cycleStr, sortTypeStr, itemStr }: CustomItem) =>
  [itemTypeStr, cycleStr, sortTypeStr, itemStr].filter(Boolean).join('\n')
