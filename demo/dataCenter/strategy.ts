// What a dashboard tells of the whole company. No record holds most of its indexes: they move a little, so that it looks
// alive.
import type { Indexes, StandardKey, StrategyFigures } from '../../src/api/dataCenter'
import { chance } from '../chance'
import { personOf } from '../people'
import type { Points } from '../points'
import { keyResultProgressOf } from '../targets/progress'
import { targets } from '../targets/store'
import { periodOf } from '../targets/views'
import { DAY, dayOf } from '../time'
import type { World } from '../world'
import { type Asked, mainDepartments, periodsOf, shortDay, staffFor } from './period'
import type { Screen } from './screens'
import { departmentNameOf, pointsFor, ranked } from './tasks'

const NAMES = [
  'healthIndex',
  'organizationEfficiencyIndex',
  'personnelExecutionIndex',
  'enterpriseCultureIndex',
] as const satisfies (keyof Indexes)[]
const USUAL = [82, 76, 88, 71]
const MINUTE = 60000
const YEAR = 4

/** The same for a minute; those of the period before stay what they were. */
function indexes(dataType: number, isLast: boolean) {
  const minute = isLast ? 0 : Math.floor(Date.now() / MINUTE)
  const value = (at: number) => USUAL[at]! - (isLast ? 3 : 0) + 6 * chance(at, dataType) + 4 * chance(at, minute)
  return Object.fromEntries(NAMES.map((name, at) => [name, Math.round(10 * value(at)) / 10])) as Indexes
}

const percent = (part: number) => Math.round(1000 * part) / 10
/** The company's own targets whose time meets these days, and how far they have come. */
const targetsOf = (world: World, { startTime, endTime }: Asked) =>
  targets(world)
    .filter((one) => {
      const { startDate, endDate } = periodOf(world, one)
      return one.level === 1 && startDate <= endTime && endDate >= startTime
    })
    .map((one) => ({ name: one.name, progress: keyResultProgressOf(world, one) }))

/** How much of the year's targets is reached, whatever range is shown. How far they had come before, nobody has kept. */
function completionOf(world: World) {
  const own = targetsOf(world, periodsOf({ dataType: YEAR }).now)
  return own.length
    ? percent(own.reduce((sum, { progress }) => sum + Math.min(1, progress), 0) / own.length)
    : undefined
}

/** What the indexes' course is drawn by: days of a month, weeks of a quarter, months of a year. */
const daysAgo = (days: number) => shortDay(dayOf(Date.now() - days * DAY))
const monthsAgo = (months: number) => `${((Number(dayOf(Date.now()).slice(5, 7)) + 11 - months) % 12) + 1}月`
const STEPS: Record<number, (ago: number) => string> = { 2: daysAgo, 3: (ago) => daysAgo(7 * ago), 4: monthsAgo }
const LAST = 9

export function strategyFigures(world: World, screen: Screen, isLast: boolean): StrategyFigures {
  const ids = staffFor(world, screen).map(({ id }) => id)
  const { dataType } = screen
  const { now } = periodsOf(screen)
  const points = pointsFor(world, ids, now)
  const best = (key?: StandardKey) => {
    const counted = key ? screen.additional[key] : undefined
    const fits = ({ standard }: Points) => !counted || (!!standard && counted.includes(standard.id))
    return ranked(points.filter(fits), ids)
      .slice(0, 10)
      .map(({ id, score }) => {
        const person = personOf(world, id)
        return {
          id,
          name: person?.name,
          headImg: person?.headImg,
          depName: departmentNameOf(world, id),
          contribution: score,
        }
      })
  }
  const steps = Array.from({ length: LAST + 1 }, (_, at) => (STEPS[dataType] ?? monthsAgo)(LAST - at))
  const course = (of: number) =>
    steps.map((_, at) => Math.round(USUAL[of]! - 12 + at * 1.5 + 8 * chance(of, at, dataType)))
  const people = { keyContributorsList: best(), innovationStandardList: best('innovationStandardIds') }
  if (!targets(world).length) return { objectiveList: [], ...people }
  return {
    ...indexes(dataType, isLast),
    annualCompletionRate: isLast ? undefined : completionOf(world),
    objectiveList: targetsOf(world, now)
      .slice(0, 12)
      .map(({ name, progress }) => ({ name, progress: percent(progress) })),
    ...people,
    roiAnalysisList: mainDepartments(world).map(({ name }, at) => ({
      name,
      roi: Math.round(10 + 25 * chance(at, dataType)) / 10,
    })),
    indexTrendChartData: {
      xAxis: steps,
      healthIndexValues: course(0),
      organizationEfficiencyIndexValues: course(1),
      personnelExecutionIndexValues: course(2),
      enterpriseCultureIndexValues: course(3),
    },
  }
}
