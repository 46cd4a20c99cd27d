// What can be done with an automated task, by its state.
import type { OperateButton } from '../../src/api/task'
import { type Call, remove } from '../answer'
import { plain } from '../changes'
import type { Person } from '../company'
import { notify } from '../messages'
import { askApproval, autoTasks, issue } from './autoTasks'
import type { AutoTask } from './record'
import { endOf } from './rule'

/**
 * Holds what may be done with an automated task and works out which of it is open to one person.
 * `mayTake` hands that person's roles to a step's `when`, and `buttonsFor` turns the steps that
 * pass into buttons, in the order of the table. Neither asks `bar`, so a step can show as a button
 * and still be refused. Approval leads from state 0 to 1 or -1, and stopping and starting switch
 * between 1 and 2.
 */
interface Step {
  title: string
  icon: string
  color: string
  /** Who may take it, in which state. */
  when: (one: AutoTask, isCreator: boolean, isApprover: boolean) => boolean
  /** What speaks against it now. */
  bar?: (one: AutoTask) => string | undefined
  /** Does it, and says what was done. */
  run: (one: AutoTask, call: Call, reason: string) => string
}

/**
 * Changes the record in place and notifies nobody, as only the creator takes the steps that use
 * it.
 */
const moveTo = (status: number, done: string) => (one: AutoTask) => {
  one.status = status
  return done
}
/**
 * Settles the approval and tells the creator. With an empty `reason` the text ends after the
 * title; otherwise a colon and the reason follow.
 */
const decide =
  (status: number, said: string, done: string) =>
  (one: AutoTask, { world, me }: Call, reason: string) => {
    one.status = status
    const text = `${said}自动化任务「${plain(one.title)}」${reason && `：${plain(reason)}`}`
    notify(world, [one.creatorId], { about: 'autoTask', id: one.id, text, from: me })
    return done
  }

/** By the names that the app knows them by, in the order of the buttons. */
export const STEPS: Record<string, Step> = {
  auditComplete: {
    ...{ title: '审批通过', icon: 'check-circle', color: '#4892e1' },
    // Either decision leaves state 0, so a second one can't follow until approval is asked for
    // again.
    when: ({ status }, _, isApprover) => isApprover && status === 0,
    run: decide(1, '审批通过了', '已审批通过'),
  },
  overrule: {
    ...{ title: '审批不通过', icon: 'close-circle', color: '#ff5555' },
    when: ({ status }, _, isApprover) => isApprover && status === 0,
    run: decide(-1, '驳回了', '已驳回'),
  },
  execute: {
    ...{ title: '立即执行', icon: 'send', color: '#4892e1' },
    when: ({ status }, isCreator) => isCreator && status === 1,
    run(one, { world }) {
      issue(world, one)
      return one.terms ? '已发布悬赏' : '已派发任务'
    },
  },
  start: {
    ...{ title: '启用', icon: 'play', color: '#4892e1' },
    when: ({ status }, isCreator) => isCreator && status === 2,
    // A rule limited to 24 issues can start again after 9 if a date is left, but not after 24: its
    // creator has to change the rule first.
    bar: ({ rule, runs }) => endOf(rule, runs),
    run: moveTo(1, '已启用'),
  },
  repeat: {
    ...{ title: '重发', icon: 'redo', color: '#4892e1' },
    when: ({ status }, isCreator) => isCreator && status === -1,
    run(one, call) {
      askApproval(call, one)
      return '已重新提交'
    },
  },
  pause: {
    ...{ title: '停用', icon: 'pause', color: '#f39c12' },
    when: ({ status }, isCreator) => isCreator && status === 1,
    run: moveTo(2, '已停用'),
  },
  delete: {
    ...{ title: '删除', icon: 'delete', color: '#ff5555' },
    when: (_, isCreator) => isCreator,
    run(one, { world }) {
      remove(autoTasks(world), one)
      return '删除成功'
    },
  },
}

/**
 * The roles don't exclude each other: a creator who is also the approver gets the steps of both.
 * Without an approver nobody counts as one.
 */
export const mayTake = ({ when }: Step, one: AutoTask, { id }: Person) =>
  when(one, one.creatorId === id, !!one.approverId && one.approverId === id)
export const buttonsFor = (one: AutoTask, me: Person) =>
  Object.entries(STEPS).flatMap(([name, step]): OperateButton[] => {
    const { title, icon, color } = step
    return mayTake(step, one, me) ? [{ name, title, icon, color }] : []
  })
