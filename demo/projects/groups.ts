// How a project's tasks are grouped, by the numbers of the app's views.
import type { ProjectTaskGroup } from '../../src/api/projectTask'
import type { Person } from '../company'
import { departmentsOf, portrait } from '../people'
import { NOBODY, type Task } from '../tasks/task'
import type { World } from '../world'
import { openOf, progressOf, sumOf } from './figures'
import type { Project } from './project'
import { groupOf } from './store'
import { taskRow } from './views'

type Group = Partial<ProjectTaskGroup> & { tasks: Task[] }
const ALL = { userId: NOBODY, name: '全部任务' }

/** All, and then each person's. */
function byPerson(world: World, tasks: Task[], ids: string[], key: 'checkerId' | 'executorId'): Group[] {
  // Going through the people rather than the ids drops duplicates and takes over the order of the
  // people. A task whose person isn't among them shows up only in the first group.
  const people = world.people.filter(({ id }) => ids.includes(id))
  const groups = people.map((one) => {
    return {
      userId: one.id,
      name: one.name,
      headImg: portrait(one),
      tasks: tasks.filter((task) => task[key] === one.id),
    }
  })
  return [{ ...ALL, tasks }, ...groups]
}

const VIEWS: Record<string, (world: World, project: Project, tasks: Task[]) => Group[]> = {
  1(world, _, tasks) {
    const staff = new Map(world.people.map((one) => [one.id, departmentsOf(world, one).map(({ name }) => name)]))
    // The fallback is for an executor who isn't among the world's people.
    const named = (task: Task) => staff.get(task.executorId) ?? ['未分配部门']
    const names = [...new Set(tasks.flatMap(named))]
    // An executor in two departments puts the task into both groups, so their scores can add up to
    // more than the project's.
    return names.map((depName) => ({ depName, tasks: tasks.filter((task) => named(task).includes(depName)) }))
  },
  2: (world, { leaderIds }, tasks) => byPerson(world, tasks, leaderIds, 'checkerId'),
  3: (world, _, tasks) =>
    byPerson(
      world,
      tasks,
      tasks.map(({ executorId }) => executorId),
      'executorId',
    ),
  4: (world, { groups }, tasks) =>
    [{ id: NOBODY, name: '未分组' }, ...groups].map(({ id: groupId, name }) => {
      // A group id that the project doesn't know finds nothing, so the task lands among the
      // ungrouped instead of vanishing.
      return { groupId, name, tasks: tasks.filter((task) => (groupOf(world, task)?.id ?? NOBODY) === groupId) }
    }),
}

export function groupsFor(world: World, project: Project, type: string, tasks: Task[], me: Person): ProjectTaskGroup[] {
  // A row is built once per task and looked up by the task object itself, so a view has to hand on
  // the very objects it was given, not copies.
  const rows = new Map(tasks.map((task) => [task, taskRow(world, task, me)]))
  // An unknown type gets view 2. The spread comes after the two ids, so a view replaces just those
  // it sets.
  return (VIEWS[type] ?? VIEWS[2]!)(world, project, tasks).map(({ tasks: own, ...group }) => ({
    userId: NOBODY,
    groupId: NOBODY,
    ...group,
    progress: progressOf(own),
    sumScore: sumOf(own, 'score'),
    incompleteTaskNumber: openOf(own),
    taskList: own.map((task) => rows.get(task)!),
  }))
}
