// Automated and reward tasks are kept as tasks are, and tasks are made from them.
import type { Call } from '../answer'
import { tellChange } from '../changes'
import type { Person } from '../company'
import { files, storeFile } from '../files'
import { labelsOf, selectLabels } from '../labels'
import { peopleOf, personOf } from '../people'
import { fieldsOf } from '../tasks/fields'
import { involved } from '../tasks/parts'
import { tasks } from '../tasks/store'
import { newTask, type Task } from '../tasks/task'
import { DIFFICULTIES } from '../tasks/views'
import type { World } from '../world'

/** What is handed on. */
const partsOf = ({ checkItems, fields, ...source }: Task): Partial<Task> & Pick<Task, 'title' | 'creatorId'> => ({
  title: source.title,
  content: source.content,
  priority: source.priority,
  difficulty: source.difficulty,
  score: source.score,
  creatorId: source.creatorId,
  ccIds: [...source.ccIds],
  checkerId: source.checkerId,
  checkerType: source.checkerType,
  completeAttachment: source.completeAttachment,
  workingHoursData: { ...source.workingHoursData },
  targetId: source.targetId,
  keyResultIds: [...source.keyResultIds],
  checkItems: checkItems.map(({ name }) => ({ id: crypto.randomUUID(), name, isFinish: false })),
  fields: structuredClone(fields),
})

/** A record made from another one, with its labels and a copy of its files. */
export function madeFrom(world: World, source: Task, given: Partial<Task>, filesTo = (id: string) => id) {
  const made = newTask({ ...partsOf(source), ...given })
  const creator = world.people.find(({ id }) => id === source.creatorId)
  if (creator) {
    const labels = labelsOf(world, source.id, creator).map(({ id }) => id)
    selectLabels(world, made.id, labels)
  }
  for (const file of [...files(world).values()])
    if (file.recordId === source.id) storeFile(world, { ...file, id: crypto.randomUUID(), recordId: filesTo(made.id) })
  return made
}

/** Gives somebody the task that comes of a record. `send` says how it gets to him or her. */
export function giveTask(
  call: Pick<Call, 'world' | 'me'>,
  source: Task,
  given: Partial<Task>,
  send: (task: Task) => unknown = () => {},
) {
  const task = madeFrom(call.world, source, given, (id) => `${id} creator`)
  tasks(call.world).unshift(task)
  send(task)
  tellChange(call, 'task', task.id, { to: involved(task) })
  return task
}

/** What both kinds of record say of themselves. */
export const recordOf = (world: World, source: Task, me: Person) => ({
  id: source.id,
  title: source.title,
  contents: source.content,
  priority: source.priority,
  score: source.score,
  difficulty: source.difficulty,
  difficultyStr: DIFFICULTIES[source.difficulty - 1]?.name,
  difficultyList: DIFFICULTIES,
  workingHoursData: source.workingHoursData,
  completeAttachment: source.completeAttachment,
  customItemList: fieldsOf(world, source, me),
  creUser: personOf(world, source.creatorId),
  checker: personOf(world, source.checkerId),
  checkerType: source.checkerType,
  ccUsers: peopleOf(world, source.ccIds),
})
