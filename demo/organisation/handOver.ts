// What a member holds goes to colleagues when the member leaves.
import type { Call } from '../answer'
import { held } from '../areas/dimission'
import { tellChange } from '../changes'
import { notify } from '../messages'
import { places } from '../notes/store'
import { findTask, tasks } from '../tasks/store'
import type { Task } from '../tasks/task'

const KINDS = [
  { list: 'exeTaskList', part: 'executorId', about: 'task' },
  { list: 'creTaskList', part: 'checkerId', about: 'task' },
  { list: 'noteList', part: 'creatorId', about: 'note' },
] as const

/** Who takes over the running tasks, the tasks to check and the notes. */
export function handOver(call: Call, userId: string, receiverIds: string[]) {
  const { world, me } = call
  const all = held(world, { id: userId })
  KINDS.forEach(({ list, part, about }, at) => {
    const receiverId = receiverIds[at]
    if (!receiverId) return
    for (const { id, title } of all[list]) {
      const own: Task | undefined = findTask(world, id) ?? tasks(world).find((one) => one.id === id)
      if (own) own[part] = receiverId
      tellChange(call, about, id)
      notify(world, [receiverId], { about, id, text: `将【${title}】移交给了您`, from: me.name })
    }
  })
  const [, , receiverId] = receiverIds
  for (const place of places(world)) if (receiverId && place.creatorId === userId) place.creatorId = receiverId
}
