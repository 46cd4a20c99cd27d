// What salary schemes consist of, and what is wrong with one that can't be saved.
import type { SalaryItem, Scheme, SchemePayload } from '@/api/salary'
import { madeId } from '@/service/ids'

/**
 * Values count from 1 in the order of the labels, so moving a label changes what is stored for it.
 * 0 stays free to mean that nothing is chosen.
 */
const options = (...labels: string[]) => labels.map((label, at) => ({ label, value: at + 1 }))
export const SCOPES = options('全员', '部门', '指定人')
export const GROUPS = options('应发', '代扣', '其他')
export const TYPES = options('固定金额', '公式', '手动', '考勤')
/**
 * Taken by position: 1, 2 and 4. The gap skips 手动, which needs no further field and so no check of
 * its own.
 */
export const [FIXED, FORMULA, , ATTENDANCE] = TYPES.map(({ value }) => value)
export const ATTENDANCE_FIELDS = [
  { label: '应出勤天数', value: 'shouldDays' },
  { label: '实际出勤天数', value: 'actualDays' },
  { label: '请假小时数', value: 'leaveHours' },
  { label: '加班小时数', value: 'extraHours' },
]
/**
 * Compared strictly: the text '1' doesn't find the value 1 and reads as '-'.
 */
export const labelOf = (list: { label: string; value: string | number }[], wanted: unknown) =>
  list.find(({ value }) => value === wanted)?.label ?? '-'

/** Its place is that in the list alone. */
export type ItemDraft = Omit<SalaryItem, 'defaultAmount' | 'formula' | 'attendanceField' | 'sort'> & {
  /** Of the page alone. */
  key: string
  /**
   * Text as typed, so that an empty field differs from 0; `itemPayload` makes a number of it.
   */
  defaultAmount: string
  formula: string
  attendanceField: string
}
/**
 * The made key tells apart new items, whose ids are all empty.
 */
export const newItem = (): ItemDraft => ({
  key: `new_${madeId()}`,
  id: '',
  code: '',
  name: '',
  groupType: 1,
  itemType: 1,
  defaultAmount: '',
  formula: '',
  attendanceField: '',
  isDeduction: false,
  visibleToEmployee: true,
  includeInTotal: true,
})
/**
 * Stored items lie over a blank one, which fills in whatever keys they lack. The fields after the
 * spread are then set one by one, since null would otherwise get through and a missing flag would
 * take the blank's true. The old sort is dropped: the place in the list replaces it.
 */
const draftOf = ({ sort: _, ...item }: SalaryItem): ItemDraft => {
  const blank = newItem()
  return {
    ...blank,
    ...item,
    key: item.id ? `row_${item.id}` : blank.key,
    groupType: Number(item.groupType) || 1,
    itemType: Number(item.itemType) || 1,
    defaultAmount: String(item.defaultAmount ?? ''),
    formula: item.formula ?? '',
    attendanceField: fieldOf(item),
    isDeduction: !!item.isDeduction,
    visibleToEmployee: !!item.visibleToEmployee,
    includeInTotal: !!item.includeInTotal,
  }
}
/**
 * 'attendance.leaveHours' and 'leaveHours' both give 'leaveHours', the form in which
 * `ATTENDANCE_FIELDS` lists its values; null gives ''.
 */
export const fieldOf = ({ attendanceField }: Pick<SalaryItem, 'attendanceField'>) =>
  (attendanceField ?? '').replace(/^attendance\./, '')

type Named = { id: string; name: string }
/**
 * Departments and members are kept side by side, whichever scope is chosen. Only `payloadOf` picks
 * the list that counts.
 */
export interface SchemeDraft {
  name: string
  scopeType: number
  departments: Named[]
  members: Named[]
  isDefault: boolean
  remark: string
  items: ItemDraft[]
}
export const newScheme = (): SchemeDraft => ({
  name: '',
  scopeType: 1,
  departments: [],
  members: [],
  isDefault: true,
  remark: '',
  items: [],
})
/** The service names nobody whom a scheme covers: only the next choice does. */
export function schemeDraft({ name, scopeType, scopeIds, isDefault, remark, items }: Scheme): SchemeDraft {
  // A scope that is missing or no number becomes 1, for everyone, and then the stored ids are left
  // out of the draft.
  const scope = Number(scopeType) || 1
  // The ids go only to the list of their own scope: with scope 3 and ids [7], members get '7' and
  // departments stay empty. The name is the same placeholder for each of them.
  const chosen = (wanted: number, unnamed: string) =>
    scope === wanted ? scopeIds.map((id) => ({ id: String(id), name: unnamed })) : []
  return {
    name: name ?? '',
    scopeType: scope,
    departments: chosen(2, '已选部门'),
    members: chosen(3, '已选成员'),
    isDefault: !!isDefault,
    remark: remark ?? '',
    items: items.map(draftOf),
  }
}

/** What the formula of an item can name. */
export const variablesFor = (items: ItemDraft[], own: ItemDraft) => [
  ...ATTENDANCE_FIELDS.map(({ label, value }) => ({
    label: `${label} attendance.${value}`,
    value: `attendance.${value}`,
  })),
  ...items
    .filter((item) => item !== own && item.code)
    .map(({ code, name }) => ({ label: `${name} ${code}`.trim(), value: code })),
]

/**
 * One letter and up to 29 more characters make the 30 that the message and the form's maxlength
 * speak of.
 */
const CODE = /^[A-Za-z][A-Za-z0-9_]{0,29}$/
const MOST = 999999999.99
/**
 * Text that is no number becomes NaN, which fails both comparisons. Empty text would pass as 0, so
 * it has to be caught before.
 */
const isAmount = (text: string) => Number(text) >= 0 && Number(text) <= MOST

/** The first thing that is wrong with the items, and with which of them. */
export function faultOf(items: ItemDraft[]): { at: number; text: string } | undefined {
  // -1 points at no item: the list as a whole is at fault.
  if (!items.length) return { at: -1, text: '请至少添加一个工资项' }
  // Codes of the items passed so far, in lower case, since codes that differ only in case count as
  // the same.
  const known = new Set<string>()
  for (const [at, item] of items.entries()) {
    const { groupType, itemType, defaultAmount, formula, attendanceField } = item
    const code = item.code.trim()
    const name = item.name.trim()
    const place = `第 ${at + 1} 项`
    // The order matters, as the first true one is reported: an empty code would also fail the
    // pattern, and an empty amount would pass as 0. Each check is evaluated for every item, so
    // none may throw because an earlier one is true.
    const checks: [isWrong: boolean, text: string][] = [
      [!code, `${place}请填写 Code`],
      [!CODE.test(code), `${place} Code 需以字母开头，最长 30 位（字母、数字、下划线）`],
      [known.has(code.toLowerCase()), `Code「${code}」重复，请修改`],
      [!name, `${place}请填写工资项名称`],
      [!groupType, `${place}请选择分组`],
      [!itemType, `${place}请选择类型`],
      [itemType === FIXED && !defaultAmount.trim(), `工资项「${name}」为固定金额项，请填写金额`],
      [itemType === FIXED && !isAmount(defaultAmount), `工资项「${name}」金额需在 0 ~ ${MOST} 之间`],
      [itemType === FORMULA && !formula.trim(), `工资项「${name}」为公式项，请填写公式`],
      [itemType === ATTENDANCE && !attendanceField, `工资项「${name}」为考勤项，请选择考勤字段`],
    ]
    const wrong = checks.find(([isWrong]) => isWrong)
    if (wrong) return { at, text: wrong[1] }
    // Added only after the checks, or each item would clash with itself. Of two equal codes it is
    // thus the later one that is reported.
    known.add(code.toLowerCase())
  }
}

/**
 * Only what belongs to the item's type is sent: an amount left from when it was 固定金额 becomes null
 * once it is a formula. `map` hands in the index, so the first item gets sort 1. The amount is
 * converted unchecked, so `faultOf` has to pass the items first.
 */
const itemPayload = ({ key: _, ...item }: ItemDraft, at: number): SalaryItem => {
  const { groupType, itemType, defaultAmount, formula, attendanceField } = item
  return {
    ...item,
    code: item.code.trim(),
    name: item.name.trim(),
    defaultAmount: itemType === FIXED ? Number(defaultAmount) : null,
    formula: itemType === FORMULA ? formula.trim() : '',
    attendanceField: itemType === ATTENDANCE ? attendanceField : '',
    isDeduction: groupType === 2 || (groupType === 3 && item.isDeduction),
    sort: at + 1,
  }
}
/**
 * The version goes along only with an id: spreading an empty id adds nothing, so a new scheme has
 * no such key.
 */
export function payloadOf(draft: SchemeDraft, id = '', version?: Scheme['version']): SchemePayload {
  const { name, scopeType, departments, members, isDefault, remark, items } = draft
  // Scope 1 picks the empty list, 2 the departments, 3 the members; any other value sends no ids.
  const chosen = [[], departments, members][scopeType - 1] ?? []
  return {
    id,
    name: name.trim(),
    scopeType,
    scopeIds: chosen.map((one) => one.id),
    isDefault,
    remark,
    items: items.map(itemPayload),
    ...(id && { version }),
  }
}
