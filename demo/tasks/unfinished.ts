// What somebody has to do in tasks, and in what is kept as tasks are.
import type { Unfinished } from '../area'
import { Status, TaskType } from './codes'
import { type Task, takeBack } from './task'

type Part = 'executorId' | 'checkerId' | 'askedCheckerId' | 'approverId' | 'creatorId'
/** Nobody judges or approves his own work. */
const PARTS: [part: Part, kind: Unfinished['kind'], except: (task: Task) => string[]][] = [
  ['executorId', 'toDo', () => []],
  ['checkerId', 'toCheck', ({ executorId }) => [executorId]],
  ['askedCheckerId', 'toCheck', ({ executorId }) => [executorId]],
  ['approverId', undefined, ({ executorId, creatorId }) => [executorId, creatorId]],
  ['creatorId', undefined, () => []],
]

interface Kept {
  about: Unfinished['about']
  /** The state in which they wait for their approver. */
  inApproval?: number
  /** The states in which the executor has handed in what he has done: it stays his. */
  handedIn?: number[]
  /** Gives the task to change, where that isn't the one in the list. */
  open?: (task: Task) => Task
  /** Who can't be given the task. */
  bars?: (task: Task) => string[]
}
export function partsIn(all: Task[], userId: string, kept: Kept) {
  const { about, inApproval = Status.inApproval, handedIn = [], open = (task) => task, bars = () => [] } = kept
  const waits = ({ status }: Task, part: Part) =>
    part === 'executorId' ? !handedIn.includes(status) : part !== 'approverId' || status === inApproval
  // To the leaver's lists, an automated one is a rule that issues tasks, not a task that it has issued.
  const typeOf = ({ type }: Task) =>
    about === 'autoTask' ? TaskType.automated : type === TaskType.automated ? TaskType.collaboration : type
  return all.flatMap((task) =>
    PARTS.filter(([part]) => task[part] === userId && waits(task, part)).map(([part, kind, except]): Unfinished => {
      const { id, title, priority } = task
      const give = (to: string) => {
        const held = open(task)
        held[part] = to
        if (part === 'executorId' && held.relay?.toId === to) takeBack(held) // nobody hands it on to himself
      }
      return {
        about,
        id,
        title,
        priority,
        type: typeOf(task),
        kind,
        except: [...except(task), ...bars(task)],
        give,
      }
    }),
  )
}
