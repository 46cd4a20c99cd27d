// The rows in which a salary item is filled in.
import type { FormRow } from '@/common/form'
import { ATTENDANCE, ATTENDANCE_FIELDS, FIXED, FORMULA, GROUPS, type ItemDraft, TYPES } from './scheme'

/**
 * At most one of the amount, formula and attendance rows has a true `when`: type 1 gives the
 * amount, 2 the formula, 4 the attendance field, and 3 none. These conditions are worked out at
 * the call, so a changed type needs the rows to be built again. The code can be typed only while
 * the item has no id.
 */
export const itemRows = (item: ItemDraft): FormRow<ItemDraft>[] => [
  { kind: 'text', key: 'code', label: 'Code', hint: '字母开头，最长30', maxlength: 30, readonly: !!item.id },
  { kind: 'text', key: 'name', label: '名称', hint: '工资项名称', maxlength: 50 },
  { kind: 'choice', key: 'groupType', label: '分组', options: GROUPS },
  { kind: 'choice', key: 'itemType', label: '类型', options: TYPES },
  { kind: 'number', key: 'defaultAmount', label: '固定金额', when: item.itemType === FIXED },
  {
    kind: 'long',
    key: 'formula',
    label: '公式',
    hint: '支持 + - * / ( ) 数字 {Code} attendance.*',
    maxlength: -1, // whatever it is cut by, pay is computed from the rest
    height: 24,
    when: item.itemType === FORMULA,
  },
  {
    kind: 'choice',
    key: 'attendanceField',
    label: '考勤字段',
    options: ATTENDANCE_FIELDS,
    when: item.itemType === ATTENDANCE,
  },
]
/**
 * The two 减项 rows have opposite conditions. Only in group 3 is the switch's value sent; for the
 * other groups `itemPayload` derives it from the group: true for 2, false for 1.
 */
export const itemFlags = (item: ItemDraft): FormRow<ItemDraft>[] => [
  { kind: 'fixed', label: '减项', text: item.isDeduction ? '是' : '否', when: item.groupType !== 3 },
  { kind: 'switch', key: 'isDeduction', label: '减项', when: item.groupType === 3 },
  { kind: 'switch', key: 'visibleToEmployee', label: '员工可见' },
  { kind: 'switch', key: 'includeInTotal', label: '计入合计' },
]
