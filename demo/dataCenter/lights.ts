// Which of the company's tasks are in danger.
import type { LaneTask, LightFigures } from '../../src/api/dataCenter'
import type { Call } from '../answer'
import { chance } from '../chance'
import { nameOf } from '../people'
import { finished, worksOf } from '../statistics/works'
import type { Task } from '../tasks/task'
import { rowOf } from '../tasks/views'
import { DAY, HOUR, momentOf, textOf } from '../time'
import { periodsOf, staffFor } from './period'
import { RANGES, type Screen } from './screens'
import { LATEST, open } from './tasks'

const round = (value: number) => Math.round(value * 10) / 10
/**
 * Negative once the deadline has passed; a task without one has endless time left and is neither
 * late nor due soon.
 */
const leftOf = ({ closingTime }: Task) => (closingTime ? momentOf(closingTime) - Date.now() : Number.POSITIVE_INFINITY)
/** Why a task's light isn't green, worst first. */
const RISKS: [light: 'red' | 'yellow', why: string, fits: (task: Task) => boolean][] = [
  ['red', '已超过截止时间', (task) => leftOf(task) < 0],
  ['red', '负责人挂了红灯', ({ confidenceIndicator }) => confidenceIndicator === 2],
  ['red', '任务已挂起，等待重新启动', ({ status }) => status === 8],
  ['yellow', '24 小时内到期', (task) => leftOf(task) < DAY],
  ['yellow', '负责人挂了黄灯', ({ confidenceIndicator }) => confidenceIndicator === 1],
  ['yellow', '等待审核', ({ status }) => status === 2],
  ['yellow', '等待负责人接收', ({ status }) => status === 0],
]

/** Whatever isn't green is told anew twice a day, each at its own time, but not before there was a reason. */
function warnedAt({ createdAt, closingTime, title }: Task) {
  const [now, half] = [Date.now(), DAY / 2]
  const own = half * chance(createdAt / HOUR, title.length)
  // The first is the latest half-day mark at or before now, moved by the task's own offset: with
  // an offset of 5 hours and now at hour 20, floor(15 / 12) * 12 + 5 gives hour 17. A closing time
  // still ahead is filtered out below.
  const moments = [Math.floor((now - own) / half) * half + own, createdAt, momentOf(closingTime)]
  return Math.max(...moments.filter((one) => one <= now))
}

export function lightFigures(call: Call, screen: Screen): LightFigures {
  const { world, me } = call
  const ids = staffFor(world, screen).map(({ id }) => id)
  const { now } = periodsOf(screen)
  const works = worksOf(world, ids, now)
  const tasks = open(works).map(({ task }) => {
    // The first risk that fits wins, so the order of RISKS decides: an overdue task that also
    // awaits review is red for its deadline. When none fits, the empty array lets the defaults
    // make it green.
    const [light = 'green', why = ''] = RISKS.find(([, , fits]) => fits(task)) ?? []
    return { task, light, why }
  })
  const lane = (wanted: string) => tasks.filter(({ light }) => light === wanted)
  const shown = ({ task, why }: (typeof tasks)[0]): LaneTask => ({
    id: task.id,
    title: task.title,
    statusText: rowOf(world, task, me).statusStr,
    closingTime: task.closingTime,
    ownerName: nameOf(world, task.executorId),
    lastUpdated: textOf(task.changedAt),
    riskDescription: why,
    progress: Math.round(100 * task.progress),
  })
  // Adding from turns the clock back: a task that ran out 3 hours ago has 21 hours left when seen
  // a day earlier, so soon(DAY) counts it and soon(0) doesn't.
  const soon = (from: number) => tasks.filter(({ task }) => leftOf(task) + from > 0 && leftOf(task) + from < DAY).length
  const risky = (at: number) => {
    const late = tasks.filter(({ task }) => task.createdAt < at)
    // Lights are known for now only. An overdue task therefore counts at an earlier moment only if
    // its deadline had passed by then; one that isn't overdue keeps its present light.
    const bad = late.filter(
      ({ task, light }) => light !== 'green' && (leftOf(task) >= 0 || momentOf(task.closingTime) < at),
    )
    return late.length ? round((100 * bad.length) / late.length) : 0
  }
  // A day is the same in every range.
  const week = finished(worksOf(world, ids, periodsOf({ dataType: 0 }).days))
  // The day is open at its start and closed at its end, so neighbouring days share no task. 3
  // finished and 1 due soon give 75; with nothing finished it is 0.
  const closed = (from: number) => {
    const done = week.filter(({ task }) => task.completedAt > from && task.completedAt <= from + DAY).length
    return done ? round((100 * done) / (done + soon(0))) : 0
  }
  // The moment 24 hours ago, not midnight.
  const today = Date.now() - DAY
  // time stays a number here because the feed is sorted by it; it becomes text only afterwards.
  const warned = tasks
    .filter(({ light }) => light !== 'green')
    .map(({ task, why }) => ({
      id: task.id,
      message: `${task.title}：${why}`,
      time: warnedAt(task),
    }))
  const [red, yellow, green] = [lane('red'), lane('yellow'), lane('green')]
  return {
    totalInProgress: tasks.length,
    highRiskRate: risky(Date.now()),
    within24HoursCount: soon(0),
    closedRate: closed(today),
    yesterdayCompare: {
      highRiskRate: round(risky(Date.now()) - risky(today)),
      within24HoursCount: soon(0) - soon(DAY),
      closedRate: round(closed(today) - closed(today - DAY)),
    },
    periodName: RANGES[screen.dataType],
    warningFeed: warned.sort((one, other) => other.time - one.time).map((one) => ({ ...one, time: textOf(one.time) })),
    redCount: red.length,
    yellowCount: yellow.length,
    greenCount: green.length,
    redList: red.slice(0, LATEST).map(shown),
    yellowList: yellow.slice(0, LATEST).map(shown),
    greenList: green.slice(0, LATEST).map(shown),
  }
}
