/*
 * Collects whatever refers to one key result by its id, and turns each find into the row that its
 * own area shows. Targets name the key result in `alignKeyResultIds`; projects, tasks and
 * automated tasks do so in `keyResultIds`, so these three share one test.
 */
import type { Relations } from '../../src/api/keyResult'
import type { Call } from '../answer'
import { projects } from '../projects/store'
import { autoTasks } from '../recurring/autoTasks'
import { rowOf as autoRow } from '../recurring/views'
import { tasks } from '../tasks/store'
import { sees } from './rights'
import { targets } from './store'
import { rowOf } from './views'
import { projectRow, taskRow } from './work'

/** What serves a key result, of what this person sees. */
export function servedBy({ world, me }: Call, id: string): Relations {
  // The default makes a record without `keyResultIds` serve nothing, where `includes` would
  // otherwise throw.
  const serves = ({ keyResultIds = [] }: { keyResultIds?: string[] }) => keyResultIds.includes(id)
  return {
    targetList: targets(world)
      .filter((one) => one.alignKeyResultIds.includes(id) && sees(world, one, me))
      .map((one) => rowOf(world, one)),
    projectList: projects(world)
      .filter(serves)
      .map((one) => projectRow(world, one)),
    taskList: tasks(world)
      .filter((one) => serves(one) && !one.isNote)
      .map((one) => taskRow(world, one, me)),
    autoTaskList: autoTasks(world)
      .filter(serves)
      .map((one) => autoRow(world, one, me)),
  }
}
