// How a customer pays at the fitter's phone.
import type { Due, InstallationType, PaymentMethod } from '@/api/vornelDigital'
import { showModal } from '@/platform/dialogs'
import { ask, usePage } from '@/platform/pages/page'
import { getStorage, setStorage } from '@/platform/storage'
import { answerOf, type Envelope } from '@/service/request'

/** What the cashier is opened with. */
export interface Payment extends Due {
  paymentMethod: PaymentMethod
  /** No list leads back to it. */
  isOnce?: boolean
}

/** The latest one stays on the phone: the cashier goes on with it after the app was started anew. */
const LATEST = 'vornelDigital_payData'
export const useGivenPayment = () => (usePage().given as Payment | undefined) ?? getStorage<Payment>(LATEST)

const ONCE = '本次收款取消后无法再次发起。'
export const askToCancel = ({ isOnce }: Payment, question: string, until?: Promise<unknown>) =>
  showModal({ title: '提示', content: isOnce ? `${question}\n${ONCE}` : question, until })

export const isDue = (data?: Due | null): data is Due => Number(data?.needPayMoney) > 0 && !!data?.enableOnlinePay

/**
 * Lets the customer pay, and promises whether he has, or nothing where that was left open. The official account comes
 * first where the service says so.
 */
export async function takePayment(due: Due & { isOnce?: boolean }) {
  const isWeChat = await showModal({
    title: '提示',
    content: '请选择支付方式',
    confirmText: '微信支付',
    cancelText: '支付宝',
    holdsBack: true,
  })
  const payment: Payment = { ...due, paymentMethod: isWeChat ? 1 : 2 }
  setStorage(LATEST, payment)
  const first = due.payBeforeNeedSubscribeOfficialAccount ? 'subscribeOfficialAccount' : 'payment'
  return ask<boolean>(`/pagesPlugin/vornelDigital/${first}`, {}, payment)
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
  /** Says nothing but that the form is stored. */
  isQuiet?: boolean
  /** No list leads back to it. */
  isOnce?: boolean
  /** Before the customer pays. */
  stored?: () => unknown
}

/** For forms that may end with a payment. */
export function usePaidForm({ type, isQuiet = false, isOnce, stored }: PaidForm) {
  const { isClosed } = usePage()
  const owes = (data: Due | null) => isDue(isQuiet && data ? { ...data, enableOnlinePay: true } : data)
  async function pay(data: Due): Promise<boolean> {
    const isPaid = await takePayment({ ...data, ...(type && { installationType: type }), isOnce })
    return isPaid ?? (!!isOnce && offer(data))
  }
  /** Who has left the form, or a payment that he won't find again, reads of it wherever he is by then. */
  async function offer(data: Due) {
    const content = `提交成功，用户需缴金额￥${data.needPayMoney}。${isOnce ? `\n${ONCE}` : ''}`
    return (await showModal({ title: '提示', content, confirmText: '去支付', holdsBack: true })) && pay(data)
  }
  /**
   * Sends the form. Once it is stored, the customer pays, or the user reads what the service says; then `after` hears how
   * it ended.
   */
  return (form: Form, post: () => Promise<Answer>, after: (end: End) => unknown) => {
    let answer: Answer
    const send = async () => {
      answer = await answerOf(post())
      if (answer.statusCode !== 100) return answer
      return { ...answer, msg: isQuiet || owes(answer.data) ? '提交成功！' : '' }
    }
    return form.save(send, async () => {
      const { data, msg } = answer
      await stored?.()
      if (isClosed()) return data && owes(data) && offer(data)
      if (!data || !owes(data)) {
        if (!isQuiet) await showModal({ title: '提示', content: msg || '提交成功', showCancel: false })
        return after('free')
      }
      return after((await pay(data)) ? 'paid' : 'open')
    })
  }
}
