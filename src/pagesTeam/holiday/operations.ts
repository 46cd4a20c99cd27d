import * as holidayApi from '@/api/holiday'
import { type Agreed, asRead } from '@/common/asRead'
import type { Operation, Operations } from '@/common/operations'
import type { Envelope } from '@/service/request'
import { lengthText, wordOf } from './leave'

type Leave = holidayApi.Leave
/** What is granted; the applicant may still change it. */
const GRANTED: Agreed<Leave> = {
  类型: ({ type }) => type && wordOf(type),
  开始时间: 'startDate',
  结束时间: 'endDate',
  时长: ({ duration }) => duration && lengthText(duration),
  原因: 'reason',
}

const RED = '#fc6f6f'
/** As every main button of the app. */
const STEP = { color: 'var(--brand)', isStep: true } as const

/** As it stands by now. Once it has been decided on, there is nothing to compare: the service says so. */
export async function nowOf({ id, status }: Leave): Promise<Envelope<Partial<holidayApi.LeaveDetail>>> {
  const answer = await holidayApi.getDetail({ id })
  const isOver = (answer.data?.status ?? status) !== status
  return isOver ? { ...answer, data: {} } : answer
}
const withRead = (leave: Leave, post: () => Promise<Envelope>) => asRead(leave, GRANTED, () => nowOf(leave), post)

const pass = (leave: Leave): Operation => ({
  ...STEP,
  icon: 'check',
  question: '您确认要通过此申请吗?',
  post: withRead(leave, () => holidayApi.pass({ id: leave.id })),
})
const cancel: Operation = {
  icon: 'undo',
  color: RED,
  question: '您确认要撤销此申请吗?',
  post: '/user/nonWorking/cancel',
}
/** What becomes of an application, by the names of the service's buttons. */
export const OPERATIONS: Operations<Leave> = {
  overrule: (leave) => ({
    icon: 'undo',
    color: RED,
    reason: {
      type: 'holidayRefuse',
      msg: '驳回申请',
      remark: '理由',
      isMust: true,
      guard: (post) => withRead(leave, post),
    },
  }),
  pass,
  judge: { ...STEP, icon: 'appraisal', page: '/pagesTeam/holiday/holidayJudge' },
  cancel,
  cancelApply: cancel,
}
/** From the list, leave and time off are passed with a length that the approver may adjust. */
export const IN_LIST: Operations<Leave> = {
  ...OPERATIONS,
  pass: (leave) => (leave.type === 1 ? pass(leave) : { page: '/pagesTeam/holiday/pass' }),
}
