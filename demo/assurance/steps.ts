// What the executor does with his task.
import { type Call, find, ok, refuse, stop } from '../answer'
import { setFiles } from '../files'
import { leads } from '../people'
import { givePoints } from '../points'
import { objectWith } from './objects'
import { isNoticed, isOpen, type Task, tasks } from './tasks'
import { scoreOf } from './views'

/** Its executor, its leader and managers see a task. */
export function taskFor({ world, me }: Call, id: unknown) {
  // A reader must be the task's executor, its leader, or someone for whom leads answers true;
  // anyone else ends in stop.
  const task = find(tasks(world), id, '任务不存在或已被取消')
  return [task.executorId, task.leaderId].includes(me.id) || leads(world, me) ? task : stop('您没有查看该任务的权限')
}
function ownTask(call: Call, id: unknown) {
  // Runs the viewing check first, then narrows it to the executor. Completed tasks end here too,
  // so none of the steps below can change one.
  const task = taskFor(call, id)
  if (task.executorId !== call.me.id) stop('只有执行人可以操作该任务')
  return isOpen(task) ? task : stop('任务已完成，请刷新后查看')
}

export function start({ id, scanContent = '' }: { id: string; scanContent?: string }, call: Call) {
  const task = ownTask(call, id)
  // startedAt is 0 until the task begins, so a second start is refused and can't move the first
  // time.
  if (task.startedAt) return refuse('任务已经开始，请刷新后继续')
  // A scan that matches no object yields undefined, which differs from objectId, so it is refused
  // just like the code of another object.
  if (task.needScan && objectWith(call.world, scanContent)?.id !== task.objectId)
    return refuse('请扫描本任务保障对象的二维码')
  Object.assign(task, { startedAt: Date.now(), startedById: call.me.id })
  return ok(null, '任务已开始')
}

export function acknowledge({ id }: { id: string }, call: Call) {
  const task = ownTask(call, id)
  // Also holds for a task that was started late, not just for one still waiting. Once the flag
  // below is set, a repeated call is refused.
  if (!isNoticed(task)) return refuse('该提醒已处理')
  task.isAcknowledged = true
  return ok(null, '已确认提醒')
}

interface Submitted {
  id: string
  submitRemark?: string
  attachments?: string[]
  checkItems?: { id: string; resultType: string; photoUrls?: string[] }[]
}
/**
 * Answers the first fault in the order of the items, numbered from 1, or undefined when there is
 * none.
 */
function faultOf({ items }: Task, given: Submitted['checkItems'] = []) {
  for (const [at, item] of items.entries()) {
    const told = given.find(({ id }) => id === item.id)
    // A missing item gives NaN and '0' gives 0, so both count as unconfirmed, while '1' passes.
    if (!Number(told?.resultType)) return `第 ${at + 1} 项检查未确认`
    if ((told?.photoUrls?.length ?? 0) < item.photos) return `第 ${at + 1} 项至少需要 ${item.photos} 张照片`
  }
}

export function submit({ id, submitRemark = '', attachments = [], checkItems }: Submitted, call: Call) {
  const { world, me } = call
  const task = ownTask(call, id)
  // Every check comes before the first write, so a refused submission leaves the items, files and
  // points as they were.
  if (!task.startedAt) return refuse('请先开始任务')
  const fault = faultOf(task, checkItems)
  if (fault) return refuse(fault)
  for (const item of task.items) {
    item.isDone = true
    setFiles(world, item.id, checkItems?.find((one) => one.id === item.id)?.photoUrls ?? [], me)
  }
  setFiles(world, task.id, attachments, me)
  Object.assign(task, { remark: submitRemark, completedAt: Date.now() })
  // completedAt is already set here, so scoreOf judges by the moment of completion: a score of 2
  // gives 3 points up to the deadline and 2 after it.
  givePoints(world, { userId: me.id, score: scoreOf(task), kind: 'other', reason: task.title, recordId: task.id })
  return ok(null, '任务已完成')
}
