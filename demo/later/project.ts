// Until projects have an area of their own.
import type { ProjectRow, ProjectTaskRow } from '../../src/api/project'
import { area, ok, page } from '../answer'
import { peopleOf, personOf } from '../people'
import { isMember, type Project, projectOf, projects } from '../projects'
import { sampleCheckItems, sampleMessages, sampleReasons, sampleWork } from '../samples'
import { tasks } from '../tasks/store'
import { rowOf } from '../tasks/views'
import type { World } from '../world'

/**
 * Drafts are left out here, so the count, the sums and the task list of a project agree on what
 * belongs to it.
 */
const tasksOf = (world: World, id: string) => tasks(world).filter((one) => one.planId === id && !one.isNote)

/**
 * Builds the row from the project's tasks at the moment of asking; no total is stored, so a
 * changed task shows in the next answer.
 */
function projectRow(world: World, { id, name, priority, closingTime, leaderIds }: Project): ProjectRow {
  const own = tasksOf(world, id)
  // Adds up one numeric field over the project's tasks. The score is shown as this sum, while
  // progress is divided by the number of tasks: 60 and 100 give 80. A project without tasks is
  // divided by 1 instead of 0, which keeps its progress at 0 and not NaN.
  const sum = (of: 'score' | 'progress') => own.reduce((total, task) => total + task[of], 0)
  return {
    id,
    name,
    priority,
    closingTime,
    totalScore: sum('score'),
    progress: sum('progress') / (own.length || 1),
    taskNumber: own.length,
    responserList: peopleOf(world, leaderIds),
  }
}
/**
 * Both sides are compared as text, because the app's form sends its numbers as text. Without an
 * ingStatus only projects with trouble 0 are found: one with status 2 and trouble 1 is missing
 * under '2' alone and appears under '2' with '1'.
 */
const projectsIn = (world: World, planStatus: string, ingStatus = '0') =>
  projects(world).filter(({ status, trouble }) => String(status) === planStatus && String(trouble) === ingStatus)

type Asked = Record<string, string>

export default area(
  {
    '/project/total': (_, { world }) => {
      // Counts with the same filter as the list below, so each number matches the projects listed
      // for the same pair of statuses.
      const count = (planStatus: string, ingStatus?: string) => projectsIn(world, planStatus, ingStatus).length
      return ok({
        tobeRelease: count('0'),
        ing: count('2'),
        risk: count('2', '1'),
        outOfControl: count('2', '2'),
        pause: count('2', '3'),
        needJudge: count('3'),
        finish: count('4'),
      })
    },
    '/project/list': ({ planStatus = '', ingStatus, ...wanted }: Asked, { world }) =>
      page(projectsIn(world, planStatus, ingStatus), wanted, (one) => projectRow(world, one)),
    '/project/task/list': ({ projectId = '', key = '', ...wanted }: Asked, { world, me }) => {
      // Spaces around the key don't count, and an empty key lets every title through, since each
      // text includes the empty one.
      const found = tasksOf(world, projectId).filter((one) => one.title.includes(key.trim()))
      return page(found, wanted, (task): ProjectTaskRow => {
        return { ...rowOf(world, task, me), createTrueName: personOf(world, task.creatorId)?.name ?? '' }
      })
    },
    '/project/getGroup': ({ id }: { id: string }, { world }) => ok(projectOf(world, id)?.groups ?? []),
    '/project/memberCheck': ({ id, mIds = [] }: { id: string; mIds?: string[] }, { world }) =>
      ok(mIds.filter((one) => isMember(world, id, one))),
    ...sampleCheckItems('/project/task', 'checkItems'),
    ...sampleReasons('/task/planTask/noPass', String),
  },
  {
    messages: sampleMessages(
      [1.2, 'projectTask', 'plan-task-1', '更新了项目任务「订单接口改造」的进度：60%', '孙立军'],
      [1.3, 'project', 'project-1', '邀请您参与项目「智慧园区二期」', '王建国'],
      [3.4, 'projectTask', 'plan-task-2', '将项目任务「压力测试报告」提交给您验收', '马超群'],
    ),
    pending: sampleWork(
      [13, 3, '项目', '王建国', '智慧园区二期', '确认', 'project-1'],
      [24, 4, '项目任务', '马超群', '提交了压力测试报告', '验收', 'plan-task-2'],
    ),
  },
)
