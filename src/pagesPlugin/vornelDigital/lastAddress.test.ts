/*
 * Checks that a kept address belongs to the pair of user and company: a colleague finds '', so
 * does the same user in another company, and the first pair finds it again.
 */
import { expect, test } from 'vitest'
import { store } from '@/store'
import { keepAddress, lastAddress } from './lastAddress'

const signIn = (userId: string, enterpriseId: string) =>
  store.account.setUserInfo({ userId, enterpriseId } as typeof store.userInfo)

test('a customer’s address is offered again to who typed it, and to nobody else on the phone', () => {
  signIn('fitter', 'gas')
  keepAddress('杭州市 幸福里小区 3栋')
  signIn('colleague', 'gas')
  expect(lastAddress()).toBe('')
  signIn('fitter', 'another')
  expect(lastAddress()).toBe('')
  signIn('fitter', 'gas')
  expect(lastAddress()).toBe('杭州市 幸福里小区 3栋')
})
