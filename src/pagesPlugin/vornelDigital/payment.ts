// How a customer pays at the fitter's phone.
import type { Due, InstallationType, PaymentMethod } from '@/api/vornelDigital'
import { showModal } from '@/platform/dialogs'
import { ask, usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'

/** What the cashier is opened with. */
export interface Payment extends Due {
  paymentMethod: PaymentMethod
}

export const isDue = (data?: Due | null): data is Due => Number(data?.needPayMoney) > 0 && !!data?.enableOnlinePay

/** Lets the customer pay, and promises whether he has. The official account comes first where the service says so. */
export async function takePayment(due: Due) {
  const isWeChat = await showModal({
    title: '提示',
    content: '请选择支付方式',
    confirmText: '微信支付',
    cancelText: '支付宝',
    holdsBack: true,
  })
  const payment: Payment = { ...due, paymentMethod: isWeChat ? 1 : 2 }
  const first = due.payBeforeNeedSubscribeOfficialAccount ? 'subscribeOfficialAccount' : 'payment'
  return !!(await ask<boolean>(`/pagesPlugin/vornelDigital/${first}`, {}, payment))
}

type Answer = Envelope<Due | null>
interface Form {
  save: (post: () => Promise<Answer>, after: () => unknown) => Promise<boolean>
}

/** How a form ended: `open` when the customer hasn't paid what he owes. */
type End = 'paid' | 'open' | 'free'
interface PaidForm {
  /** Says nothing but that the form is stored. */
  isQuiet?: boolean
  /** Before the customer pays. */
  stored?: () => unknown
}

/** For forms that may end with a payment. */
export function usePaidForm(installationType: InstallationType, { isQuiet = false, stored }: PaidForm = {}) {
  const { isClosed } = usePage()
  const owes = (data: Due | null) => isDue(isQuiet && data ? { ...data, enableOnlinePay: true } : data)
  /**
   * Sends the form. Once it is stored, the customer pays, or the user reads what the service says; then `after` hears how
   * it ended. Who has left the page finds the payment with the order.
   */
  return (form: Form, post: () => Promise<Answer>, after: (end: End) => unknown) => {
    let answer: Answer
    const send = async () => {
      answer = await answerOf(post())
      if (answer.statusCode !== 100) return answer
      return { ...answer, msg: isQuiet || owes(answer.data) ? '提交成功！' : '' }
    }
    return form.save(send, async () => {
      if (isClosed()) return
      await stored?.()
      const { data, msg } = answer
      if (!owes(data)) {
        if (!isQuiet) await showModal({ title: '提示', content: msg || '提交成功', showCancel: false })
        return after('free')
      }
      return after((await takePayment({ installationType, ...data })) ? 'paid' : 'open')
    })
  }
}
