// Who may do what with a project and with its tasks, by their state. What is shown and what is accepted both follow this.
import type { OperateButton } from '../../src/api/task'
import type { Person } from '../company'
import type { Task } from '../tasks/task'
import type { World } from '../world'
import { type Project, Unsent } from './project'
import { isMember, projectOf, projects, unsent } from './store'

/**
 * Everyone passes unless the project is private; then it takes its creator, a leader or a listed
 * member.
 */
export const sees = (world: World, { id }: Project, me: Person) => isMember(world, id, me.id)
export const seenBy = (world: World, me: Person) => projects(world).filter((one) => sees(world, one, me))

export const leadsIt = ({ leaderIds }: Project, { id }: Person) => leaderIds.includes(id)
/** Whoever has made a project or is in charge of it decides what becomes of its tasks. */
export const manages = (project: Project, me: Person) => project.creatorId === me.id || leadsIt(project, me)

/**
 * The last entry is the condition. It is asked afresh at each call and left out of the button that
 * is handed on.
 */
type Button<Of> = [name: string, title: string, icon: string, color: string, may: (of: Of, me: Person) => boolean]
const granted = <Of>(buttons: Button<Of>[], of: Of, me: Person): OperateButton[] =>
  buttons.filter(([, , , , may]) => may(of, me)).map(([name, title, icon, color]) => ({ name, title, icon, color }))

const [BLUE, GREEN, RED] = ['#4892e1', '#19be6b', '#ff5555']
/**
 * Narrower than manages: a leader who didn't make the project doesn't pass.
 */
const isOwn = ({ creatorId }: Project, { id }: Person) => creatorId === id

interface Shown {
  project: Project
  tasks: Task[]
}
/** Nothing speaks against a start any more. */
const isReady = ({ project, tasks }: Shown) =>
  !project.toSplit && tasks.length > 0 && tasks.every(({ status }) => status === Unsent.passed)
/**
 * A status of 0 is tested as !status. Before the start the creator gets either implement or
 * forceImplement, never both, as one needs isReady and the other its opposite. With toSplit set, a
 * creator who doesn't lead the project sees edit, forceImplement and delete, while a leader who
 * didn't create it sees edit and pass.
 */
const OF_PROJECT: Button<Shown>[] = [
  ['edit', '编辑', 'edit', BLUE, ({ project }, me) => project.status < 4 && manages(project, me)],
  [
    'pass',
    '确认分解完成',
    'check-circle',
    BLUE,
    ({ project }, me) => !project.status && project.toSplit && leadsIt(project, me),
  ],
  [
    'implement',
    '执行项目',
    'play',
    BLUE,
    (shown, me) => !shown.project.status && manages(shown.project, me) && isReady(shown),
  ],
  [
    'forceImplement',
    '强制执行',
    'play',
    GREEN,
    (shown, me) => !shown.project.status && isOwn(shown.project, me) && !isReady(shown),
  ],
  ['examine', '评定项目', 'review', BLUE, ({ project }, me) => project.status === 3 && isOwn(project, me)],
  ['forceover', '强制结束', 'close-circle', RED, ({ project }, me) => project.status === 2 && isOwn(project, me)],
  ['delete', '删除项目', 'delete', RED, ({ project }, me) => !project.status && isOwn(project, me)],
]
/**
 * Only unsent tasks go into the check for readiness, so a single proposed one holds back the
 * ordinary start, and so does having none.
 */
export const projectButtons = (world: World, project: Project, me: Person) =>
  granted(OF_PROJECT, { project, tasks: unsent(world).filter(({ planId }) => planId === project.id) }, me)

interface OfTask {
  project: Project
  task: Task
}
/**
 * Whoever made a task may change it without managing the project. Both lose this once the project
 * stands at 4 or the task at Unsent.ended.
 */
const mayChange = ({ project, task }: OfTask, me: Person) =>
  project.status < 4 && task.status !== Unsent.ended && (manages(project, me) || task.creatorId === me.id)
/**
 * The rights differ on purpose of state: pass is for leaders alone, even against the creator,
 * exePass asks for the task's approver and ignores the project, and send needs a project under way
 * but also takes failed tasks, so that they can be tried again.
 */
const OF_TASK: Button<OfTask>[] = [
  ['edit', '编辑', 'edit', BLUE, mayChange],
  [
    'pass',
    '通过',
    'check-circle',
    BLUE,
    ({ project, task }, me) => task.status === Unsent.proposed && project.status < 4 && leadsIt(project, me),
  ],
  [
    'exePass',
    '审批通过',
    'check-circle',
    BLUE,
    ({ task }, me) => task.status === Unsent.inApproval && task.approverId === me.id,
  ],
  [
    'send',
    '发送',
    'send',
    BLUE,
    ({ project, task }, me) =>
      project.status === 2 && [Unsent.passed, Unsent.failed].includes(task.status) && manages(project, me),
  ],
  ['setLandmark', '设置里程碑', 'milestone', GREEN, mayChange],
  ['pre-task', '前置任务', 'layer-up', GREEN, mayChange],
  ['post-task', '后置任务', 'forward', GREEN, mayChange],
  ['delete', '删除', 'delete', RED, mayChange],
]
/**
 * A task whose planId leads to no project, such as the empty one after a release, gets no buttons
 * at all.
 */
export function taskButtons(world: World, task: Task, me: Person) {
  const project = projectOf(world, task.planId)
  return project ? granted(OF_TASK, { project, task }, me) : []
}
/**
 * A name that is unknown and one that was withheld look the same here: both are refused.
 */
export const offers = (buttons: OperateButton[], name: string) => buttons.some((one) => one.name === name)
