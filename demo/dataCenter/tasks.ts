// What dashboards tell of tasks and points, counted from the company's own records.
import type { ProgressFigures, ProgressTask, Shares, TaskFigures } from '../../src/api/dataCenter'
import type { Call } from '../answer'
import { chance } from '../chance'
import { plain } from '../changes'
import { labelsOf } from '../labels'
import { standing } from '../levels'
import { departmentsOf, nameOf, personOf } from '../people'
import { type Points, pointsOf, sum } from '../points'
import { daysOf, perDay } from '../statistics/asked'
import {
  type Classes,
  classCounts,
  countsOf,
  finished,
  LIGHTS,
  PRIORITIES,
  type Work,
  worksOf,
} from '../statistics/works'
import type { Task } from '../tasks/task'
import { rowOf } from '../tasks/views'
import { HOUR, momentOf, textOf } from '../time'
import type { World } from '../world'
import { type Asked, periodsOf, shortDay, staffFor, todayInWords } from './period'
import type { Screen } from './screens'

const round = (value: number) => Math.round(value * 10) / 10
export const LATEST = 20

/**
 * People outside ids are left out, so the figures of a department hold its own staff's points
 * only.
 */
export const pointsFor = (world: World, ids: string[], { startTime, endTime }: Asked) =>
  pointsOf(world, { from: startTime, to: endTime }).filter(({ userId }) => ids.includes(userId))
/**
 * A score of 0 is in neither of these two lists, and the sum of deductions is negative, hence the
 * minus where it is shown.
 */
const rewards = (points: Points[]) => points.filter(({ score }) => score > 0)
const deductions = (points: Points[]) => points.filter(({ score }) => score < 0)
/** How much each of these people has got, most first. */
export const ranked = (points: Points[], ids: string[]) =>
  ids
    .map((id) => ({ id, score: sum(points.filter(({ userId }) => userId === id)) }))
    .filter(({ score }) => score > 0)
    .sort((one, other) => other.score - one.score)

/**
 * The first department of somebody who has several; an unknown person or one without a department
 * gives an empty text.
 */
export function departmentNameOf(world: World, id: string) {
  const person = world.people.find((one) => one.id === id)
  return (person && departmentsOf(world, person)[0]?.name) ?? ''
}

/** What tasks promise, up to a point: one that is worth more than all others would leave nothing else to be seen. */
export function promisesOf(works: Work[]) {
  // Each task is capped at 100 before adding, so one worth 5000 counts as 100; rounding comes
  // once, after the sum.
  const total = (list: Work[], of: (task: Task) => number) =>
    Math.round(list.reduce((all, { task }) => all + Math.min(100, of(task)), 0))
  const obtained = total(finished(works), ({ score1 }) => score1)
  // Finished tasks can bring more than was promised. Taking the larger keeps left from going below
  // 0: 120 obtained of 100 makes promised 120 and left 0.
  const promised = Math.max(
    obtained,
    total(works, ({ score }) => score),
  )
  return { promised, obtained, left: promised - obtained }
}

const shares = (works: Work[], classes: Classes): Shares => {
  // Classes without tasks are dropped before the names and counts are split, so both lists keep
  // the same length and order.
  const counts = classCounts(works, classes).filter(({ count }) => count)
  return { nameList: counts.map(({ name }) => name), countList: counts.map(({ count }) => count) }
}
/**
 * The order matters: usualLabel squares its chance, which favours the front. 0.5 squared is 0.25,
 * times 7 is 1.75, so the second label is taken.
 */
const USUAL = ['重点客户', '现场支持', '文档', '会议', '采购', '需要跨部门协调', '续约风险']
/** Most of the demo's tasks were never labelled: these count as if they had been. */
const usualLabel = ({ createdAt, title }: Task) =>
  USUAL[Math.floor(USUAL.length * chance(createdAt / HOUR, title.length) ** 2)]!
function labelShares(works: Work[], { world, me }: Call): Shares {
  const counts = new Map<string, number>()
  for (const { task } of works) {
    const names = labelsOf(world, task.id, me).map(({ name }) => name)
    // A task counts once for each of its labels, so the counts can add up to more than the number
    // of tasks.
    for (const name of names.length ? names : [usualLabel(task)]) counts.set(name, (counts.get(name) ?? 0) + 1)
  }
  const most = [...counts].sort((one, other) => other[1] - one[1])
  return { nameList: most.map(([name]) => name), countList: most.map(([, count]) => count) }
}

/** What has happened to tasks, latest first. */
const news = (world: World, works: Work[]) =>
  works
    .flatMap(({ task }) => {
      const { title, executorId, createdAt, receivedAt, completedAt, status } = task
      const said = (time: number, what: string) => ({
        time,
        remark: `<b>${nameOf(world, executorId)}</b> ${what}「${plain(title)}」`,
      })
      // A task gives up to three entries. One without a time, such as for a task not yet received,
      // is filtered out below, and completion is told only while the status is 3.
      return [
        said(createdAt, '有了新任务'),
        said(receivedAt, '接收了任务'),
        ...(status === 3 ? [said(completedAt, '完成了任务')] : []),
      ]
    })
    .filter(({ time }) => time)
    .sort((one, other) => other.time - one.time)
    .slice(0, LATEST)
    .map(({ time, remark }) => ({ remark, addTime: textOf(time) }))

/**
 * Takes the first twenty in the order given, without sorting as news does. Points of kind 'other'
 * and those of 0 are passed over.
 */
const pointNews = (world: World, points: Points[]) =>
  points
    .filter(({ kind, score }) => score && kind !== 'other')
    .slice(0, LATEST)
    .map(({ userId, reason, score, time }) => ({
      remark: `${nameOf(world, userId)}：${reason}`,
      score,
      addTime: textOf(time),
    }))

export function taskFigures(call: Call, screen: Screen): TaskFigures {
  const { world } = call
  const ids = staffFor(world, screen).map(({ id }) => id)
  // now feeds the figures, before the comparison, and span, which covers at least seven days, the
  // lines and the news.
  const { now, before, days: span } = periodsOf(screen)
  const [works, earlier, course] = [now, before, span].map((asked) => worksOf(world, ids, asked)) as [
    Work[],
    Work[],
    Work[],
  ]
  const [points, earned] = [pointsFor(world, ids, now), pointsFor(world, ids, before)]
  const counts = countsOf(works)

  const days = daysOf(span)
  const received = perDay(days, course, ({ task }) => task.createdAt)
  const completed = perDay(days, finished(course), ({ task }) => task.completedAt)
  const { promised, obtained, left } = promisesOf(works)
  // In percent of what was promised, 0 when nothing was: 30 of 120 give 25, and the 90 left give
  // 75.
  const share = (part: number) => (promised ? round((100 * part) / promised) : 0)

  // In count the first pair is all and completed tasks of this period; the other pairs set this
  // period beside the one before. dataList is completed tasks for every hundred people: 3 finished
  // among 4 people give 75, and without staff the division is by 1.
  return {
    nowDateStr: todayInWords().nowDateStr,
    count: [
      { total: counts.total, count: counts.complete },
      { total: counts.overdue, count: countsOf(earlier).overdue },
      { total: sum(rewards(points)), count: sum(rewards(earned)) },
      { total: -sum(deductions(points)), count: -sum(deductions(earned)) },
    ],
    taskList: news(world, course),
    scoreList: pointNews(world, pointsFor(world, ids, span)),
    scoreValue: { total: sum(rewards(points)), count: -sum(deductions(points)) },
    taskScoreData: [promised, obtained, left, share(obtained), share(left)],
    dateList: days.map(shortDay),
    receiveList: received,
    completeList: completed,
    dataList: completed.map((count) => Math.round((100 * count) / (ids.length || 1))),
    labelData: labelShares(works, call),
    priorityData: shares(works, PRIORITIES),
    confidenceIndicatorData: shares(works, LIGHTS),
    weekRankList: ranked(points, ids)
      .slice(0, 10)
      .map(({ id, score }) => ({ trueName: nameOf(world, id), depName: departmentNameOf(world, id), score })),
    commendList: pointsFor(world, ids, span)
      .filter(({ kind, score }) => kind === 'behaviour' && score > 0)
      .slice(0, 5)
      .map(({ userId, score, reason }) => ({
        headImg: personOf(world, userId)?.headImg,
        designName: `${standing(world, userId).now.name} +`,
        score,
        depName: `${departmentNameOf(world, userId)} `,
        trueName: nameOf(world, userId),
        remark: reason,
      })),
  }
}

/**
 * Tasks in other states are left out by open. There a task without a closing time counts as
 * endless and goes last.
 */
const OPEN = ['ing', 'awaitStart', 'pause', 'hang']
/** What isn't finished, most urgent first. */
export const open = (works: Work[]) =>
  works
    .filter(({ state }) => OPEN.includes(state))
    .sort((one, other) => (momentOf(one.task.closingTime) || Infinity) - (momentOf(other.task.closingTime) || Infinity))

export function progressFigures(call: Call, screen: Screen): ProgressFigures {
  const { world, me } = call
  const ids = staffFor(world, screen).map(({ id }) => id)
  const { now, days } = periodsOf(screen)
  const works = worksOf(world, ids, now)
  const shown = ({ task }: Work): ProgressTask => {
    const { title, priority, score, status, progress, closingTime, executorId } = task
    return {
      title,
      priority,
      score,
      status,
      progressStr: `进度 ${Math.round(100 * progress)}%`,
      statusStr: rowOf(world, task, me).statusStr,
      closingTime,
      exeUser: personOf(world, executorId),
    }
  }
  // Somebody without tasks in this period returns an empty array, which flatMap drops, so the list
  // has only people with work.
  const members = ids.flatMap((id) => {
    const own = works.filter(({ task }) => task.executorId === id)
    const completeNum = finished(own).length
    // Not capped at 100 for each task, unlike in promisesOf, and rounded once at the end.
    const score = Math.round(finished(own).reduce((total, { task }) => total + task.score1, 0))
    return own.length
      ? { exeUser: personOf(world, id), completeNum, noCompleteNum: own.length - completeNum, score }
      : []
  })
  // Points reach back at least seven days while the tasks follow the range, so a dashboard for
  // today still has a week of point news. taskList is cut after sorting, which leaves the twenty
  // most urgent.
  return {
    nowDateStr: todayInWords().nowDateStr,
    scoreList: pointNews(world, pointsFor(world, ids, days)),
    workProgressTask: {
      taskList: open(works).slice(0, LATEST).map(shown),
      exeUserTaskList: members.sort((one, other) => other.noCompleteNum - one.noCompleteNum),
      taskLabelData: labelShares(works, call),
      taskPriorityData: shares(works, PRIORITIES),
      taskConfidenceIndicatorData: shares(works, LIGHTS),
    },
  }
}
