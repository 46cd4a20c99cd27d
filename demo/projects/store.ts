import { find } from '../answer'
import { note } from '../changes'
import { people } from '../company'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { records, type World } from '../world'
import { sampleProjects, sampleTasks } from './samples'

export const projects = records('projects', (world) => {
  const samples = sampleProjects()
  for (const { id, creatorId, createdAt: time } of samples) {
    const me = people.find((one) => one.id === creatorId)!
    note({ world, me }, id, { action: '新增', title: '创建了项目', time })
  }
  return samples
})
/** Tasks that have yet to be sent: they wait here, and no list of tasks knows of them. */
export const unsent = records('unsent', sampleTasks)

export const projectOf = (world: World, id: string) => projects(world).find((one) => one.id === id)
export const findProject = (world: World, id: unknown) => find(projects(world), id, '该项目已被删除')

/** Frozen ones belong to all worlds. Whoever takes one up gets a copy to change. */
export function findUnsent(world: World, id: string) {
  const all = unsent(world)
  const at = all.findIndex((one) => one.id === id)
  const task = all[at]
  if (task && Object.isFrozen(task)) all[at] = structuredClone(task)
  return all[at]
}

export const isIn =
  (projectId: string) =>
  ({ planId, isNote }: Task) =>
    planId === projectId && !isNote
/** All tasks of a project, those to be sent first. */
export const tasksIn = (world: World, projectId: string) =>
  [unsent(world), tasks(world)].flatMap((all) => all.filter(isIn(projectId)))

/** The group in which a task stands, unless that is the one for all others. */
export const groupOf = (world: World, { planId, groupId }: Pick<Task, 'planId' | 'groupId'>) =>
  projectOf(world, planId)?.groups.find(({ id }) => id === groupId)

/** Who can't be given a task of the project. */
export const outsidersOf = (world: World, id: string) =>
  projectOf(world, id)?.isPrivate ? world.people.flatMap((one) => (isMember(world, id, one.id) ? [] : one.id)) : []
/** What speaks against giving somebody a task of the project. */
export const barFrom = (world: World, id: string, userId: string) =>
  isMember(world, id, userId) ? undefined : '负责人不是项目成员'
/** What speaks against a task with so many points: a locked total is that of all tasks. */
export function overTotal(world: World, { id, planId }: Pick<Task, 'id' | 'planId'>, score: number) {
  const project = projectOf(world, planId)
  if (!project?.isLockScore) return
  const used = tasksIn(world, planId).reduce((sum, one) => sum + (one.id === id ? 0 : one.score), 0)
  const left = Math.max(0, project.totalScore - used)
  return score > left ? `贡献点不能超过项目剩余的${left}点` : undefined
}
/** Whether somebody may be given a task of the project. */
export function isMember(world: World, id: string, userId: string) {
  const project = projectOf(world, id)
  if (!project?.isPrivate) return true
  return [project.creatorId, ...project.leaderIds, ...project.memberIds].includes(userId)
}
