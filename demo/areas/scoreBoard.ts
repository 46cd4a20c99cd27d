// What the ledger says of somebody's points.
import type { BoardData, ContributionRecord, TrendPoint, WeekSummary } from '../../src/api/contribution'
import { area, ok, type PageAsked, page } from '../answer'
import type { Person } from '../company'
import { cents } from '../numbers'
import { atWorkSince } from '../people'
import { bulletinsOf, type Points, pointsOf, sum, thisWeek } from '../points'
import { DAY, dayNumber, dayOf, startOf, textOf } from '../time'
import type { World } from '../world'

/**
 * The first item takes every entry, so its value is a total and not one more part beside the
 * others. An entry of kind 'task' counts in 总贡献 and 任务贡献. 'system' and 'other' share the last
 * item.
 */
const ITEMS: [name: string, about: string, fits: (one: Points) => boolean][] = [
  ['总贡献', '所选时间内增加与减少的贡献之和', () => true],
  ['任务贡献', '任务完成并通过审核后获得的贡献', ({ kind }) => kind === 'task'],
  ['汇报贡献', '日报、周报与月报获得的贡献', ({ kind }) => kind === 'report'],
  ['标准贡献', '贡献申请以及任务、汇报评价中的行为标准', ({ kind }) => kind === 'behaviour'],
  ['基础贡献', '按岗位、职称等定期发放的贡献', ({ kind }) => kind === 'base'],
  ['其他贡献', '系统标准、晋级奖励与历史结转', ({ kind }) => kind === 'system' || kind === 'other'],
]

/**
 * Sums the same entries once for each item. The remarks reuse the shape of name and value, but
 * their value is the explaining text.
 */
function board(world: World, me: Person, from?: string, to?: string): BoardData {
  const own = pointsOf(world, { userId: me.id, from, to })
  return {
    itemList: ITEMS.map(([name, , fits]) => ({ name, value: sum(own.filter(fits)) })),
    remarks: ITEMS.map(([name, value]) => ({ name, value })),
  }
}

function week(world: World, me: Person): WeekSummary {
  const [from] = thisWeek()
  // Everybody's entries of the week are fetched once, and both the own sums and the rank come from
  // this one list.
  const all = pointsOf(world, { from })
  const own = all.filter(({ userId }) => userId === me.id)
  const of = (userId: string) => sum(all.filter((one) => one.userId === userId))
  const mine = sum(own)
  // Only a strictly higher sum counts as better, so equals share a rank: with 30, 20, 20 and 10
  // the ranks are 1, 2, 2 and 4. People who are not at work are not counted.
  const better = atWorkSince(world).filter(({ id }) => id !== me.id && of(id) > mine)
  // The reduction is given without its sign. Without any entry this week the rank is 0, which
  // means none; entries that add up to 0 still get a rank.
  return {
    weekAdd: sum(own.filter(({ score }) => score > 0)),
    weekReduce: Math.abs(sum(own.filter(({ score }) => score < 0))),
    weekRank: own.length ? better.length + 1 : 0,
  }
}

/** The first day of a period that lasts until now, by its number. */
function firstDay(val: string, earliest: string) {
  const today = dayOf(Date.now())
  const [year, month] = today.split('-').map(Number) as [number, number]
  // Goes back to the first month of the quarter: for month 8, (8 - 1) % 3 is 1, which gives 7 and
  // then '07'. The zero in front is needed, as the result becomes part of a date.
  const quarter = String(month - ((month - 1) % 3)).padStart(2, '0')
  const firsts: Record<string, string> = {
    1: thisWeek()[0]!,
    2: `${today.slice(0, 7)}-01`,
    3: `${year}-${quarter}-01`,
    4: `${year}-01-01`,
  }
  // Any other value means the whole time, from the day of the first entry.
  return firsts[val] ?? earliest
}

/** A point for each day. */
function trend(world: World, me: Person, { month, val }: Record<'month' | 'val', string>): TrendPoint[] {
  // The last entry of this list is taken as the earliest, so it relies on pointsOf giving the
  // newest first. Who has no entries begins today.
  const own = pointsOf(world, { userId: me.id })
  const earliest = own.at(-1)?.time ?? Date.now()
  // '-1' stands for one chosen month. The other values name a period that runs until now.
  const begin = val === '-1' ? `${month}-01` : firstDay(val, dayOf(earliest))
  // Takes the later of the two, so that no row of empty days stands before the first entry.
  // Midnight is written with its offset, or the day would depend on the time zone of the machine.
  const first = Math.max(dayNumber(Date.parse(`${begin}T00:00:00+08:00`)), dayNumber(earliest))
  const sums = new Map<string, Points[]>()
  // Entries are gathered by day first, so each day below needs one look into the map instead of a
  // pass through all entries.
  for (const one of own) sums.set(dayOf(one.time), [...(sums.get(dayOf(one.time)) ?? []), one])
  // Both ends count: from day 98 to day 100 the length is 3. A month that has not begun gives a
  // length of 0 or less, and Array.from then makes an empty list.
  const days = Array.from({ length: dayNumber(Date.now()) - first + 1 }, (_, at) => dayOf(startOf(first) + at * DAY))
  // The days run until today, so for a chosen month those after its end are cut off here. A day
  // without entries stays, with the sum of an empty list.
  return days
    .filter((day) => val !== '-1' || day.startsWith(month))
    .map((time) => ({ time, sumScore: sum(sums.get(time) ?? []) }))
}

/** With what they had in all after each entry. */
function recordsOf(world: World, me: Person, from: string, to: string) {
  // Holds the entries themselves, not their ids, so the filter below works only as long as both
  // calls of pointsOf hand out the same objects.
  const wanted = new Set(pointsOf(world, { userId: me.id, from, to }))
  let total = 0
  // The total has to run through every entry, oldest first, before the period is cut out. With 10,
  // -3 and 5 the totals are 10, 7 and 12, and a period that holds only the last entry still shows
  // 12. The last reverse puts the newest first again.
  return pointsOf(world, { userId: me.id })
    .reverse()
    .map((one): [Points, ContributionRecord & { id: string }] => {
      total = cents(total + one.score)
      return [one, { id: one.id, reason: one.reason, score: one.score, afterScore: total, addTime: textOf(one.time) }]
    })
    .filter(([one]) => wanted.has(one))
    .map(([, shown]) => shown)
    .reverse()
}

/**
 * Everything here concerns the person who asks, except the list of notices, which is the same for
 * everybody.
 */
export default area({
  '/score/myScore/getScoreData': (_, { world, me }) => ok(week(world, me)),
  '/score/score/boardData': ({ dt, dt1 }: Record<'dt' | 'dt1', string>, { world, me }) => ok(board(world, me, dt, dt1)),
  '/score/myScore/getScoreByTime': (asked: Record<'month' | 'val', string>, { world, me }) =>
    ok({ sRecordList: trend(world, me, asked) }),
  '/score/scoringDetail/getList': (
    { startTime = '', endTime = '', ...asked }: PageAsked & Partial<Record<'startTime' | 'endTime', string>>,
    { world, me },
  ) => page(recordsOf(world, me, startTime, endTime), asked),
  '/score/apply/getNotifyList': (asked: PageAsked, { world }) => page(bulletinsOf(world), asked),
})
