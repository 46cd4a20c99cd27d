import { expect, test } from 'vitest'
import { partsOf } from './fields'

const names = (order: object) =>
  partsOf({ id: 'order', completedAttachList: [], ...order }).flatMap(({ lines }) => lines.map(([name]) => name))

test('what an order may do without has no line until it is there', () => {
  const given = { businessManager: { name: '许晴' }, area: '浦东', arrivalWeight: 30, loss: 0.2, remark: '走北门' }
  const all = names({ ...given, type: 2, deliverTime: '2026-05-04 10:20' })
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
