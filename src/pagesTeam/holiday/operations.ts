import type { Leave } from '@/api/holiday'
import type { Operation, Operations } from '@/common/operations'

const RED = '#fc6f6f'
/** As every main button of the app. */
const STEP = { color: 'var(--brand)', isStep: true } as const

const pass: Operation = {
  ...STEP,
  icon: 'check',
  question: '您确认要通过此申请吗?',
  post: '/user/nonWorking/pass',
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
  judge: { ...STEP, icon: 'appraisal', page: '/pagesTeam/holiday/holidayJudge' },
  cancel,
  cancelApply: cancel,
}
/** From the list, leave and time off are passed with a length that the approver may adjust. */
export const IN_LIST: Operations<Leave> = {
  ...OPERATIONS,
  pass: ({ type }) => (type === 1 ? pass : { page: '/pagesTeam/holiday/pass' }),
}
