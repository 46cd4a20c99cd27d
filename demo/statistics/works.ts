// The tasks that people had in hand in a period, and how they stood at its end. All figures of tasks are counted here.
import { entriesOf } from '../changes'
import { Status } from '../tasks/codes'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { momentOf } from '../time'
import type { World } from '../world'
import { type Asked, spanOf } from './asked'

export type State = 'complete' | 'ing' | 'awaitStart' | 'pause' | 'hang'
export interface Work {
  task: Task
  state: State
  isNew: boolean
  /** Finished after its deadline, or still not finished then. */
  isLate: boolean
}

/** Not yet anybody's, or nobody's any more. */
const ELSEWHERE = [4, 10, 18]
const STATES: Record<number, State> = { 0: 'awaitStart', 3: 'complete', 8: 'hang', 22: 'awaitStart', 23: 'pause' }

export function worksOf(world: World, ids: string[], asked: Pick<Asked, 'startTime' | 'endTime'>): Work[] {
  const { from, to } = spanOf(asked)
  return tasks(world).flatMap((task) => {
    const { executorId, isNote, status, createdAt, completedAt, closingTime } = task
    if (isNote || task.isStopped || ELSEWHERE.includes(status) || !ids.includes(executorId) || createdAt >= to)
      return []
    const finished = status === Status.finished ? completedAt : Number.POSITIVE_INFINITY
    if (finished < from) return []
    const isOpen = finished >= to // or was, then
    const state = status === Status.finished && isOpen ? 'ing' : (STATES[status] ?? 'ing')
    const deadline = closingTime ? momentOf(closingTime) : Number.POSITIVE_INFINITY
    return { task, state, isNew: createdAt >= from, isLate: deadline < Math.min(finished, to) }
  })
}

export const finished = (works: Work[]) => works.filter(({ state }) => state === 'complete')
export function countsOf(works: Work[]) {
  const of = (wanted: State) => works.filter(({ state }) => state === wanted).length
  return {
    total: works.length,
    new: works.filter(({ isNew }) => isNew).length,
    awaitStart: of('awaitStart'),
    ing: of('ing'),
    pause: of('pause'),
    hang: of('hang'),
    complete: of('complete'),
    overdue: works.filter(({ state, isLate }) => isLate && state !== 'complete').length,
  }
}

export const rateOf = (part: number, whole: number) => (whole ? Math.round((1000 * part) / whole) / 1000 : 0)

/** Names with what belongs under them. */
export type Classes = Record<string, (work: Work) => boolean>
export const classCounts = (works: Work[], classes: Classes) =>
  Object.entries(classes).map(([name, fits]) => ({ name, count: works.filter(fits).length }))

const worth = ({ task: { score, score1 } }: Work) => (score ? score1 / score : 1)
const judged =
  (least: number, below = Number.POSITIVE_INFINITY) =>
  (work: Work) =>
    work.state === 'complete' && worth(work) >= least && worth(work) < below
/** By what the judgement gave, against what was promised. */
export const QUALITIES: Classes = {
  卓越: judged(1.2),
  优秀: judged(1, 1.2),
  合格: judged(0.8, 1),
  待改进: judged(Number.NEGATIVE_INFINITY, 0.8),
}
export const LIGHTS: Classes = Object.fromEntries(
  ['绿灯', '黄灯', '红灯'].map((name, at) => [
    name,
    ({ state, task }: Work) => state === 'ing' && task.confidenceIndicator === at,
  ]),
)
export const PRIORITIES: Classes = Object.fromEntries(
  ['最低', '较低', '普通', '较高', '最高'].map((name, at) => [name, ({ task }: Work) => task.priority === at + 1]),
)

const EDITS = ['标题', '任务内容', '检查项', '截止时间']
/** Which of them each task was changed in. */
export const editsOf = (world: World, works: Work[]) =>
  works.map(({ task }) => {
    const names = entriesOf(world, task.id).flatMap(({ content }) => content?.[0]?.key ?? [])
    return EDITS.map((name) => names.includes(name))
  })
/** Why changes were asked for. */
export const reasonsOf = (world: World, works: Work[]) =>
  works.flatMap(({ task }) => entriesOf(world, task.id).flatMap(({ reasonType }) => reasonType || []))
