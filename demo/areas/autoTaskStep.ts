// What can be done with an automated task, by its state.
import type { OperateButton } from '../../src/api/task'
import { area, type Call, find, ok, refuse, remove } from '../answer'
import type { Unfinished } from '../area'
import { plain } from '../changes'
import type { Person } from '../company'
import { notify } from '../messages'
import { otherWork } from '../pending'
import { replaced } from '../people'
import { askApproval, autoTasks, issue, issueDue, planned, saved } from '../recurring/autoTasks'
import type { AutoTask } from '../recurring/record'
import { sampleMessages } from '../samples'
import { partsIn } from '../tasks/unfinished'

interface Step {
  title: string
  icon: string
  color: string
  /** Who may take it, in which state. */
  when: (one: AutoTask, isCreator: boolean, isApprover: boolean) => boolean
  /** Does it, and says what was done. */
  run: (one: AutoTask, call: Call, reason: string) => string
}

const moveTo = (status: number, done: string) => (one: AutoTask) => {
  one.status = status
  return done
}
const decide =
  (status: number, said: string, done: string) =>
  (one: AutoTask, { world, me }: Call, reason: string) => {
    one.status = status
    const text = `${said}自动化任务「${plain(one.title)}」${reason && `：${plain(reason)}`}`
    notify(world, [one.creatorId], { about: 'autoTask', id: one.id, text, from: me })
    return done
  }

/** By the names that the app knows them by, in the order of the buttons. */
const STEPS: Record<string, Step> = {
  auditComplete: {
    ...{ title: '审批通过', icon: 'check-circle', color: '#4892e1' },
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

const mayTake = ({ when }: Step, one: AutoTask, { id }: Person) =>
  when(one, one.creatorId === id, !!one.approverId && one.approverId === id)
export const buttonsFor = (one: AutoTask, me: Person) =>
  Object.entries(STEPS).flatMap(([name, step]): OperateButton[] => {
    const { title, icon, color } = step
    return mayTake(step, one, me) ? [{ name, title, icon, color }] : []
  })

const take =
  (name: string) =>
  ({ id, reason = '' }: { id: string; reason?: string }, call: Call) => {
    const step = STEPS[name]!
    const one = find(autoTasks(call.world), id)
    if (!mayTake(step, one, call.me)) return refuse('任务状态已变化，请刷新后重试')
    if (name === 'overrule' && !reason.trim()) return refuse('原因不能为空')
    const done = step.run(one, call, reason)
    saved(call, planned(one))
    return ok(null, done)
  }

export default area(
  {
    '/task/autoTask/pass': take('auditComplete'),
    '/task/autoTask/overrule': take('overrule'),
    '/task/autoTask/executeTask': take('execute'),
    '/task/autoTask/enableTask': take('start'),
    '/task/autoTask/disableTask': take('pause'),
    '/task/autoTask/repeat': take('repeat'),
    '/task/autoTask/delete': take('delete'),
  },
  {
    tick: issueDue,
    unfinished: (world, { id }) => [
      ...partsIn(autoTasks(world), id, { about: 'autoTask', inApproval: 0 }),
      ...autoTasks(world)
        .filter(({ executorIds }) => executorIds.includes(id))
        .map((one): Unfinished => {
          const { title, priority } = one
          const give = (to: string) => (one.executorIds = replaced(one.executorIds, id, to))
          return { about: 'autoTask', id: one.id, title, priority, type: 1, kind: 'toDo', give }
        }),
    ],
    messages: sampleMessages([1.9, 'autoTask', 'auto-task-1', '提交的自动化任务「每周数据备份检查」等待审批', '汪洋']),
    pending: (world, me) =>
      autoTasks(world)
        .filter((one) => mayTake(STEPS.auditComplete!, one, me))
        .map(({ id, title, creatorId, changedAt }) =>
          otherWork(world, {
            ...{ type: 5, typeStr: '自动化任务', operateId: id, fromId: creatorId, time: changedAt },
            ...{ remark: title, action: '审批', isReview: true },
          }),
        ),
  },
)
