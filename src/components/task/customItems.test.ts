/*
 * Sends fields through `itemsOf` and straight on through `valuesOf`, as a form does that is
 * submitted untouched, and checks that the service gets back a value it can read.
 */
import { expect, test } from 'vitest'
import { type CustomField, type CustomFieldGroup, Kind } from '@/api/customField'
import { itemsOf, valuesOf } from './customItems'

// Only a limited number is parsed: '12件' becomes 12, while the unlimited '12.50' keeps its last
// zero.
test.each<[Kind, value: unknown, limited: boolean, sent: unknown]>([
  [Kind.line, '', false, ''],
  [Kind.number, '12.50', false, '12.50'],
  [Kind.number, '12.50', true, 12.5],
  [Kind.number, '12件', true, 12],
  [Kind.number, null, true, ''],
  [Kind.choice, '0', false, '0'],
  [Kind.choices, '[2,0]', false, '[2,0]'],
  [Kind.choices, [2, 0], false, '[2,0]'],
  [Kind.choices, '', false, '[]'],
  [Kind.choices, '甲', false, '[]'],
  [Kind.files, '["/1"]', false, '["/1"]'],
  [Kind.files, ['/1'], false, '["/1"]'],
  [Kind.files, null, false, null],
])('a field of kind %i that arrives as %j (limited: %s) is sent back as %j', (type, value, numberLimit, sent) => {
  const field = { id: 'field', groupId: 'group', title: '', type, value, numberLimit } as CustomField
  const groups = itemsOf([{ id: 'group', type: 2, itemList: [field] }])
  // The group's type must be gone too, since `toEqual` would report the extra key.
  expect(valuesOf(groups)).toEqual([{ id: 'group', itemList: [{ id: 'field', value: sent }] }])
})

test('a group may come without its fields', () => {
  const group = { id: 'group', type: 2, itemList: null } as unknown as CustomFieldGroup
  // An array in place of null lets `valuesOf` map over the group.
  expect(itemsOf([group])).toEqual([{ ...group, itemList: [] }])
})
