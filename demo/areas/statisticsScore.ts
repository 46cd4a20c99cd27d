// Figures of contribution points, all of them sums over the one ledger.
import type { Course, ScoreSummary, Spread, StandardRecord } from '../../src/api/statistics'
import { area, type Call, ok, type PageAsked, page, refuse } from '../answer'
import { nameOf } from '../people'
import { type Points, pointsOf, sum } from '../points'
import { standards, standardTypes, systemStandards, systemTypes } from '../standards'
import { type Asked, daysOf, peopleAsked, perDay, type Unit, unitsOf } from '../statistics/asked'
import { levelOf, pointsOfCategory, pointsOfStandard, type Tree } from '../statistics/levels'
import { rateOf } from '../statistics/works'
import type { World } from '../world'

/**
 * Borrowed from the ledger's own type, so a kind renamed there makes the lists below fail to
 * compile.
 */
type Kind = Points['kind']
/**
 * Links the label that is shown to the kind that is stored. The order of the entries becomes the
 * order of `rateList` in the summary and of the series in `applySource` and `scoreType`.
 */
const KINDS: Record<string, Kind> = {
  任务贡献: 'task',
  汇报贡献: 'report',
  基础贡献: 'base',
  行为贡献: 'behaviour',
  系统贡献: 'system',
  其它贡献: 'other',
}
/** As the app numbers those that a department's efficiency may count, from 1. */
const NUMBERED: Kind[][] = [['base'], ['system'], ['task'], ['behaviour'], ['report', 'other']]

/**
 * Builds a test for one or more kinds. Called without any kind it gives a test that nothing
 * passes, so callers have to handle an empty choice themselves.
 */
const isOf =
  (...kinds: Kind[]) =>
  ({ kind }: Points) =>
    kinds.includes(kind)
/**
 * A score of 0 is neither a gain nor a loss, so the two counts in `applyCount` can add up to less
 * than the number of entries.
 */
const isGain = ({ score }: Points) => score > 0
const isLoss = ({ score }: Points) => score < 0
/**
 * Narrows the ledger twice: first to the span asked for, then to the people in `ids`. With no ids
 * there are no points, whatever the span.
 */
const pointsIn = ({ world }: Call, ids: string[], { startTime: from, endTime: to }: Asked) =>
  pointsOf(world, { from, to }).filter(({ userId }) => ids.includes(userId))
const daily = (days: string[], points: Points[]) =>
  perDay(
    days,
    points,
    ({ time }) => time,
    ({ score }) => score,
  )

/**
 * `countList` starts with the total, followed by four of the six kinds; system and other points
 * show up in the total and in `rateList`. Losses change sign in `rapList`: scores of -2 and -3
 * give 5.
 */
function summary(points: Points[], asked: Asked): ScoreSummary {
  const dateList = daysOf(asked)
  const of = (...kinds: Kind[]) => points.filter(isOf(...kinds))
  return {
    countList: [points, of('task'), of('report'), of('base'), of('behaviour')].map(sum),
    rateList: Object.entries(KINDS).map(([name, kind]) => ({ name, score: sum(of(kind)) })),
    rapList: [{ score: sum(points.filter(isGain)) }, { score: -sum(points.filter(isLoss)) }],
    dateList,
    scoreRateList: daily(dateList, points),
    taskScoreList: daily(dateList, of('task')),
    reportScoreList: daily(dateList, of('report')),
    baseScoreList: daily(dateList, of('base')),
    applyScoreList: daily(dateList, of('behaviour')),
  }
}

/**
 * A standard carries its title in `active`, while the tree wants it as `name`; the other fields
 * pass through unchanged.
 */
const behaviours = (world: World): Tree => ({
  categories: standardTypes(world),
  standards: standards(world).map(({ active: name, ...one }) => ({ ...one, name })),
})
const system = (world: World): Tree => ({ categories: systemTypes(world), standards: systemStandards(world) })

type Test = (points: Points) => boolean
/** What is asked of a department, by its name; `units` are what it consists of. */
type Metric = (given: { points: Points[]; units: (Unit & { points: Points[] })[]; world: World }) => Spread
/**
 * Makes a metric with one series per class and one value per unit. The classes are either fixed or
 * built from the world when asked, for those that depend on stored data.
 */
const spread =
  (
    classesFor: Record<string, Test> | ((world: World) => Record<string, Test>),
    worth: (points: Points[]) => number,
  ): Metric =>
  ({ points, units, world }) => {
    const classes = typeof classesFor === 'function' ? classesFor(world) : classesFor
    // Judged over the whole department. If no entry fits any class, the axis is emptied while
    // `yData` still names its classes.
    const isEmpty = !points.some((one) => Object.values(classes).some((fits) => fits(one)))
    return {
      xData: isEmpty ? [] : units.map(({ name }) => name),
      yData: Object.entries(classes).map(([name, fits]) => {
        // Values follow the order of `units`, as `xData` does, so the value at index 2 belongs to
        // the name at index 2.
        return { name, value: units.map((unit) => worth(unit.points.filter(fits))) }
      }),
    }
  }
const count = (points: Points[]) => points.length

/** Earned by one's own doing, or given. */
const WAYS = { 主动: isOf('task', 'report', 'behaviour'), 被动: isOf('base', 'system', 'other') }
/**
 * Keyed by the `type` that the department page sends. Two further types, count and efficiency, are
 * answered in the route before this table is read.
 */
const METRICS: Record<string, Metric> = {
  // The outer `points` are the department's and decide whether there is an axis; the inner ones
  // are a unit's own. Rounding keeps one decimal: a rate of 6.24 becomes 62.4, then 62, then 6.2.
  executionEfficiency: ({ points, units }) => ({
    xData: points.length ? units.map(({ name }) => name) : [],
    yData: [
      {
        name: '人均贡献',
        value: units.map(({ ids, points }) => Math.round(10 * rateOf(sum(points), ids.length)) / 10),
      },
    ],
  }),
  applySource: spread(Object.fromEntries(Object.entries(KINDS).map(([name, kind]) => [name, isOf(kind)])), count),
  applyCount: spread({ 奖励次数: isGain, 扣除次数: isLoss }, count),
  applyScoreSum: spread({ 奖励贡献值: isGain, 扣除贡献值: isLoss }, sum),
  activePassiveCount: spread(WAYS, count),
  activePassiveSum: spread(WAYS, sum),
  standardType: spread((world) => {
    // Built once per request and shared by the tests below. Category names become keys, so of two
    // categories with the same name the later one would stay.
    const tree = behaviours(world)
    return Object.fromEntries(
      tree.categories.map(({ id, name }) => [
        name,
        (one: Points) => one.kind === 'behaviour' && pointsOfCategory(tree, [one], id).length > 0,
      ]),
    )
  }, count),
  scoreType: spread(Object.fromEntries(Object.entries(KINDS).map(([name, kind]) => [name, isOf(kind)])), sum),
}

/** What each day has brought a head, of these kinds of points; of all kinds where none is named. */
function efficiency(points: Points[], heads: number, numbers: string[], asked: Asked): Course {
  const dateList = daysOf(asked)
  // Number '1' picks base points and '5' both report and other points. A number outside the table
  // adds nothing.
  const kinds = numbers.flatMap((number) => NUMBERED[Number(number) - 1] ?? [])
  // Without this choice an empty list would go to `isOf` and match nothing, turning the whole line
  // to zero.
  const counted = kinds.length ? points.filter(isOf(...kinds)) : points
  // `heads` counts the people asked about, including those who earned nothing that day.
  const dataList = daily(dateList, counted).map((score) => rateOf(score, heads))
  return { dateList, dataList: [{ name: '人均贡献', dataList }] }
}

type Level = Asked & { categoryId?: string; standardId?: string }
/**
 * One row of the records list. Points without a standard are filed under the label 其他, while the
 * reason is shown either way.
 */
const recordOf = (world: World, { standard, reason, score, userId }: Points): StandardRecord => ({
  standardName: standard?.typeNameStr ?? '其他',
  standardItemName: reason,
  score,
  trueName: nameOf(world, userId),
})

export default area({
  '/user/statistics/getScoreStaData': (asked: Asked, call) =>
    ok(summary(pointsIn(call, peopleAsked(call, asked, false), asked), asked)),
  '/statistics/score/standard': (asked: Level, call) => {
    // Filtered to behaviour first, because the tree passed next holds only behaviour standards. An
    // absent category becomes the empty string.
    const points = pointsIn(call, peopleAsked(call, asked, false), asked).filter(isOf('behaviour'))
    return ok(levelOf(behaviours(call.world), points, asked.categoryId ?? ''))
  },
  '/statistics/score/systemStandard': (asked: Level, call) => {
    const points = pointsIn(call, peopleAsked(call, asked, false), asked).filter(isOf('system'))
    // The `undefined` has to come after the spread, or the list from `levelOf` would overwrite it.
    return ok({ ...levelOf(system(call.world), points, asked.categoryId ?? ''), routerList: undefined })
  },
  '/statistics/score/standardApplyRecord': (asked: Level & PageAsked, call) => {
    const { world } = call
    // A department id of '0' means the request is about people and not about a department.
    const isDepartment = asked.depId !== '0'
    const points = pointsIn(call, peopleAsked(call, asked, isDepartment), asked).filter(isOf('behaviour'))
    // A standard is narrower than a category, so it wins when both are sent.
    const found = asked.standardId
      ? pointsOfStandard(points, asked.standardId)
      : pointsOfCategory(behaviours(world), points, asked.categoryId ?? '')
    return page(found, asked, (one) => recordOf(world, one))
  },
  '/statistics/score/depData': (asked: Asked & { scoreType?: string[] }, call) => {
    const { world } = call
    const ids = peopleAsked(call, asked, true)
    const points = pointsIn(call, ids, asked)
    if (asked.type === 'count') {
      // The deduction keeps its minus sign here, unlike in the summary: +10 and -4 give total 6,
      // reward 10, deduct -4.
      const [reward, deduct] = [sum(points.filter(isGain)), sum(points.filter(isLoss))]
      return ok({ total: sum(points), reward, deduct })
    }
    if (asked.type === 'efficiency') return ok(efficiency(points, ids.length, asked.scoreType ?? [], asked))
    const metric = METRICS[asked.type]
    if (!metric) return refuse('没有这项统计')
    // Units share out points already limited to the people and span asked for. Someone listed in
    // two units counts in both.
    const units = unitsOf(world, asked.depId).map((unit) => {
      return { ...unit, points: points.filter(({ userId }) => unit.ids.includes(userId)) }
    })
    return ok(metric({ points, units, world }))
  },
})
