import { type Call, stop } from '../answer'
import type { Task } from '../tasks/task'
import type { Project } from './project'
import { offers, projectButtons, sees, taskButtons } from './rights'
import { findProject, findUnsent } from './store'

const NO_RIGHT = '状态已有变化，或您没有此操作的权限'

/** Handlers of one project, found by its id. With a button they only answer those who are offered it. */
export const ofProject =
  <Sent extends { id: string }>(answer: (project: Project, sent: Sent, call: Call) => unknown, button = '') =>
  (sent: Sent, call: Call) => {
    const project = findProject(call.world, sent.id)
    if (!sees(call.world, project, call.me)) stop('您没有查看该项目的权限')
    if (button && !offers(projectButtons(call.world, project, call.me), button)) stop(NO_RIGHT)
    return answer(project, sent, call)
  }

/** The same for a task that waits in its project. */
export const ofUnsent =
  <Sent extends { id: string }>(answer: (task: Task, sent: Sent, call: Call) => unknown, button = '') =>
  (sent: Sent, call: Call) => {
    const task = findUnsent(call.world, sent.id) ?? stop('该项目任务已发送或已被删除')
    if (!sees(call.world, findProject(call.world, task.planId), call.me)) stop('您没有查看该任务的权限')
    if (button && !offers(taskButtons(call.world, task, call.me), button)) stop(NO_RIGHT)
    return answer(task, sent, call)
  }
