// How a project ends by force: what becomes of those of its tasks that aren't finished.

import { type Call, remove } from '../answer'
import { plain } from '../changes'
import { attach, attachmentsOf } from '../files'
import { involved } from '../tasks/parts'
import { save } from '../tasks/save'
import { findTask, tasks } from '../tasks/store'
import { giveBack } from '../tasks/subtasks'
import type { Task } from '../tasks/task'
import { type Project, Unsent } from './project'
import { findUnsent, groupOf, isIn, tasksIn, unsent } from './store'

interface Remainder {
  action: string
  title: string
  /** Of one that was sent, and of one that wasn't. */
  sent: (task: Task) => unknown
  waiting: (task: Task) => unknown
  /** Nobody sees the tasks any longer. */
  ends?: true
}

/** A task leaves its project before it was sent: it is its initiator's alone. */
function release({ world, me }: Call, task: Task, given: Partial<Task>) {
  remove(unsent(world), task)
  tasks(world).unshift(Object.assign(task, { planId: '', groupId: '', type: 2, status: 10, ...given }))
  const files = attachmentsOf(world, task.id, me).map(({ id }) => id)
  attach(world, `${task.id} creator`, files)
}

/** A task's group, under the same name in the project that takes it over. */
function groupIn(other: Project, name = '') {
  if (!name) return ''
  const known = other.groups.find((one) => one.name === name)
  if (known) return known.id
  const group = { id: crypto.randomUUID(), name }
  other.groups.push(group)
  return group.id
}

/** By the numbers that the app gives them; 0 leaves the tasks as they are. */
const REMAINDERS: Record<string, (call: Call, other?: Project, keepsGroups?: boolean) => Remainder> = {
  1: (call) => ({
    action: '撤回',
    title: '项目强制结束，任务存为便签',
    ends: true,
    sent: (task) => (task.isNote = true),
    waiting: (task) => release(call, task, { isNote: true }),
  }),
  2: ({ world }) => ({
    action: '撤回',
    title: '项目强制结束，任务已删除',
    ends: true,
    sent: (task) => remove(tasks(world), task),
    waiting: (task) => remove(unsent(world), task),
  }),
  3: (call) => ({
    action: '修改',
    title: '项目强制结束，转为协作任务',
    sent: (task) => Object.assign(task, { planId: '', groupId: '', type: 2 }),
    waiting: (task) => release(call, task, {}),
  }),
  4: ({ world }, other, keepsGroups) => {
    const move = (task: Task) => {
      const groupId = keepsGroups ? groupIn(other!, groupOf(world, task)?.name) : ''
      Object.assign(task, { planId: other!.id, groupId })
    }
    return { action: '修改', title: `项目强制结束，转入项目：${plain(other?.name ?? '')}`, sent: move, waiting: move }
  },
  5: () => ({
    action: '结束',
    title: '随项目强制结束',
    sent: (task) => Object.assign(task, { status: 3, isStopped: true, completedAt: Date.now(), step: undefined }),
    waiting: (task) => Object.assign(task, { status: Unsent.ended, isStopped: true }),
  }),
}

export function settleTasks(call: Call, project: Project, type: string, other?: Project, keepsGroups?: boolean) {
  const { world } = call
  const remainder = REMAINDERS[type]?.(call, other, keepsGroups)
  if (!remainder) return
  const { sent, waiting, ends, ...entry } = remainder
  for (const { id } of unsent(world).filter(isIn(project.id))) {
    const task = findUnsent(world, id)!
    waiting(task)
    if (ends) giveBack(call, task)
  }
  for (const { id, status } of tasksIn(world, project.id)) {
    const task = status !== 3 && findTask(world, id)
    if (!task) continue
    const people = involved(task)
    sent(task)
    if (ends) giveBack(call, task)
    save(call, task, entry, people)
  }
}
