/*
 * Runs the page on which check items are written, ordered, split up and removed. With a bizId the
 * changes go through post to the service, and load fetches the rows again where the page can't
 * know the outcome itself. Without one the rows live in memory, and the watch on result hands them
 * to the page that asked. The editType decides which actions a row offers.
 */
import { computed, ref, watch } from 'vue'
import {
  type CheckItemChange,
  type CheckItemRecord,
  type CheckItemRequest,
  checkItemCalls,
  ItemEdit,
} from '@/api/checkItem'
import { exeCancelSingleEdit, exeSingleEdit } from '@/api/taskOperate'
import { useSubmit } from '@/common/submit'
import { type Row, useItemRows } from '@/components/task/checkItemRows'
import { EditType, isEditable, newCheckItem } from '@/components/task/checkItems'
import { showModal, toast } from '@/platform/dialogs'
import { ask, usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'

const FAILED = '网络错误！'
/** What covers the page during a change, and what the user reads after it, if not the service's own words. */
const WORDS: Record<ItemEdit, [doing: string, told?: string]> = {
  [ItemEdit.add]: ['正在修改...', '新增成功'],
  [ItemEdit.rename]: ['正在修改...'],
  [ItemEdit.remove]: ['删除中...', '删除成功'],
  [ItemEdit.reorder]: ['正在调整排序...'],
}
/**
 * Rows the service doesn't know yet drop out: the ids a, none and b give a and b.
 */
const idsOf = (rows: Row[]) => rows.flatMap(({ id }) => id || [])
const sure = (content: string) => showModal({ title: '提示', content })

/**
 * The rows of the editor page. With a saved record each change goes to the service at once; without one the page that
 * asked gets them all.
 */
export function useCheckItemEditor() {
  const { query, given, answer, close } = usePage()
  const { bizId = '', bizType = '1' } = query
  // A missing editType means readOnly, under which neither deleting nor withdrawing fits a row.
  const editType: EditType = Number(query.editType ?? EditType.readOnly)
  // May be missing: save then returns false and load tells of a failure.
  const record = checkItemCalls(bizType, bizId)
  const loaded = ref(false)
  const { rows, focused, show, add, edit, drop, inTurn, remove, leave } = useItemRows(() => ({
    editType,
    bizId,
    deletesEmptied: true,
    save,
    executorEdit,
  }))

  // Leaves out what only the editor needs. Without a bizId a draft counts as the name while it is
  // still being typed, so nothing is lost if the user goes back from an open field. With one, only
  // the row's own name counts. Rows with neither id nor name are left out.
  const result = computed(() =>
    rows.value
      .map(({ key, draft, isSending, isTried, ...item }) =>
        bizId || draft === undefined ? item : { ...item, name: draft.trim() },
      )
      .filter((item) => item.id || item.name),
  )
  watch(result, answer)

  // Within this function answer is the service's reply and hides the page's answer of the same
  // name.
  async function load() {
    const answer = record && (await answerOf(record.load()))
    if (answer?.statusCode === 100 && answer.data) {
      show(answer.data.checkItems ?? answer.data.items ?? [])
      loaded.value = true
      return
    }
    toast(answer?.msg || FAILED)
    // Only a page that has never shown its items closes; after a later failure the rows stay as
    // they are.
    if (!loaded.value) setTimeout(close, 500)
  }

  const { submit } = useSubmit({
    offline: FAILED,
    refused(why, { statusCode, isUnheard }) {
      toast(why)
      if (statusCode > 100 || isUnheard) load() // somebody was quicker, or it has arrived
    },
  })
  // Callers take the result as whether the change was accepted, so it has to be passed on.
  const post = (send: () => Promise<Envelope>, told?: string) => submit(send, ({ msg }) => toast(told ?? msg))
  async function save(change: CheckItemChange, loadingText = WORDS[change.type][0]) {
    if (!record || !(await post(() => record.save(change, loadingText), WORDS[change.type][1]))) return false
    if (change.type === ItemEdit.add) await load() // the service gives new items their ids
    return true
  }
  async function executorEdit(request: CheckItemRequest) {
    const isAsked = await post(() => exeSingleEdit(request, '正在修改...'))
    if (isAsked) await load()
    return isAsked
  }

  // Without a bizId the draft becomes the name at once, and a row left blank is dropped. Enter
  // opens the next row in both cases.
  function leaveField(row: Row, byEnter: boolean) {
    if (bizId) return leave(row, byEnter)
    const name = row.draft?.trim()
    if (name) Object.assign(row, { name, draft: undefined })
    else drop(row)
    if (byEnter) add()
  }

  async function reorder(next: Row[]) {
    const before = rows.value
    rows.value = next
    // Read back from the ref, which may hand out a reactive proxy instead of the array it was
    // given. Comparing with next could then report a change that never happened.
    const shown = rows.value
    const displayOrderIds = idsOf(next)
    // Only the order of saved items matters to the service. Moving an unsaved row from the end of
    // a, b to between them still gives a,b, so nothing is sent.
    if (!bizId || String(displayOrderIds) === String(idsOf(before))) return
    const isSaved = await inTurn(() => save({ type: ItemEdit.reorder, displayOrderIds }))
    // An item that was just being saved has brought back the old order.
    if (rows.value !== shown) await load()
    else if (!isSaved) rows.value = before
  }

  async function addBatch(lines: string[]) {
    // The lines go out as one addition, and save then loads the rows with their ids.
    if (bizId) return inTurn(() => save({ type: ItemEdit.add, name: lines }, '保存中...'))
    focused.value = undefined
    for (const draft of lines) {
      // Blank open rows are filled before new ones are added: with one blank row, the lines x and
      // y put x into it and y into a new row. A row without a draft isn't blank in this sense.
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
  async function askToRemove(row: Row) {
    const isUnwritten = !row.id && !row.draft?.trim()
    if (isUnwritten || (await sure('确定要删除该检查项吗？'))) await inTurn(() => remove(row))
  }
  async function withdraw() {
    // The service takes back all that was asked for, not this item alone.
    const count = rows.value.filter(({ isChange }) => isChange).length
    const question = count > 1 ? `${count}个检查项的修改会一起取消，确定吗？` : '确定要取消该检查项的修改吗？'
    if (!(await sure(question))) return
    if (await inTurn(() => post(() => exeCancelSingleEdit({ id: bizId }, '')))) await load()
  }
  // Query values are text, so only the word true counts. Without a bizId there is no saved record
  // to split up.
  const canDecompose = query.enableDecompose === 'true' && !!bizId
  const actions = [
    { name: '分解', color: '#4CAF50', run: decompose, fits: (row: Row) => canDecompose && !!row.id && isEditable(row) },
    {
      name: '删除',
      color: '#ff5555',
      run: askToRemove,
      fits: (row: Row) => editType === EditType.direct && isEditable(row),
    },
    {
      name: '取消修改',
      color: '#999999',
      run: withdraw,
      fits: (row: Row) => editType === EditType.request && !!row.isChange,
    },
  ]
  // Deleting needs direct and withdrawing needs request, so a row never offers both.
  const actionsOf = (row: Row) => actions.filter(({ fits }) => fits(row))

  if (bizId) load()
  else {
    show((given as CheckItemRecord[] | undefined) ?? [])
    loaded.value = true
    // With nothing handed over, the user starts in a new row instead of an empty page.
    if (!rows.value.length) add()
  }

  return {
    rows,
    loaded,
    focused,
    editType,
    isTask: bizType === '1',
    add,
    edit,
    leaveField,
    reorder,
    addBatch,
    actionsOf,
  }
}
