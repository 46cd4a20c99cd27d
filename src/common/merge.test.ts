import { expect, test } from 'vitest'
import { merge, withSent } from './merge'

const row = (id: string, text = id) => ({ id, text })
const [a, b, c] = [row('a'), row('b'), row('c')]
const mine = row('a', 'mine')
const theirs = row('a', 'theirs')
const added = { id: '', text: 'new' }
const person = (id: string) => ({ id, name: id })

test.each<[what: string, read: unknown, typed: unknown, now: unknown, merged: unknown]>([
  ['fields that only one of them has changed', { x: 1, y: 1 }, { x: 2, y: 1 }, { x: 1, y: 3 }, { x: 2, y: 3 }],
  ['rows that only one of them has changed', [a, b], [mine, b], [a, row('b', 'theirs')], [mine, row('b', 'theirs')]],
  ['a row that each of them has added', [a], [a, added], [a, b], [a, b, added]],
  ['the first picture that each of them has added', [], [a], [b], [b, a]],
  ['a row that one has removed, and one that the other has', [a, b, c], [b, c], [a, b], [b]],
  ['an order, and a row added meanwhile', [a, b], [b, a], [a, b, c], [b, a, c]],
  ['a row put first, and an order changed meanwhile', [a, b], [added, a, b], [b, a], [b, added, a]],
  ['plain values, as rows of their own', [1, 3], [1, 3, 5], [3, 4], [3, 4, 5]],
  [
    'rows without ids, by their places',
    [{ x: 1 }, { x: 2 }],
    [{ x: 9 }, { x: 2 }],
    [{ x: 1 }, { x: 8 }],
    [{ x: 9 }, { x: 8 }],
  ],
  [
    'answers, in the questions that the company asks by now',
    [{ itemList: [a, b] }],
    [{ itemList: [mine, row('b', 'mine')] }],
    [{ itemList: [a, c] }],
    [{ itemList: [mine, c] }],
  ],
  ['the same change, made twice', [a], [mine], [{ text: 'mine', id: 'a' }], [mine]],
  [
    'the same person, chosen with his picture',
    [],
    [{ id: 'a', img: 'x' }],
    [{ id: 'a', img: '' }],
    [{ id: 'a', img: 'x' }],
  ],
])('what only one has changed stays as he has it: %s', (_, read, typed, now, merged) => {
  expect(merge(read, typed, now)).toEqual({ merged, clashes: [] })
})

test.each<[what: string, read: unknown, typed: unknown, now: unknown, clash: { typed: unknown; now: unknown }]>([
  ['a field of a row', [a, b], [mine, b], [theirs, b], { typed: 'mine', now: 'theirs' }],
  ['a row that the user has removed', [a, b], [b], [theirs, b], { typed: undefined, now: theirs }],
  ['a row that a colleague has removed', [a, b], [mine, b], [b], { typed: mine, now: undefined }],
  [
    'the one person of a field',
    [person('a')],
    [person('b')],
    [person('c')],
    { typed: [person('b')], now: [person('c')] },
  ],
  ['the order', [a, b, c], [b, a, c], [a, c, b], { typed: [b, a, c], now: [a, c, b] }],
  [
    'rows that nothing tells apart',
    [{ x: 1 }],
    [{ x: 2 }],
    [{ x: 1 }, { x: 1 }],
    { typed: [{ x: 2 }], now: [{ x: 1 }, { x: 1 }] },
  ],
])(
  'where both have changed the same, both values are told and either can be taken: %s',
  (_, read, typed, now, clash) => {
    const { merged, clashes } = merge(read, typed, now)
    expect(clashes).toEqual([{ path: expect.anything(), ...clash }])
    expect([merged, merge(read, typed, now, 'now').merged]).toEqual([typed, now])
  },
)

const [pipe, kept] = [(quantity: number, more = {}) => ({ id: 'pipe', quantity, ...more }), { recordId: 'r1' }]
test.each<[what: string, read: unknown, sent: unknown, stored: unknown, typed: unknown, merged: unknown]>([
  ['a text that has arrived, and was changed again', 'a', 'b', 'b', 'c', 'c'],
  ['a new row, changed again', [], [pipe(2)], [pipe(2, kept)], [pipe(3)], [pipe(3)]],
  ['a new row, taken back, and one that a colleague has added', [], [a], [{ ...a, ...kept }, b], [], [b]],
  ['a row, changed and then removed', [pipe(1, kept)], [pipe(2, kept)], [pipe(2, kept)], [], []],
  ['a removal that never arrived', [a, b], [b], [a, b], [b], [b]],
  ['a row that a colleague has removed since', [a, b], [mine, b], [mine], [mine, b], [mine]],
  ['a new row, stored under an id of its own', [a], [a, added], [a, row('b', 'new')], [a, added], [a, row('b', 'new')]],
])('sent without an answer, it is no colleague’s: %s', (_, read, sent, stored, typed, merged) => {
  expect(merge(withSent(read, sent, stored), typed, stored)).toEqual({ merged, clashes: [] })
})
test('what a colleague has changed since it was sent is asked about', () => {
  expect(merge(withSent('a', 'b', 'x'), 'b', 'x').clashes).toHaveLength(1)
})
