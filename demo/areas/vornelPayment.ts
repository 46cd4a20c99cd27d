// How customers pay the gas utility: the fitter's cashier, and the customer's own page, which needs no account.
import type { PaymentMethod } from '../../src/api/vornelDigital'
import { area, ok, refuse } from '../answer'
import { cashier, pay, payments, STATES, summary } from '../gas/money'
import { webPage } from '../outside'
import type { World } from '../world'

/**
 * Answers two sides of a gas payment. The cashier's routes look a payment up by id in the caller's
 * own world, while the customer's page looks it up by trace number through the worlds of the host.
 * The customer's path runs from the printed code's redirect to the payment's summary, then to the
 * WeChat request, and ends in the one route here that calls `pay`. Both sides share the payment's
 * `state`: it must be open for paying or rejecting a scan, and the cashier polls it for the
 * outcome.
 */
interface Paying {
  paymentTransactionId?: string
  orderId?: string
  paymentMethod: PaymentMethod
}
/**
 * Gives undefined for an unknown or absent id, so each caller has to decide what a missing payment
 * means.
 */
const begun = (world: World, id?: string) => payments(world).find((one) => one.id === id)

/** The customer knows nothing of companies. */
function traced({ host }: World, traceNo: string) {
  // The first payment with this number wins, and its world is handed back too, because `summary`
  // and `pay` need the world that owns the payment.
  for (const world of host.worlds) {
    const payment = payments(world).find((one) => one.traceNo === traceNo)
    if (payment) return { world, payment }
  }
}

export default area({
  '/plugin/vornelDigital/pay/info': ({ paymentTransactionId: id, orderId }: Paying, call) =>
    cashier(call, { id, orderId }),
  '/plugin/vornelDigital/pay/result': ({ paymentTransactionId }: Paying, { world }) => {
    const payment = begun(world, paymentTransactionId)
    // Code 102 sets waiting apart from the final answers. An unknown id ends up with the same
    // refusal as a cancelled payment.
    if (payment?.state === 'open') return refuse('等待支付', 102)
    return payment?.state === 'paid' ? ok(null, '支付成功') : refuse('支付已取消')
  },
  '/plugin/vornelDigital/pay/cancel': ({ paymentTransactionId }: Paying, { world }) => {
    const payment = begun(world, paymentTransactionId)
    if (!payment) return refuse('支付单不存在')
    // Paid is final. Cancelling twice is accepted and changes nothing further.
    if (payment.state === 'paid') return refuse('用户已完成支付，不能取消')
    payment.state = 'cancelled'
    return ok(null, '已取消支付')
  },
  '/plugin/vornelDigital/pay/rejectScanSubmit': (
    { reason, paymentTransactionId }: Paying & { reason: string },
    { world },
  ) => {
    const payment = begun(world, paymentTransactionId)
    if (payment?.state !== 'open') return refuse('支付已取消')
    if (!reason?.trim()) return refuse('请输入拒绝扫码原因')
    payment.reason = reason
    return ok()
  },

  // Where the printed code leads whoever scans it with something else than the app.
  '/comm/comm/qrcode/vr/pay': ({ traceNo, world }: { traceNo: string; world: string }) => {
    const location = `/pages/vornel/easypaywx?${new URLSearchParams({ traceNo, world })}`
    return new Response(null, { status: 302, headers: { location } })
  },
  '/comm/comm/officialAccount': () => webPage('燃气服务公众号', '<p>感谢关注！您可以在这里查询用气和缴费记录。</p>'),
  '/comm/easyPay/payInfo': ({ traceNo }: { traceNo: string }, call) => {
    const found = traced(call.world, traceNo)
    // A payment that is found but no longer open answers with the text of its state.
    if (found?.payment.state !== 'open') return refuse(found ? STATES[found.payment.state] : '支付单不存在')
    return ok(summary(found.world, found.payment))
  },
  '/comm/easyPay/wechatPay': ({ weChatCode, traceNo }: { weChatCode: string; traceNo: string }, { world }) => {
    const found = traced(world, traceNo)
    if (!weChatCode || !found) return refuse('支付单不存在')
    if (found.payment.state !== 'open') return refuse(STATES[found.payment.state])
    // WeChat counts `timeStamp` in whole seconds, hence the division of the milliseconds.
    const about = { timeStamp: Math.floor(Date.now() / 1000), nonceStr: crypto.randomUUID(), signType: 'RSA' }
    return ok(JSON.stringify({ ...about, package: `prepay_id=${traceNo}`, paySign: 'demo' }))
  },
  // WeChat's own part, as `platform/vendors` plays it.
  '/comm/comm/weChatPay': ({ package: wanted = '' }: { package?: string }, { world }) => {
    const found = traced(world, wanted.replace('prepay_id=', ''))
    // Checked again just before paying, since the payment may have been paid or cancelled after
    // the request was prepared.
    if (found?.payment.state !== 'open') return refuse('requestPayment:fail')
    pay(found.world, found.payment)
    return ok(null, 'requestPayment:ok')
  },
})
