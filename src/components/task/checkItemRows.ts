import { ref } from 'vue'
import { type CheckItemRecord, ItemEdit } from '@/api/checkItem'
import { askBeforeLeaving } from '@/common/leaving'
import { wait } from '@/common/submit'
import { ChangeRequest } from '@/common/task/codes'
import { cover } from '@/platform/dialogs'
import { type CheckItemHost, EditType, isEditable, newCheckItem } from './checkItems'

export interface Row extends CheckItemRecord {
  /** Tells new rows apart, which have no id. */
  key?: symbol
  /** What stands in the row's editor, while it is open. */
  draft?: string
  isSending?: boolean
  /** The text was sent, and may have arrived although nobody has said so. */
  isTried?: boolean
}

export interface Host extends CheckItemHost {
  editType: EditType
  /** The saved record's; empty while the record is being written. */
  bizId: string
  /** Whether a saved item is deleted once its text is emptied. Otherwise that stands for no edit. */
  deletesEmptied?: boolean
}

const isOpen = (row: Row) => row.draft !== undefined
const isTyped = (row: Row) => isOpen(row) && row.draft?.trim() !== row.name.trim()
/** The service has been asked to take what stands there, and hasn't. */
export const isUnsaved = (row: Row) => !!row.isTried && isTyped(row)

/** The check items of a saved record. Several can be edited at once; each text is sent when its field is left. */
export function useItemRows(host: () => Host) {
  const rows = ref<Row[]>([])
  /** The row whose editor takes the focus. */
  const focused = ref<Row>()

  /** Shows the items as they are by now. What is typed stays. */
  function show(items: CheckItemRecord[]) {
    const open = rows.value.filter(isOpen)
    const isAsked = (item: CheckItemRecord) => host().editType === EditType.request && item.isChange
    const next: Row[] = items.map((item) => {
      const row = open.find(({ id }) => id && id === item.id)
      return row && !isAsked(item) ? Object.assign(row, item) : { ...item }
    })
    const others = open.filter((row) => !row.id || (isTyped(row) && !items.some(({ id }) => id === row.id)))
    const placeOf = (row: Row) => next.findIndex((one) => one === row || (!!row.id && one.id === row.id))
    for (const row of others.reverse()) {
      const at = rows.value.indexOf(row)
      const above = rows.value[at - 1]
      const below = rows.value.slice(at + 1).map(placeOf)
      if (row.id) Object.assign(row, { id: '', key: Symbol(), isTried: true }) // somebody has deleted the item
      // A row stays below its item. Below another new row it goes by what follows, as that one may be an item by now.
      const place = above?.id ? placeOf(above) + 1 : 0
      next.splice(place || (below.find((one) => one >= 0) ?? next.length), 0, row)
    }
    rows.value = next
  }

  function add(at = rows.value.length) {
    rows.value.splice(at, 0, { ...newCheckItem(), key: Symbol(), draft: '' })
    focused.value = rows.value[at]
  }
  function edit(row: Row) {
    if (!host().editType || isOpen(row) || !isEditable(row)) return
    row.draft = row.name
    focused.value = row
  }
  const drop = (row: Row) => {
    rows.value = rows.value.filter((one) => one !== row)
  }
  const close = (row: Row) => (row.id ? Object.assign(row, { draft: undefined, isTried: false }) : drop(row))

  let last: Promise<unknown> = Promise.resolve()
  /** Runs a step once all earlier ones have ended. */
  function inTurn<T>(step: () => Promise<T>) {
    const mine = last.catch(() => {}).then(step)
    last = mine
    return mine
  }

  async function remove(row: Row) {
    // A new item may have been saved while the user was asked. The list then has it with an id.
    const isItem = ({ id, name }: Row) => !row.id && !!id && name === row.name
    const present = rows.value.includes(row) ? row : rows.value.find(isItem)
    if (!present) return true // emptied and deleted in one go
    if (present.id && !(await host().save?.({ type: ItemEdit.remove, id: present.id }))) return false
    drop(present)
    return true
  }
  async function send(row: Row, name: string) {
    const { editType, bizId, save, executorEdit } = host()
    const { id } = row
    if (editType === EditType.request)
      return executorEdit?.({ id: bizId, checkItemId: id ?? '', contents: name, type: ChangeRequest.checkItems })
    if (!name) return remove(row)
    // The service doesn't know the rows that it hasn't accepted.
    const displayOrder = rows.value.slice(0, rows.value.indexOf(row)).filter((one) => one.id).length
    const change = { name: [name], displayOrder }
    const isSaved = await save?.(id ? { type: ItemEdit.rename, id, ...change } : { type: ItemEdit.add, ...change })
    if (isSaved) row.name = name
    return isSaved
  }
  /** The row's field was left. Returns whether its text is sent. */
  function leave(row: Row, byEnter: boolean) {
    if (row.draft === undefined || row.isSending) return false
    if (focused.value === row) focused.value = undefined // a refused text comes back without taking the focus
    const name = row.draft.trim()
    const { editType, deletesEmptied } = host()
    const isDeleted = !name && !!row.id && deletesEmptied && editType === EditType.direct && isEditable(row)
    const isSame = !!row.id && !row.isTried && name === row.name.trim()
    if (isSame || (!name && !isDeleted)) {
      close(row)
      return false
    }
    // A new item that has arrived after all would be there twice. So only the enter key sends it again.
    if (!row.id && row.isTried && !byEnter) return false
    Object.assign(row, { isSending: true, isTried: true })
    inTurn(() => send(row, name)).then((isAccepted) => {
      row.isSending = false
      if (isAccepted) close(row)
    })
    return true
  }

  askBeforeLeaving(async () => {
    if (!rows.value.some(isOpen)) return false
    await wait(150) // the field that this back takes the focus from is left a moment later
    await cover(last, '正在保存...')
    return !!host().bizId && rows.value.some(isTyped)
  })

  return { rows, focused, show, add, edit, drop, inTurn, remove, leave }
}
