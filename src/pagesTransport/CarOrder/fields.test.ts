/*
 * Checks which lines a car order gets and how its figures read on the page and in the list. The
 * first test compares the line names of a full sale with those of a bare purchase. The second
 * sends a faked answer through the API functions, so what they do to the figures is covered too.
 */
import { expect, test } from 'vitest'
import { getCarOrderDetail, getRestockList } from '@/api/carOrder'
import { fakeService, freshApp } from '../../../tests/service'
import { restockCard } from '../cards'
import { partsOf } from './fields'

const names = (order: object) =>
  partsOf({ id: 'order', completedAttachList: [], ...order }).flatMap(({ lines }) => lines.map(([name]) => name))

test('what an order may do without has no line until it is there', () => {
  const given = { businessManager: { name: '许晴' }, area: '浦东', arrivalWeight: 30, loss: 0.2, remark: '走北门' }
  const all = names({ ...given, type: 2, deliverTime: '2026-05-04 10:20' })
  // One of the two is for `sellTime` and is there by the type alone, though no such time is given;
  // the other is for `deliverTime`.
  expect(all.filter((name) => name === '出货日期')).toHaveLength(2)
  const bare = names({ type: 1, arrivalWeight: 0, deliverTime: '0001-01-01' })
  expect(all.filter((name) => !bare.includes(name))).toEqual([
    '出货日期',
    '出货日期',
    '业务员',
    '区域',
    '到站重量',
    '折损',
    '备注',
  ])
})

test('weights and money read as the service writes them, in the list as on the page', async () => {
  await freshApp()
  const order = { id: 'order', factoryWeight: '32.50', arrivalWeight: '0.00', totalMoney: '2232.00' }
  fakeService({
    '/transport/carOrder/detail': { statusCode: 100, data: order },
    '/transport/carOrder/restockList': { statusCode: 100, rows: [order], total: 1 },
  })
  const { data } = await getCarOrderDetail({ id: 'order' })
  const shown = Object.fromEntries(partsOf(data).flatMap(({ lines }) => lines))
  expect(shown).toMatchObject({ 出厂重量: '32.50吨', 总价: '2232.00' })
  // The text `0.00` is truthy, so this holds only as long as the weight is compared as a number.
  expect(shown).not.toHaveProperty('到站重量')
  const { rows } = await getRestockList({ offset: 0, limit: 10 })
  expect(rows.map((row) => restockCard(row).amount)).toEqual(['32.50吨'])
})
