/*
 * Checks the rules for salary items and the way of a scheme from the service into a draft and back
 * into a payload. The table feeds `faultOf` one deviation at a time from an item that is otherwise
 * valid. The later tests chain `schemeDraft` and `payloadOf`, so what either of them drops or
 * changes shows in the result.
 */
import { expect, test } from 'vitest'
import type { SalaryItem } from '@/api/salary'
import { faultOf, type ItemDraft, newItem, newScheme, payloadOf, schemeDraft } from './scheme'

/**
 * Valid as it stands, a fixed amount of 100, so a fault found in a row of the table comes from
 * what that row overrides.
 */
const item = (more: Partial<ItemDraft>): ItemDraft => ({
  ...newItem(),
  code: 'Basic',
  name: '底薪',
  defaultAmount: '100',
  ...more,
})

// The first two rows sit right on the limits: the highest amount, and a code of one letter and 29
// digits, 30 characters in all.
test.each<[string | undefined, Partial<ItemDraft>]>([
  [undefined, { defaultAmount: '999999999.99' }],
  [undefined, { code: `A${'1'.repeat(29)}` }],
  ['第 2 项请填写 Code', { code: ' ' }],
  ['第 2 项 Code 需以字母开头，最长 30 位（字母、数字、下划线）', { code: '1a' }],
  ['第 2 项 Code 需以字母开头，最长 30 位（字母、数字、下划线）', { code: 'a-b' }],
  ['Code「first」重复，请修改', { code: 'first' }],
  ['第 2 项请填写工资项名称', { name: '' }],
  ['工资项「底薪」为固定金额项，请填写金额', { defaultAmount: '' }],
  ['工资项「底薪」金额需在 0 ~ 999999999.99 之间', { defaultAmount: '1000000000' }],
  ['工资项「底薪」金额需在 0 ~ 999999999.99 之间', { defaultAmount: '-1' }],
  ['工资项「底薪」为公式项，请填写公式', { itemType: 2, formula: ' ' }],
  ['工资项「底薪」为考勤项，请选择考勤字段', { itemType: 4 }],
])('%s: %o', (text, more) => {
  // The item under test comes second, hence 第 2 项 in the texts. The one before it is coded
  // `First`, so that `first` clashes although its case differs.
  expect(faultOf([item({ code: 'First' }), item(more)])?.text).toBe(text)
})

test('a scheme is sent back as it came: with its version, its people and bare attendance fields', () => {
  // Group 2 with `isDeduction` still false, and a sort of 5 for the only item: both have to be
  // derived anew, as true and 1.
  const stored = {
    ...item({ id: 'item-1', itemType: 4, groupType: 2, attendanceField: 'attendance.leaveHours' }),
    defaultAmount: null,
    sort: 5,
  }
  const scheme = {
    id: 's-1',
    name: ' 专项 ',
    scopeType: 3,
    scopeIds: [7],
    isDefault: false,
    version: 2,
    items: [stored],
  }
  const sent = payloadOf(schemeDraft(scheme), scheme.id, scheme.version)
  expect(sent).toMatchObject({ id: 's-1', name: '专项', scopeIds: ['7'], version: 2 })
  expect(sent.items[0]).toMatchObject({
    attendanceField: 'leaveHours',
    defaultAmount: null,
    isDeduction: true,
    sort: 1,
  })
  // Without an id there is no version either, not even a key with undefined.
  expect(payloadOf(newScheme())).not.toHaveProperty('version')
})

test('what a stored item doesn’t say of itself isn’t shown to employees, nor counted in', () => {
  // Both flags are taken out because `newItem` sets them to true, and the draft mustn't inherit
  // that.
  const { visibleToEmployee: _, includeInTotal: __, ...stored } = { ...item({ id: 'item-1' }), defaultAmount: 100 }
  const scheme = { id: 's-1', name: '专项', scopeIds: [], items: [stored as unknown as SalaryItem] }
  expect(payloadOf(schemeDraft(scheme)).items[0]).toMatchObject({ visibleToEmployee: false, includeInTotal: false })
})
