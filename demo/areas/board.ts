// The boards: the tasks of those whom their viewer may see.
import type { EmployeeTasks, ExecutorSummary, ProgressRow, TaskGroup } from '../../src/api/board'
import { area, type Call, ok, stop } from '../answer'
import type { Person } from '../company'
import { cents } from '../numbers'
import { atWorkSince, departmentsOf, personOf, staffSeen as staffWith } from '../people'
import { progressEntries } from '../progress'
import { Status } from '../tasks/codes'
import { isDone } from '../tasks/states'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { rowOf } from '../tasks/views'
import { dayNumber, dayOf, momentOf, startOf, weekday } from '../time'
import { kept, type World } from '../world'

const staffSeen = (call: Call, departmentId?: string) => staffWith(call, 'TaskBoard_View', departmentId)

/** The days of each period, both included, as the app numbers the periods. */
function periodOf(number: number) {
  // Whole day numbers make a period a plain pair. With today 100 and weekday(today) 3, monday is
  // 97, so this week runs from 97 to 103 and the last one from 90 to 96.
  const today = dayNumber(Date.now())
  const monday = today - weekday(today)
  // Keeps the first eight characters of the date, such as 2024-05-, and appends 01, which leads
  // from a day to the first of its month.
  const monthBegin = (day: number) => dayNumber(momentOf(`${dayOf(startOf(day)).slice(0, 8)}01 00:00`))
  const month = monthBegin(today)
  // No month has more than 31 days, so 31 days after a first lie in the next month: 1 January
  // leads to 1 February, 1 February to 3 or 4 March. monthBegin then goes back to the first.
  const next = monthBegin(month + 31)
  const periods = [
    [0, Number.POSITIVE_INFINITY],
    [today - 1, today - 1],
    [today, today],
    [today, today + 1],
    [today, today + 2],
    [monday, monday + 6],
    [monday - 7, monday - 1],
    [month, next - 1],
    [monthBegin(month - 1), month - 1],
  ]
  // A number without an entry falls back to the first period, which has no end.
  const [from = 0, to = 0] = periods[number] ?? periods[0]!
  return { from, to, today }
}
/** A task belongs where it is due or was finished; one that is late also to every day until it is done. */
function isIn(number: number) {
  const { from, to, today } = periodOf(number)
  const holds = (day: number) => day >= from && day <= to
  return ({ status, closingTime, completedAt }: Task) => {
    // NaN fails every comparison, so an unfinished task without a closing time shows up in period
    // 0 alone, where !number lets it through.
    const due = closingTime ? dayNumber(momentOf(closingTime)) : Number.NaN
    if (status === Status.finished) return holds(dayNumber(completedAt))
    // With today 100, an unfinished task due on day 95 shows in periods that include 95 and in
    // those that include 100, but not in yesterday's, which is 99 to 99.
    return !number || holds(due) || (due < today && holds(today))
  }
}

const isLate = (task: Task) => !isDone(task) && momentOf(task.closingTime) < Date.now()
/**
 * Zero for whatever isn't late, so that sorting by lateness puts those tasks last and, the sort
 * being stable, leaves their order among themselves alone.
 */
const lateness = (task: Task) => (isLate(task) ? Date.now() - momentOf(task.closingTime) : 0)
/** As the app numbers them. */
const ORDERS: ((one: Task, other: Task) => number)[] = [
  (one, other) => other.priority - one.priority,
  (one, other) => other.createdAt - one.createdAt,
  (one, other) => (one.closingTime || '9').localeCompare(other.closingTime || '9'),
  (one, other) => lateness(other) - lateness(one),
  (one, other) => other.score - one.score,
]

/** Neither drafts nor what was turned down. */
const HIDDEN = [4, 10, 18]
/**
 * filter makes a new array, so the sort doesn't disturb the order of the stored tasks. An order
 * without an entry falls back to priority.
 */
const seen = (world: World, staff: Person[], time = '0', order = '0') => {
  const ids = staff.map(({ id }) => id)
  const isWanted = isIn(Number(time))
  return tasks(world)
    .filter(
      (task) =>
        !task.isNote &&
        !task.isStopped &&
        !HIDDEN.includes(task.status) &&
        ids.includes(task.executorId) &&
        isWanted(task),
    )
    .sort(ORDERS[Number(order)] ?? ORDERS[0])
}

/** What the boards tell of a task, of which they may hold thousands. */
function show(world: World, task: Task, me: Person) {
  const { id, title, type, priority, score, status, statusStr, closingTime, overTime, ...row } = rowOf(world, task, me)
  const { isLandmark, isStar, confidenceIndicator, progress } = row
  const early = isDone(task) && task.closingTime ? momentOf(task.closingTime) - task.completedAt : 0
  // Whole minutes: a task finished 150 seconds early gives 2. One finished late has a negative
  // difference, which is raised to 0.
  const aheadTime = Math.max(0, Math.floor(early / 60000))
  const about = { id, title, type, priority, score, isLandmark, isStar }
  return { ...about, status, statusStr, closingTime, overTime, aheadTime, confidenceIndicator, progress }
}

/**
 * In both tables below type is 1 for the first entry, late tasks or the red light, and 0 for the
 * rest.
 */
type Classes = [name: string, type: number, fits: (task: Task) => boolean][]
/** Each task is in one of them. */
const STATES: Classes = [
  ['已超期', 1, isLate],
  [
    '进行中',
    0,
    (task) =>
      !isLate(task) &&
      [Status.running, Status.failedReview, Status.relayed, Status.appealed, Status.redoAsked].includes(task.status),
  ],
  ['待审核', 0, (task) => !isLate(task) && task.status === Status.inReview],
  [
    '待开始',
    0,
    (task) =>
      !isLate(task) && [Status.toConfirm, Status.suspended, Status.toStart, Status.paused].includes(task.status),
  ],
  ['已完成', 0, isDone],
]
/**
 * The position gives the indicator: 红灯 at 0 needs 2, 黄灯 needs 1 and 绿灯 needs 0. A task that isn't
 * running gets no light and so appears in none of these groups.
 */
const LIGHTS: Classes = ['红灯', '黄灯', '绿灯'].map((name, at) => [
  name,
  at ? 0 : 1,
  ({ status, confidenceIndicator }) => status === Status.running && confidenceIndicator === 2 - at,
])
const grouped = ({ world, me }: Call, list: Task[], classes: Classes) =>
  classes.map(([name, type, fits]): TaskGroup => {
    const own = list.filter(fits)
    const totalScore = cents(own.reduce((sum, { score }) => sum + score, 0))
    return { name, type, totalCount: own.length, totalScore, taskList: own.map((task) => show(world, task, me)) }
  })

type Query = Record<'queryType' | 'depId' | 'userId' | 'timeFilter' | 'order', string>
function executors(call: Call, { depId, timeFilter }: Query) {
  const { world } = call
  const staff = staffSeen(call, depId)
  // One query serves the whole staff and is then split by person. Whoever has a count of 0 in each
  // state is dropped at the end.
  const list = seen(world, staff, timeFilter)
  return staff
    .map((person): ExecutorSummary => {
      const own = list.filter(({ executorId }) => executorId === person.id)
      const taskInfoList = STATES.map(([name, type, fits]) => ({ name, type, totalCount: own.filter(fits).length }))
      return { ...personOf(world, person.id)!, depList: departmentsOf(world, person), taskInfoList }
    })
    .filter(({ taskInfoList }) => taskInfoList.some(({ totalCount }) => totalCount))
}

type Asked = Record<'dId' | 'type' | 'status' | 'timeFilter' | 'orderStatus' | 'offset' | 'limit', string>
function employees(call: Call, { dId, timeFilter, orderStatus, offset, limit }: Asked) {
  const { world, me } = call
  // Not limited to the people of dId, because somebody there may check a task that a person
  // elsewhere executes. The department narrows the people in the next line instead.
  const open = seen(world, atWorkSince(world), timeFilter, orderStatus).filter((task) => !isDone(task))
  const busy = staffSeen(call, dId).filter(({ id }) => open.some((one) => [one.executorId, one.checkerId].includes(id)))
  const from = Number(offset)
  const employeeList = busy.slice(from, from + Number(limit)).map(({ id }): EmployeeTasks => {
    const { name, headImg: img } = personOf(world, id)!
    const own = open.filter(({ executorId }) => executorId === id)
    return {
      name,
      img,
      todayPlanScore: own.reduce((sum, { score }) => sum + score, 0),
      exeTaskList: own.map((task) => show(world, task, me)),
      checkTaskList: open.filter(({ checkerId }) => checkerId === id).map((task) => show(world, task, me)),
    }
  })
  // Where the next request has to go on, counted in people: offset 20 with limit 10 and 7 people
  // left gives 27.
  return { employeeList, offset: from + employeeList.length }
}

/** When somebody has last read the progress of a task. */
const readAt = kept('progressRead', () => new Map<string, number>())
/**
 * A status without an entry here filters nothing, so all open tasks stay.
 */
const FILTERS: Record<string, (task: Task, me: Person) => boolean> = {
  1: ({ followers }, me) => followers.includes(me.id),
  5: isLate,
  6: ({ status }) => status === Status.suspended,
  7: ({ status }) => [Status.toConfirm, Status.toStart].includes(status),
  8: ({ status }) => status === Status.paused,
}
function progress(call: Call, { dId, status, timeFilter, orderStatus }: Asked) {
  const { world, me } = call
  const entries = progressEntries(world)
  return seen(world, staffSeen(call, dId), timeFilter, orderStatus)
    .filter((task) => !isDone(task) && (FILTERS[status]?.(task, me) ?? true))
    .map((task): ProgressRow => {
      const own = entries.filter(({ taskId }) => taskId === task.id)
      // News is an entry by somebody else, later than the viewer's last reading. Without a reading
      // the time counts as 0, so every entry by others is new; one's own never are.
      const isNew = own.some(({ authorId, time }) => {
        return authorId !== me.id && time > (readAt(world).get(`${task.id} ${me.id}`) ?? 0)
      })
      // These two take the place of the task's own status and its text, which is why they follow
      // the spread of show below.
      const [state, statusStr] = isNew ? [2, '未查看'] : own.length ? [1, '已查看'] : [0, '暂无进展']
      const { name = '', headImg = '' } = personOf(world, task.executorId) ?? {}
      return {
        ...show(world, task, me),
        status: state,
        statusStr,
        exeTrueName: name,
        exeHeadImg: headImg,
      } as ProgressRow
    })
}

export default area({
  '/task/board/query': (asked: Query, call) => {
    const { queryType, depId, userId, timeFilter, order } = asked
    if (queryType === '2') return ok(executors(call, asked))
    // Picking the person from staffSeen makes the permission check: somebody whom the viewer may
    // not see leaves the list empty, just as an unknown id does.
    const staff = queryType === '3' ? staffSeen(call).filter(({ id }) => id === userId) : staffSeen(call, depId)
    if (queryType === '3' && !staff.length) stop('您没有查看此人任务的权限')
    const list = seen(call.world, staff, timeFilter, order)
    return ok(grouped(call, list, queryType === '4' ? LIGHTS : STATES))
  },
  '/task/board/BoardDataNew': (asked: Asked, call) => ok(employees(call, asked)),
  '/task/board/proceedList': (asked: Asked, call) => ok(progress(call, asked)),
  '/task/proceed/read': ({ taskId }: { taskId: string }, { world, me }) => {
    // The key must be built just as in progress, task first and then reader, or the entries would
    // stay unread.
    readAt(world).set(`${taskId} ${me.id}`, Date.now())
    return ok()
  },
})
