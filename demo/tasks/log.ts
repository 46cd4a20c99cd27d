import type { OperationRecord, RecordGroup, RecordItem } from '../../src/api/operationRecord'
import type { Call } from '../answer'
import { attachmentsOf } from '../areas/res'
import { type Person, portrait } from '../company'
import { tell, type World } from '../world'
import type { Entry, Task } from './task'
import { involved } from './views'

/** What people have written, as text inside HTML. */
export const plain = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')

interface Change extends Pick<Entry, 'action' | 'title' | 'stepId'> {
  type?: number
  content?: RecordItem[]
}

/**
 * Ends every change of a task: notes it in the task's record and tells everybody whom it concerns, before the change or
 * after it. With a patch, open pages need not load the task again.
 */
export function save({ world, me }: Call, task: Task, change: Change, before: string[], patch?: object) {
  task.changedAt = Date.now()
  task.version += 1
  task.log.unshift({ type: 1, ...change, byId: me.id, time: Date.now() })
  const event = {
    businessType: 1,
    module: 'task',
    businessId: task.id,
    eventId: crypto.randomUUID(),
    operatorId: me.id,
    version: task.version,
    patch: patch && { ...patch, changeScopes: ['task', 'operateList'] },
  }
  tell(world, 'updatebusinessdata', event, [...new Set([...before, ...involved(task)])])
}

const recordOf = (world: World, me: Person, { byId, time, stepId, content, ...entry }: Entry): OperationRecord => {
  const author = world.people.find((one) => one.id === byId)
  const attachs = stepId ? attachmentsOf(world, stepId, me) : []
  return {
    ...entry,
    headImg: author ? portrait(author) : '',
    trueName: author?.name ?? '',
    minute: Math.floor((Date.now() - time) / 60000),
    content: content?.map((item) => ({ ...item, attachs })),
  }
}

export const logOf = ({ world, me }: Call, task: Task, byId?: string): RecordGroup[] => {
  const start: Entry = { action: '新增', title: '创建了任务', type: 1, byId: task.creatorId, time: task.createdAt }
  const entries = [...task.log, start].filter((one) => !byId || one.byId === byId)
  return entries.length ? [{ recordList: entries.map((one) => recordOf(world, me, one)) }] : []
}
