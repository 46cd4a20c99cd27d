// How the tasks of a project go out: from then on they are ordinary ones, in their executors' lists.
import { type Call, remove } from '../answer'
import { note, plain, tellChange } from '../changes'
import { attach, attachmentsOf } from '../files'
import { notify, welcome } from '../messages'
import { precedersOf } from '../tasks/order'
import { save } from '../tasks/save'
import { send as sendTask } from '../tasks/send'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { isToCome, textOf } from '../time'
import type { World } from '../world'
import { type Project, takesTasks, Unsent } from './project'
import { findUnsent, isIn, isMember, projectOf, projects, tasksIn, unsent } from './store'
import { tellProject } from './tell'

type By = Pick<Call, 'world' | 'me'>

/** What the service finds fault with before it sends a task. */
function faultsOf(world: World, { planId, executorId, closingTime }: Task) {
  return [
    !executorId && '没有设置负责人',
    !!executorId && !isMember(world, planId, executorId) && '负责人不是项目成员',
    !isToCome(closingTime) && '截止时间必须晚于当前时间',
  ].filter((one) => typeof one === 'string')
}
/** What a task still has to wait for. */
const waitsOf = (world: World, task: Task) => [
  ...(isToCome(task.sendTime) ? [`将于${task.sendTime}发出`] : []),
  ...precedersOf(world, task)
    .filter(({ status }) => status !== 3)
    .map(({ title }) => `前置任务「${title}」还没有完成`),
]
export const reasonsOf = (world: World, task: Task) =>
  task.status === Unsent.failed ? faultsOf(world, task) : task.status === Unsent.waiting ? waitsOf(world, task) : []

/** Sends a task now, or leaves it where it must wait; answers why it can't go out. */
export function send(call: By, task: Task) {
  const { world } = call
  const faults = faultsOf(world, task)
  if (faults.length || waitsOf(world, task).length) {
    task.status = faults.length ? Unsent.failed : Unsent.waiting
    tellChange(call, 'projectTask', task.id)
    return faults
  }
  remove(unsent(world), task)
  tasks(world).unshift(task)
  const files = attachmentsOf(world, task.id, call.me).map(({ id }) => id)
  attach(world, `${task.id} creator`, files)
  sendTask(call, task, true)
  save(call, task, { action: '发送', title: '发送了项目任务' }, [])
  tellChange(call, 'projectTask', task.id)
  return []
}

/** The project goes under way, with all tasks that have passed and can go out. */
export function start(call: By, project: Project) {
  const startTime = project.startTime && !isToCome(project.startTime) ? project.startTime : textOf(Date.now())
  Object.assign(project, { status: 2, toSplit: false, startTime })
  const passed = unsent(call.world).filter((one) => isIn(project.id)(one) && one.status === Unsent.passed)
  for (const { id } of passed) send(call, findUnsent(call.world, id)!)
  const text = `开始执行项目「${plain(project.name)}」`
  welcome(call, [], project.leaderIds, { about: 'project', id: project.id, text })
}

/** Once all is done a project waits for its judge, and goes on when there is more to do. */
function follow(call: By, project: Project) {
  const { id, name, creatorId, status } = project
  const all = tasksIn(call.world, id)
  const isOpen = all.some((one) => one.status !== 3)
  if (!takesTasks(project) || (status === 3 ? !isOpen : status !== 2 || isOpen || !all.length)) return
  project.status = isOpen ? 2 : 3
  tellProject(call, id)
  if (isOpen) return
  note(call, id, { action: '完成', title: '任务已全部完成，等待评定' })
  notify(call.world, [creatorId], { about: 'project', id, text: `项目「${plain(name)}」等待您评定` })
}

/** What is due happens: projects begin at their time and wait for their judge in the end, tasks go out. */
export function letPass(world: World) {
  const by = ({ creatorId }: Pick<Project, 'creatorId'>) => {
    const me = world.people.find(({ id }) => id === creatorId)
    return me && { world, me }
  }
  for (const project of projects(world)) {
    const call = by(project)
    const { status, toSplit, startTime } = project
    if (!call) continue
    if (!status && !toSplit && startTime && !isToCome(startTime)) {
      start(call, project)
      tellProject(call, project.id)
    }
    follow(call, project)
  }
  for (const one of unsent(world).filter(({ status }) => status === Unsent.waiting)) {
    if (projectOf(world, one.planId)?.status !== 2 || waitsOf(world, one).length) continue
    const call = by(one)
    const task = call && findUnsent(world, one.id)
    if (task) send(call, task)
  }
}
