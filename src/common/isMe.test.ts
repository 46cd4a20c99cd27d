/*
 * Checks that capitals in an id make no difference, and that a missing id is nobody's, even while
 * no user is signed in.
 */
import { expect, test } from 'vitest'
import type { UserRecord } from '@/api/user'
import { store } from '@/store'
import { isMe } from './isMe'

test.each([
  ['in capitals', 'A1B2-C3', 'a1b2-c3', true],
  ['of somebody else', 'a1b2-c4', 'a1b2-c3', false],
  ['that is missing, before the user is known', undefined, undefined, false],
])('an id %s', (_, id, userId, expected) => {
  store.account.setUserInfo(userId ? ({ userId } as UserRecord) : undefined)
  expect(isMe(id)).toBe(expected)
})
