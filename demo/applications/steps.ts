// What may become of an application, and by whose hand.
import type { OperateButton } from '../../src/api/task'
import type { Person } from '../company'
import type { Application } from './samples'

export const STATES: Record<number, string> = {
  0: '待审批',
  1: '待确认',
  2: '已生效',
  3: '申诉中',
  [-1]: '已驳回',
  [-2]: '已归档',
  [-3]: '强制执行',
}

type Role = 'examinerId' | 'userId' | 'applicantId'
export interface Step {
  title: string
  /** The states in which it can be taken. */
  from: number[]
  by: Role
  to: number
  /** What the others are told of it. */
  says: string
  /** Where the reason that it takes is kept. */
  keeps?: 'tip' | 'force' | 'detail'
}
/** By the names of the buttons that the service grants. */
export const STEPS = {
  pass: { title: '通过', from: [0], by: 'examinerId', to: 1, says: '通过了贡献申请' },
  noPass: { title: '驳回', from: [0], by: 'examinerId', to: -1, says: '驳回了贡献申请', keeps: 'tip' },
  confirm: { title: '确认', from: [1], by: 'userId', to: 2, says: '确认了贡献申请' },
  refuse: { title: '申诉', from: [1], by: 'userId', to: 3, says: '对贡献申请提出了申诉', keeps: 'tip' },
  force: { title: '强制执行', from: [3], by: 'examinerId', to: -3, says: '强制执行了贡献申请', keeps: 'force' },
  filed: { title: '归档', from: [3], by: 'examinerId', to: -2, says: '接受申诉，归档了贡献申请' },
  repeat: { title: '重新申请', from: [-1], by: 'applicantId', to: 0, says: '重新提交了贡献申请', keeps: 'detail' },
  delete: { title: '删除', from: [0, -1], by: 'applicantId', to: -1, says: '' },
} satisfies Record<string, Step>

export const mayTake = ({ from, by }: Step, one: Application, { id }: Person) =>
  from.includes(one.status) && one[by] === id
export const buttonsFor = (one: Application, me: Person): OperateButton[] =>
  Object.entries<Step>(STEPS)
    .filter(([, step]) => mayTake(step, one, me))
    .map(([name, { title }]) => ({ name, title }))

/** Whoever can only take his own application back isn't waited for. */
export const waitsFor = (one: Application, me: Person) =>
  Object.values<Step>(STEPS).some((step) => step !== STEPS.delete && mayTake(step, one, me))
