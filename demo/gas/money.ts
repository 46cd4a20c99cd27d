// What customers owe for their orders, and how they pay it.
import type { Due, PaymentSummary } from '../../src/api/vornelDigital'
import { type Call, ok, refuse, stop } from '../answer'
import type { Person } from '../company'
import { cents } from '../numbers'
import { linkTo } from '../outside'
import { records, type World } from '../world'
import { costOf, feeOf } from './cost'
import { officeOf } from './fitters'
import { kindOf } from './kinds'
import { orders } from './orders'
import { type Order, Status } from './record'

interface Payment {
  id: string
  /** Customers know it by this. */
  traceNo: string
  orderId: string
  amount: number
  state: 'open' | 'paid' | 'cancelled'
  /** Why the customer didn't want to follow the official account. */
  reason?: string
}
export const payments = records<Payment>('gasPayments')

/** Below 0 the customer has paid too much. */
const balanceOf = (order: Order) => cents(costOf(order).price - order.deposit - order.paid)
/** Nothing while the work isn't right, or couldn't be done. */
export const dueFor = (order: Order) =>
  order.status === Status.rejected || order.status === Status.unresolved ? 0 : Math.max(0, balanceOf(order))
/** Who lets the customer pay. */
const isCashier = ({ status, adderId, fitterId }: Order, { id }: Person) =>
  id === (status === Status.waiting ? adderId : fitterId)
export const mayCharge = (order: Order, me: Person) => order.isBilled && dueFor(order) > 0 && isCashier(order, me)

/** What the customer was asked for holds no longer. */
export function giveUp(world: World, order: Order) {
  for (const one of payments(world)) if (one.orderId === order.id && one.state === 'open') one.state = 'cancelled'
}
/** There is one at a time. */
function open(world: World, order: Order) {
  giveUp(world, order)
  const payment: Payment = {
    id: crypto.randomUUID(),
    traceNo: `VR${Date.now()}${String(payments(world).length).padStart(4, '0')}`,
    orderId: order.id,
    amount: dueFor(order),
    state: 'open',
  }
  payments(world).push(payment)
  return payment
}

/** Once nothing is owed for finished work, the order is done. */
function settle(order: Order) {
  if (order.isFinished) order.status = dueFor(order) ? Status.visited : Status.done
}

/** Once the work is done, the customer gets back what he has paid too much. */
function refund(order: Order) {
  const tooMuch = order.isFinished ? -balanceOf(order) : 0
  if (!(tooMuch > 0)) return ''
  order.paid = cents(order.paid - tooMuch)
  return `，用户多付的${tooMuch}元将原路退回`
}

const codeOf = ({ origin }: Call, text: string) => `${origin}/res/comm/comm/qrCode?text=${encodeURIComponent(text)}`

/** Asks for what is owed, in answer to a form. */
export function bill(call: Call, order: Order, msg: string) {
  settle(order)
  giveUp(call.world, order)
  const needPayMoney = dueFor(order)
  if (!needPayMoney) return ok({ needPayMoney, enableOnlinePay: false } satisfies Due, msg + refund(order))
  order.isBilled = true
  return ok(
    {
      needPayMoney,
      enableOnlinePay: true,
      payBeforeNeedSubscribeOfficialAccount: !!officeOf(order.officeId)?.asksToFollow,
      wechatQrCode: codeOf(call, linkTo(call, '/comm/comm/officialAccount', { office: String(order.officeId) })),
      paymentTransactionId: open(call.world, order).id,
      orderId: order.id,
      installationType: order.type,
    } satisfies Due,
    msg,
  )
}

export const orderOf = (world: World, { orderId }: Payment) =>
  orders(world).find(({ id }) => id === orderId) ?? stop('工单不存在或已被删除')

export const STATES = { open: '', paid: '该订单已支付', cancelled: '支付已取消，请重新发起支付' }
export function summary(world: World, payment: Payment): PaymentSummary {
  const order = orderOf(world, payment)
  const { accountNumber, companyName, certificationCompanyName, contactPhoneNumber, detailedAddress, ...own } =
    order.fields as Record<string, string>
  const { userName = companyName ?? certificationCompanyName } = own
  const fee = feeOf(order)
  const { amount, discount } = costOf(order)
  const service = { serviceName: kindOf(order.type).tile[1], quantity: 1, priceUnit: '次', totalAmount: fee }
  return {
    orderData: { accountNumber, userName, contactPhoneNumber, detailedAddress },
    materialList: [
      ...(fee ? [service] : []),
      ...order.materials.map(({ serviceName, quantity, priceUnit, payableAmount = 0 }) => {
        return { serviceName, quantity, priceUnit, totalAmount: payableAmount }
      }),
    ],
    receivableAmount: amount,
    discountMoney: discount,
    deposit: order.deposit,
    payableAmount: cents(order.deposit + order.paid),
    needPayMoney: payment.amount,
    paymentTransactionId: payment.id,
  }
}

/** What the cashier shows: a payment that a form has begun, or a new one for what is still owed. */
export function cashier(call: Call, { id, orderId }: { id?: string; orderId?: string }) {
  const { world } = call
  const begun = payments(world).find((one) => one.id === id)
  if (id && !begun) return refuse('支付单不存在')
  if (begun && begun.state !== 'open') return refuse(STATES[begun.state])
  const order = begun ? orderOf(world, begun) : orders(world).find((one) => one.id === orderId)
  if (!order) return refuse('工单不存在或已被删除')
  if (!dueFor(order)) return refuse('该工单没有待缴金额')
  if (!begun && !isCashier(order, call.me)) return refuse('该工单由其他师傅收款')
  const payment = begun ?? open(world, order)
  const link = linkTo(call, '/comm/comm/qrcode/vr/pay', { traceNo: payment.traceNo })
  return ok({ ...summary(world, payment), payQrCode: codeOf(call, link) })
}

export function pay(world: World, payment: Payment) {
  const order = orderOf(world, payment)
  payment.state = 'paid'
  order.paid = cents(order.paid + payment.amount)
  settle(order)
}
