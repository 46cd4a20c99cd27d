/*
 * Makes up the past of the ledger: 120 days of points for everybody but the AI employees, and
 * thirteen bulletins, one for each of the latest days. pastPoints has make build the list on the
 * first call and hands out that same list afterwards. make joins the bulletins with what onDay
 * yields for each person and day. The whole isn't in order of time; the ledger in points.ts sorts
 * it along with its other entries.
 */
import { chance, choose } from './chance'
import { aiEmployeeIds, departments, idOf, people } from './company'
import type { Points } from './ledger'
import { sampleStandards } from './standards'
import { dayNumber, dayOf, HOUR, startOf, weekday } from './time'

/** Who leads the department of each, or that above it. */
const LEADERS = new Map(
  people.map(({ id, departmentIds }) => {
    // Only the first department of a person counts here.
    const own = departments.find((one) => one.id === departmentIds[0])
    // A department without a parent falls back on department 1.
    const above = departments.find((one) => one.id === (own?.parentId || 1))
    // Whoever manages his own department gets the manager of the one above, so that he isn't named
    // as his own judge there.
    return [id, own?.managerId === id ? above?.managerId : own?.managerId]
  }),
)

/** Told to everybody lately, a day each, latest first. */
const BULLETINS: [reason: string, score: number, name: string][] = [
  ['连续三个月按时完成全部工作汇报', 20, '李思涵'],
  ['未按规定完成仓库消防设施周检', -5, '姜大卫'],
  ['提出的包装改进建议被采纳，每月节省物料费用约三千元', 50, '范思哲'],
  ['协助销售部完成大客户现场演示', 15, '黄子轩'],
  ['主动承担节假日值班', 10, '戴维'],
  ['客户投诉未在两小时内响应', -3, '蔡明'],
  ['完成新员工带教并通过考核', 8, '朱婷婷'],
  ['修复支付页偶发的重复扣款问题', 30, '马超群'],
  ['参加行业展会并带回二十条有效线索', 25, '沈悦'],
  ['会议室设备使用后没有归位，已口头提醒', 0, '丁一'],
  ['翻译海外客户的安装手册', 12, '曹颖'],
  ['完成年度盘点，账实相符', 18, '叶青'],
  ['整理并共享前端组件使用说明', 6, '吴佳怡'],
]
/** So many days back the samples go. */
export const PAST = 120

/**
 * The score lies between the bounds of the standard in proportion to chance: from 2 to 10, a
 * chance of 0.25 gives 4. The added 1 makes this another draw than the one that chose the
 * standard.
 */
const standardOf = (...numbers: number[]) => {
  const { id, active, typeId, typeNameStr, minScore, maxScore } = choose(sampleStandards, ...numbers)
  const score = Math.round(minScore + chance(...numbers, 1) * (maxScore - minScore))
  return { score, reason: active, standard: { id, active, typeId, typeNameStr } }
}

/** The standard by which the company itself rewards reviewers. */
const REVIEWS = {
  id: 'system-1',
  active: '每周审核下属汇报不少于 5 份',
  typeId: 'system-type-1',
  typeNameStr: '汇报管理',
}

/** What one person got on one day, besides the tasks. */
function onDay(userId: string, person: number, day: number, today: number): Points[] {
  const at = (hour: number) => startOf(day) + hour * HOUR
  const date = dayOf(at(0))
  const points: Points[] = []
  const give = (hour: number, given: Pick<Points, 'kind' | 'score' | 'reason' | 'standard' | 'byId'>) => {
    // Kind, person and day make the id, so onDay may give each kind once a day at most. points.ts
    // leaves out stored reports whose id begins with past-, so the prefix has to stay the same in
    // both places.
    const id = `past-${given.kind}-${person}-${day}`
    points.push({ id, userId, time: at(hour), recordId: id, ...given })
  }
  // True once for each person, on the oldest of the days, so sums begin with a balance of 400 or
  // more.
  if (day === today - PAST)
    give(0, { kind: 'other', score: 400 + Math.round(1500 * chance(person)), reason: '历史贡献结转' })
  if (date.endsWith('-01')) give(9, { kind: 'base', score: 30, reason: '岗位基础贡献' })
  // Weekdays count from Monday as 0, so below 5 means Monday to Friday, and the 4 further down is
  // Friday.
  if (weekday(day) < 5 && chance(person, day) < 0.95) give(18, { kind: 'report', score: 2, reason: `${date} 日报` })
  if (weekday(day) === 4 && chance(person, day, 2) < 0.2)
    give(17, { kind: 'system', score: 5, reason: '本周按时审核全部汇报', standard: REVIEWS })
  // The latest 13 days belong to BULLETINS, so with that many entries the first day open to this
  // one is 14 days ago.
  if (day < today - BULLETINS.length && chance(person, day, 3) < 0.03)
    give(15, { kind: 'behaviour', byId: LEADERS.get(userId), ...standardOf(person, day) })
  return points
}

function make() {
  const today = dayNumber(Date.now())
  // From yesterday back to today - 120; today itself gets nothing.
  const days = Array.from({ length: PAST }, (_, index) => today - 1 - index)
  const staff = people.filter(({ id }) => !aiEmployeeIds.includes(id))
  // The first bulletin falls on yesterday at 16:00, the next a day earlier, and so on.
  const told = BULLETINS.map(([reason, score, name], index): Points => {
    const time = startOf(today - 1 - index) + 16 * HOUR
    const id = `bulletin-${index + 1}`
    const userId = idOf(name)
    return { id, userId, time, score, kind: 'behaviour', reason, recordId: id, byId: LEADERS.get(userId) }
  })
  const others = days.flatMap((day) => staff.flatMap(({ id }, person) => onDay(id, person, day, today)))
  // Frozen because all worlds hold the same objects; a world that changed one would change it for
  // the others.
  return [...told, ...others].map((one) => Object.freeze(one))
}

/**
 * Kept as long as the process runs, so the days are counted from the first call.
 */
let made: Points[] | undefined
/** Some months of everybody's points, shared by all worlds. What tasks brought is added from the tasks themselves. */
export function pastPoints() {
  made ??= make()
  return made
}
