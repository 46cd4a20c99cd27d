/*
 * Plays the gas orders through requests, as the people of the demo company would send them, and
 * checks the answers, messages, stock and amounts due. Each test starts from a `company()` of its
 * own, so none depends on what another has changed. Within a test the steps build on each other: a
 * bill must be signed before a sale, and work visited before it is completed, so their order
 * matters. `ask` sends a request in somebody's name and `told` gives the messages he has received.
 * Where an answer wouldn't show enough, the test looks into `world` itself.
 */
import { expect, test } from 'vitest'
import type { Due, GasOrder, OrderCounts, PaymentSummary, PriceCategory } from '../../src/api/vornelDigital'
import { idOf } from '../company'
import { messagesOf } from '../messages'
import { company } from '../played'
import { hasTile, orders } from './orders'

const PLUGIN = '/plugin/vornelDigital'
interface Stocked {
  materialCode: string
  quantity: number
}
const signature = 'data:image/png;base64,iVBORw0KGgo='
const photo = ['/api/comm/res/show?id=1']
/**
 * The buttons offered on an order depend on its state and on who asks, so they show in one list
 * what that person may do next.
 */
const names = (order: GasOrder) => order.clientBtnList.map(({ name }) => name)

test('an order goes its whole way, and is done with its last payment', () => {
  const { ask, told } = company()
  const [me, id] = ['陈志远', 'safe-order-1']
  const order = () => ask<GasOrder>(me, `${PLUGIN}/safeOrder/detail`, { id }).data
  const counts = () => ask<OrderCounts>(me, `${PLUGIN}/safeOrder/myCount`).data
  // Every step concerns the same order, so its id is added here; `more` is spread after it and
  // could replace it.
  const step = <T = null>(name: string, more: object = {}) => ask<T>(me, `${PLUGIN}/${name}`, { id, ...more })

  // Taken before the first step, so that the test compares differences and doesn't depend on how
  // many samples there are.
  const before = counts()
  expect(told(me)).toContain('新工单「幸福里小区 3 栋安全装置加装」等待接单')
  expect(step('safeOrder/accept').statusCode).toBe(100)
  // The order is no longer waiting, so the second fitter is refused with the name of the first.
  expect(ask('蔡明', `${PLUGIN}/safeOrder/accept`, { id })).toMatchObject({
    statusCode: 103,
    msg: '该工单已被陈志远接单',
  })
  expect(counts()).toMatchObject({
    pendingAccept: before.pendingAccept! - 1,
    inProcess: before.inProcess! + 1,
  })

  const [category] = ask<PriceCategory[]>(me, `${PLUGIN}/serviceList`, { installationType: 6, orderId: id }).data
  // The first group holds the pipes of 1, 1.5 and 2 metres. The first is in the backpack, while
  // the third is one that this fitter doesn't carry.
  const [pipe, , none] = category!.children![0]!.serviceList!
  const visit = { abnormalStatus: 0, preServicePhoto: photo, gasMaterialType: 1 }
  const short = step('safeOrder/process', { ...visit, gasMaterialList: [{ ...none, quantity: 1 }] })
  expect(short).toMatchObject({ statusCode: 146, msg: '不锈钢波纹管 2米库存不足，背包中可用0根' })
  // The refusal before has stored no materials, so the same visit can be sent again with another
  // pipe: 2 × 45 = 90.
  expect(step('safeOrder/process', { ...visit, gasMaterialList: [{ ...pipe, quantity: 2 }] }).statusCode).toBe(100)
  const [stored] = order().installationMaterialList
  expect(stored).toMatchObject({ quantity: 2, payableAmount: 90, materialType: 1 })

  // The drawn signature is exchanged for a string, which the later forms send as
  // `userSignaturePhoto`.
  const { data: sign } = ask<string>(me, `${PLUGIN}/signVerify`, { sign: signature })
  const work = { postServicePhoto: photo, selfInspectionPhoto: photo, isComplete: true, isNotLeakage: true }
  // `work` has its photos and both flags but no signature, so this is the check that stops it.
  expect(step('safeOrder/complete', work).msg).toBe('请用户签名')
  // The amount comes from the materials stored at the visit, as this form brings none.
  const { data: due } = step<Due>('safeOrder/complete', { ...work, userSignaturePhoto: sign })
  expect(due).toMatchObject({ needPayMoney: 90, enableOnlinePay: true, payBeforeNeedSubscribeOfficialAccount: true })
  expect(names(order())).toEqual(['pay', 'additionalMaterial'])

  // The customer says no, more is added, and he pays both.
  const { paymentTransactionId: given } = due
  expect(ask(me, `${PLUGIN}/pay/cancel`, { paymentTransactionId: given }).statusCode).toBe(100)
  // `recordId` names the stored record, so its quantity goes from 2 to 3 and no second record
  // appears.
  const more = {
    installationType: 6,
    userSignaturePhoto: sign,
    gasMaterialList: [{ ...pipe, recordId: stored!.id, quantity: 3 }],
  }
  const again = step<Due>('additionalMaterial', more).data
  expect(order().installationMaterialList).toHaveLength(1)
  // What isn't charged any longer can't be paid by its code either.
  step('additionalMaterial', { ...more, gasMaterialList: [], deleteInstallationMaterialIds: [stored!.id] })
  // The code given before the deletion must be dead, although nobody has cancelled it by hand.
  const old = { paymentTransactionId: again.paymentTransactionId }
  expect(ask(me, `${PLUGIN}/pay/result`, old).msg).toBe('支付已取消')
  // Without a `recordId` the pipes are entered anew: 3 × 45 = 135, with nothing left over from the
  // charges before.
  const { paymentTransactionId } = step<Due>('additionalMaterial', {
    ...more,
    gasMaterialList: [{ ...pipe, quantity: 3 }],
  }).data
  const { data: shown } = ask<PaymentSummary>(me, `${PLUGIN}/pay/info`, { paymentTransactionId, paymentMethod: 1 })
  expect(shown).toMatchObject({ needPayMoney: 135, receivableAmount: 135 })
  // Asked twice: 102 while the payment is open and 100 once it has gone through.
  const result = () => ask(me, `${PLUGIN}/pay/result`, { paymentTransactionId }).statusCode
  expect(result()).toBe(102)
  // The QR code is an address whose `text` is itself an address, and that one carries the
  // `traceNo`. The base is only there so that relative addresses can be parsed.
  const code = new URL(shown.payQrCode!, 'http://app').searchParams.get('text')!
  const traceNo = new URL(code, 'http://app').searchParams.get('traceNo')
  // The first call answers with JSON as text, which is parsed and sent back to make the payment.
  const { data: order1 } = ask<string>('林晓雯', '/comm/easyPay/wechatPay', { weChatCode: 'demo', traceNo })
  ask('林晓雯', '/comm/comm/weChatPay', JSON.parse(order1))
  expect(result()).toBe(100)
  // With everything paid, `pay` is gone and only adding material is left.
  expect(order()).toMatchObject({ orderStatus: 5, clientBtnList: [{ name: 'additionalMaterial' }] })
})

test('what an open bill holds back goes on once it is signed, with the new stock', () => {
  const { ask } = company()
  // One insurance policy at the prices of office 1, which costs 50. It doesn't come out of the
  // backpack, yet open bills hold back its sale as well.
  const sold = {
    userName: '沈春梅',
    contactPhoneNumber: '13957120416',
    detailedAddress: '幸福里小区',
    installationMaterials: [{ id: 'price-1-BX-1', serviceName: '', quantity: 1 }],
  }
  const sell = () => ask<Due>('丁一', `${PLUGIN}/insuranceSaleSubmit`, sold)
  const confirm = (id: string) => ask('丁一', `${PLUGIN}/myBackpack/bill/confirm`, { id, signUrl: '/signed' })
  const stock = () => {
    const { rows } = ask('丁一', `${PLUGIN}/myBackpack/consumable/list`)
    return Object.fromEntries((rows as unknown as Stocked[]).map((one) => [one.materialCode, one.quantity]))
  }
  expect(stock()).toEqual({ 'BWG-100': 12, 'BWG-150': 6, 'ZBF-15': 8, 'QF-15': 3 })
  // One of two open bills. The sale is still refused after it, because a single open bill is
  // enough.
  confirm('bill-open')
  expect(sell().statusCode).toBe(147)
  confirm('bill-return')
  // Both bills together: 6 − 2 = 4 of the 1.5 metre pipes, 10 new ones of 2 metres, and 8 + 5 = 13
  // of the valves.
  expect(stock()).toEqual({ 'BWG-100': 12, 'BWG-150': 4, 'BWG-200': 10, 'ZBF-15': 13, 'QF-15': 3 })
  expect(sell().data.needPayMoney).toBe(50)
})

test('who has paid more than is due in the end gets it back, once', () => {
  const { ask, world } = company()
  const order = orders(world).find(({ id }) => id === 'safe-order-done')!
  // Held from before the change, since the record is about to be deleted from the order.
  const [first] = order.materials
  // `gone` lists the records to delete and `gasMaterialList` those to add; both go through the
  // same form.
  const change = (gone: string[], gasMaterialList: object[] = []) => {
    const sent = { id: order.id, installationType: 6, userSignaturePhoto: '/signed', gasMaterialList }
    return ask<Due>('陈志远', `${PLUGIN}/additionalMaterial`, { ...sent, deleteInstallationMaterialIds: gone })
  }
  expect(change([first!.id]).msg).toBe(`补录成功，用户多付的${first!.payableAmount}元将原路退回`)
  // The same form without a change must not promise the money a second time.
  expect(change([]).msg).toBe('补录成功')
  const again = { id: first!.servicePriceId, serviceName: '', quantity: 1 }
  // The refund has been taken off what was paid, so the same item is due in full again.
  expect(change([], [again]).data.needPayMoney).toBe(first!.payableAmount)
})

test('work that has failed its test is taken up again, and nothing is due until it passes', () => {
  const { ask } = company()
  const [me, id] = ['陈志远', 'safe-order-visited']
  const step = <T = null>(name: string, more: object = {}) => ask<T>(me, `${PLUGIN}/${name}`, { id, ...more })
  const complete = (isNotLeakage: boolean) => {
    const work = { postServicePhoto: photo, selfInspectionPhoto: photo, userSignaturePhoto: photo[0] }
    return step<Due | null>('safeOrder/complete', { ...work, isComplete: true, isNotLeakage })
  }
  // The work passes first and is charged. The charge is cancelled, and completing again with a
  // leak must take the order back.
  const { paymentTransactionId, needPayMoney } = complete(true).data!
  ask(me, `${PLUGIN}/pay/cancel`, { paymentTransactionId })
  complete(false)
  const order = () => step<GasOrder>('safeOrder/detail').data
  expect(order()).toMatchObject({ orderStatus: 3, clientBtnList: [{ name: 'install' }] })
  expect(ask(me, `${PLUGIN}/pay/info`, { orderId: id, paymentMethod: 1 }).msg).toBe('该工单没有待缴金额')
  // No materials are sent this time. Those of the earlier visit stay, which is why the amount at
  // the end is the same as at first.
  step('safeOrder/process', { abnormalStatus: 0, preServicePhoto: photo })
  expect(names(order())).toEqual(['install'])
  expect(complete(true).data).toMatchObject({ needPayMoney })
})

test('materials are the fitter’s, and so is the payment once he has the order; a customer who refuses owes nothing, and whoever has entered the order hears of it', () => {
  const { ask, told } = company()
  // The id carries the office, so it has to match the `officeId` of the customer below.
  const pipe = { id: 'price-2-BWG-100', serviceName: '', quantity: 2 }
  const customer = { userName: '王小明', contactPhoneNumber: '13957120416', detailedAddress: '幸福里二期', officeId: 2 }
  const materials = { gasMaterialType: 1, gasMaterialList: [pipe] }
  // No completion photos, so the order is entered as waiting. It brings materials, though, so
  // there is already something to pay.
  const { data: due } = ask<Due>('陈志远', `${PLUGIN}/safeOrder/submit`, { ...customer, ...materials })
  const id = due.orderId!
  const order = (name: string) => ask<GasOrder>(name, `${PLUGIN}/safeOrder/detail`, { id }).data
  const stock = (name: string) => {
    const { rows } = ask(name, `${PLUGIN}/myBackpack/consumable/list`)
    return (rows as unknown as { quantity: number }[])[0]!.quantity
  }
  const charge = (name: string) => ask(name, `${PLUGIN}/pay/info`, { orderId: id, paymentMethod: 1 }).statusCode
  // Until somebody accepts, only the one who has entered the order can take the payment, but both
  // may accept it.
  expect([names(order('陈志远')), names(order('蔡明'))]).toEqual([['pay', 'accept'], ['accept']])
  expect(charge('蔡明')).not.toBe(100)

  ask('蔡明', `${PLUGIN}/safeOrder/accept`, { id })
  expect(charge('陈志远')).not.toBe(100)
  expect(charge('蔡明')).toBe(100)
  const visit = (more: object) => ask('蔡明', `${PLUGIN}/safeOrder/process`, { id, preServicePhoto: photo, ...more })
  // The same visit sent twice must count once: the second replaces the materials of the first, so
  // the stock stays at 10 and doesn't fall to 8.
  for (const phone of [1, 2]) {
    expect(visit({ abnormalStatus: 0, ...materials }).statusCode, `from phone ${phone}`).toBe(100)
    expect(order('蔡明').installationMaterialList).toMatchObject([{ quantity: 2 }])
    expect([stock('陈志远'), stock('蔡明')]).toEqual([12, 10])
  }
  // Problem 2 is a refusal and needs its reason. The 2 pipes return to the stock, 10 + 2 = 12.
  visit({ abnormalStatus: 2, abnormalReason: '太贵' })
  expect(told('陈志远')[0]).toContain('登记了问题「拒绝整改（费用）」')
  expect(ask('陈志远', `${PLUGIN}/safeOrder/myList`, { type: 4 }).rows).toContainEqual(expect.objectContaining({ id }))
  expect(stock('蔡明')).toBe(12)
  expect(names(order('蔡明'))).toEqual(['install'])
})

test('whoever takes over from a fitter opens the order from his message, and has its tile', () => {
  const { ask, world } = company()
  ask('潘悦', '/user/userManage/dimission', { ids: [idOf('陈志远')], remark: '合同到期' })
  const order = orders(world).find(({ id }) => id === 'fan-accepted')!
  // The test doesn't fix who takes over; it reads that from the order after the dismissal.
  const taker = world.people.find(({ id }) => id === order.fitterId)!
  const message = messagesOf(world, taker).find(({ businessId }) => businessId === order.id)
  expect(message).toMatchObject({ noticeType: 25, operator: 9 })
  // The tile and the backpack are needed even by somebody who isn't a fitter, or he couldn't work
  // on what he has been given.
  expect(hasTile('ExProofAxialFanInstallation')(world, taker)).toBe(true)
  expect(hasTile('VornelDigital_Backpack')(world, taker)).toBe(true)
  expect(ask(taker.name, `${PLUGIN}/myBackpack/consumable/list`).rows).not.toHaveLength(0)
})
