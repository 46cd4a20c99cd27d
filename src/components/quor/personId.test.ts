/*
 * Runs `personId` over plain ids, nested people and flat fields: an executor goes before a
 * creator, an empty one is passed over, and a row's own `id` comes last.
 */
import { expect, test } from 'vitest'
import { personId } from './personId'

test.each([
  ['an id itself', 'u1', 'u1'],
  ['a plain person', { id: 'u1', name: '李' }, 'u1'],
  ['a row with its executor', { id: 'task', executor: { id: 'u2' }, creator: { id: 'u3' } }, 'u2'],
  ['a row whose executor is unknown', { id: 'task', executor: {}, creator: { userId: 'u3' } }, 'u3'],
  ['a row with flat ids', { id: 'task', creatorId: 'u4' }, 'u4'],
  ['nobody', undefined, undefined],
])('the person of %s', (_, user, id) => {
  expect(personId(user)).toBe(id)
})
