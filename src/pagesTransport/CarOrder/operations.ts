// What the service's buttons do with a car order.
import { type CarOrder, carOrderCancel, carOrderDelete, carOrderSettlement, receiveCarOrder } from '@/api/carOrder'
import { $app } from '@/common/mapp'
import type { Operation, Operations } from '@/common/operations'
import { toast } from '@/platform/dialogs'
import { previewPictures } from '@/platform/media'
import { answerOf, type Envelope } from '@/service/request'
import { SENDING } from '../order'

/**
 * Gives the posts of this file the same message for a failed connection.
 */
const told = <T>(asked: Promise<Envelope<T>>) => answerOf(asked, SENDING.offline)

/**
 * Acts on the spot instead of opening a page or asking a question. With no pictures the user gets
 * a toast, as a preview would have nothing to show.
 */
const lookAtPictures = ({ completedAttachList }: CarOrder): Operation => ({
  run: () =>
    completedAttachList.length ? previewPictures(completedAttachList.map($app.originalFormat)) : toast('暂无附件'),
})

/**
 * Exported because the driver's list of unreceived orders offers the same operation; a change here
 * reaches both places.
 */
export const receive = ({ id }: CarOrder): Operation => ({
  question: '确定接收该订单吗？',
  post: () => told(receiveCarOrder({ id })),
  isStep: true,
})

/**
 * An entry is either a fixed operation or a function that makes one from the order. The function
 * is needed where the order's id, type or pictures go into the operation.
 */
export const OPERATIONS: Operations<CarOrder> = {
  receive,
  dispatch: { page: '/pagesTransport/CarOrder/dispatch', isStep: true },
  direction: { page: '/pagesTransport/CarOrder/direction' },
  directionRecordView: { page: '/pagesTransport/CarOrder/directionRecord' },
  deliver: { page: '/pagesTransport/CarOrder/deliver', isStep: true },
  completed: { page: '/pagesTransport/CarOrder/completed', isStep: true },
  // The order's type goes to this page as `editType`, but to the record of edits below as `type`.
  edit: ({ id, type }) => ({ page: '/pagesTransport/CarOrder/edit', query: { id, editType: type } }),
  editRecordView: ({ id, type }) => ({ page: '/pagesTransport/CarOrder/editRecord', query: { id, type } }),
  settlement: ({ id, type }) => ({
    question: '确定要结算吗？',
    post: () => told(carOrderSettlement({ id, type })),
    isStep: true,
  }),
  cancel: ({ id }) => ({ question: '确定要取消吗？', post: () => told(carOrderCancel({ id })) }),
  // The one entry with `closes`, since the order no longer exists afterwards.
  delete: ({ id }) => ({ question: '确定要删除吗？', post: () => told(carOrderDelete({ id })), closes: true }),
  attachsView: lookAtPictures,
}
