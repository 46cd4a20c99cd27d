// What a proposed operation is called, and what it is going to do, in words.
import { formatChatAIExpireTime } from '../talk/time'
import { isRecord, type Row, textIn, wordsIn } from '../visual/loose'

/**
 * Keys are in lower case and without `mcp_`, so a text has to be brought to that form before it is
 * looked up.
 */
const TITLES: Record<string, string> = {
  task_create: '创建任务',
  task_update: '修改任务',
  task_execute_action: '执行任务操作',
  task_submit_progress: '提交任务进展',
  project_action: '执行项目操作',
  objective_action: '执行目标操作',
  score_apply: '提交贡献点申请',
  score_apply_action: '处理贡献点申请',
  note_create: '创建便签',
  note_action: '执行便签操作',
  employee_search: '查询员工',
  task_list: '查询任务',
}
/**
 * `hasOwn` keeps a word such as `constructor` from finding what each object inherits.
 */
const titleFor = (key: string) => (Object.hasOwn(TITLES, key) ? TITLES[key]! : '')
/** The title of an operation, or the words themselves. */
export const operationTitle = (text: unknown) =>
  titleFor(textIn(text).toLowerCase().replace(/^mcp_/, '')) || textIn(text)

/**
 * Entries that aren't records are skipped, and a missing list counts as empty.
 */
const itemsIn = (items: unknown[] | undefined, beginning: string) =>
  (items ?? []).filter(isRecord).filter(({ key }) => textIn(key).startsWith(beginning))

/**
 * Drops a full-width bracket at the end, so `task_create（1 项）` is looked up as `task_create`.
 * Unlike `operationTitle` it leaves `mcp_` in place, and an unknown operation is shown in full,
 * with its bracket.
 */
const labelOf = ({ value }: Row) =>
  titleFor(
    textIn(value)
      .replace(/（.*）$/s, '')
      .toLowerCase(),
  ) || textIn(value)
/** All that is going to be done: nobody should agree to more than he reads. */
export const approvalOperationLabel = (items?: unknown[]) =>
  [...new Set(itemsIn(items, 'operation_').map(labelOf))].filter(Boolean).join('、') || '业务操作'
export const approvalCardTitle = (title?: string, items?: unknown[]) =>
  operationTitle(title) || approvalOperationLabel(items)

const LABELS: Record<string, string> = {
  name: '任务名称',
  title: '名称',
  content: '内容',
  action: '操作',
  field: '修改字段',
  value: '修改内容',
  assigneeVirtualIds: '负责人',
  dueAt: '截止时间',
  startAt: '开始时间',
  endAt: '结束时间',
  priority: '优先级',
  score: '贡献点',
  checkItems: '检查项',
  projectId: '关联项目',
  objectiveId: '关联目标',
  taskId: '关联任务',
  remark: '说明',
  reason: '原因',
  executeDuration: '执行时长',
}
/**
 * Makes a label from a key that has none: `copyTo` becomes `Copy To`.
 */
const words = (name: string) => {
  const text = name.replace(/[A-Z]/g, ' $&')
  return text.charAt(0).toUpperCase() + text.slice(1)
}
/** They mean something to the service alone. */
const HIDDEN = /virtualids?|mutationid|token|requestid|sessionid/i

/**
 * Tags become spaces and don't just vanish, so that the words of neighbouring paragraphs don't run
 * together.
 */
const plain = (html: unknown) =>
  String(html)
    .replace(/<[^>]*>|&nbsp;/gi, ' ')
    .replace(/\s+/g, ' ')
    .trim()

/**
 * These get neither null, an empty text nor a record, because `format` deals with those first.
 */
const FORMATS: Record<string, (value: unknown) => string> = {
  content: plain,
  // The ids would tell a reader nothing, so it is only said that somebody is chosen. An empty list
  // gives an empty text, and the row is dropped later.
  assigneeVirtualIds: (value) => (Array.isArray(value) && !value.length ? '' : '已指定负责人'),
  score: (value) => `${value} 点`,
  dueAt: formatChatAIExpireTime,
  startAt: formatChatAIExpireTime,
  endAt: formatChatAIExpireTime,
}
function format(name: string, value: unknown) {
  if (value == null || value === '') return ''
  // Stands before the formats, since `plain` would turn an object into `[object Object]`.
  if (isRecord(value)) return '已填写'
  if (Object.hasOwn(FORMATS, name)) return FORMATS[name]!(value)
  return wordsIn(value)
}

/**
 * No value gives an empty record, meaning that there are no arguments. Undefined means that the
 * text couldn't be read, or that it holds something other than a record, such as a number.
 */
function parse(value: unknown): Row | undefined {
  try {
    const found: unknown = value == null ? {} : JSON.parse(String(value))
    return isRecord(found) ? found : undefined
  } catch {
    return
  }
}
export interface ParameterGroup {
  /** Only where there are several. */
  label: string
  rows: { key: string; label: string; value: string }[]
}
/**
 * Gives one group for each `arguments_` item, in their order. Hidden keys are left out, except
 * `assigneeVirtualIds`, which matches the pattern too but has words of its own.
 */
export function approvalParameterRows(items?: unknown[]): ParameterGroup[] {
  const sets = itemsIn(items, 'arguments_')
  return sets.map(({ value }, at) => {
    const fields = parse(value)
    const rows = Object.entries(fields ?? {})
      .filter(([name]) => name === 'assigneeVirtualIds' || !HIDDEN.test(name))
      .map(([name, value]) => ({
        key: name,
        label: Object.hasOwn(LABELS, name) ? LABELS[name]! : words(name),
        value: format(name, value),
      }))
    // Arguments that can't be read still get a line, so the card doesn't look as if there were
    // none.
    const unread = !fields && textIn(value) ? [{ key: 'fallback', label: '说明', value: '操作参数已准备' }] : []
    // Rows are dropped by their finished text, so a score of 0 stays, as `0 点`.
    return { label: sets.length > 1 ? `第${at + 1}项` : '', rows: [...rows.filter((row) => row.value), ...unread] }
  })
}
