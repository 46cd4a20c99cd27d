import type { CheckItemChange, CheckItemRecord, CheckItemRequest } from '@/api/checkItem'

/** How the user may change check items; its number stands in the address of their editor. */
export enum EditType {
  readOnly = 0,
  direct = 1,
  /** The executor asks for each change. */
  request = 2,
}

/**
 * What the host does for the list of a saved record. Each function ends when the shown record is up to date again, and
 * answers whether the edit was accepted; if it was not, the host has told the user, and what was typed stays.
 */
export interface CheckItemHost {
  save?: (change: CheckItemChange) => Promise<boolean>
  executorEdit?: (request: CheckItemRequest) => Promise<boolean>
  tick?: (id: string, ticked: boolean) => Promise<boolean>
}

export const newCheckItem = (name = ''): CheckItemRecord => ({ id: '', name, attachList: [] })
export const isEditable = (item: CheckItemRecord) => !item.isFinish && !item.isChange && !item.isDecompose

/** Adds a batch of texts: none that is there already, and into empty items first. No empty item remains. */
export function addLines(items: CheckItemRecord[], lines: string[]): CheckItemRecord[] {
  const names = items.map((item) => item.name.trim())
  const fresh = [...new Set(lines)].filter((line) => !names.includes(line))
  const filled = items.map((item, index) => (names[index] ? item : { ...item, name: fresh.shift() ?? '' }))
  return [...filled, ...fresh.map((line) => newCheckItem(line))].filter((item) => item.name)
}
