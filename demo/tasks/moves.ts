// What people do to a task, by the path that they do it under, and where it leads.

import type { Call } from '../answer'
import { plain } from '../changes'
import { notify } from '../messages'
import { barFrom, overTotal } from '../projects/store'
import type { World } from '../world'
import { Status } from './codes'
import { approveAnew, begun, hasExecutor, send, settleChange } from './send'
import { overParent } from './subtasks'
import { type Step, type Task, takeBack } from './task'

/** What the forms send. Reasons arrive encoded, answers to yes and no as texts. */
export interface Sent {
  /**
   * Names the task that a move is about; the other fields belong to single moves, which is why
   * they may all be missing.
   */
  id: string
  reason?: string
  attachs?: string[]
  isEdit?: string
  closingTime?: string
  executorId?: string
  reasonType?: string
  needReceipt?: string
}

/**
 * One entry of the table below. `to` names the new state as data, while `check` and `also` are
 * handed the task, what was sent and the call. Several `also` functions read `task.step`,
 * `task.relay` or `task.status` as they were before the move, so whoever carries a move out must
 * run `also` before overwriting these.
 */
export interface Move {
  /** Whoever has one of these buttons may do it. */
  by: string
  /** How the task's record calls it. */
  action: string
  title: string
  /** The state that it leads to. */
  to?: number | ((world: World, task: Task) => number)
  /** Others must answer it; every other move settles what was asked, unless it is an aside. */
  asks?: Step['kind']
  aside?: true
  /** Takes a deadline to come. */
  timed?: true
  /** Nobody sees the task any longer: it was deleted, or is kept as a note. */
  ends?: 'deleted' | 'note'
  /** It tells people by itself. */
  tells?: true
  /** An answer speaks against it. */
  check?: (task: Task, sent: Sent, call: Call) => string | false | undefined
  /**
   * Entries return whatever their expression yields, such as the time that `receive` assigns. The
   * result means nothing and should not be read.
   */
  also?: (task: Task, sent: Sent, call: Call) => unknown
}

/** An executor who has begun must agree to a withdrawal. */
export const needsConsent = (task: Task) => task.status === Status.running && task.executorId !== task.creatorId
/**
 * Gives false when nothing speaks against the withdrawal. That covers tasks in any state but
 * running, and a running task whose creator is also its executor.
 */
const mayWithdraw = (task: Task) => needsConsent(task) && '任务已开始执行，撤回需要负责人同意'

/**
 * Makes the person relayed to the executor. It needs `task.relay` to be set and clears it, so it
 * works once for each relay.
 */
const handOver = (task: Task, times: Pick<Task, 'sentAt' | 'receivedAt'>) => {
  const { toId } = task.relay!
  // The old executor joins the relayers and the new one leaves them. With A as relayer, B as
  // executor and a relay back to A, the relayers become B and the executor A. It is worked out
  // first because the next line overwrites `executorId`.
  const relayerIds = [...task.relayerIds, task.executorId].filter((id) => id !== toId)
  Object.assign(task, { executorId: toId, relayerIds, relay: undefined, ...times })
}

/**
 * How a granted request gets into the task, by the kind of its step. Step values are texts, so
 * '18' is turned into the number 18 for the score. A kind without an entry changes nothing,
 * because the caller uses an optional call.
 */
const APPLY: Partial<Record<Step['kind'], (task: Task, value: string) => unknown>> = {
  exeScore: (task, value) => (task.score = Number(value)),
  exeClosingTime: (task, value) => (task.closingTime = value),
  exeIndicator: (task, value) => (task.confidenceIndicator = Number(value)),
  // The wanted names already lie in the items as `newName`, so the step's value is ignored here.
  exeCheckItems: (task) => settleItems(task, true),
}
/** The texts that were asked for become the items', or are forgotten. */
function settleItems({ checkItems }: Task, accepted: boolean) {
  for (const item of checkItems.filter((one) => one.isChange)) {
    // An item that was flagged without a new name keeps its old one, even when the request is
    // accepted.
    if (accepted && item.newName) item.name = item.newName
    // Runs for both answers. Cleared flags mean that a second run finds no items, and that a
    // refused name cannot slip in with a later acceptance.
    Object.assign(item, { isChange: false, changeType: 0, newName: '' })
  }
}

/** Who keeps the others waiting. */
const urged = (task: Task) =>
  task.status === Status.inReview
    ? task.checkerId
    : task.status === Status.inApproval
      ? task.approverId
      : task.executorId

/**
 * Answers the first complaint, or false. A type must be chosen, and 其他原因 also needs a reason in
 * words: two blanks are trimmed to nothing and refused. The other types pass without a reason.
 */
export const lacksReason = ({ reasonType, reason }: Sent) =>
  (!reasonType && '请选择类型') || (reasonType === '其他原因' && !reason?.trim() && '请输入原因')

/**
 * `by` may list several buttons with a blank between them, as in `cancelTaskApply`, and one button
 * may serve several entries, as `cancelDelete` does. A request such as `hang` has `asks` but no
 * `to`; the state is named by the answer, `passHang`.
 */
export const MOVES: Record<string, Move> = {
  sendDraft: {
    tells: true,
    by: 'send',
    action: '发送',
    title: '发送了任务',
    check: (task) => !hasExecutor(task) && '请先设置负责人',
    also: (task, _, call) => send(call, task),
  },
  pass: {
    by: 'pass',
    action: '审批',
    title: '审批通过了任务',
    // A task that carries `before` has its change settled as accepted, the counterpart of the
    // false in `rebut`. A task without it is sent.
    also: (task, _, call) => (task.before ? settleChange(task, true) : send(call, task, true)),
  },
  rebut: {
    by: 'noPass',
    action: '审批',
    title: '审批没有通过',
    asks: 'noPass',
    // Unlike `pass`, this does not look at `before`, so `settleChange` must cope with a task that
    // has none.
    also: (task) => settleChange(task, false),
  },

  receive: {
    by: 'receive',
    action: '接收',
    title: '接收了任务',
    to: begun,
    also: (task) => (task.receivedAt = Date.now()),
  },
  refuse: { by: 'refuse', action: '拒收', title: '拒收了任务', to: Status.refused, asks: 'refuse' },
  repeat: {
    by: 'repeat',
    action: '重发',
    title: '重新发送了任务',
    to: Status.toConfirm,
    timed: true,
    check: (_, { reason }) => !reason?.trim() && '请输入备注',
    also: (task) => (task.sentAt = Date.now()),
  },
  start: { by: 'start', action: '开始', title: '开始执行任务', to: Status.running },

  relay: {
    by: 'relay',
    action: '转发',
    title: '申请转发任务',
    to: Status.relayed,
    // The first objection wins. The default makes a missing executor and an empty one alike, and
    // both stop here, so `barFrom` is asked only about a chosen person other than the present
    // executor.
    check: (task, { executorId = '' }, { world }) =>
      (!executorId && '请选择负责人') ||
      (executorId === task.executorId && '不能转发给自己') ||
      barFrom(world, task.planId, executorId),
    also: (task, { executorId = '' }) => {
      // Keeps the state that the task has at this moment. If the status were already `relayed`,
      // the state before the relay would be lost. `time` becomes `sentAt` when the receiver
      // accepts.
      task.relay = { toId: executorId, status: task.status, time: Date.now() }
    },
  },
  cancelRelay: { by: 'cancelRelay', action: '撤回', title: '撤销了转发', also: takeBack },
  relayExamPass: {
    by: 'relayPass',
    action: '审批',
    title: '同意了转发',
    to: Status.toConfirm,
    // The task starts afresh with its new executor: sent now and, with 0, not yet received, which
    // fits the state `toConfirm`.
    also: (task) => handOver(task, { sentAt: Date.now(), receivedAt: 0 }),
  },
  relayExamNoPass: { by: 'relayNoPass', action: '审批', title: '没有同意转发', also: takeBack },
  relayReceive: {
    by: 'relayReceive',
    action: '接收',
    title: '接收了转发的任务',
    to: begun,
    // The receiver accepts in person, so the task counts as sent when it was relayed and received
    // now. `relay.time` is read before `handOver` runs and clears the relay.
    also: (task) => handOver(task, { sentAt: task.relay!.time, receivedAt: Date.now() }),
  },
  relayRefuse: { by: 'relayRefuse', action: '拒收', title: '拒收了转发的任务', also: takeBack },

  pause: {
    by: 'pause',
    action: '暂停',
    title: '暂停了任务',
    to: Status.paused,
    check: (_, sent) => lacksReason(sent),
  },
  recoveryExecute: { by: 'recoveryExecute', action: '恢复', title: '恢复执行任务', to: Status.running },

  hang: { by: 'hang', action: '挂起', title: '申请挂起任务', asks: 'hang' },
  passHang: { by: 'passHang', action: '审批', title: '同意挂起任务', to: Status.suspended },
  noPassHang: { by: 'noPassHang', action: '拒绝', title: '没有同意挂起' },
  cancelHangApply: { by: 'cancelHang', action: '撤回', title: '取消了挂起申请' },
  firingApply: { by: 'hangFiringApply', action: '启动', title: '申请启动任务', asks: 'hangFiringApply' },
  firingApplyPass: { by: 'hangFiringApplyPass', action: '审批', title: '同意启动任务', to: Status.running },
  firingApplyNoPass: { by: 'hangFiringApplyNoPass', action: '拒绝', title: '没有同意启动' },
  cancelFiringApply: { by: 'cancelHangFiringApply', action: '撤回', title: '取消了启动申请' },
  mustToDo: { by: 'mustToDo', action: '激活', title: '强制激活了任务', to: Status.running, timed: true },

  exeEditPass: {
    by: 'exeEditPass',
    action: '变更',
    title: '同意了修改申请',
    // Only a wanted score is tested, as a number and against a task without its pending step.
    // `overTotal` is asked when `overParent` gives null or undefined; any other answer of
    // `overParent`, even false, is final.
    check: ({ step, ...task }, _, { world }) =>
      step?.kind === 'exeScore' &&
      (overParent(world, task, Number(step.value)) ?? overTotal(world, task, Number(step.value))),
    also(task, _, call) {
      // Must be copied before the request is applied, since `approveAnew` is given the old values
      // beside the new ones. The copy is shallow: the score is kept, while the check items are the
      // same objects in both.
      const before = { ...task }
      if (task.step) APPLY[task.step.kind]?.(task, task.step.value ?? '')
      approveAnew(call, task, before)
    },
  },
  exeEditNoPass: {
    by: 'exeEditNoPass',
    action: '拒绝',
    title: '没有同意修改申请',
    // Only new item names are stored on the task while a request is open. A wanted score or
    // deadline stays in the step until it is granted, so refusing it leaves nothing to undo here.
    also: (task) => settleItems(task, false),
  },
  exeCancelSingleEdit: {
    by: 'exeCancelEdit',
    action: '撤回',
    title: '撤销了修改申请',
    also: (task) => settleItems(task, false),
  },

  cancelTaskApply: { by: 'cancelDelete cancelTask', action: '撤回', title: '申请撤回任务', asks: 'cancelTask' },
  passCancelTaskApply: { by: 'cancelTaskPass', action: '撤回', title: '同意撤回任务', ends: 'deleted' },
  noPassCancelTaskApply: { by: 'cancelTaskNoPass', action: '拒绝', title: '没有同意撤回' },
  cancel: { by: 'cancelDelete', action: '撤回', title: '把任务存为便签', ends: 'note', check: mayWithdraw },
  delete: { by: 'cancelDelete', action: '撤回', title: '删除了任务', ends: 'deleted', check: mayWithdraw },
  mustCancelTask: { by: 'mustCancel', action: '撤回', title: '强制撤回了任务', ends: 'deleted' },

  checkerPass: {
    by: 'checkerPass',
    action: '接收',
    title: '接受了审核委托',
    // The new object is complete before either field is written, so the id is moved over before
    // `askedCheckerId` is emptied.
    also: (task) => Object.assign(task, { checkerId: task.askedCheckerId, askedCheckerId: '' }),
  },
  checkerNoPass: {
    by: 'checkerNoPass',
    action: '拒绝',
    title: '没有接受审核委托',
    // `checkerId` is left as it is, so the present checker goes on.
    also: (task) => (task.askedCheckerId = ''),
  },

  confirmOverrule: { by: 'confBack', action: '确认', title: '确认了审核结果', to: Status.running },
  complain: {
    by: 'taskComplain',
    action: '申诉',
    title: '对审核结果提出申诉',
    to: Status.appealed,
    asks: 'taskComplain',
  },
  changeToIng: {
    by: 'changeToIng',
    action: '激活重做',
    title: '申请激活重做',
    to: Status.redoAsked,
    asks: 'changeToIng',
    timed: true,
  },
  confirmToIng: {
    by: 'confDoTask CreConfirmRebut',
    action: '确认',
    title: '确认重做任务',
    to: Status.running,
    also: (task) => {
      // The step's value is the new deadline, so the step must still be there when this runs.
      // Without a value the old deadline stays.
      if (task.step?.value) task.closingTime = task.step.value
      task.isStopped = false
    },
  },
  rebutToIng: { by: 'exeComplain', action: '申诉', title: '没有同意重做', to: Status.finished },
  cancelToIng: { by: 'cancelToIng', action: '取消激活重做', title: '取消了重做', to: Status.finished },

  urge: {
    by: 'urge',
    aside: true,
    action: '提醒',
    title: '发出了提醒',
    // Who is urged depends on the state: the checker in review, the approver in approval,
    // otherwise the executor. If that is the sender, the notice would only come back to them.
    check: (task, _, { me }) => urged(task) === me.id && '该任务正等待您自己处理',
    also: (task, { reason, needReceipt }, { world, me }) => {
      const text = plain(`提醒您处理任务「${task.title}」${reason ? `：${reason}` : ''}`)
      const read = { to: me.id, text: plain(`看到了您对任务「${task.title}」的提醒`) }
      // The answer arrives as a text, and 'false' would pass a plain test for truth, hence the
      // comparison. The receipt is addressed to the person who urges.
      const receipt = needReceipt === 'true' ? read : undefined
      notify(world, [urged(task)], { about: 'task', id: task.id, text, from: me, receipt })
    },
  },

  confirm: { by: 'confirm', action: '确认', title: '了解了任务的变更' },
  examToIng: { by: 'examToIng', action: '审批', title: '审批通过了重做' },
  creCancelApplyToIng: { by: 'creCancelTaskToIng', action: '取消激活重做', title: '取消了重做申请' },
  exeCancelApplyToIng: { by: 'exeCancelTaskToIng', action: '撤回', title: '撤销了对重做的申诉' },
}
