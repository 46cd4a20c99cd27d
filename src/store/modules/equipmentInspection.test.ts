/*
 * Counts the calls for the configuration to check that `getConfig` keeps it per user: a repeated
 * question is answered from the store, while another sign-in changes the owner and leads to a new
 * call.
 */
import { expect, test } from 'vitest'
import { store } from '@/store'
import { fakeService, signedIn } from '../../../tests/service'

test('what one user may do is asked once, and never holds for the next', async () => {
  let create = true
  const path = '/equipmentInspection/plan/config'
  const calls = fakeService({ [path]: () => ({ statusCode: 100, data: { create } }) })
  const mayCreate = async () => (await store.equipmentInspection.getConfig()).create
  signedIn()
  expect([await mayCreate(), await mayCreate(), calls.length]).toEqual([true, true, 1])
  create = false
  signedIn('token-2', 'user-2')
  expect([await mayCreate(), calls.length]).toEqual([false, 2])
})
