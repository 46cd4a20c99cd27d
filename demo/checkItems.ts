/*
 * Changes a list of check items in place, after making sure that the addressed item exists and
 * isn't locked. A refusal comes back as text, success as undefined.
 */
import type { CheckItemChange, CheckItemRecord } from '../src/api/checkItem'

export const LOCKED = '负责人申请修改、分解、完成的检查项不能操作'
export const isLocked = (item: CheckItemRecord) => item.isFinish || item.isChange || item.isDecompose

/** Applies a change to a record's list, or answers what speaks against it. */
export function changeItems(items: CheckItemRecord[], change: CheckItemChange): string | undefined {
  const at = 'id' in change ? items.findIndex(({ id }) => id === change.id) : -1
  const item = items[at]
  if ('id' in change && !item) return '检查项不存在'
  if (item && isLocked(item)) return LOCKED
  if (change.type === 0) {
    const added = change.name.map((name) => ({ id: crypto.randomUUID(), name }))
    // Inserts before the given position and keeps the order of the names; without a position they
    // go to the end.
    items.splice(change.displayOrder ?? items.length, 0, ...added)
  } else if (change.type === 1) item!.name = change.name[0] ?? ''
  else if (change.type === -1) items.splice(at, 1)
  else items.sort((a, b) => change.displayOrderIds.indexOf(a.id!) - change.displayOrderIds.indexOf(b.id!))
}
