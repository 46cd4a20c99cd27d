// The ways of an inspection: who may take which step in which state, and where it leads.
import type { InspectionReason } from '../../src/api/equipmentInspection'
import type { Person } from '../company'
import { type Inspection, type Staff, Status } from './record'

export type Part = 'executor' | 'superintendent' | 'auditor'
/** Without an auditor, whoever has made the plan takes his part. */
export const personIn = (one: Staff, part: Part) =>
  part === 'auditor' ? one.auditorId || one.creatorId : one[`${part}Id`]

/** How each state reads, and whose step is next: none where it has ended. */
export const STATES: Record<number, [text: string, waitsFor?: Part, work?: string]> = {
  [Status.running]: ['执行中', 'executor', '去巡检'],
  [Status.cancelAsked]: ['申请撤回', 'superintendent', '去处理'],
  [Status.inAudit]: ['待审核', 'auditor', '去审核'],
  [Status.refused]: ['审核不通过', 'executor', '去处理'],
  [Status.refusalAppealed]: ['审核申诉中', 'auditor', '去审核'],
  [Status.toConfirm]: ['待确认', 'superintendent', '去确认'],
  [Status.resultAppealed]: ['结果申诉中', 'auditor', '去审核'],
  [Status.toRepair]: ['待维修', 'superintendent', '去维修'],
  [Status.finished]: ['已完成'],
  [Status.cancelled]: ['已撤回'],
}
export const stateOf = ({ status, reason }: Inspection) => {
  return status === Status.cancelled && !reason ? '已终止' : (STATES[status]?.[0] ?? '')
}
export const isOpen = ({ status }: Inspection) => status < Status.finished
export const waitsFor = (one: Inspection, { id }: Person) => {
  const part = STATES[one.status]?.[1]
  return !!part && personIn(one, part) === id
}

interface Step {
  title: string
  color?: string
  by: Part
  from: number[]
  to: number | ((one: Inspection) => number)
  /** What is written down of it, and told to the others. */
  did: string
  /** Where its endpoint lies, and what its remark is called, where it takes one. */
  path: string
  writes?: InspectionReason
  /** What led to the state before goes on being shown, by this name. */
  keeps?: InspectionReason
  /** There is as much time for it as at first. */
  renews?: true
}
const RED = '#ff5555'
const BLUE = '#4892e1'

/** By the names of their buttons. `submit` has more to it than the others. */
export const STEPS: Record<string, Step> = {
  submit: {
    title: '填写巡检',
    by: 'executor',
    from: [Status.running],
    to: Status.toConfirm,
    did: '提交了巡检结果',
    path: 'submit',
  },
  cancelApply: {
    title: '申请撤回',
    color: '#f9ae3d',
    by: 'executor',
    from: [Status.running],
    to: Status.cancelAsked,
    did: '申请撤回巡检',
    path: 'cancelApply',
    writes: 'cancel',
  },
  abort: {
    title: '终止',
    color: RED,
    by: 'superintendent',
    from: [Status.running],
    to: Status.cancelled,
    did: '终止了巡检',
    path: 'abort',
  },
  cancelTaskPass: {
    title: '同意撤回',
    by: 'superintendent',
    from: [Status.cancelAsked],
    to: Status.cancelled,
    did: '同意撤回巡检',
    path: 'cancelPass',
    keeps: 'cancel',
  },
  cancelTaskNoPass: {
    title: '驳回撤回',
    color: RED,
    by: 'superintendent',
    from: [Status.cancelAsked],
    to: Status.running,
    did: '驳回了撤回申请',
    path: 'cancelRejected',
    renews: true,
    writes: 'cancelRejected',
  },
  auditPass: {
    title: '通过',
    by: 'auditor',
    from: [Status.inAudit, Status.refusalAppealed],
    to: Status.toConfirm,
    did: '审核通过了巡检结果',
    path: 'submitPass',
  },
  auditNoPass: {
    title: '不通过',
    color: RED,
    by: 'auditor',
    from: [Status.inAudit, Status.refusalAppealed],
    to: Status.refused,
    did: '审核不通过巡检结果',
    path: 'submitRejected',
    writes: 'submitRejected',
  },
  cancelSubmit: {
    title: '取消提交',
    color: '#f9ae3d',
    by: 'executor',
    from: [Status.inAudit],
    to: Status.running,
    did: '取消了提交',
    path: 'cancelSubmit',
  },
  taskConfirmSubmitRejected: {
    title: '确认不通过',
    by: 'executor',
    from: [Status.refused],
    to: Status.running,
    did: '确认了审核结果，将重新巡检',
    path: 'confirmRejected',
    renews: true,
  },
  auditAppeal: {
    title: '申诉',
    color: '#f9ae3d',
    by: 'executor',
    from: [Status.refused],
    to: Status.refusalAppealed,
    did: '对审核结果提出申诉',
    path: 'auditAppeal',
    writes: 'auditAppeal',
  },
  superintendentConfirm: {
    title: '确认结果',
    by: 'superintendent',
    from: [Status.toConfirm],
    to: ({ level }) => (level > 1 ? Status.toRepair : Status.finished),
    did: '确认了巡检结果',
    path: 'confirmResult',
  },
  resultAppeal: {
    title: '申诉',
    color: '#f9ae3d',
    by: 'superintendent',
    from: [Status.toConfirm],
    to: Status.resultAppealed,
    did: '对巡检结果提出申诉',
    path: 'resultAppeal',
    writes: 'resultAppeal',
  },
  resultAppealPass: {
    title: '通过申诉',
    by: 'auditor',
    from: [Status.resultAppealed],
    to: Status.running,
    did: '通过了结果申诉，需重新巡检',
    path: 'resultAppealPass',
    renews: true,
    keeps: 'resultAppealPass',
  },
  resultAppealNoPass: {
    title: '驳回申诉',
    color: RED,
    by: 'auditor',
    from: [Status.resultAppealed],
    to: Status.toConfirm,
    did: '驳回了结果申诉',
    path: 'resultAppealRejected',
    writes: 'resultAppealRejected',
  },
  complete: {
    title: '维修完成',
    by: 'superintendent',
    from: [Status.toRepair],
    to: Status.finished,
    did: '完成了维修',
    path: 'complete',
    writes: 'completed',
  },
}

export const mayTake = (one: Inspection, me: Person, { from, by }: Pick<Step, 'from' | 'by'>) =>
  from.includes(one.status) && personIn(one, by) === me.id
export const buttonsOf = (one: Inspection, me: Person) =>
  Object.entries(STEPS)
    .filter(([, step]) => mayTake(one, me, step))
    .map(([name, { title, color = BLUE }]) => ({ name, title, color, icon: '' }))
