// The tasks that reports speak of: those to choose from, and those behind the figures of a week or month.
import type { PeriodFigures, ReportTask, SummaryTask } from '../../src/api/report'
import type { Call } from '../answer'
import type { Person } from '../company'
import { Status } from '../tasks/codes'
import { IN_REVIEW } from '../tasks/judge'
import { isDone } from '../tasks/states'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { rowOf } from '../tasks/views'
import { dayNumber, dayOf, momentOf, startOf, weekday } from '../time'
import type { World } from '../world'
import type { Report } from './store'

const RUNNING = 1
/** What may still come: to be received, under way, to be started. */
const TO_COME = [0, RUNNING, 22]
const isToday = (time: number) => dayOf(time) === dayOf(Date.now())

/** What somebody may put into a report now: see `taskIds` of a report. */
export const choices = {
  // A running task counts whatever its age, a completed one only on the day of its completion. The
  // same running task may also be chosen as `planned`.
  done: ({ executorId, status, completedAt }: Task, { id }: Person) =>
    executorId === id && (status === RUNNING || isToday(completedAt)),
  // Tasks in review count without regard to the day; finished ones go by `changedAt`, not by
  // `completedAt`.
  checked: ({ checkerId, status, changedAt }: Task, { id }: Person) =>
    checkerId === id && (IN_REVIEW.includes(status) || (status === Status.finished && isToday(changedAt))),
  planned: ({ executorId, status }: Task, { id }: Person) => executorId === id && TO_COME.includes(status),
}
export const workOf = ({ world, me }: Call, kind: keyof typeof choices) =>
  tasks(world)
    .filter((task) => !task.isNote && choices[kind](task, me))
    .map((task) => ({
      ...rowOf(world, task, me),
      taskProgressChange: isToday(task.changedAt) ? task.progress : 0,
    }))

/** The tasks of one of a report's groups, as they stand now. */
export function tasksOf(world: World, me: Person, report: Report, kind: keyof typeof choices): ReportTask[] {
  const { taskIds, senderId, createdAt } = report
  // Where the report holds chosen ids, these alone decide. Otherwise only `done` can be worked
  // out, from what the sender completed on the day of the report, and the other two groups stay
  // empty.
  const isMeant = ({ id, executorId, completedAt }: Task) =>
    taskIds
      ? taskIds[kind].includes(id)
      : kind === 'done' && executorId === senderId && dayOf(completedAt) === dayOf(createdAt)
  // Going through the store and not through the ids gives the store's order, and an id whose task
  // is gone drops out without an error.
  return tasks(world)
    .filter(isMeant)
    .map((task) => {
      const {
        id,
        title,
        type,
        priority,
        score,
        overTime = 0,
        closingTime,
        status,
        statusStr,
        progress,
      } = rowOf(world, task, me)
      const named = { taskTitle: title, taskType: type, taskClosingTime: closingTime, taskStatus: status }
      return { id, priority, score, overTime, statusStr, taskProgress: progress, ...named }
    })
}

/**
 * Steps back by the day of the month: on the 17th, 17 is taken off and 1 added, which is the
 * first.
 */
const startOfMonth = (day: number) => day - Number(dayOf(startOf(day)).slice(8)) + 1
/** The week or the month that a report of this time covers. */
function periodOf(reportType: number, time: number) {
  const day = dayNumber(time)
  const first = reportType === 2 ? day - weekday(day) : startOfMonth(day)
  // `to` is the first moment after the period. From the first of a month, 31 days on is always in
  // the next month: 1 January leads to 1 February, 1 February to 3 or 4 March, and `startOfMonth`
  // goes back from there to the first.
  return { from: startOf(first), to: startOf(reportType === 2 ? first + 7 : startOfMonth(first + 31)) }
}

/**
 * An unfinished task is measured up to now. Without a deadline the difference is minus infinity,
 * which `Math.max` turns into 0. Whole minutes count: 90 seconds late gives 1, 59 seconds give 0
 * and so don't make a task late.
 */
const minutesLate = ({ completedAt, closingTime }: Task) =>
  Math.max(0, Math.floor(((completedAt || Date.now()) - (momentOf(closingTime) || Number.POSITIVE_INFINITY)) / 60000))
const isOpen = (task: Task) => !isDone(task)

/** The figures of a period, by the numbers that the app gives them: which tasks count, and what each adds. */
const FIGURES: Record<number, [counts: (task: Task) => boolean, score: (task: Task) => number]> = {
  1: [isDone, ({ score1 }) => score1],
  2: [isOpen, ({ score }) => score],
  3: [(task) => minutesLate(task) > 0, ({ score }) => score],
  4: [(task) => isDone(task) && task.score1 > 0, ({ score1 }) => score1],
  5: [(task) => isOpen(task) && task.score > 0, ({ score }) => score],
  6: [
    (task) => isDone(task) && task.score1 < task.score,
    ({ score, score1 }) => Math.round(10 * (score1 - score)) / 10,
  ],
}

interface Asked {
  reportType: number
  senderId: string
  time: number
}
function tasksBehind(world: World, { reportType, senderId, time }: Asked, figure: number) {
  const { from, to } = periodOf(reportType, time)
  // An unknown figure matches no task, so it gives an empty list and not an error.
  const [counts, score] = FIGURES[figure] ?? [() => false, () => 0]
  return tasks(world)
    .filter(({ executorId, isNote, status }) => executorId === senderId && !isNote && status !== Status.toSend)
    .filter((task) => {
      // A finished task belongs to the period in which it was completed, an open one to that of
      // its deadline. One due last week and finished today counts this week.
      const due = isDone(task) ? task.completedAt : momentOf(task.closingTime)
      // The end is excluded, so a task due exactly at midnight between two weeks counts in the
      // later one only.
      return due >= from && due < to && counts(task)
    })
    .map((task) => ({ task, taskScore: score(task) }))
}

/**
 * Shares `tasksBehind` with `summaryOf`, so the list opened for a figure has just the tasks that
 * were counted or added up there.
 */
export const summaryTasks = (world: World, me: Person, asked: Asked, figure: number): SummaryTask[] =>
  tasksBehind(world, asked, figure).map(({ task, taskScore }) => {
    const { id, title, priority, score, status, statusStr, progress, closingTime } = rowOf(world, task, me)
    const given = { taskTitle: title, taskScore, taskProgress: progress, overTime: minutesLate(task) }
    return { id, priority, score, status, statusStr, closingTime, ...given }
  })

/**
 * Figures 1 to 3 are numbers of tasks, 4 to 6 sums of points.
 */
export function summaryOf(world: World, asked: Asked): PeriodFigures {
  const count = (figure: number) => tasksBehind(world, asked, figure).length
  const sum = (figure: number) => {
    const total = tasksBehind(world, asked, figure).reduce((sum, { taskScore }) => sum + taskScore, 0)
    // Rounding to one decimal removes the remainders of binary fractions. Figure 6 adds negative
    // differences: 8.5 given of 10 adds -1.5, and `Math.abs` shows it as 1.5 lost.
    return Math.abs(Math.round(10 * total) / 10)
  }
  return {
    complete: count(1),
    noComplete: count(2),
    over: count(3),
    getScore: sum(4),
    noGetScore: sum(5),
    taskScore: sum(6),
  }
}
