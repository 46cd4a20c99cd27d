/*
 * Opens one message per row and checks which page ends up on top, with its query. Rows that expect
 * the home page stand for messages that lead nowhere.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { topPage } from '@/platform/pages/stack'
import { fakeService, freshApp } from '../../../tests/service'
import { openMessage } from './openMessage'

beforeEach(async () => {
  // Each row needs a new app standing on the home page, or the page opened by the row before would
  // still be on top.
  await freshApp()
  fakeService({})
})

const HOME = ['/pages/index/index', {}]

// In the third row sender and user are both 'me', so the operator is dropped and the report opens
// instead of its appraisal. Numbers come back from the query as text, as in type '1'.
test.each([
  [{ noticeType: 1 }, '/pagesTask/detail/detail', { id: 'b' }],
  [{ noticeType: '2', operator: '7' }, '/pagesReport/kaohe/kaohe', { id: 'b' }],
  [{ noticeType: 2, operator: 7, senderId: 'me' }, '/pagesReport/detail/detail', { id: 'b' }],
  [{ noticeType: 5 }, '/pagesTeam/notice/textDetail', { id: 'b' }],
  [{ noticeType: 5, senderName: '' }, ...HOME],
  [{ noticeType: 33, senderName: '' }, ...HOME],
  [{ noticeType: 9 }, '/pagesNote/section', { type: '1', id: 'b' }],
  [{ noticeType: 12 }, '/pagesTeam/notice/goodDetail', { id: 'message' }],
  [{ noticeType: 18, operator: 2 }, '/pagesTarget/evaluationDetail', { evaluationId: 'b' }],
  [{ noticeType: 18, operator: 1 }, ...HOME],
  [{ noticeType: 25, operator: 6 }, '/pagesPlugin/vornelDigital/safeOrder/detail', { orderId: 'b' }],
  [{ noticeType: 25, operator: 4 }, ...HOME],
  [{ noticeType: 32, assuranceTaskTargetType: 'task' }, '/pagesA/assuranceTask/taskSubmit', { taskId: 'b' }],
  [{ noticeType: 32, assuranceTaskTargetType: 'feedback' }, '/pagesA/assuranceTask/feedbackList', {}],
  [{ noticeType: 32 }, ...HOME],
  [{ noticeType: 34, businessId: 'Paid:payslip' }, '/pagesSalary/detail/index', { id: 'payslip' }],
  [{ noticeType: 11 }, ...HOME],
])('%o opens %s', async (message, ...page) => {
  // The row's fields come last and replace these defaults.
  openMessage({
    id: 'message',
    isRead: true,
    isGood: false,
    goodCount: 0,
    isShowBtn: false,
    displayPosition: false,
    addTime: '',
    contents: '',
    senderHeadImg: '',
    senderName: '赵敏',
    senderId: 'colleague',
    userId: 'me',
    businessId: 'b',
    operator: 0,
    ...message,
  })
  // openMessage returns nothing to wait for, so the top page is polled.
  await vi.waitFor(() => expect([topPage()?.path, topPage()?.query]).toEqual(page))
})
