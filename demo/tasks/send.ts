// How tasks go out.
import type { Call } from '../answer'
import { plain } from '../changes'
import { notify } from '../messages'
import { approverOf, settingsOf } from '../settings'
import { textOf } from '../time'
import type { World } from '../world'
import { isBlocked } from './order'
import { save } from './save'
import { tasks } from './store'
import type { Task } from './task'

// A function, since the table of moves may be read before this file has run.
/** What an accepted task becomes: one that waits for others, or one under way. */
export function begun(world: World, task: Task) {
  return isBlocked(world, task) ? 22 : 1
}

/** To whoever must approve it, or to its executor, who receives it first if the initiator prefers that. */
export function send({ world, me }: Pick<Call, 'world' | 'me'>, task: Task, isApproved = false) {
  const [creator, executor] = [task.creatorId, task.executorId].map((id) => world.people.find((one) => one.id === id))
  const approverId = approverOf(world, executor, task.score)
  const asks = !isApproved && approverId && approverId !== task.creatorId
  const isOwn = creator === executor
  const waits = !isOwn && (!creator || settingsOf(world, creator).newTaskAutoConfirm)
  task.status = asks ? 18 : waits ? 0 : begun(world, task)
  if (asks) task.approverId = approverId
  const text = asks ? `请您审批任务「${plain(task.title)}」` : `向您派发了任务「${plain(task.title)}」`
  if (asks || !isOwn)
    notify(world, [asks ? approverId : task.executorId], {
      about: 'task',
      id: task.id,
      text,
      from: creator?.name ?? me.name,
    })
}

/** Scheduled tasks go out at their time. */
export function sendDue(world: World) {
  const now = textOf(Date.now())
  for (const task of tasks(world).filter(({ status, sendTime }) => status === 10 && sendTime && sendTime <= now)) {
    const me = world.people.find(({ id }) => id === task.creatorId)
    if (!me) continue
    send({ world, me }, task)
    save({ world, me }, task, { action: '发送', title: '任务已按时发送' }, [])
  }
}
