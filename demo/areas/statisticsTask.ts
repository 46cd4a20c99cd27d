// Figures of tasks, counted from the tasks themselves.
import type { Course, Spread, TaskCourse } from '../../src/api/statistics'
import { area, type Call, ok, refuse } from '../answer'
import { entriesOf } from '../changes'
import { labelsOf } from '../labels'
import { type Asked, daysOf, peopleAsked, perDay, spanOf, type Unit, unitsOf } from '../statistics/asked'
import {
  type Classes,
  classCounts,
  countsOf,
  editsOf,
  finished,
  LIGHTS,
  PRIORITIES,
  QUALITIES,
  rateOf,
  reasonsOf,
  type Work,
  worksOf,
} from '../statistics/works'
import { Status } from '../tasks/codes'
import { tasks } from '../tasks/store'
import { momentOf } from '../time'

const path = (part: string) => `/user/statistics/getTaskStaData${part}`
/**
 * Turns a plain function over works into a route: it finds the people, collects their works for
 * the span and wraps the result. The five personal routes go through here, so they pick people in
 * the same way.
 */
const ofPerson = (answer: (works: Work[], asked: Asked, call: Call) => object) => (asked: Asked, call: Call) => {
  const ids = peopleAsked(call, asked, false)
  return ok(answer(worksOf(call.world, ids, asked), asked, call))
}

/**
 * The bounds meet without gaps, so a score lands in one class: 10 in the second, 10.5 in the
 * third, although the labels speak of whole numbers.
 */
const POINTS: Classes = {
  '5点以内': ({ task }) => task.score <= 5,
  '6至10点': ({ task }) => task.score > 5 && task.score <= 10,
  '11至20点': ({ task }) => task.score > 10 && task.score <= 20,
  '20点以上': ({ task }) => task.score > 20,
}
const SOURCES: Classes = {
  协作任务: ({ task }) => task.type === 2,
  项目任务: ({ task }) => task.type === 3,
  悬赏任务: ({ task }) => task.type === 4,
  自动化任务: ({ task }) => task.type === 1,
}
/**
 * These read the derived `state`, not the stored `status`. A work in a state not listed here falls
 * in no class and is left out of the chart.
 */
const STATES: Classes = {
  待开始: ({ state }) => state === 'awaitStart',
  进行中: ({ state }) => state === 'ing',
  暂停: ({ state }) => state === 'pause',
  挂起: ({ state }) => state === 'hang',
  已完成: ({ state }) => state === 'complete',
}
/**
 * The two waiting classes share the status in review and are split by `isLate`, so one task can't
 * be in both.
 */
const REVIEWS: Classes = {
  按时审核: ({ state }) => state === 'complete',
  待审核: ({ task, isLate }) => task.status === Status.inReview && !isLate,
  超期未审核: ({ task, isLate }) => task.status === Status.inReview && isLate,
}
/** By the labels that are on them. */
function labels(works: Work[], { world, me }: Call): Classes {
  // Labels are looked up once per task, as the asking person has them, and kept by task id for the
  // tests below.
  const on = new Map(works.map(({ task }) => [task.id, labelsOf(world, task.id, me).map(({ name }) => name)]))
  const names = [...new Set([...on.values()].flat())]
  // A task with two labels passes two tests, so the counts over the labels may add up to more than
  // the tasks.
  return Object.fromEntries(names.map((name) => [name, ({ task }: Work) => !!on.get(task.id)?.includes(name)]))
}

/** How many had been received and finished by each day. */
function course(works: Work[], asked: Asked): TaskCourse {
  const days = daysOf(asked)
  const { from } = spanOf(asked)
  // Turns daily counts into a running total: 2, 0 and 3 become 2, 2 and 5. `sum` lives inside the
  // call, so the two lists don't add to each other.
  const reached = (list: Work[], timeOf: (work: Work) => number) => {
    let sum = 0
    // Work dated before the span is moved to its start. It then counts from the first day on,
    // where it would otherwise be missing from the total.
    return perDay(days, list, (work) => Math.max(from, timeOf(work))).map((count) => {
      sum += count
      return sum
    })
  }
  const receiveTaskList = reached(works, ({ task }) => task.createdAt)
  // Unfinished works are removed first, since they have no completion to place on a day.
  const completeTaskList = reached(finished(works), ({ task }) => task.completedAt)
  // Both lists follow the same `days`, so the same index is the same day and the received count
  // exists.
  const valList = completeTaskList.map((count, at) => rateOf(count, receiveTaskList[at]!))
  return { dateList: days, taskRateModel: { valList }, receiveTaskList, completeTaskList }
}

function work(works: Work[], { userId }: Asked, { world }: Call) {
  const ids = works.map(({ task }) => task.id)
  // Counts tasks and not entries: one that was forwarded three times adds 1.
  const did = (action: string) => ids.filter((id) => entriesOf(world, id).some((one) => one.action === action)).length
  // Ids of tasks that have a subtask which isn't a note. The whole store is searched, because a
  // subtask may belong to someone outside `works`.
  const split = new Set(tasks(world).flatMap(({ parentId, isNote }) => (isNote ? [] : parentId)))
  // Tasks this person checks, taken from the store, since `works` is gathered for those who carry
  // the tasks out. The asked span plays no part here.
  const checked = tasks(world).filter(
    ({ checkerId, status }) => checkerId === userId && [Status.inReview, Status.finished].includes(status),
  )
  // Only tasks still waiting can be late; a finished one stays in the whole but not in this count.
  const late = checked.filter(
    ({ status, closingTime }) => status === Status.inReview && momentOf(closingTime) < Date.now(),
  )
  // The reader tells these apart by position, so the order has to stay. The first three are shares
  // of the works, the last a share of the tasks to check.
  const parts: [count: number, whole: number][] = [
    [works.filter(({ task }) => task.receivedAt && task.status).length, works.length],
    [did('转发'), works.length],
    [ids.filter((id) => split.has(id)).length, works.length],
    [late.length, checked.length],
  ]
  return parts.map(([count, whole]) => ({ count, rate: rateOf(count, whole) }))
}

/** What is asked of a department, by its name; `inUnit` are the tasks of each of its units. */
type Metric = (given: { works: Work[]; units: (Unit & { works: Work[] })[]; asked: Asked; call: Call }) => unknown
/**
 * Classes may be built from the works themselves, as `labels` does, because which labels exist is
 * known only once the tasks are.
 */
const spread =
  (classesFor: Classes | ((works: Work[], call: Call) => Classes)): Metric =>
  ({ works, units, call }): Spread => {
    const classes = typeof classesFor === 'function' ? classesFor(works, call) : classesFor
    // With nothing to show in any unit the axis is empty, though the series keep their names and
    // zeros.
    const isEmpty = !works.some((one) => Object.values(classes).some((fits) => fits(one)))
    return {
      xData: isEmpty ? [] : units.map(({ name }) => name),
      yData: Object.entries(classes).map(([name, fits]) => {
        return { name, value: units.map((unit) => unit.works.filter(fits).length) }
      }),
    }
  }
const METRICS: Record<string, Metric> = {
  count: ({ works }) => countsOf(works),
  confidenceIndicator: spread(LIGHTS),
  efficiency: ({ works, units }) =>
    works.length
      ? units.map(({ name, works }) => {
          // A percentage with one decimal: 1 finished of 3 gives 333.3, rounded to 333, shown as
          // 33.3. `works` here is the unit's, hiding the department's outside.
          return { name, value: Math.round(1000 * rateOf(finished(works).length, works.length)) / 10 }
        })
      : [],
  // The same course as on the personal page, as two named lines. Without works the lines are
  // dropped but the dates remain.
  executionEfficiency({ works, asked }): Course {
    const { dateList, receiveTaskList, completeTaskList } = course(works, asked)
    const lines = { 已接收: receiveTaskList, 已完成: completeTaskList }
    const dataList = Object.entries(lines).map(([name, dataList]) => ({ name, dataList }))
    return { dateList, dataList: works.length ? dataList : [] }
  },
  manageEfficiency: spread(REVIEWS),
  taskQuality: spread(QUALITIES),
  taskStatus: spread(STATES),
  taskPriority: spread(PRIORITIES),
  taskSource: spread(SOURCES),
  taskLabel: spread(labels),
}

export default area({
  [path('First')]: ofPerson((works) => {
    // Taken by position, so `LIGHTS` has to list green, yellow and red in that order.
    const [greenCount, yellowCount, redCount] = classCounts(works, LIGHTS).map(({ count }) => count)
    return { taskCount: countsOf(works), confidenceIndicator: { greenCount, yellowCount, redCount } }
  }),
  [path('Second')]: ofPerson((works, _, { world }) => {
    const done = finished(works)
    const late = done.filter(({ isLate }) => isLate).length
    // The fourth flag of an edit tells whether the deadline was moved; only finished works are
    // looked at.
    const moved = editsOf(world, done).filter(([, , , deadline]) => deadline).length
    const edits = editsOf(world, works)
    // One count per flag, so a task with two kinds of edit counts in two of them. The overall rate
    // further down uses `includes(true)` and counts that task once.
    const countList = [0, 1, 2, 3].map((at) => edits.filter((one) => one[at]).length)
    return {
      resultCount: { count: works.length, countList: [done.length - late, late] },
      resultRate: [done.length - moved, moved, done.length - late, late].map((count) => ({ count })),
      editCount: {
        count: works.length,
        countList,
        rate: rateOf(edits.filter((one) => one.includes(true)).length, works.length),
      },
      editRate: countList.map((count) => ({ rate: rateOf(count, works.length) })),
    }
  }),
  [path('Third')]: ofPerson((works, asked, call) => {
    // Only reasons spelled exactly like one of the three names are counted; one that never occurs
    // still gets a row with 0.
    const reasons = reasonsOf(call.world, works)
    const names = ['等待他人', '工作量变化', '其他原因']
    return {
      taskApplyReason: names.map((name) => ({ name, count: reasons.filter((one) => one === name).length })),
      workRate: work(works, asked, call),
    }
  }),
  [path('Fourth')]: ofPerson((works, _, call) => ({
    taskJudgeRate: classCounts(works, QUALITIES),
    labelRate: classCounts(works, labels(works, call)),
    scoreRate: classCounts(works, POINTS),
    priorityRate: classCounts(works, PRIORITIES).map(({ count }) => ({ count })),
  })),
  [path('Fifth')]: ofPerson(course),

  '/statistics/task/depData': (asked: Asked, call) => {
    const metric = METRICS[asked.type]
    if (!metric) return refuse('没有这项统计')
    const { world } = call
    const works = worksOf(world, peopleAsked(call, asked, true), asked)
    // A task goes to the unit of its executor. Units split the works already found, so they can't
    // show a task that the department's total lacks.
    const units = unitsOf(world, asked.depId).map((unit) => {
      return { ...unit, works: works.filter(({ task }) => unit.ids.includes(task.executorId)) }
    })
    return ok(metric({ works, units, asked, call }))
  },
})
