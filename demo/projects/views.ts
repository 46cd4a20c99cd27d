// A project and its tasks as one person is told of them.
import type { ProjectRecord, ProjectRow } from '../../src/api/project'
import type { ProjectTaskRecord, ProjectTaskRow } from '../../src/api/projectTask'
import { hasUnread } from '../comments'
import type { Person } from '../company'
import { attachmentsOf } from '../files'
import { labelsOf } from '../labels'
import { involvedOf, nameOf, peopleOf, personOf } from '../people'
import { targetOf } from '../targets/views'
import { followersOf, precedersOf } from '../tasks/order'
import { involved } from '../tasks/parts'
import { NOBODY, type Task } from '../tasks/task'
import { DIFFICULTIES, rowOf as sentRow } from '../tasks/views'
import { textOf } from '../time'
import type { World } from '../world'
import { openOf, partDone, progressOf, totalOf } from './figures'
import { type Project, Unsent } from './project'
import { projectButtons, taskButtons } from './rights'
import { reasonsOf } from './send'
import { findProject, groupOf, tasksIn, unsent } from './store'

/**
 * Looked up by a project's status. There is no text for 1: `rowOf` turns a missing one into an
 * empty string, while `recordOf` hands on the undefined.
 */
export const STATUSES: Record<number, string> = { 0: '待执行', 2: '进行中', 3: '待评定', 4: '已结束' }
/**
 * The place in this list is the number kept as a project's trouble, so 2 reads 失控; a new text
 * belongs at the end, or the stored numbers change their meaning.
 */
export const TROUBLES = ['正常', '有风险', '失控', '暂停']

/**
 * One line in a list of projects. The tasks are fetched once and shared by the score, the progress
 * and the count, so that the three figures speak of the same tasks.
 */
export function rowOf(world: World, project: Project): ProjectRow & { status: number; statusStr: string } {
  const { id, name, priority, closingTime, leaderIds, status } = project
  const tasks = tasksIn(world, id)
  return {
    id,
    name,
    priority,
    closingTime,
    status,
    statusStr: STATUSES[status] ?? '',
    totalScore: totalOf(project, tasks),
    progress: progressOf(tasks, project),
    taskNumber: tasks.length,
    responserList: peopleOf(world, leaderIds),
  }
}

/**
 * All that the page of one project shows. Who asks matters for the attachments and the buttons
 * alone. At status 0 a project still to be split reads 待分解 and not 待执行. Its trouble counts as a
 * number only while it is under way: trouble 1 gives `ingStatus` 1 at status 2, but 0 at status 4.
 * `visibleRange` is 1 for a private project and 0 for an open one.
 */
export function recordOf(world: World, project: Project, me: Person): ProjectRecord {
  const { id, name, status, trouble, toSplit, leaderIds, memberIds } = project
  const tasks = tasksIn(world, id)
  return {
    id,
    title: name,
    planContent: project.content,
    totalScore: totalOf(project, tasks),
    isLockScore: project.isLockScore,
    addTaskAfterEnd: project.addTaskAfterEnd,
    startTime: project.startTime,
    endTime: project.closingTime,
    priority: project.priority,
    visibleRange: Number(project.isPrivate),
    statusStr: !status && toSplit ? '待分解' : STATUSES[status],
    ingStatus: (status === 2 ? trouble : 0) as ProjectRecord['ingStatus'],
    ingStatusStr: TROUBLES[trouble],
    progress: progressOf(tasks, project),
    taskNumber: tasks.length,
    incompleteTaskNumber: openOf(tasks),
    creator: personOf(world, project.creatorId),
    responser: peopleOf(world, leaderIds),
    participantList: peopleOf(world, memberIds),
    target: targetOf(world, project),
    attachment: attachmentsOf(world, id, me),
    operateBtns: projectButtons(world, project, me),
  }
}

/**
 * The states of a task that has not been sent yet. They number differently from those of a sent
 * one, so `taskRow` looks here only after it has found the task among the unsent.
 */
const WAITS: Record<number, string> = {
  [Unsent.proposed]: '待通过',
  [Unsent.inApproval]: '待审批',
  [Unsent.passed]: '已通过',
  [Unsent.failed]: '发送失败',
  [Unsent.waiting]: '等待发出',
  [Unsent.ended]: '已结束',
}

/**
 * Serves both sorts of task in a project. A sent one takes its status text from the task views and
 * gets neither reasons nor buttons here; an unsent one takes its text from `WAITS`, with the
 * reasons why sending failed and its own buttons.
 */
export function taskRow(world: World, task: Task, me: Person): ProjectTaskRow {
  const { id, title, priority, score, status, closingTime } = task
  // Being in the unsent store decides, not the status number, which could be read either way.
  const isSend = !unsent(world).some((one) => one.id === id)
  return {
    id,
    title,
    priority,
    score,
    status,
    progress: partDone(task),
    closingTime,
    isSend,
    statusStr: isSend ? sentRow(world, task, me).statusStr : WAITS[status],
    createTrueName: nameOf(world, task.creatorId),
    createTime: textOf(task.createdAt),
    sendFailReason: isSend ? [] : reasonsOf(world, task),
    operateBtns: isSend ? [] : taskButtons(world, task, me),
  }
}

/**
 * Keeps just what a link to another task needs.
 */
const linked = (tasks: Task[]) => tasks.map(({ id, title }) => ({ id, title }))
/**
 * Builds on `taskRow` and adds what only the open task shows. The project must exist, as its name
 * is taken from the result of `findProject` at once.
 */
export function taskRecord(world: World, task: Task, me: Person): ProjectTaskRecord {
  const { name } = findProject(world, task.planId)
  const { difficulty, planId, groupId, checkItems, fields: customItemList } = task
  // Stands in for a person who isn't found, so that the executor and the checker are objects in
  // any case.
  const who = (id: string) => personOf(world, id) ?? { id: NOBODY, name: '', headImg: '' }
  // Difficulties count from 1: 1 takes the first entry, and 0 finds none and leaves the text
  // undefined. Among the people involved, the executor is marked 1 and the others 0.
  return {
    ...taskRow(world, task, me),
    content: task.content,
    difficulty,
    difficultyStr: DIFFICULTIES[difficulty - 1]?.name,
    difficultyList: DIFFICULTIES,
    workingHoursData: task.workingHoursData,
    isLandmark: task.isLandmark,
    planId,
    planTitle: name,
    groupId: groupId || NOBODY,
    groupName: groupOf(world, task)?.name,
    preTasks: linked(precedersOf(world, task)),
    postTasks: linked(followersOf(world, task)),
    target: targetOf(world, task),
    labels: labelsOf(world, task.id, me),
    createUser: personOf(world, task.creatorId),
    exeUser: who(task.executorId),
    checker: who(task.checkerId),
    cusers: peopleOf(world, task.ccIds),
    relativeUsers: involvedOf(world, involved(task), (id) => (id === task.executorId ? 1 : 0)),
    checkItems,
    customItemList,
    attachments: attachmentsOf(world, task.id, me),
    hasNewNotice: hasUnread(world, task.id, me),
  }
}
