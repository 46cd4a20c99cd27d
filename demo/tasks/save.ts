import type { Call } from '../answer'
import { type Entry, note, tellChange } from '../changes'
import { tellProject } from '../projects/tell'
import { tellTargets } from '../targets/tell'
import { involved } from './parts'
import type { Task } from './task'

/**
 * Ends every change of a task: writes it down and tells everybody whom it concerns, before the change or after it. With
 * a patch, open pages need not load the task again.
 */
export function save(
  call: Pick<Call, 'world' | 'me'>,
  task: Task,
  change: Partial<Entry>,
  before: string[],
  patch?: object,
) {
  task.changedAt = Date.now()
  note(call, task.id, change)
  const to = [...new Set([...before, ...involved(task)])]
  tellChange(call, 'task', task.id, { to, patch: patch && { ...patch, changeScopes: ['task', 'operateList'] } })
  tellTargets(call, task.targetId)
  tellProject(call, task.planId)
}
