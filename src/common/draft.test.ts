/*
 * Checks the merging and comparing of form values with plain data, without a page or a service.
 * The table passes one earlier version to `upToDate`, a further test passes two, and the last one
 * covers `isSame`, on which every merge rests.
 */
import { expect, test } from 'vitest'
import { isSame, upToDate } from './draft'

const row = (id: string, count: unknown) => ({ id, count })

// Each row gives what the form holds, what was read before, what the service has now, and the
// merged result. A value counts as untouched if it equals what was read: "36" equals 36, so 40
// replaces it.
test.each<[what: string, typed: unknown, read: unknown, now: unknown, expected: unknown]>([
  ['what nobody touched is as it is by now', 'A', 'A', 'B', 'B'],
  ['what the user has typed stays', 'C', 'A', 'B', 'C'],
  ['a stored figure is the typed text', { price: '36' }, { price: 36 }, { price: 40 }, { price: 40 }],
  ['each field by itself', { a: 'A', b: 'mine' }, { a: 'A', b: '' }, { a: 'B', b: 'B' }, { a: 'B', b: 'mine' }],
  ['a field that the user empties stays empty', { a: '' }, { a: 'A' }, { a: 'B' }, { a: '' }],
  [
    'the same rows are compared field by field, in the order on the screen',
    [{ ...row('1', 5), name: 'x' }, row('2', 2)],
    [{ ...row('1', 1), name: 'x' }, row('2', 2)],
    [row('2', 3), { ...row('1', 1), name: 'y' }],
    [{ ...row('1', 5), name: 'y' }, row('2', 3)],
  ],
  ['any other list is one value', [row('1', 5)], [row('1', 1)], [row('1', 1), row('2', 2)], [row('1', 5)]],
  ['so is one whose new rows have no id yet', [row('', 5)], [row('', 1)], [row('', 2)], [row('', 5)]],
  [
    'another chosen record counts as a whole',
    { id: '2', name: 'b' },
    { id: '1', name: 'a' },
    { id: '3' },
    { id: '2', name: 'b' },
  ],
])('%s', (_, typed, read, now, expected) => {
  expect(upToDate(typed, [read], now)).toEqual(expected)
})

// `a` differs from one of the two versions, so "A" stays although the first version has it too.
// `b` equals both and becomes "C".
test('after a lost answer a value that was set back is the user’s own', () => {
  expect(
    upToDate(
      { a: 'A', b: 'B' },
      [
        { a: 'A', b: 'B' },
        { a: 'mine', b: 'B' },
      ],
      { a: 'mine', b: 'C' },
    ),
  ).toEqual({
    a: 'A',
    b: 'C',
  })
})

// Null and "" become undefined, which JSON leaves out of objects, so both sides read "{}".
test('an empty field is empty in whatever way, a switch that is off isn’t', () => {
  expect(isSame({ a: null, b: '' }, { a: '', b: undefined })).toBe(true)
  expect(isSame(false, undefined)).toBe(false)
})
