import type { Call } from '../answer'
import { plain } from '../changes'
import { notify } from '../messages'
import { involved } from './parts'
import { waitsFor } from './states'
import type { Task } from './task'

const WORK: Record<number, string> = { 2: '审核', 13: '审核', 18: '审批' }
/**
 * Whoever has given or got the task hears of each step that another takes, and so does whoever is next, or had it until
 * then.
 */
export function tellStep(
  { world, me }: Pick<Call, 'world' | 'me'>,
  task: Task,
  step: string,
  detail = '',
  formerId = task.executorId,
) {
  const told = `${plain(step)}「${plain(task.title)}」${detail && `：${plain(detail)}`}`
  for (const id of involved(task)) {
    const isNext = waitsFor(task, id)
    if (id === me.id || !(isNext || [task.creatorId, task.executorId, formerId].includes(id))) continue
    const text = isNext ? `${told}，等待您${WORK[task.status] ?? '处理'}` : told
    notify(world, [id], { about: 'task', id: task.id, text, from: me })
  }
}
