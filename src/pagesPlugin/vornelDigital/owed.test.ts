/*
 * Checks that debts are kept apart by user and company and found by the type of their sale.
 * Settling 'a' removes that one alone: 'b', of type 4, is still there for the same fitter.
 */
import { expect, test } from 'vitest'
import { store } from '@/store'
import { keepOwed, owedFor, owedPlace, settle } from './owed'

const signIn = (userId: string, enterpriseId: string) =>
  store.account.setUserInfo({ userId, enterpriseId } as typeof store.userInfo)

test('what a customer owes for a sale is for the fitter’s eyes only, in that company, until it is settled', () => {
  const owed = (id: string, type: 4 | 7) => ({ needPayMoney: 55, sale: { id, type, customer: '王小明' } })
  signIn('fitter', 'gas')
  keepOwed(owedPlace(), owed('a', 7))
  keepOwed(owedPlace(), owed('b', 4))
  signIn('colleague', 'gas')
  expect(owedFor(7)).toEqual([])
  signIn('fitter', 'another')
  expect(owedFor(7)).toEqual([])
  signIn('fitter', 'gas')
  expect(owedFor(7)).toEqual([owed('a', 7)])
  settle('a')
  expect([...owedFor(7), ...owedFor(4)]).toEqual([owed('b', 4)])
})
