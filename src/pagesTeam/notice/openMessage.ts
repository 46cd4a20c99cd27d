import type { Message } from '@/api/message'
import { noticeJump } from '@/common/noticeJump'
import { openPage } from '@/platform/pages/stack'
import { idKey } from '@/service/ids'

/** The page for each `noticeType`: the one that a notification of this type opens, or one that only messages know. */
const TARGETS: Record<number, string | ((message: Message) => unknown)> = {
  1: 'task',
  // Who appraises a report opens the appraisal, but not of an own report.
  2: ({ businessId, operator, userId, senderId }) =>
    noticeJump({ type: 'workReport', businessId, operator: idKey(userId) === idKey(senderId) ? undefined : operator }),
  3: 'plan',
  4: 'autoTask',
  5: ({ businessId, senderName }) => senderName && noticeJump({ type: 'msgNotice', businessId }),
  6: 'scoreApply',
  7: ({ businessId: id }) => openPage('/pagesScore/standard/detail', { id }),
  8: ({ businessId: id }) => openPage('/pagesNote/detail', { id }),
  9: ({ businessId: id }) => openPage('/pagesNote/section', { type: 1, id }),
  10: 'planTask',
  12: ({ id }) => openPage('/pagesTeam/notice/goodDetail', { id }),
  13: 'honourMsgNotice',
  14: 'welfareNotice',
  17: 'nonWorking',
  18: ({ businessId: evaluationId, operator }) =>
    Number(operator) === 2 && evaluationId && openPage('/pagesTarget/evaluationDetail', { evaluationId }),
  20: 'basicIdentity',
  21: 'achievementMsgNotice',
  22: 'equipmentInspectionPlanNotice',
  23: 'equipmentInspectionTaskNotice',
  24: 'transportNotice',
  25: 'VornelDigitalSafeOrderNotice',
  32: ({ businessId: taskId, assuranceTaskTargetType }) => {
    if (assuranceTaskTargetType === 'feedback') openPage('/pagesA/assuranceTask/feedbackList')
    if (assuranceTaskTargetType === 'task') openPage('/pagesA/assuranceTask/taskSubmit', { taskId })
  },
  33: ({ businessId, senderName }) => senderName && noticeJump({ type: 'openPlatform', businessId }),
  34: ({ businessId, id: noticeId }) => noticeJump({ type: 'salary', businessId, noticeId }),
}

/** Opens the record that a message is about, if it is about one. */
export function openMessage(message: Message) {
  const { noticeType, businessId, operator } = message
  const target = TARGETS[Number(noticeType)]
  if (typeof target === 'string') noticeJump({ type: target, businessId, operator })
  else target?.(message)
}
