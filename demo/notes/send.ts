/*
 * Turns a note into tasks, one for each executor in its note part. A caller asks fault first,
 * which gives a message or false, because sendNote doesn't check again: without executors its loop
 * simply does nothing. The note itself stays where it is.
 */
import type { Call } from '../answer'
import { tellChange } from '../changes'
import { attach, files, storeFile } from '../files'
import { labelsOf, selectLabels } from '../labels'
import { involved } from '../tasks/parts'
import { send } from '../tasks/send'
import { tasks } from '../tasks/store'
import { newTask, type Task } from '../tasks/task'
import { isToCome } from '../time'
import { partOf } from './store'
import { filesOfNote } from './views'

/** What speaks against sending it. */
export const fault = (note: Task) =>
  partOf(note).executorIds.length ? !isToCome(note.closingTime) && '请先设置一个未来的截止时间' : '请先设置负责人'

/** A note becomes a task of each executor's, with all that it has. */
export function sendNote(call: Call, note: Task) {
  const { world, me } = call
  for (const executorId of partOf(note).executorIds) {
    const now = Date.now()
    // Cloned anew in each round, so that the tasks share no lists with each other or the note.
    const { note: _, ...own } = structuredClone(note)
    const id = crypto.randomUUID()
    const task = newTask({
      ...own,
      id,
      executorId,
      relayerIds: [],
      isNote: false,
      status: 0,
      step: undefined,
      createdAt: now,
    })
    tasks(world).unshift(task)
    selectLabels(
      world,
      id,
      labelsOf(world, note.id, me).map((label) => label.id),
    )
    // Each task gets file records with ids of its own.
    const copies = filesOfNote(world, note, me).map((one) => {
      return storeFile(world, { ...files(world).get(one.id)!, id: crypto.randomUUID() }).id
    })
    attach(world, `${id} creator`, copies)
    send(call, task)
    tellChange(call, 'task', id, { to: involved(task) })
  }
}
