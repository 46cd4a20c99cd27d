import { expect, test } from 'vitest'
import type { Due, GasOrder, OrderCounts, PaymentSummary, PriceCategory } from '../../src/api/vornelDigital'
import { company } from '../played'

const PLUGIN = '/plugin/vornelDigital'
const signature = 'data:image/png;base64,iVBORw0KGgo='
const photo = ['/api/comm/res/show?id=1']
const names = (order: GasOrder) => order.clientBtnList.map(({ name }) => name)

test('an order goes its whole way, and is done with its last payment', () => {
  const { ask, told } = company()
  const [me, id] = ['陈志远', 'safe-order-1']
  const order = () => ask<GasOrder>(me, `${PLUGIN}/safeOrder/detail`, { id }).data
  const counts = () => ask<OrderCounts>(me, `${PLUGIN}/safeOrder/myCount`).data
  const step = <T = null>(name: string, more: object = {}) => ask<T>(me, `${PLUGIN}/${name}`, { id, ...more })

  const before = counts()
  expect(told(me)).toContain('新工单「幸福里小区 3 栋安全装置加装」等待接单')
  expect(step('safeOrder/accept').statusCode).toBe(100)
  expect(ask('蔡明', `${PLUGIN}/safeOrder/accept`, { id })).toMatchObject({
    statusCode: 103,
    msg: '该工单已被陈志远接单',
  })
  expect(counts()).toMatchObject({
    pendingAccept: before.pendingAccept! - 1,
    inProcess: before.inProcess! + 1,
  })

  const [category] = ask<PriceCategory[]>(me, `${PLUGIN}/serviceList`, { installationType: 6, orderId: id }).data
  const [pipe, , none] = category!.children![0]!.serviceList!
  const visit = { abnormalStatus: 0, preServicePhoto: photo, gasMaterialType: 1 }
  const short = step('safeOrder/process', { ...visit, gasMaterialList: [{ ...none, quantity: 1 }] })
  expect(short).toMatchObject({ statusCode: 146, msg: '不锈钢波纹管 2米库存不足，背包中可用0根' })
  expect(step('safeOrder/process', { ...visit, gasMaterialList: [{ ...pipe, quantity: 2 }] }).statusCode).toBe(100)
  const [stored] = order().installationMaterialList
  expect(stored).toMatchObject({ quantity: 2, payableAmount: 90, materialType: 1 })

  const { data: sign } = ask<string>(me, `${PLUGIN}/signVerify`, { sign: signature })
  const work = { postServicePhoto: photo, selfInspectionPhoto: photo, isComplete: true, isNotLeakage: true }
  expect(step('safeOrder/complete', work).msg).toBe('请用户签名')
  const { data: due } = step<Due>('safeOrder/complete', { ...work, userSignaturePhoto: sign })
  expect(due).toMatchObject({ needPayMoney: 90, enableOnlinePay: true, payBeforeNeedSubscribeOfficialAccount: true })
  expect(names(order())).toEqual(['pay', 'additionalMaterial'])

  // The customer says no, more is added, and he pays both.
  const { paymentTransactionId: given } = due
  expect(ask(me, `${PLUGIN}/pay/cancel`, { paymentTransactionId: given }).statusCode).toBe(100)
  const more = {
    installationType: 6,
    userSignaturePhoto: sign,
    gasMaterialList: [{ ...pipe, recordId: stored!.id, quantity: 3 }],
  }
  const again = step<Due>('additionalMaterial', more).data
  expect(order().installationMaterialList).toHaveLength(1)
  const { paymentTransactionId } = again
  const { data: shown } = ask<PaymentSummary>(me, `${PLUGIN}/pay/info`, { paymentTransactionId, paymentMethod: 1 })
  expect(shown).toMatchObject({ needPayMoney: 135, receivableAmount: 135 })
  const result = () => ask(me, `${PLUGIN}/pay/result`, { paymentTransactionId }).statusCode
  expect(result()).toBe(102)
  const code = new URL(shown.payQrCode!, 'http://app').searchParams.get('text')!
  const traceNo = new URL(code, 'http://app').searchParams.get('traceNo')
  const { data: order1 } = ask<string>('林晓雯', '/comm/easyPay/wechatPay', { weChatCode: 'demo', traceNo })
  ask('林晓雯', '/comm/comm/weChatPay', JSON.parse(order1))
  expect(result()).toBe(100)
  expect(order()).toMatchObject({ orderStatus: 5, clientBtnList: [{ name: 'additionalMaterial' }] })
})

test('what an open bill holds back goes on once it is signed, with the new stock', () => {
  const { ask } = company()
  const sold = {
    userName: '沈春梅',
    contactPhoneNumber: '13957120416',
    detailedAddress: '幸福里小区',
    installationMaterials: [{ id: 'price-1-BX-1', serviceName: '', quantity: 1 }],
  }
  const sell = () => ask<Due>('丁一', `${PLUGIN}/insuranceSaleSubmit`, sold)
  const stock = () => ask('丁一', `${PLUGIN}/myBackpack/consumable/list`).rows as unknown as { quantity: number }[]
  expect(sell().statusCode).toBe(147)
  expect(stock()[2]?.quantity).toBe(0)
  ask('丁一', `${PLUGIN}/myBackpack/bill/confirm`, { id: 'bill-open', signUrl: '/signed' })
  expect(stock()[2]?.quantity).toBe(10)
  expect(sell().data.needPayMoney).toBe(50)
})
