// How tasks go out.
import type { Call } from '../answer'
import { plain } from '../changes'
import { notify } from '../messages'
import { approverOf, settingsOf } from '../settings'
import { textOf } from '../time'
import type { World } from '../world'
import { Status } from './codes'
import { isBlocked } from './order'
import { save } from './save'
import { tasks } from './store'
import type { Task } from './task'

// A function, since the table of moves may be read before this file has run.
/** What an accepted task becomes: one that waits for others, or one under way. */
export function begun(world: World, task: Task) {
  return isBlocked(world, task) ? Status.toStart : Status.running
}

/** A department may stand in place of a person. */
export const hasExecutor = ({ executorId, departmentId }: Task) => !!executorId || !!departmentId

/** To whoever must approve it, or to its executor, who receives it first if the initiator prefers that. */
export function send({ world, me }: Pick<Call, 'world' | 'me'>, task: Task, isApproved = false) {
  const [creator, executor] = [task.creatorId, task.executorId].map((id) => world.people.find((one) => one.id === id))
  const approverId = approverOf(world, executor, task.score)
  const asks = !isApproved && approverId && approverId !== task.creatorId
  const isOwn = creator === executor
  const waits = !isOwn && (!creator || settingsOf(world, creator).newTaskAutoConfirm)
  task.status = asks ? Status.inApproval : waits ? Status.toConfirm : begun(world, task)
  if (asks) task.approverId = approverId
  else task.sentAt = Date.now()
  const text = asks ? `请您审批任务「${plain(task.title)}」` : `向您派发了任务「${plain(task.title)}」`
  if (asks || !isOwn)
    notify(world, [asks ? approverId : task.executorId], {
      about: 'task',
      id: task.id,
      text,
      from: creator ?? me,
    })
}

const UNDER_WAY = [Status.toConfirm, Status.running, Status.toStart, Status.paused]
/** Work that was made worth more, or was given to somebody else, may take an approval anew, and waits for it. */
export function approveAnew(
  { world, me }: Pick<Call, 'world' | 'me'>,
  task: Task,
  { status, score, executorId, sentAt, receivedAt }: NonNullable<Task['before']>,
) {
  const isSame = task.score <= score && task.executorId === executorId
  if (isSame || !UNDER_WAY.includes(task.status)) return
  const executor = world.people.find(({ id }) => id === task.executorId)
  const approverId = approverOf(world, executor, task.score)
  if (!approverId || [task.creatorId, me.id].includes(approverId)) return
  const before = { status, score, executorId, sentAt, receivedAt }
  Object.assign(task, { before, status: Status.inApproval, approverId })
  const text = `请您审批任务「${plain(task.title)}」的变更：${task.score}点`
  notify(world, [approverId], { about: 'task', id: task.id, text, from: me })
}
/** The approver has agreed to the change, or the task is what it was. */
export function settleChange(task: Task, isApproved: boolean) {
  const { before, executorId } = task
  if (!before) return
  // Somebody else has to receive it first.
  const approved =
    executorId === before.executorId ? { status: before.status } : { status: Status.toConfirm, sentAt: Date.now() }
  Object.assign(task, isApproved ? approved : before, { before: undefined })
}

/** Scheduled tasks go out at their time. */
export function sendDue(world: World) {
  const now = textOf(Date.now())
  for (const task of tasks(world).filter(
    (task) => task.status === Status.toSend && task.sendTime && task.sendTime <= now && hasExecutor(task),
  )) {
    const me = world.people.find(({ id }) => id === task.creatorId)
    if (!me) continue
    send({ world, me }, task)
    save({ world, me }, task, { action: '发送', title: '任务已按时发送' }, [])
  }
}
