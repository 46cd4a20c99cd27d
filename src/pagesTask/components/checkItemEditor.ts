import { computed, ref, watch } from 'vue'
import { type CheckItemChange, type CheckItemRecord, checkItemCalls, ItemEdit } from '@/api/checkItem'
import { exeCancelSingleEdit, exeSingleEdit } from '@/api/taskOperate'
import { askBeforeLeaving } from '@/common/leaving'
import { type Once, useSubmit, wait } from '@/common/submit'
import { ChangeRequest } from '@/common/task/codes'
import {
  addedOnce,
  arrivedIn,
  askWhoseName,
  EditType,
  isAsked,
  isEditable,
  itemsIn,
  newCheckItem,
  type SentItem,
  tellDeleted,
} from '@/components/task/checkItems'
import { showModal, toast } from '@/platform/dialogs'
import { useEvent } from '@/platform/events'
import { ask, usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'

export interface Row extends CheckItemRecord {
  /** What stands in the row's open editor. */
  draft?: string
  /** The names of a saved item that the user has read or sent himself. */
  known?: string[]
  /** A new item that may have arrived, though nobody has said so. */
  sent?: SentItem
  /** A colleague has deleted the item: what was typed becomes a new one only on request. */
  isDeleted?: boolean
}

const FAILED = '网络错误！'
const isOpen = (row: Row) => row.draft !== undefined
const idsOf = (rows: Row[]) => rows.flatMap(({ id }) => id || [])
const sure = (content: string) => showModal({ title: '提示', content })

/**
 * The rows of the editor page. With a saved record each change goes to the service at once; without one the page that
 * asked gets them all.
 */
export function useCheckItemEditor() {
  const { query, given, answer, close } = usePage()
  const { bizId = '', bizType = '1' } = query
  const editType: EditType = Number(query.editType ?? EditType.readOnly)
  const record = checkItemCalls(bizType, bizId)
  const rows = ref<Row[]>([])
  const loaded = ref(false)
  /** The row whose editor takes the focus. */
  const focused = ref<Row>()

  const result = computed(() =>
    rows.value
      .map(({ draft, known: _, sent: __, isDeleted: ___, ...item }) =>
        bizId || draft === undefined ? item : { ...item, name: draft.trim() },
      )
      .filter((item) => item.id || item.name),
  )
  watch(result, answer)

  const { submit } = useSubmit({
    offline: FAILED,
    refused(why, { statusCode }) {
      toast(why)
      if (bizId && statusCode > 100) load() // somebody was quicker
    },
  })
  const post = (send: () => Promise<Envelope>, told?: string, once?: Once) =>
    submit(send, ({ msg }) => toast(told ?? msg), once)
  const save = async (change: CheckItemChange, loadingText: string, told?: string) =>
    !!record && post(() => record.save(change, loadingText), told, addedOnce(bizType, bizId, change, rows.value))

  /** Editors that are open stay open, with what was typed in them. */
  function show(items: CheckItemRecord[]) {
    const open = rows.value.filter(isOpen)
    rows.value = items.map((item) => ({ ...item }))
    for (const row of open) {
      const { id, name, draft = '', known, sent } = row
      const itsItem = sent ? arrivedIn(rows.value, sent) : rows.value.find((item) => id && item.id === id)
      const isThere = draft.trim() === sent?.name || (itsItem && isAsked(itsItem, draft))
      if (itsItem) Object.assign(itsItem, { draft: isThere ? undefined : draft, known })
      else if (!id) rows.value.push(row)
      else if (editType === EditType.direct && draft.trim() && draft !== name) {
        rows.value.push({ ...newCheckItem(), draft, isDeleted: true })
        tellDeleted()
      }
    }
    loaded.value = true
  }
  async function load() {
    const answer = record && (await answerOf(record.load()))
    if (answer?.statusCode === 100 && answer.data) return show(itemsIn(answer.data))
    toast(answer?.msg || FAILED)
    if (!loaded.value) setTimeout(close, 500)
  }
  useEvent('outdated', () => bizId && loaded.value && load())

  function add() {
    rows.value.push({ ...newCheckItem(), draft: '' })
    focused.value = rows.value.at(-1)
  }
  function edit(row: Row) {
    if (!editType || isOpen(row) || !isEditable(row)) return
    Object.assign(row, { draft: row.name, known: [row.name] })
    focused.value = row
  }
  async function erase(row: Row) {
    if (!rows.value.includes(row)) return // emptied and deleted in one go
    const saved = bizId && row.id
    if (saved && !(await save({ type: ItemEdit.remove, id: saved }, '删除中...', '删除成功'))) return
    rows.value = rows.value.filter((one) => one !== row)
  }

  /** Colleagues may have renamed the item meanwhile. Resolves to whether the user's own name is to be sent. */
  async function isWanted(row: Row, name: string) {
    const answer = record && (await answerOf(record.load()))
    const now = itemsIn(answer?.data).find(({ id }) => id === row.id)?.name
    const choice = now === undefined ? 0 : await askWhoseName(row.known ?? [], name, now)
    if (choice > 0) Object.assign(row, { name: now, draft: undefined })
    row.known?.push(name)
    return !choice
  }
  async function rename(row: Row, name: string) {
    const order = { name: [name], displayOrder: rows.value.indexOf(row) }
    if (!bizId) return true
    if (!row.id) {
      row.sent = { name, before: rows.value }
      return save({ type: ItemEdit.add, ...order }, '正在修改...', '新增成功')
    }
    if (editType === EditType.direct)
      return (await isWanted(row, name)) && save({ type: ItemEdit.rename, id: row.id, ...order }, '正在修改...')
    const request = { id: bizId, checkItemId: row.id, contents: name, type: ChangeRequest.checkItems as const }
    return post(() => exeSingleEdit(request, '正在修改...'))
  }
  async function keep(row: Row, byEnter: boolean) {
    const name = row.draft?.trim()
    if (name === undefined) return
    if (!name && (!row.id || editType === EditType.direct)) return erase(row)
    if (row.isDeleted && !byEnter) return
    const changed = name && name !== row.name.trim()
    if (changed && !(await rename(row, name))) return
    const isTypedOn = editType === EditType.direct && !!row.id && row.draft?.trim() !== name
    if (!isTypedOn) row.draft = undefined
    if (!changed) return
    if (!bizId || (row.id && editType === EditType.direct)) row.name = name
    else await load() // the service gives a new item its id, and a request its mark
  }
  let last = Promise.resolve()
  /** Keeps what was typed in a row. Fields that are left while another one is being saved wait for it. */
  const commit = (row: Row, byEnter = false) => {
    last = last.then(() => keep(row, byEnter))
    return last
  }
  function leave(row: Row, byEnter: boolean) {
    commit(row, byEnter)
    if (byEnter && !bizId) add()
  }

  async function reorder(next: Row[]) {
    const before = rows.value
    rows.value = next
    const displayOrderIds = idsOf(next)
    if (!bizId || String(displayOrderIds) === String(idsOf(before))) return
    if (!(await save({ type: ItemEdit.reorder, displayOrderIds }, '正在调整排序...'))) rows.value = before
  }

  async function addBatch(lines: string[]) {
    if (bizId) {
      const saved = await save({ type: ItemEdit.add, name: lines }, '保存中...', '新增成功')
      if (saved) await load()
      return saved
    }
    focused.value = undefined
    for (const draft of lines) {
      const empty = rows.value.find((row) => row.draft?.trim() === '')
      if (empty) empty.draft = draft
      else rows.value.push({ ...newCheckItem(), draft })
    }
    return true
  }

  async function decompose(row: Row) {
    await ask('/pagesTask/add/add', { businessId: bizId, checkItemId: row.id })
    await load()
  }
  async function remove(row: Row) {
    const unwritten = !row.id && !row.draft?.trim()
    if (unwritten || (await sure('确定要删除该检查项吗？'))) await erase(row)
  }
  async function withdraw() {
    // The service takes back all that was asked for, not this item alone.
    const count = rows.value.filter(({ isChange }) => isChange).length
    const question = count > 1 ? `${count}个检查项的修改会一起取消，确定吗？` : '确定要取消该检查项的修改吗？'
    if (!(await sure(question))) return
    if (await post(() => exeCancelSingleEdit({ id: bizId }, ''))) await load()
  }
  const canDecompose = query.enableDecompose === 'true' && !!bizId
  const actions = [
    { name: '分解', color: '#4CAF50', run: decompose, fits: (row: Row) => canDecompose && !!row.id && isEditable(row) },
    {
      name: '删除',
      color: '#ff5555',
      run: remove,
      fits: (row: Row) => editType === EditType.direct && isEditable(row),
    },
    {
      name: '取消修改',
      color: '#999999',
      run: withdraw,
      fits: (row: Row) => editType === EditType.request && !!row.isChange,
    },
  ]
  const actionsOf = (row: Row) => actions.filter(({ fits }) => fits(row))

  askBeforeLeaving(async () => {
    // The field that this back takes the focus from saves a moment later. After the question, that would cover its buttons.
    if (rows.value.some(isOpen)) await wait(150)
    await Promise.all(rows.value.filter(isOpen).map((row) => commit(row)))
    return rows.value.some(isOpen)
  })

  if (bizId) load()
  else {
    show((given as CheckItemRecord[] | undefined) ?? [])
    if (!rows.value.length) add()
  }

  return { rows, loaded, focused, editType, isTask: bizType === '1', add, edit, leave, reorder, addBatch, actionsOf }
}
