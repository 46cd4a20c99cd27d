// How a customer pays at the fitter's phone.
import {
  type Due,
  type InstallationType,
  type PaymentMethod,
  vornelDigitalCancelPay,
  vornelDigitalGetPayResult,
} from '@/api/vornelDigital'
import { telling } from '@/common/answer'
import { ownKey } from '@/common/ownKey'
import { showModal, toast } from '@/platform/dialogs'
import { ask, usePage } from '@/platform/pages/page'
import { getStorage, setStorage } from '@/platform/storage'
import { madeId } from '@/service/ids'
import { answerOf, type Envelope, outcomeOf } from '@/service/request'
import { store } from '@/store'
import { giveUp, keepOwed, type Owed, owedPlace, settle } from './owed'

/** What there is to pay; with `sale`, for one that is in no list. */
type Asked = Due & Partial<Owed>
/** What the cashier is opened with. */
export interface Payment extends Asked {
  paymentMethod: PaymentMethod
}

/** The latest one stays on the phone: the cashier goes on with it after the app was started anew. */
const latest = () => ownKey('vornelDigital_payData')
export const useGivenPayment = () => (usePage().given as Payment | undefined) ?? getStorage<Payment>(latest())

export const askToCancel = ({ sale }: Asked, question: string, until?: Promise<unknown>) =>
  showModal({ title: '提示', content: sale ? `${question}\n本次收款取消后无法再次发起。` : question, until })

/** The customer can still pay. */
const NOT_YET = 102
/** Whether the customer has paid, in the words of the service. It is `isOpen` while he still can, or nobody knows. */
export async function resultOf(paymentTransactionId = '') {
  const { statusCode, msg } = await telling(vornelDigitalGetPayResult({ paymentTransactionId }), '支付成功')
  return { isPaid: statusCode === 100, isOpen: statusCode < 100 || statusCode === NOT_YET, msg }
}
/** Tells the user what came of it, and promises the service's code. */
export async function cancelPayment({ sale }: Asked, paymentTransactionId = '') {
  const cancelled = outcomeOf(vornelDigitalCancelPay({ paymentTransactionId }))
  const { statusCode, msg, isUnheard } = await telling(cancelled, '已取消支付')
  toast(msg)
  if (statusCode === 100) settle(sale?.id)
  else if (statusCode || isUnheard) giveUp(sale?.id)
  return statusCode
}

export const isDue = (data?: Due | null): data is Due => Number(data?.needPayMoney) > 0 && !!data?.enableOnlinePay

/**
 * Lets the customer pay, and promises whether he has, or nothing where that was left open. The official account comes
 * first where the service says so.
 */
export async function takePayment(due: Asked) {
  const isWeChat = await showModal({
    title: '提示',
    content: '请选择支付方式',
    confirmText: '微信支付',
    cancelText: '支付宝',
    holdsBack: true,
  })
  const payment: Payment = { ...due, paymentMethod: isWeChat ? 1 : 2 }
  setStorage(latest(), payment)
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
  /** For a sale that is in no list: the phone keeps what is owed for it. */
  sold?: () => Omit<Owed['sale'], 'id'>
  /** Before the customer pays. */
  stored?: () => unknown
}

/** For forms that may end with a payment. */
export function usePaidForm({ type, isQuiet = false, sold, stored }: PaidForm) {
  const { isClosed } = usePage()
  const place = owedPlace()
  /** Nobody can pay once the fitter has signed out, or is in another company. */
  const canPay = () => !!store.token && place === owedPlace()
  function owedIn(data: Due | null): Asked | undefined {
    if (!isDue(isQuiet && data ? { ...data, enableOnlinePay: true } : data)) return
    return { ...data, ...(type && { installationType: type }) }
  }
  async function pay(due: Asked): Promise<boolean> {
    const isPaid = await takePayment(due)
    return isPaid ?? (!!due.sale && offer(due))
  }
  /** Who has left the form, or a payment that no list shows him, reads of it wherever he is by then. */
  async function offer(due: Asked) {
    if (!canPay()) return false
    const content = `提交成功，用户需缴金额￥${due.needPayMoney}。${due.sale ? '\n稍后重新打开该表单也可以收款。' : ''}`
    const question = { title: '提示', content, confirmText: '去支付', cancelText: '稍后', holdsBack: true }
    return (await showModal(question)) && pay(due)
  }
  /**
   * Sends the form. Once it is stored, the customer pays, or the user reads what the service says; then `after` hears how
   * it ended.
   */
  return (form: Form, post: () => Promise<Answer>, after: (end: End) => unknown) => {
    let answer: Answer
    let due: Asked | undefined
    const send = async () => {
      answer = await answerOf(post())
      if (answer.statusCode !== 100) return answer
      due = owedIn(answer.data)
      if (due && sold) {
        const owed = { ...due, sale: { id: madeId(), ...sold() } }
        keepOwed(place, owed)
        due = owed
      }
      return { ...answer, msg: isQuiet || due ? '提交成功！' : '' }
    }
    return form.save(send, async () => {
      if (!canPay()) return
      await stored?.()
      if (isClosed()) return due && offer(due)
      if (due) return after((await pay(due)) ? 'paid' : 'open')
      if (!isQuiet) await showModal({ title: '提示', content: answer.msg || '提交成功', showCancel: false })
      return after('free')
    })
  }
}
