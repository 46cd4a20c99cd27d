/*
 * Checks that `complete` fills gaps at every depth of an answer, and that it rejects an answer
 * whose whole record is missing.
 */
import { expect, test } from 'vitest'
import { NetworkError } from '@/platform/http'
import { complete } from './complete'

const row = { name: '', people: [] }
/**
 * The single row in `rows` is a pattern for each row sent, not a default row: a missing list
 * becomes `[]`, while a null row becomes `row`.
 */
const empty = { title: '', rows: [row], chart: { days: [] } }
const whole = { id: 1, title: 'a', rows: [{ name: 'b', people: ['c'] }], chart: { days: ['d'] } }

test.each<[string, object, object]>([
  ['a whole answer stays as it is', whole, whole],
  ['what is missing reads as empty', { id: 1 }, { id: 1, title: '', rows: [], chart: { days: [] } }],
  ['so does null, in every row', { rows: [{ people: null }, null], chart: null }, { ...empty, rows: [row, row] }],
  ['a text is no list', { rows: 'none', chart: { days: 3 } }, { ...empty, rows: [] }],
])('%s', (_, sent, shown) => {
  expect(complete(sent, empty)).toEqual(shown)
})

// The kind of the empty value decides: null against `[]` gives an empty list, null against a
// record throws.
test('no list is an empty one; no record is no answer', () => {
  expect(complete<string[] | null>(null, [])).toEqual([])
  expect(() => complete<object | null>(null, empty)).toThrow(NetworkError)
})
