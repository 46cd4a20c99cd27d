/*
 * Tries `merge` on small versions of a value: as it was read, as the user has typed it and as the
 * service has it now. Two tables call it directly, for changes that fit together and for clashes.
 * The stories go through `opened`, `posted`, `answered` and `loaded`, because what was sent, and
 * how that ended, decides whose change a stored value is.
 */
import { expect, test } from 'vitest'
import { answered, loaded, opened, posted, type Values } from './known'
import { merge } from './merge'

const row = (id: string, text = id) => ({ id, text })
const [a, b, c] = [row('a'), row('b'), row('c')]
const mine = row('a', 'mine')
const theirs = row('a', 'theirs')
const added = { id: '', text: 'new' }
const photo = { id: 'a', fileName: '门.jpg', url: '/show?id=1' }
/**
 * Without its host this is `/show?id=1`, as in `photo`. `isSame` compares two files by nothing
 * else, so id and name may differ.
 */
const listed = { id: '1', fileName: '1.jpg', url: 'https://service/show?id=1' }
/**
 * Having only `id` and `name`, it passes `isChoice`, so a list of one is swapped as a whole. A
 * `row` has a `text`, and its lists may grow.
 */
const person = (id: string) => ({ id, name: id })

// For the order, take [a, b] read, [b, a] typed and [a, b, c] now: the service still has a before
// b, so the user's order leads, and c goes last as no row follows it.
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
    'the same person, whose id the service writes in capitals elsewhere',
    [b],
    [b, a],
    [b, row('A', 'a')],
    [b, row('A', 'a')],
  ],
  [
    'the same person, chosen with his picture',
    [],
    [{ id: 'a', img: 'x' }],
    [{ id: 'a', img: '' }],
    [{ id: 'a', img: 'x' }],
  ],
])('what only one has changed stays as he has it: %s', (_, read, typed, now, merged) => {
  expect(merge({ read }, typed, now)).toEqual({ merged, clashes: [] })
})

// A clash names the smallest part that can be identified: a field, else a row. It names the whole
// list for an order, for a field of one person, and for rows without ids whose number has changed,
// here from 1 to 2.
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
    const { merged, clashes } = merge({ read }, typed, now)
    expect(clashes).toEqual([{ path: expect.anything(), ...clash }])
    expect([merged, merge({ read }, typed, now, 'now').merged]).toEqual([typed, now])
  },
)

const [pipe, kept] = [(quantity: number, more = {}) => ({ id: 'pipe', quantity, ...more }), { recordId: 'r1' }]
const fresh = { key: 'new', id: '', text: 'new' }
type Story = [what: string, read: unknown, sent: unknown, stored: unknown, typed: unknown, merged: unknown]

/** What stands in the form once the service has given the record again. */
function after(how: 'unheard' | 'accepted', [, read, sent, stored, typed]: Story) {
  const known = answered(posted(opened({ x: read }), { x: sent }, 0), how)
  const { draft, clashes, known: next } = loaded(known, { x: typed } as Values, { x: stored })
  return { merged: draft.x, clashes, next }
}
// In the story of the figure, the stored `40.00` matches the 40 that was sent, so it is the user's
// own and his 36 stays. Without `sent`, 36 would look unchanged since it was read and give way to
// `40.00`.
test.each<Story>([
  ['a text that has arrived, and was changed again', 'a', 'b', 'b', 'c', 'c'],
  ['a figure that was set back since', 36, 40, '40.00', 36, 36],
  ['a text in the words of the service', 'a', 'R&D  team', 'R&amp;D team', 'R&D  team', 'R&D  team'],
  ['a new row, changed again', [], [pipe(2)], [pipe(2, kept)], [pipe(3)], [pipe(3, kept)]],
  ['a new row, taken back, and one that a colleague has added', [], [a], [{ ...a, ...kept }, b], [], [b]],
  ['a row, changed and then removed', [pipe(1, kept)], [pipe(2, kept)], [pipe(2, kept)], [], []],
  ['a removal that never arrived', [a, b], [b], [a, b], [b], [b]],
  [
    'a new row, stored under an id of its own',
    [a],
    [a, fresh],
    [a, row('b', 'new')],
    [a, fresh],
    [a, { ...fresh, id: 'b' }],
  ],
  ['a file that it lists under another id, name and host', [], [photo], [listed], [photo], [photo]],
  ['what the service never gives back', 1, 0, 1, 0, 0],
])('sent without an answer, it is no colleague’s: %s', (...story) => {
  expect(after('unheard', story)).toMatchObject({ merged: story[5], clashes: [] })
})

// `isStored` lets `withOwnIds` match a new row by its place, but only after trying the content. So
// `fresh` finds b by the text `new`, and c remains the colleague's although it comes first.
test.each<Story>([
  ['a text that the service can’t store as it is', 'a', '好😀', '好?', '好😀', '好😀'],
  ['the same, changed again', 'a', '好😀', '好?', '很好', '很好'],
  ['what it never gives back', 1, 0, 1, 0, 0],
  [
    'a new row with another text and an id',
    [],
    [fresh],
    [row('b', 'NEW')],
    [fresh],
    [{ ...fresh, id: 'b', text: 'NEW' }],
  ],
  [
    'a new row, and one that a colleague has added',
    [],
    [fresh],
    [c, row('b', 'new')],
    [fresh],
    [c, { ...fresh, id: 'b' }],
  ],
])('the first load after an accepted save gives that save in the service’s words: %s', (...story) => {
  const { merged, clashes, next } = after('accepted', story)
  expect({ merged, clashes }).toEqual({ merged: story[5], clashes: [] })
  const [now, own] = [{ x: story[3] }, { x: merged }] as [Values, Values]
  expect(loaded(next, own, now)).toMatchObject({ draft: own, clashes: [] }) // and the second one changes nothing
})

test('what a colleague has changed since it was sent is asked about, and followed where it is nobody’s own', () => {
  // The x is neither the a that was read nor the b that was sent, so it can't be the user's own,
  // and both values are told.
  expect(after('unheard', ['', 'a', 'b', 'x', 'b', ''])).toMatchObject({
    merged: 'b',
    clashes: [{ typed: 'b', now: 'x' }],
  })
  // From here on `好?` counts as read, and `好😀` as the user's wording of it. His screen still shows
  // that wording, so he has changed nothing since, and x is taken without a question.
  const { next } = after('accepted', ['', 'a', '好😀', '好?', '好😀', ''])
  expect(loaded(next, { x: '好😀' }, { x: 'x' })).toMatchObject({ draft: { x: 'x' }, clashes: [] })
})
