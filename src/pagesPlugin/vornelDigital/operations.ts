/*
 * Maps the operations granted with an order to what their buttons do. Most only name a page and
 * its query; accepting and paying run code at once. Accepting is the one that depends on the page
 * it began on, as its answer decides whether that page is reloaded, closed or left alone.
 */
import type { GasOrder } from '@/api/vornelDigital'
import type { Operations } from '@/common/operations'
import { wait } from '@/common/submit'
import { cover, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages/stack'
import { UNSIGNED_BILLS } from '@/service/featureCodes'
import { outcomeOf } from '@/service/request'
import { type OrderKind, pageOf } from './kinds/kind'
import { takePayment } from './payment'
import { tellRefusal } from './refusal'

/** A colleague was quicker: the order can still be read. */
const TAKEN = 103

interface Page {
  reload: () => unknown
  close: () => unknown
  isClosed: () => boolean
}

async function accept(kind: OrderKind, orderId: string, { reload, close, isClosed }: Page) {
  const answer = await outcomeOf(kind.calls.accept(orderId))
  const { statusCode, msg, isUnheard } = answer
  // The user may have gone back while the answer was on its way. This has to come before the next
  // line, which would otherwise open a page over wherever he is now.
  if (statusCode === 100 && isClosed()) return toast(msg || '接单成功')
  if (statusCode === 100) return openPage(pageOf(kind, 'execute'), { orderId })
  if (statusCode === UNSIGNED_BILLS) return tellRefusal(msg, answer)
  toast(msg)
  // In both cases the order may have changed, so the page shows it afresh. After other refusals
  // above 100 it closes, half a second after the message.
  if (statusCode === TAKEN || isUnheard) await reload()
  else if (statusCode > 100) await wait(500).then(close)
}

/** What the buttons do that the service grants with an order. */
export const operationsOf = (kind: OrderKind, page: Page): Operations<GasOrder> => ({
  accept: ({ id }) => ({ isStep: true, icon: 'check', run: () => cover(accept(kind, id, page)) }),
  // A missing status becomes NaN, which is not above 0, so no question is asked then.
  install: ({ id, abnormalStatus }) => ({
    isStep: true,
    icon: 'maintenance',
    question: Number(abnormalStatus) > 0 ? kind.goesOn : undefined,
    page: pageOf(kind, 'execute'),
    query: { orderId: id },
  }),
  correction: ({ id }) => ({ isStep: true, icon: 'edit', page: pageOf(kind, 'correction'), query: { orderId: id } }),
  pay: ({ id: orderId }) => ({
    isStep: true,
    icon: 'coin',
    run: () => takePayment({ orderId, installationType: kind.type }),
  }),
  additionalMaterial: ({ id: orderId }) => ({
    icon: 'plus-circle',
    page: '/pagesPlugin/vornelDigital/AdditionalMaterial',
    query: { orderId, installationType: kind.type },
  }),
})
