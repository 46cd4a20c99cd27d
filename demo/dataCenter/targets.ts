// What dashboards tell of targets.
import type { DeviationFigures, Shares, TargetFigures } from '../../src/api/dataCenter'
import type { Call } from '../answer'
import { chance } from '../chance'
import { departmentOf, departmentsUnder, peopleOf } from '../people'
import { type Points, sum } from '../points'
import { daysOf } from '../statistics/asked'
import { countsOf, worksOf } from '../statistics/works'
import { executionOf, keyResultProgressOf, progressOf } from '../targets/progress'
import { sees } from '../targets/rights'
import { targets } from '../targets/store'
import type { Target } from '../targets/target'
import { lastUpdateOf, periodOf } from '../targets/views'
import { dayOf } from '../time'
import type { World } from '../world'
import { mainDepartments, periodsOf, shortDay, staffFor, todayInWords } from './period'
import type { Screen } from './screens'
import { pointsFor, promisesOf } from './tasks'

/**
 * Takes a fraction and keeps one decimal: 0.4567 becomes 45.7.
 */
const percent = (part: number) => Math.round(1000 * part) / 10
const shares = (nameList: string[], countList: number[]): Shares => ({ nameList, countList })

/** Those whose time is now. */
function current({ world, me }: Call, { departmentId }: Pick<Screen, 'departmentId'>) {
  const today = dayOf(Date.now())
  const inside = departmentsUnder(world, departmentId).map(({ id }) => id)
  return targets(world).filter((target) => {
    const { startDate, endDate } = periodOf(world, target)
    const isOurs = !Number(departmentId) || inside.includes(target.departmentId)
    // The dates are texts with the year first, so comparing them as texts follows the calendar,
    // and both end days count. sees depends on who asks, so two people can get different figures
    // from one dashboard.
    return isOurs && startDate <= today && endDate >= today && sees(world, target, me)
  })
}

export function targetFigures(call: Call, screen: Screen): TargetFigures {
  const { world } = call
  const works = worksOf(
    world,
    staffFor(world, screen).map(({ id }) => id),
    periodsOf(screen).now,
  )
  const { total, complete } = countsOf(works)
  const { promised, obtained, left } = promisesOf(works)
  // Targets go by today, whatever range the dashboard has; only the tasks and their points above
  // follow the range.
  const all = current(call, screen)
  const aligned = all.filter(({ alignId }) => alignId).length
  // isReached goes by the unrounded progress: 0.9996 is shown as 100 but still counts as underway.
  const shown = all.map((one) => ({
    name: one.name,
    isReached: keyResultProgressOf(world, one) >= 1,
    progress: percent(keyResultProgressOf(world, one)),
    execution: percent(executionOf(world, one) ?? 0),
  }))
  const reached = shown.filter(({ isReached }) => isReached).length
  return {
    nowDateStr: todayInWords().nowDateStr,
    taskNumInfo: { total, complete, surplus: total - complete },
    scoreInfo: { total: promised, obtain: obtained, surplus: left },
    targetCompleteRate: shares(['已完成', '进行中'], [reached, all.length - reached]),
    targetAlignRate: shares(['已对齐', '未对齐'], [aligned, all.length - aligned]),
    scoreRate: shares(['获得贡献', '剩余贡献'], [obtained, left]),
    targetExcAnalysis: {
      xAxis: shown.map(({ name }) => name),
      series: [
        { name: '目标进度', data: shown.map(({ progress }) => progress) },
        { name: '执行进度', data: shown.map(({ execution }) => execution) },
      ],
    },
    targetList: shown.filter(({ isReached }) => !isReached).map(({ name, progress }) => ({ name, progress })),
  }
}

/** Nobody writes down how far a target had come on each day, or should have: it wavers its way up to where it stands. */
function courseOf(world: World, target: Target, days: string[], seed: number) {
  const now = keyResultProgressOf(world, target)
  return days.map((_, at) => {
    // How far a day lies from the last one: four days give 0.75, 0.5, 0.25 and 0.
    const ahead = (days.length - 1 - at) / days.length
    // On the last day ahead is 0, so actual ends at the true progress. A progress of 0.5 gives 63
    // as estimated there, from 0.55 + 0.08. The limits keep estimated at 100 or less and actual at
    // 0 or more.
    return {
      estimated: percent(Math.min(1, now * 1.1 + 0.08 - 0.35 * ahead * now)),
      actual: percent(Math.max(0, now * (1 - 0.5 * ahead) - 0.06 * ahead * chance(seed, at))),
    }
  })
}
/**
 * An empty list gives 0, since it is divided by 1 instead of 0.
 */
const mean = (values: number[]) =>
  Math.round((10 * values.reduce((all, one) => all + one, 0)) / (values.length || 1)) / 10

export function deviationFigures(call: Call, screen: Screen): DeviationFigures {
  const { world } = call
  const { days: span, now } = periodsOf(screen)
  // Longer ranges are cut to their last 30 days, so the courses climb over those alone.
  const days = daysOf(span).slice(-30)
  const all = current(call, screen)
  // The main departments within the dashboard's reach, then its own department, which may lie
  // deeper. One met twice is kept once. own takes exact matches, so a target of a department
  // further down isn't added to the one above.
  const units = mainDepartments(world)
    .filter(
      ({ id }) =>
        !Number(screen.departmentId) || departmentsUnder(world, screen.departmentId).some((one) => one.id === id),
    )
    .concat(departmentOf(world, screen.departmentId) ?? [])
    .filter((one, at, list) => list.indexOf(one) === at)
    .map(({ id, name }) => ({ id, name, own: all.filter(({ departmentId }) => departmentId === id) }))
  const company = { id: 0, name: '公司', own: all.filter(({ departmentId }) => !departmentId) }
  // Without this a group that has no targets would be drawn as a flat line at 0.
  const withTargets = [company, ...units].filter(({ own }) => own.length)

  const points = pointsFor(
    world,
    staffFor(world, screen).map(({ id }) => id),
    now,
  )
  const taken = new Set<string>() // some people work in two of them
  const staffed = units.map(({ id, name }) => {
    // Whoever an earlier unit has taken is skipped, so each person's points count in one unit
    // only, the first in the order of units.
    const ids = staffFor(world, { departmentId: id }).flatMap((one) => (taken.has(one.id) ? [] : one.id))
    for (const one of ids) taken.add(one)
    return { name, ids }
  })
  const scores = (fits: (one: Points) => boolean) => ({
    departmentList: staffed
      .map(({ name, ids }) => {
        // Deductions add up below zero and are shown as a size: -3 and -2 give 5. Units with 0 are
        // dropped.
        return { name, score: Math.abs(sum(points.filter((one) => fits(one) && ids.includes(one.userId)))) }
      })
      .filter(({ score }) => score),
  })
  return {
    dateInfo: todayInWords(),
    keyResultList: all.flatMap(({ keyResults }) =>
      keyResults.map((one) => ({ name: one.name, progress: progressOf(world, one) })),
    ),
    executionDeviation: {
      dateList: days.map(shortDay),
      departmentList: withTargets.map(({ id, name, own }) => {
        // One course for each target; daily then averages across them day by day, so 40 and 60 on
        // one day give 50.
        const courses = own.map((one) => courseOf(world, one, days, id))
        const daily = (of: 'estimated' | 'actual') => days.map((_, at) => mean(courses.map((one) => one[at]![of])))
        return { name, estimatedList: daily('estimated'), actualList: daily('actual') }
      }),
    },
    scoreStatistics: { reward: scores(({ score }) => score > 0), deduction: scores(({ score }) => score < 0) },
    targetProgress: withTargets.map(({ name, own }) => ({
      name,
      progress: mean(own.map((one) => percent(keyResultProgressOf(world, one)))) / 100,
    })),
    departmentTargetList: withTargets.map(({ name, own }) => ({
      name,
      list: own.map((one) => {
        const updated = lastUpdateOf(one)
        // progress is a fraction here, as in targetProgress, where the mean of percents is divided
        // by 100; the courses above are in percent.
        return {
          name: one.name,
          progress: keyResultProgressOf(world, one),
          responsibleList: peopleOf(world, one.responsibleIds),
          lastUpdateDate: updated ? dayOf(updated) : undefined,
        }
      }),
    })),
  }
}
