import {
  type CheckItemChange,
  type CheckItemRecord,
  type CheckItemRequest,
  checkItemCalls,
  ItemEdit,
} from '@/api/checkItem'
import { soundsSame } from '@/common/merge'
import type { Once } from '@/common/submit'
import { askWhoseValue } from '@/common/whose'
import { toast } from '@/platform/dialogs'
import { answerOf } from '@/service/request'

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

type Items = CheckItemRecord[]
export const itemsIn = (record?: { checkItems?: Items; items?: Items } | null) =>
  record?.checkItems ?? record?.items ?? []

/** The executor's request for this text, whose answer may have been lost, waits for the initiator. */
export const isAsked = ({ isChange, newName }: CheckItemRecord, text: string) => !!isChange && soundsSame(newName, text)

/**
 * Where a colleague has renamed the item that the user is renaming, he says whose name stays: 0 for his own, 1 for the
 * present one, below 0 if he wants to look first. `known`: the names that he has read or sent himself.
 */
export const askWhoseName = (known: string[], typed: string, now: string) =>
  known.some((name) => soundsSame(name, now)) ? 0 : askWhoseValue('检查项', { read: '', typed, now })

/** The name of a new item as it was sent, and the items that there were before. */
export interface SentItem {
  name: string
  before: Items
}
const newIn = (items: Items, before: Items) => items.filter(({ id }) => !before.some((one) => one.id === id))
/** The item, once it has arrived: the service may have stored its name in its own way. */
export const arrivedIn = (items: Items, { name, before }: SentItem) =>
  newIn(items, before).find((item) => soundsSame(name, item.name))

/**
 * Whether new items whose answer was lost have arrived, their record knows. Where it only has new ones by other names,
 * they may be a colleague's: the user decides. `kind` is the record's, as for `checkItemCalls`.
 */
export function addedOnce(kind: string | number, id: string, change: CheckItemChange, before: Items): Once | undefined {
  const record = checkItemCalls(kind, id)
  if (!record || change.type !== ItemEdit.add) return
  const { name: names } = change
  return {
    makes: `check items ${id} ${names}`,
    async isDone() {
      const { statusCode, data } = await answerOf(record.load())
      if (statusCode !== 100) return
      const items = itemsIn(data)
      return (
        names.every((name) => arrivedIn(items, { name, before })) || (newIn(items, before).length ? undefined : false)
      )
    },
  }
}

/** A colleague has deleted the item whose text is being edited: the user may still want the text for a new one. */
export const tellDeleted = () => toast('该检查项已被删除，按回车键可重新添加')

/** Adds a batch of texts: none that is there already, and into empty items first. No empty item remains. */
export function addLines(items: CheckItemRecord[], lines: string[]): CheckItemRecord[] {
  const names = items.map((item) => item.name.trim())
  const fresh = [...new Set(lines)].filter((line) => !names.includes(line))
  const filled = items.map((item, index) => (names[index] ? item : { ...item, name: fresh.shift() ?? '' }))
  return [...filled, ...fresh.map((line) => newCheckItem(line))].filter((item) => item.name)
}
