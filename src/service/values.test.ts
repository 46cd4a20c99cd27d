/*
 * Sends sample answers of a fake service through `request` and compares the data that comes out.
 * The tests share the sample `sent` and differ in path and options: moments and figures are
 * converted, moments alone, or neither.
 */
import { beforeEach, expect, test } from 'vitest'
import { fakeService, freshApp } from '../../tests/service'
import { request } from './request'

beforeEach(freshApp)

/**
 * 1799024400000 is 01:00 UTC, so 09:00 in Beijing; nine hours less is Beijing's midnight, which is
 * written as a plain day. `expireTime` lies past the latest moment and is capped. `hour` has a
 * figure's name but a needless 0, and `name` has a figure's look but not its name, so both stay
 * texts.
 */
const sent = {
  closingTime: '/Date(1799024400000)/',
  addTime: '/Date(1799024405000)/',
  birthday: '/Date(1798992000000)/',
  remindTime: '/Date(-62135596800000)/',
  expireTime: '/Date(253402300799999)/',
  score: '36.00',
  hour: '09',
  list: [{ taskScoreList: ['-2.50', '8'], progress: null, price: '面议' }],
  name: '2.0',
}

test('moments and figures read alike, in whatever way the service writes them', async () => {
  fakeService({ '/task/detail': { statusCode: 100, data: sent } })
  expect((await request('/task/detail')).data).toEqual({
    closingTime: '2027-01-04 09:00',
    addTime: '2027-01-04 09:00:05',
    birthday: '2027-01-04',
    remindTime: '0001-01-01 08:00',
    expireTime: '9999-12-31',
    score: 36,
    hour: '09',
    list: [{ taskScoreList: [-2.5, 8], progress: null, price: '面议' }],
    name: '2.0',
  })
})

test('a call that only shows its figures gets them as the service writes them', async () => {
  fakeService({ '/pay/info': { statusCode: 100, data: { payTime: sent.closingTime, list: [{ amount: '45.50' }] } } })
  expect((await request('/pay/info', { keepsFigures: true })).data).toEqual({
    payTime: '2027-01-04 09:00',
    list: [{ amount: '45.50' }],
  })
})

test('what the assistant writes keeps its moment, which is read by the phone’s clock', async () => {
  fakeService({ '/chatAI/result': { statusCode: 100, data: sent } })
  expect((await request('/chatAI/result')).data).toEqual(sent)
})
