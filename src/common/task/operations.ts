// The buttons that the service grants with a task, ready to be shown and pressed.
import { getDetail } from '@/api/task'
import { cancelTaskInit } from '@/api/taskOperate'
import { showActionSheet, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages/stack'
import { answerOf } from '@/service/request'
import { type After, buttonsOf, type Operations, operate } from '../operations'
import { showStep } from './events'
import { AUTOMATED, type OperatedTask, TASK, WITHDRAWALS } from './operationTable'

/** Withdraws a task. If the executor has begun, he must agree. Otherwise the initiator chooses one of `WITHDRAWALS`. */
async function withdraw(id: string, after: After) {
  const { statusCode, msg, data } = await answerOf(cancelTaskInit({ id, isEdit: false }, ''))
  if (statusCode === 0) return toast('撤回初始化失败，请重试')
  if (statusCode !== 100) return toast(msg || '撤回初始化失败')
  if (typeof data?.isNeedApply !== 'boolean') return toast('撤回初始化返回异常，请重试')
  if (data.isNeedApply) return operate(id, { page: '/pagesTask/operate/cancelTask' }, after)
  const choice = Object.values(WITHDRAWALS)[await showActionSheet(Object.keys(WITHDRAWALS))]
  if (choice) await operate(id, choice, after)
}

/** Starts a new task as a copy of this one. */
async function copy(id: string) {
  const { statusCode, msg, data } = await answerOf(getDetail({ id }, ''))
  if (statusCode === 100) await openPage('/pagesTask/add/add', { copyTask: 1 }, data)
  else toast(msg)
}

const WHOLE: Operations<OperatedTask> = {
  ...TASK,
  cancelDelete: ({ id }) => ({ run: (after) => withdraw(id, after) }),
  copy: ({ id }) => ({ run: () => copy(id) }),
}

/**
 * The buttons of a task. `own` replaces operations with those of the page. After an operation on an automated task,
 * `done` gets 1, or -1 if the task is gone. After one on any other task, open pages load again by themselves.
 */
export const getOperateAction = (
  task: OperatedTask,
  done?: (result: 1 | -1) => unknown,
  own?: Operations<OperatedTask>,
) =>
  task.cycleType
    ? buttonsOf(task, AUTOMATED, { done: (gone) => done?.(gone ? -1 : 1) })
    : buttonsOf(task, { ...WHOLE, ...own }, { done: (gone) => showStep(task.id, gone) })
