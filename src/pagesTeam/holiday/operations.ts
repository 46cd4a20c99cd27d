import type { Leave } from '@/api/holiday'
import type { Operation, Operations } from '@/common/operations'

const [RED, GREEN] = ['#fc6f6f', '#58c4bd']

const pass: Operation = {
  icon: 'check',
  color: GREEN,
  question: '您确认要通过此申请吗?',
  post: '/user/nonWorking/pass',
  isStep: true,
}
const cancel: Operation = {
  icon: 'undo',
  color: RED,
  question: '您确认要撤销此申请吗?',
  post: '/user/nonWorking/cancel',
}
/** What becomes of an application, by the names of the service's buttons. */
export const OPERATIONS: Operations<Leave> = {
  overrule: {
    icon: 'undo',
    color: RED,
    reason: { type: 'holidayRefuse', msg: '驳回申请', remark: '理由', isMust: true },
  },
  pass,
  judge: { icon: 'appraisal', color: GREEN, page: '/pagesTeam/holiday/holidayJudge', isStep: true },
  cancel,
  cancelApply: cancel,
}
/** From the list, leave and time off are passed with a length that the approver may adjust. */
export const IN_LIST: Operations<Leave> = {
  ...OPERATIONS,
  pass: ({ type }) => (type === 1 ? pass : { page: '/pagesTeam/holiday/pass' }),
}
