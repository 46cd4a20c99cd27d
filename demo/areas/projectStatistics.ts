// A project in figures: sums over its tasks, those of one department or all.
import { area, type Call, ok } from '../answer'
import { atWorkSince, departmentOf, departmentsOf, staffOf } from '../people'
import { ofProject } from '../projects/access'
import { openOf, progressOf, rounded, sumOf } from '../projects/figures'
import type { Project } from '../projects/project'
import { groupOf, tasksIn } from '../projects/store'
import { rateOf } from '../statistics/works'
import { isDone } from '../tasks/states'
import type { Task } from '../tasks/task'
import { dayNumber, dayOf, momentOf, startOf } from '../time'

/**
 * Wraps the answers that take a department. It narrows the project's tasks to those whose executor
 * is on that department's staff and hands them on. '0', also the default, keeps all tasks, even
 * those without an executor.
 */
const ofTasks = (answer: (tasks: Task[], project: Project, call: Call) => object) =>
  ofProject((project, { depId = '0' }: { id: string; depId?: string }, call) => {
    const staff = staffOf(call.world, depId, atWorkSince(call.world)).map(({ id }) => id)
    const own = tasksIn(call.world, project.id).filter(({ executorId }) => depId === '0' || staff.includes(executorId))
    return ok(answer(own, project, call), '')
  })

const wonOf = (tasks: Task[]) => sumOf(tasks, 'score1')

/** From the first task's day until today, or until the project has ended. */
function daysOf(tasks: Task[], { createdAt, closingTime, status }: Project) {
  // The project's own day is among the candidates, so a project without tasks starts there instead
  // of at Infinity, which Math.min gives for an empty list.
  const first = dayNumber(Math.min(createdAt, ...tasks.map((one) => one.createdAt)))
  // Below status 3 the days run until today. From 3 on they end at the closing time, or today if
  // that is still ahead.
  const last = dayNumber(status < 3 ? Date.now() : Math.min(Date.now(), momentOf(closingTime)))
  // Both ends count: day numbers 100 to 103 give four days. If the last lies before the first, one
  // day remains, so callers can rely on `days[0]`.
  return Array.from({ length: Math.max(1, last - first + 1) }, (_, at) => dayOf(startOf(first + at)))
}
const label = (day: string) => day.slice(5)

export default area({
  '/project/getPlanDep': ofProject(({ id }, _, { world }) => {
    // Only departments of people who have a task here are offered. The sets keep a department from
    // showing twice when several executors share it.
    const executors = new Set(tasksIn(world, id).map(({ executorId }) => executorId))
    const staff = world.people.filter((one) => executors.has(one.id))
    const ids = new Set(staff.flatMap((one) => departmentsOf(world, one)).map((one) => one.id))
    return ok([...ids].map((value) => ({ value, text: departmentOf(world, value)?.name ?? '' })))
  }),
  '/project/getCountSta': ofTasks((tasks, project, { world }) => {
    const [all, won] = [sumOf(tasks, 'score'), wonOf(tasks)]
    // Asks for the whole project, not for the chosen department: a department without tasks
    // doesn't make the project empty. Only an empty project is passed on to `progressOf`.
    const isEmpty = !tasksIn(world, project.id).length
    // The leading undefined stands for the tasks in no group: their `groupOf` has no id either, so
    // the two match.
    const slices = [undefined, ...project.groups].map((group) => {
      const own = tasks.filter((task) => groupOf(world, task)?.id === group?.id)
      return { name: group?.name ?? '未分组', count: own.length, score: sumOf(own, 'score') }
    })
    // Points won can exceed those set. With 10 set and 12 won, the open points stay at 0 instead
    // of -2 and the rate stops at 1.
    return {
      count: [tasks.length, openOf(tasks), tasks.filter(isDone).length],
      score: [all, Math.max(0, rounded(all - won)), won],
      completeRate: progressOf(tasks, isEmpty ? project : undefined),
      scoreRate: Math.min(1, rateOf(won, all)),
      groupTaskCount: slices.map(({ name, count: value }) => ({ name, value })),
      groupTaskScore: slices.map(({ name, score: value }) => ({ name, value })),
    }
  }),
  '/project/getMinusSta': ofTasks((tasks, project) => {
    const days = daysOf(tasks, project)
    // Counts what is still open at the end of a day. A task created on 05-01 and done on 05-03
    // counts on the 1st and 2nd, but no longer on the 3rd.
    const open = (day: string) =>
      tasks.filter((one) => dayOf(one.createdAt) <= day && !(isDone(one) && dayOf(one.completedAt) <= day)).length
    // Turns the first day and the closing day into day numbers by the same path, through noon, so
    // that their difference is a number of whole days.
    const [begin, end] = [days[0]!, dayOf(momentOf(project.closingTime))].map((day) =>
      dayNumber(momentOf(`${day} 12:00`)),
    )
    // A straight line from all tasks down to none on the closing day, to one decimal. Ten tasks
    // over four days give 10, 7.5, 5, 2.5 and 0, and it stays at 0 afterwards. The divisor is at
    // least 1, so a project that closes on its first day doesn't divide by zero.
    const ideal = (_: string, at: number) =>
      Math.round(10 * tasks.length * Math.max(0, 1 - at / Math.max(1, end! - begin!))) / 10
    return { time: days.map(label), count1: days.map(open), count: days.map(ideal) }
  }),
  '/project/getPlusSta': ofTasks((tasks, project) => {
    const days = daysOf(tasks, project)
    return {
      time: days.map(label),
      count: days.map((day) => tasks.filter((one) => dayOf(one.createdAt) === day).length),
    }
  }),
  '/project/getUserTaskSta': ofTasks((tasks, _, { world }) => {
    // A finished task is measured by the moment it was completed, an open one by now. So one
    // finished late stays late, and one without a closing time is never late.
    const late = (task: Task) =>
      !!task.closingTime && momentOf(task.closingTime) < (isDone(task) ? task.completedAt : Date.now())
    // Works on the tasks already narrowed to a department, so people without a task among them get
    // no row.
    const people = world.people.filter(({ id }) => tasks.some(({ executorId }) => executorId === id))
    return {
      userTaskSta: people.map(({ id, name: trueName }) => {
        const own = tasks.filter(({ executorId }) => executorId === id)
        return {
          trueName,
          count: own.length,
          completeCount: own.filter(isDone).length,
          overtimeCount: own.filter(late).length,
          score: sumOf(own, 'score'),
          getScore: wonOf(own),
        }
      }),
    }
  }),
})
