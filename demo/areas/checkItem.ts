/*
 * Serves records that are little more than a title and a list of check items, under the paths of
 * four kinds of record. Two handlers do the work for all of them: one looks a record up by id and
 * answers its items, the other parses a change and lets changeItems apply it. Both use the same
 * stored arrays, which are changed in place, so an edit shows in the next detail.
 */
import type { CheckItemChange, CheckItemRecord } from '../../src/api/checkItem'
import { area, ok, refuse } from '../answer'
import { records, type World } from '../world'

interface ListedRecord {
  id: string
  title: string
  items: CheckItemRecord[]
}
const listed = records('checkItems', (): ListedRecord[] => {
  const named = (...names: string[]) => names.map((name, index) => ({ id: `item-${index + 1}`, name, isFinish: false }))
  return [
    { id: 'check-note', title: '周末采购', items: named('打印纸', '硒鼓') },
    { id: 'check-reward', title: '整理产品图库', items: named('按系列归档', '补拍缺图') },
  ]
})

interface Edit {
  id: string
  type: string
  content: string
}
export const LOCKED = '负责人申请修改、分解、完成的检查项不能操作'
export const isLocked = (item: CheckItemRecord) => item.isFinish || item.isChange || item.isDecompose

/** Applies a change to a list, or answers what speaks against it. */
export function changeItems(items: CheckItemRecord[], change: CheckItemChange): string | undefined {
  // Adding and reordering carry no id; at is then -1 and item undefined, so neither the
  // missing-item check nor the lock applies to them.
  const at = 'id' in change ? items.findIndex(({ id }) => id === change.id) : -1
  const item = items[at]
  if ('id' in change && !item) return '检查项不存在'
  if (item && isLocked(item)) return LOCKED
  if (change.type === 0) {
    const added = change.name.map((name) => ({ id: crypto.randomUUID(), name }))
    // Without displayOrder the new items go to the end. The ?? lets 0 through, which puts them at
    // the front.
    items.splice(change.displayOrder ?? items.length, 0, ...added)
  } else if (change.type === 1) item!.name = change.name[0] ?? ''
  else if (change.type === -1) items.splice(at, 1)
  else items.sort((a, b) => change.displayOrderIds.indexOf(a.id!) - change.displayOrderIds.indexOf(b.id!))
}

type Handler = Parameters<typeof area>[0][string]
const find = (id: string, world: World) => listed(world).find((one) => one.id === id)
/**
 * list is the name of the field in the answer: reward tasks call it items, the others checkItems.
 */
const detail =
  (list: 'checkItems' | 'items'): Handler =>
  ({ id }: { id: string }, { world }) => {
    const record = find(id, world)
    return record ? ok({ id, title: record.title, [list]: record.items }) : refuse('记录不存在或已被删除')
  }
const singleEdit: Handler = ({ id, type, content }: Edit, { world }) => {
  const record = find(id, world)
  if (!record || type !== '6') return refuse('不支持的修改')
  // A text in return means that the change was refused; undefined means that it was applied.
  const wrong = changeItems(record.items, JSON.parse(content))
  return wrong ? refuse(wrong) : ok()
}

// Until the areas of these records exist, they have nothing but check items.
export default area({
  '/task/autoTask/detail': detail('checkItems'),
  '/task/autoTask/singleEdit': singleEdit,
  '/task/rewardTask/detail': detail('items'),
  '/task/rewardTask/singleEdit': singleEdit,
  '/note/note/detail': detail('checkItems'),
  '/note/note/singleEdit': singleEdit,
  '/project/task/detail': detail('checkItems'),
  '/project/task/singleEdit': singleEdit,
})
