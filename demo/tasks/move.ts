/*
 * Carries out one move of a task, as described by a Move. go first checks whether the person may,
 * then the deadline, then the move's own check; only after these does it change the task, save it
 * and tell people. A move that asks something leaves a step on the task through ask, and a later
 * move clears or replaces it.
 */
import { type Call, ok, refuse } from '../answer'
import { plain } from '../changes'
import { attach, setFiles } from '../files'
import { isToCome } from '../time'
import { Status } from './codes'
import type { Move, Sent } from './moves'
import { settleItem, startFollowers } from './order'
import { involved } from './parts'
import { save } from './save'
import { stepsFor } from './states'
import { tasks } from './store'
import { giveBack } from './subtasks'
import type { Step, Task } from './task'
import { tellStep } from './tell'

/**
 * Both sides are names of actions, by being a list parted by spaces; one in common is enough.
 */
export const mayMove = (task: Task, by: string, userId: string) =>
  [...stepsFor(task, userId), ...task.more].some((name) => by.split(' ').includes(name))
export const NOT_NOW = '任务状态已变化，请刷新后重试'

/** Ends what was asked before; a new question stands in its place. */
export function ask(
  task: Task,
  call: Call,
  given: Pick<Step, 'kind' | 'reason'> & Partial<Step>,
  files: string[] = [],
) {
  // Only a complaint keeps the step that it answers; any other question drops it.
  const before = given.kind === 'taskComplain' ? task.step : undefined
  task.step = { id: crypto.randomUUID(), byId: call.me.id, time: Date.now(), before, ...given }
  attach(call.world, task.step.id, files)
  return task.step.id
}

/** The author of a reason words it anew. */
function reword(task: Task, kind: string, { reason = '', attachs = [], closingTime }: Sent, call: Call) {
  if (!task.step || !stepsFor(task, call.me.id).includes(`EditReason_${kind}`)) return refuse(NOT_NOW)
  // Built before the step is overwritten, or the old reason would be lost.
  const change = { editType: 5, before: plain(task.step.reason), value: plain(reason) }
  Object.assign(task.step, { reason, value: closingTime ?? task.step.value })
  setFiles(call.world, task.step.id, attachs, call.me)
  save(call, task, { action: '修改', title: '修改了原因', type: 2, content: [change] }, involved(task))
  return ok(null, '修改成功')
}

/** What stands in the task's record: with files, what was written opens at a tap. */
export function said(
  { action, title }: Pick<Move, 'action' | 'title'>,
  { world }: Call,
  reason: string,
  files: string[],
  stepId: string = crypto.randomUUID(),
) {
  attach(world, stepId, files)
  return { action, title, type: files.length ? 3 : 1, content: [{ remark: plain(reason) }], stepId }
}

/** Moves a task on, if this person may and nothing speaks against it. */
export function go(move: Move, task: Task, sent: Sent, call: Call) {
  const { asks, aside, timed, check, also, ends, to } = move
  if (asks && sent.isEdit === 'true') return reword(task, asks, sent, call)
  if (!mayMove(task, move.by, call.me.id)) return refuse(NOT_NOW)
  if (timed && !isToCome(sent.closingTime)) return refuse('请选择一个未来的截止时间')
  const wrong = check?.(task, sent, call)
  if (wrong) return refuse(wrong)

  // Taken before anything changes, so that whoever drops out through this move still hears of it.
  const people = involved(task)
  // Who had it until now, or has handed it on to whoever answers.
  const formerId = task.status === Status.toConfirm ? task.relayerIds.at(-1) : task.executorId
  const { reason = '', attachs = [], closingTime } = sent
  // Runs while the task still has its old status and step; a status worked out by to then sees
  // what it changed.
  also?.(task, sent, call)
  if (to !== undefined) task.status = typeof to === 'number' ? to : to(call.world, task)
  task.more = task.more.filter((name) => !move.by.split(' ').includes(name))
  if (!asks && !aside) task.step = undefined
  if (!asks && timed) task.closingTime = closingTime!
  // A deadline sent with a question waits in the step's value; the task's own stays until another
  // move sets it.
  const stepId = asks && ask(task, call, { kind: asks, reason, value: closingTime }, attachs)
  if (ends === 'note') task.isNote = true
  // Taken out of the store before saving, which works on the object itself and still tells
  // everybody.
  if (ends === 'deleted') tasks(call.world).splice(tasks(call.world).indexOf(task), 1)
  save(call, task, said(move, call, reason, attachs, stepId), people)
  if (!aside && !move.tells) tellStep(call, task, move.title, reason, formerId)
  if (ends) {
    giveBack(call, task)
    startFollowers(call, task)
  }
  if (task.status === Status.running) settleItem(call, task)
  return ok()
}
