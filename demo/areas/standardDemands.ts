// What the company expects of its leaders each week or month, and the points that they get for it.
import type { ExecuteInfo } from '../../src/api/standard'
import { area, ok } from '../answer'
import { plain } from '../changes'
import { aiEmployeeIds, type Person } from '../company'
import { interviews } from '../interviews/interviews'
import { notify } from '../messages'
import { atWork, leads, superiorOf } from '../people'
import { givePoints, pointsOf, thisWeek } from '../points'
import { reports } from '../reports/store'
import { systemStandards } from '../standards'
import { tasks } from '../tasks/store'
import { dayOf, momentOf } from '../time'
import type { World } from '../world'

/** By the name of a standard, which begins with its cycle: which share of it somebody has done since then. */
const DONE: Record<string, (world: World, me: Person, since: number) => number> = {
  '每周审核下属汇报不少于 5 份': (world, me, since) =>
    reports(world).filter((one) => one.checkerId === me.id && one.checkedAt >= since).length / 5,
  '每周派发任务不少于 10 个': (world, me, since) => {
    // Notes are left out, though they are kept among the tasks.
    const given = tasks(world).filter((one) => one.creatorId === me.id && !one.isNote && one.createdAt >= since)
    // Tasks without an executor, or given to oneself, do not count as handed out. Seven that do
    // give 0.7.
    return given.filter(({ executorId }) => executorId && executorId !== me.id).length / 10
  },
  // The share of direct staff met, not the number of interviews: with four people, of whom three
  // were met, one of them twice, it is 0.75. AI employees are not expected to be met.
  每月与每位下属面谈一次: (world, me, since) => {
    const staff = atWork(world).filter(({ id }) => superiorOf(world, id) === me.id && !aiEmployeeIds.includes(id))
    const held = interviews(world).filter((one) => one.interviewerId === me.id && one.submittedAt >= since)
    const met = staff.filter(({ id }) => held.some(({ intervieweeId }) => intervieweeId === id))
    // Without staff the division would be 0 / 0. NaN is not below 1, so reward would take the
    // standard for met and give its points.
    return staff.length ? met.length / staff.length : 0
  },
}

/** What is asked of this leader now. The samples count for nobody. */
function demandsOf(world: World, me: Person) {
  if (!leads(world, me)) return []
  return systemStandards(world).flatMap((standard) => {
    const { name, remark = '' } = standard
    // Found by the full name, so a standard whose name is changed without changing DONE drops out
    // silently. The same goes for standards that nobody measures.
    const done = DONE[name]
    if (!done) return []
    // The first two characters are the cycle and the rest the demand: '每周' and '派发任务不少于 10 个'.
    const [cycleStr, ask] = [name.slice(0, 2), name.slice(2)]
    const firstDay = cycleStr === '每周' ? thisWeek()[0]! : `${dayOf(Date.now()).slice(0, 7)}-01`
    // Counts from the later of the two moments, so work from before world.host.since is left out
    // even if the cycle had already begun.
    const progress = done(world, me, Math.max(world.host.since, momentOf(`${firstDay} 00:00`)))
    // A remark like '达标 +5，未达标 -3' gives 5 and 3. The first pattern is tied to the beginning,
    // because 达标 is also part of 未达标. What is missing becomes 0.
    const [reward = 0, deduct = 0] = [/^达标 \+(\d+)/, /未达标 -(\d+)/].map((one) => Number(one.exec(remark)?.[1] ?? 0))
    return { standard, firstDay, cycleStr, ask, progress, reward, deduct }
  })
}

/** Who has met a standard gets its points, once in a cycle. */
function reward(world: World) {
  // Runs through everybody at work on each tick. Those who lead nobody get an empty list from
  // demandsOf.
  for (const me of atWork(world))
    for (const { standard, firstDay, progress, reward: score } of demandsOf(world, me)) {
      // The standard and the first day of the cycle together make the key. It stays the same until
      // the next week or month begins, and then allows a new reward.
      const recordId = `${standard.id} ${firstDay}`
      // The ledger itself is the memory of what was given. Progress may go beyond 1, as seven
      // reports out of five give 1.4, but this brings no more points.
      if (progress < 1 || pointsOf(world, { userId: me.id }).some((one) => one.recordId === recordId)) continue
      const { id, name: reason, typeId, typeName: typeNameStr } = standard
      const by = { id, active: reason, typeId, typeNameStr }
      // Has to store the same recordId that was looked for above, or every tick would give the
      // points again.
      givePoints(world, { userId: me.id, score, kind: 'system', reason, recordId, standard: by })
      const text = `您已达标「${plain(reason)}」，获得 ${score} 点贡献`
      notify(world, [me.id], { about: 'platform', id: recordId, text, from: '贡献标准', place: '“我的”里的“我的贡献”' })
    }
}

export default area(
  {
    '/score/systemStandard/myExecuteInfo': (_, { world, me }) =>
      ok(
        demandsOf(world, me).map(({ cycleStr, ask, progress, reward, deduct }): ExecuteInfo => {
          // Each demand becomes a group of its own with a single item, as reward and deduction
          // belong to the group.
          return { cycleStr, itemList: [{ ask, progress }], reward, deduct }
        }),
      ),
  },
  { tick: reward },
)
