/*
 * Checks the statistics and the task boards through answerTo, the same entrance that the service
 * uses, but without HTTP. Each test builds a company of its own and asks in the name of its
 * people, with data that goes through form encoding and back. Most checks compare answers with
 * each other instead of with fixed numbers: parts must add up to their whole, and a change must
 * move a count by exactly one. The sample data can therefore grow without breaking them, though
 * the names of people and departments used here must remain.
 */
import { expect, test } from 'vitest'
import type { ExecutorSummary, ProgressRow, TaskGroup } from '../../src/api/board'
import type * as Statistics from '../../src/api/statistics'
import { formEncode } from '../../src/service/form'
import { answerTo } from '../areas'
import { departmentIdOf, idOf } from '../company'
import { readForm } from '../form'
import { inDays } from '../time'
import { getWorld } from '../world'

/**
 * The figures are asked for with slashes in their dates, whereas inDays writes hyphens; the first
 * ten characters are the day without the time.
 */
const PERIOD = { startTime: '2017/04/01', endTime: inDays(0).slice(0, 10).replaceAll('-', '/') }
const [MANAGER, EXECUTOR, OUTSIDER] = ['陈志远', '李思涵', '任我行'] as const

interface Answer<T> {
  statusCode: number
  data: T
  total: number
}
/** A company of its own, whose people ask for figures. */
function company() {
  // A random name gives a fresh world, so tasks that one test adds don't show in the counts of
  // another.
  const world = getWorld(crypto.randomUUID())
  const ask = <T>(name: string, path: string, data: object = {}) => {
    const me = world.people.find((one) => one.name === name)!
    const call = { world, me, token: '', files: [], origin: '' }
    // Encoding and reading back gives the values the form in which they come from the app; an
    // empty list, for one, is lost on the way. The answer is used without await, so the paths
    // asked here must answer at once.
    return answerTo(path, readForm(formEncode(data)), call) as Answer<T>
  }
  // The manager asks about the executor. Since more is spread last, a test can replace any of
  // these values, as the one on categories does with userId.
  const ofPerson = <T>(path: string, more: object = {}) =>
    ask<T>(MANAGER, path, { userId: idOf(EXECUTOR), type: 0, depId: '', ...PERIOD, ...more }).data
  const ofDepartment = <T>(path: string, type: string, department: string, more: object = {}) =>
    ask<T>(MANAGER, `/statistics/${path}/depData`, {
      userId: '',
      type,
      depId: departmentIdOf(department),
      ...PERIOD,
      ...more,
    }).data
  return { ask, ofPerson, ofDepartment }
}
/**
 * Sums of decimals are rounded to two places, because toBe compares exactly and 0.1 + 0.2 would
 * otherwise differ from 0.3.
 */
const total = (values: number[]) => Math.round(values.reduce((sum, value) => sum + value, 0) * 100) / 100

test('a task that is finished, gets late or changes hands changes the figures', () => {
  const { ask, ofPerson } = company()
  const counts = () => ofPerson<Statistics.TaskSummary>('/user/statistics/getTaskStaDataFirst').taskCount
  // The executor has tasks from the samples already, so all that follows is measured against this
  // first count.
  const before = counts()
  const step = (name: string, path: string, data: object) =>
    expect(ask(name, `/task/taskInfo/${path}`, data).statusCode).toBe(100)

  const task = { title: '整理展会线索', priority: 3, score: 10, exeIds: [idOf(EXECUTOR)], closingTime: inDays(2) }
  const { id } = ask<{ id: string }>(MANAGER, '/task/taskInfo/add', task).data
  step(EXECUTOR, 'receive', { id })
  // A task just received is counted as new and as running at once: those two don't exclude each
  // other.
  expect(counts()).toEqual({ ...before, total: before.total + 1, new: before.new + 1, ing: before.ing + 1 })
  // Moving the deadline to yesterday makes the task late without waiting for time to pass.
  step(MANAGER, 'singleEdit', { id, type: 5, content: inDays(-1) })
  expect(counts().overdue).toBe(before.overdue + 1)
  step(EXECUTOR, 'auditComplete', { id, score: '12.00', judgeId: 'level-1', reason: encodeURIComponent('线索很准') })
  // Spreading before also demands that the running and overdue counts are back where they started:
  // a finished task is no longer late, even though its deadline has passed.
  expect(counts()).toEqual({
    ...before,
    total: before.total + 1,
    new: before.new + 1,
    complete: before.complete + 1,
  })

  const other = ask<{ id: string }>(MANAGER, '/task/taskInfo/add', task).data
  // The second task is handed on, so the executor's total stays one above the start, which is the
  // first task.
  step(MANAGER, 'singleEdit', { id: other.id, type: 7, content: idOf('张伟') })
  expect(counts().total).toBe(before.total + 1)
})

test('the sections about a person agree with each other', () => {
  const { ofPerson } = company()
  const path = '/user/statistics/getTaskStaData'
  const { taskCount, confidenceIndicator } = ofPerson<Statistics.TaskSummary>(`${path}First`)
  // Renamed because total is the helper that adds up lists.
  const { total: all, complete, ing, awaitStart, pause, hang } = taskCount
  expect(complete).toBeGreaterThan(0)
  // These five states exclude each other and cover every task. New and overdue are left out, as
  // they overlap with them.
  expect(complete + ing + awaitStart + pause + hang).toBe(all)
  // Confidence is stated for running tasks alone, so its parts add up to ing and not to all.
  expect(total(Object.values(confidenceIndicator))).toBe(ing)
  const { resultCount, resultRate } = ofPerson<Statistics.TaskResults>(`${path}Second`)
  // The rates add up to twice the finished tasks, since each of these is counted in two of them.
  expect([resultCount.count, total(resultCount.countList), total(resultRate.map(({ count }) => count))]).toEqual([
    all,
    complete,
    2 * complete,
  ])
  const { taskJudgeRate, priorityRate } = ofPerson<Statistics.TaskKinds>(`${path}Fourth`)
  expect(total(taskJudgeRate.map(({ count }) => count))).toBe(complete)
  expect(total(priorityRate.map(({ count }) => count))).toBe(all)
  const { receiveTaskList, completeTaskList } = ofPerson<Statistics.TaskCourse>(`${path}Fifth`)
  // Both lists are running totals, so their last values must equal the counts of the whole period.
  expect([receiveTaskList.at(-1), completeTaskList.at(-1)]).toEqual([all, complete])

  const scores = ofPerson<Statistics.ScoreSummary>('/user/statistics/getScoreStaData')
  const points = scores.countList[0]!
  expect(total(scores.rateList.map(({ score }) => score))).toBe(points)
  expect(total(scores.scoreRateList)).toBe(points)
  // The second entry holds the points lost as a positive number, hence the minus: 50 gained and 8
  // lost would have to give 42.
  expect(total([scores.rapList[0]!.score, -scores.rapList[1]!.score])).toBe(points)
  const reports = ofPerson<Statistics.ReportSummary>('/user/statistics/getReportStaData', { id: idOf(EXECUTOR) })
  expect(total(reports.reportSubmitList)).toBe(scores.countList[2])
})

test('a department holds those below it, and nobody twice', () => {
  const { ofDepartment } = company()
  const { total: all } = ofDepartment<Statistics.TaskCounts>('task', 'count', '研发中心')
  const groups = ['前端组', '后端组', '测试组'].map(
    (name) => ofDepartment<Statistics.TaskCounts>('task', 'count', name).total,
  )
  const { xData, yData } = ofDepartment<Statistics.Spread>('task', 'taskPriority', '研发中心')
  // Each series has one value per unit, so a unit's tasks are the sum of a column: [2, 1] and [1,
  // 4] give 3 and 5.
  const units = xData.map((_, at) => total(yData.map(({ value }) => value[at]!)))
  // The department itself stands last, for those of its people who are in none of its groups.
  expect(xData).toEqual(['前端组', '后端组', '测试组', '研发中心'])
  expect(units.slice(0, 3)).toEqual(groups)
  // Somebody counted in two units would make this sum larger than the department's own count.
  expect(total(units)).toBe(all)

  const points = ofDepartment<{ total: number }>('score', 'count', '研发中心').total
  const kinds = ofDepartment<Statistics.Spread>('score', 'scoreType', '研发中心').yData
  expect(total(kinds.flatMap(({ value }) => value))).toBe(points)
  const efficiency = (scoreType: number[]) =>
    ofDepartment<Statistics.Course>('score', 'efficiency', '研发中心', { scoreType }).dataList
  expect(efficiency([])).toEqual(efficiency([1, 2, 3, 4, 5])) // an empty list doesn't arrive
  // A single kind must give less than all five together, which shows that the filter has an
  // effect; the line above would also hold if it were ignored.
  expect(total(efficiency([3])[0]!.dataList)).toBeLessThan(total(efficiency([1, 2, 3, 4, 5])[0]!.dataList))
})

test('the categories of standards lead down to the records behind them', () => {
  const { ofPerson, ask } = company()
  const level = (categoryId: string) =>
    ofPerson<Statistics.StandardLevel>('/statistics/score/standard', { userId: idOf('张伟'), categoryId })
  // The total is compared and not the rows, as a page holds at most ten of them.
  const records = (more: object) =>
    ask(MANAGER, '/statistics/score/standardApplyRecord', {
      userId: idOf('张伟'),
      depId: 0,
      ...PERIOD,
      offset: 0,
      limit: 10,
      ...more,
    }).total
  const top = level('')
  expect(top.routerList).toEqual([{ id: '', name: '全部类别' }])
  expect(records({ categoryId: '' })).toBe(total(top.countList))
  // Looks for a category that has points. With an empty one the comparisons below would hold as 0
  // against 0 and prove nothing.
  const at = top.countList.findIndex((count, index) => count && top.nameList[index]!.type === 1)
  const category = top.nameList[at]!
  const below = level(category.id)
  expect(below.routerList.map(({ name }) => name)).toEqual(['全部类别', category.name])
  // Going down a level must lose no points: the entries below add up to what the parent showed.
  expect(total(below.countList)).toBe(top.countList[at])
  expect(records({ categoryId: category.id })).toBe(top.countList[at])
})

test('who lacks the right sees his or her own figures and tasks alone', () => {
  const { ask } = company()
  const figures = (name: string, userId: string, type = 0) =>
    ask(name, '/user/statistics/getTaskStaDataFirst', { userId, type, depId: '', ...PERIOD }).statusCode
  expect(figures(OUTSIDER, idOf(OUTSIDER))).toBe(100)
  // 101 is the refusal where 100 is success. The same person asks both times, so only the owner of
  // the figures makes the difference.
  expect(figures(OUTSIDER, idOf(EXECUTOR))).toBe(101)
  const department = { type: 'count', depId: departmentIdOf('仓储物流部'), userId: idOf(OUTSIDER), ...PERIOD }
  expect(ask(OUTSIDER, '/statistics/task/depData', department).statusCode).toBe(101)

  const board = (name: string, depId: string | number = 0) =>
    ask<ExecutorSummary[]>(name, '/task/board/query', { queryType: 2, depId, timeFilter: 0, order: 0 })
  const names = (name: string) => board(name).data.map((one) => one.name)
  expect(names(OUTSIDER)).toEqual([OUTSIDER])
  // Compared as sets, because the order of the rows doesn't matter here.
  expect(new Set(names('张伟'))).toEqual(new Set(['李思涵', '张伟', '刘洋', '黄子轩', '吴佳怡', '徐浩然']))
  expect(names(MANAGER).length).toBeGreaterThan(50)
  expect(board('张伟', departmentIdOf('财务部')).statusCode).toBe(101)
})

test('on the boards a task stands in one group, and new progress is unread until somebody reads it', () => {
  const { ask } = company()
  const query = { depId: 0, timeFilter: 0, order: 0 }
  const groups = ask<TaskGroup[]>(MANAGER, '/task/board/query', { queryType: 1, ...query }).data
  const ids = groups.flatMap(({ taskList }) => taskList.map(({ id }) => id))
  // A task standing in two groups would appear twice in ids and make the set smaller than the
  // list.
  expect(new Set(ids).size).toBe(ids.length)
  const executors = ask<ExecutorSummary[]>(MANAGER, '/task/board/query', { queryType: 2, ...query }).data
  // The view by executor must count the same tasks as the view by group, though it is built from
  // other rows.
  expect(total(executors.flatMap(({ taskInfoList }) => taskInfoList.map(({ totalCount }) => totalCount)))).toBe(
    ids.length,
  )

  const reading = (name: string) => {
    const asked = { dId: 0, status: 0, timeFilter: 0, orderStatus: 0 }
    return ask<ProgressRow[]>(name, '/task/board/proceedList', asked).data.find(({ id }) => id === 'task-1')!.status
  }
  // A status of 2 is unread and 1 is read.
  expect(reading(MANAGER)).toBe(2)
  ask(MANAGER, '/task/proceed/read', { taskId: 'task-1' })
  // What the manager has read remains unread for the other person, so the mark is kept for each
  // reader and not with the task.
  expect([reading(MANAGER), reading('林晓雯')]).toEqual([1, 2])
})
