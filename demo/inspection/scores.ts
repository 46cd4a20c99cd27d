// Contribution points that a plan gives for its inspections, and takes.
import { newApplication } from '../applications/newApplication'
import { plain } from '../changes'
import { notify } from '../messages'
import { givePoints } from '../points'
import { dayNumber, dayOf, startOf, weekday } from '../time'
import type { World } from '../world'
import type { Inspection, Plan } from './record'
import { inspections, planOf, plans } from './store'

type Score = Plan['scores'][number]
/** When something that counts has happened: a result was accepted, or an inspection is late. */
type Happened = 'accepted' | 'late'
const LATE = 3
const BY_LEVEL = [2, 4]

const happenedAt = (one: Inspection, { type }: Score) => (type === LATE ? one.lateAt : one.acceptedAt)
const whom = ({ executorId, superintendentId }: Inspection | Plan, { role }: Score) =>
  role === 2 ? superintendentId : executorId
function isMeant(one: Inspection, { role, type, levelList, includeReward }: Score) {
  if (role === 3 ? !one.isReward : one.isReward && !includeReward) return false
  return !BY_LEVEL.includes(type) || levelList.some(({ id }) => Number(id) === one.level)
}

/** Of several rewards for the same the largest counts, of several penalties the smallest. */
function chosen(all: Score[]) {
  const groups = new Map<string, Score>()
  for (const score of all) {
    const key = [score.role, score.type, score.cycle, score.method].join()
    const known = groups.get(key)
    const isBetter = !known || (score.method === 1 ? score.score > known.score : score.score < known.score)
    if (isBetter) groups.set(key, score)
  }
  return [...groups.values()].filter(({ score }) => score > 0)
}

function give(
  world: World,
  plan: Plan,
  userId: string,
  { method, score: amount, mustApprove }: Score,
  recordId: string,
) {
  const score = method === 1 ? amount : -amount
  const reason = `设备巡检「${plan.title}」`
  // Nobody awards himself points by a plan of his own.
  if (!mustApprove && !(userId === plan.creatorId && score > 0)) {
    givePoints(world, { userId, score, kind: 'other', reason, recordId })
    const text = `${plain(reason)}${score > 0 ? '奖励' : '扣除'}您 ${amount} 点贡献`
    const about = recordId === plan.id ? 'inspectionPlan' : 'inspectionTask'
    return notify(world, [userId], { about, id: recordId, text })
  }
  const { id, examinerId } = newApplication(world, { userId, applicantId: plan.creatorId, score, detail: reason })
  notify(world, [examinerId], { about: 'application', id, text: `${plain(reason)}产生了贡献申请，请审批` })
}

/** The points that each single inspection brings. */
export function award(world: World, one: Inspection, happened: Happened) {
  const plan = planOf(world, one)
  if (!plan) return
  const due = plan.scores.filter(
    (score) => score.cycle === 1 && (score.type === LATE) === (happened === 'late') && isMeant(one, score),
  )
  for (const score of chosen(due)) give(world, plan, whom(one, score), score, one.id)
}

const COMPARE: Record<number, (count: number, times: number) => boolean> = {
  1: (count, times) => count > times,
  2: (count, times) => count >= times,
  3: (count, times) => count === times,
  4: (count, times) => count < times,
  5: (count, times) => count <= times,
}
/** The first day of the day, week, month or year in which a moment lies. */
const PERIODS: Record<number, (time: number) => number> = {
  2: (time) => dayNumber(time),
  3: (time) => dayNumber(time) - weekday(dayNumber(time)),
  4: (time) => dayNumber(time) - Number(dayOf(time).slice(8)) + 1,
  5: (time) => dayNumber(Date.parse(`${dayOf(time).slice(0, 4)}-01-01T00:00:00+08:00`)),
}

/** Whom a setting concerns whose count for the period that began at `since` is as it says. */
function reachedBy(world: World, plan: Plan, score: Score, since: number, now: number) {
  const [from, to] = [since, now].map((time) => startOf(PERIODS[score.cycle]!(time))) as [number, number]
  // Who has done nothing is counted as well: that may be what the setting is for.
  const counts = new Map(score.role === 3 ? [] : [[whom(plan, score), 0]])
  for (const one of inspections(world)) {
    const time = happenedAt(one, score) ?? 0
    if (one.planId !== plan.id || time < from || time >= to || !isMeant(one, score)) continue
    counts.set(whom(one, score), (counts.get(whom(one, score)) ?? 0) + 1)
  }
  return [...counts].filter(([, count]) => COMPARE[score.timesType]?.(count, Number(score.times))).map(([id]) => id)
}

/** What was counted over a day, a week, a month or a year is settled once that is over. */
export function settlePeriods(world: World, now = Date.now()) {
  for (const plan of plans(world)) {
    const { scoredAt: since } = plan
    if (dayNumber(now) === dayNumber(since)) continue
    plan.scoredAt = now
    const over = plan.scores.filter(({ cycle }) => cycle > 1 && PERIODS[cycle]!(now) > PERIODS[cycle]!(since))
    const reached = over.map((score) => ({ score, ids: reachedBy(world, plan, score, since, now) }))
    for (const userId of new Set(reached.flatMap(({ ids }) => ids))) {
      const own = reached.filter(({ ids }) => ids.includes(userId)).map(({ score }) => score)
      for (const score of chosen(own)) give(world, plan, userId, score, plan.id)
    }
  }
}
