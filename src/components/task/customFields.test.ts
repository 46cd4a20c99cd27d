/*
 * Builds one field per row of a table and checks both how it reads and whether it counts as
 * filled.
 */
import { expect, test } from 'vitest'
import { type CustomField, Kind } from '@/api/customField'
import { isFilled, textOf } from './customFields'

/**
 * Options are found by value but read in their own order, so '[2,0]' gives 甲 before 丙.
 */
const data = ['甲', '乙', '丙'].map((text, value) => ({ text, value }))
const photo = { attachs: [{ id: '1', fileName: 'a.png', isImage: true, thumbnail: '', url: '/1', fileSizeStr: '' }] }

test.each([
  [Kind.line, '泵房', '泵房', true],
  [Kind.line, null, '', false],
  [Kind.number, '12.50', '12.5', true],
  [Kind.number, '0', '0', false],
  [Kind.number, '待定', '待定', false],
  [Kind.choice, '0', '甲', true],
  [Kind.choice, '', '', false],
  [Kind.choices, '[2,0]', '甲 丙', true],
  [Kind.choices, [2, 0], '甲 丙', true],
  [Kind.choices, '[]', '', true],
  [Kind.choices, '甲', '', false],
  [Kind.amount, '0', '0', true],
  [Kind.files, '["/1"]', '["/1"]', true],
])('kind %i with %j reads %j; filled: %s', (type, value, text, filled) => {
  // Each field carries the attachment, yet only a files field is judged by it. That is why the
  // empty line field still counts as unfilled.
  const field = { id: '1', groupId: '1', title: '', type, value, data, ...photo } as unknown as CustomField
  expect(textOf(field)).toBe(text)
  expect(isFilled(field)).toBe(filled)
})
