// How a customer pays at the fitter's phone.
import { type Due, type InstallationType, type PaymentMethod, vornelDigitalCancelPay } from '@/api/vornelDigital'
import { telling } from '@/common/answer'
import { ownKey } from '@/common/ownKey'
import { showModal, toast } from '@/platform/dialogs'
import { ask, usePage } from '@/platform/pages/page'
import { getStorage, setStorage } from '@/platform/storage'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'

/** What the cashier is opened with. It stays on the phone, so that the cashier goes on after the app was started anew. */
type Payment = Due & { paymentMethod: PaymentMethod }
const latest = () => ownKey('vornelDigital_payData')
export const latestPayment = () => getStorage<Payment>(latest())

/** Lets the customer pay, and promises whether he has. The official account comes first where the service says so. */
export async function takePayment(due: Due) {
  const isWeChat = await showModal({
    title: '提示',
    content: '请选择支付方式',
    confirmText: '微信支付',
    cancelText: '支付宝',
    holdsBack: true,
  })
  setStorage(latest(), { ...due, paymentMethod: isWeChat ? 1 : 2 } satisfies Payment)
  const first = due.payBeforeNeedSubscribeOfficialAccount ? 'subscribeOfficialAccount' : 'payment'
  return !!(await ask<boolean>(`/pagesPlugin/vornelDigital/${first}`))
}

/** Tells the user what came of it, and promises the service's code. */
export async function cancelPayment(paymentTransactionId: string) {
  const cancelled = outcomeOf(vornelDigitalCancelPay({ paymentTransactionId }))
  const { statusCode, msg } = await telling(cancelled, '已取消支付')
  toast(msg)
  return statusCode
}

type Answer = Envelope<Due | null>
interface Form {
  save: (post: () => Promise<Answer>, after: () => unknown) => Promise<boolean>
}

/** How a form ended: `open` when the customer hasn't paid what he owes. */
type End = 'paid' | 'open' | 'free'
interface PaidForm {
  /** As what the customer pays; left out where the service says so in its answer. */
  type?: InstallationType
  /** Says nothing but that the form is stored, and charges whatever is owed. */
  isQuiet?: boolean
  /** Before the customer pays. */
  stored?: () => unknown
}

/** For forms that may end with a payment. */
export function usePaidForm({ type, isQuiet, stored }: PaidForm) {
  const { isClosed } = usePage()
  const isDue = (data: Due | null): data is Due =>
    Number(data?.needPayMoney) > 0 && (isQuiet || !!data?.enableOnlinePay)
  /**
   * Sends the form. Once it is stored, the customer pays, or the user reads what the service says; then `after` hears how
   * it ended.
   */
  return (form: Form, post: () => Promise<Answer>, after: (end: End) => unknown) => {
    let answer: Answer
    const send = async () => {
      answer = await answerOf(post())
      if (answer.statusCode !== 100) return answer
      return { ...answer, msg: isQuiet || isDue(answer.data) ? '提交成功！' : '' }
    }
    return form.save(send, async () => {
      stored?.()
      const { data, msg } = answer
      if (isDue(data)) {
        const isPaid = await takePayment({ ...data, ...(type && { installationType: type }) })
        return after(isPaid ? 'paid' : 'open')
      }
      // Who has left the form has been told already.
      if (!isQuiet && !isClosed()) await showModal({ title: '提示', content: msg || '提交成功', showCancel: false })
      return after('free')
    })
  }
}
