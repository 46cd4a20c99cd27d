// What a dashboard tells of the whole company. No record holds its indexes: they move a little, so that it looks alive.
import type { Indexes, StandardKey, StrategyFigures } from '../../src/api/dataCenter'
import { chance } from '../chance'
import { personOf } from '../people'
import type { Points } from '../points'
import { keyResultProgressOf } from '../targets/progress'
import { targets } from '../targets/store'
import { dayOf, inDays } from '../time'
import type { World } from '../world'
import { mainDepartments, staffFor } from './period'
import type { Screen } from './screens'
import { departmentNameOf, pointsFor, ranked } from './tasks'

const NAMES = [
  'healthIndex',
  'annualCompletionRate',
  'organizationEfficiencyIndex',
  'personnelExecutionIndex',
  'enterpriseCultureIndex',
] as const satisfies (keyof Indexes)[]
const USUAL = [82, 64, 76, 88, 71]
const MINUTE = 60000

/** The same for a minute; the one before stays what it was. */
function indexes(isLast: boolean) {
  const minute = isLast ? 0 : Math.floor(Date.now() / MINUTE)
  const value = (at: number) => USUAL[at]! - (isLast ? 3 : 0) + Math.round(60 * chance(at, minute)) / 10
  return Object.fromEntries(NAMES.map((name, at) => [name, Math.round(10 * value(at)) / 10])) as Required<Indexes>
}

export function strategyFigures(world: World, screen: Screen, isLast: boolean): StrategyFigures {
  const ids = staffFor(world, screen).map(({ id }) => id)
  const [startTime, endTime] = [90, 0].map((days) => inDays(-days).slice(0, 10)) as [string, string]
  const points = pointsFor(world, ids, { startTime, endTime })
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
  const month = Number(dayOf(Date.now()).slice(5, 7))
  const months = Array.from({ length: 10 }, (_, at) => `${((month + at + 1) % 12) + 1}月`)
  const course = (of: number) => months.map((_, at) => Math.round(USUAL[of]! - 12 + at * 1.5 + 8 * chance(of, at)))
  return {
    ...indexes(isLast),
    objectiveList: targets(world)
      .filter(({ level }) => level === 1)
      .slice(0, 12)
      .map((one) => ({ name: one.name, progress: Math.round(1000 * keyResultProgressOf(world, one)) / 10 })),
    keyContributorsList: best(),
    innovationStandardList: best('innovationStandardIds'),
    roiAnalysisList: mainDepartments(world).map(({ name }, at) => ({
      name,
      roi: Math.round(10 + 25 * chance(at, 7)) / 10,
    })),
    indexTrendChartData: {
      xAxis: months,
      healthIndexValues: course(0),
      organizationEfficiencyIndexValues: course(2),
      personnelExecutionIndexValues: course(3),
      enterpriseCultureIndexValues: course(4),
    },
  }
}
