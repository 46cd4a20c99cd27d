// What tasks ask of projects, until there are projects.
import type { ProjectRow, ProjectTaskRow } from '../../src/api/project'
import { area, type Call, ok, page } from '../answer'
import { groupsOf, isMember, PROJECTS } from '../tasks/links'
import { tasks } from '../tasks/store'
import { idOf } from '../tasks/task'
import { inDays } from '../tasks/time'
import { personOf, rowOf } from '../tasks/views'
import type { World } from '../world'

const tasksOf = (world: World, id: string) => tasks(world).filter((one) => one.planId === id && !one.isNote)

function projectsIn({ world }: Call, planStatus: string, ingStatus = '0'): ProjectRow[] {
  const found = Object.entries(PROJECTS).filter(
    ([, { status, trouble = 0 }]) => String(status) === planStatus && String(trouble) === ingStatus,
  )
  return found.map(([id, { title, priority, days, leaders }]) => {
    const own = tasksOf(world, id)
    const sum = (of: 'score' | 'progress') => own.reduce((total, task) => total + task[of], 0)
    return {
      id,
      name: title,
      priority,
      totalScore: sum('score'),
      progress: sum('progress') / (own.length || 1),
      taskNumber: own.length,
      closingTime: inDays(days),
      responserList: leaders.split(' ').flatMap((name) => personOf(world, idOf(name)) ?? []),
    }
  })
}

type Asked = Record<string, string>

export default area({
  '/project/total': (_, call) => {
    const count = (planStatus: string, ingStatus?: string) => projectsIn(call, planStatus, ingStatus).length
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
  '/project/list': ({ planStatus = '', ingStatus, ...wanted }: Asked, call) =>
    page(projectsIn(call, planStatus, ingStatus), wanted),
  '/project/task/list': ({ projectId = '', key = '', ...wanted }: Asked, { world, me }) => {
    const found = tasksOf(world, projectId).filter((one) => one.title.includes(key.trim()))
    const rows = found.map((task): ProjectTaskRow => {
      return { ...rowOf(world, task, me), createTrueName: personOf(world, task.creatorId)?.name ?? '' }
    })
    return page(rows, wanted)
  },
  '/project/getGroup': ({ id }: { id: string }) => ok(groupsOf(id)),
  '/project/memberCheck': ({ id, mIds = [] }: { id: string; mIds?: string[] }) =>
    ok(mIds.filter((one) => isMember(id, one))),
})
