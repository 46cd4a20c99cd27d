// What happens by itself: plans issue their inspections, and those that nobody has done in time are late.
import { note, plain } from '../changes'
import { notify } from '../messages'
import type { World } from '../world'
import { inspectionOf } from './issue'
import { type Plan, Status } from './record'
import { nextAfter } from './schedule'
import { award, settlePeriods } from './scores'
import { inspections, plans } from './store'

function issue(world: World, plan: Plan, time: number) {
  const me = world.people.find(({ id }) => id === plan.creatorId)
  const isKnown = inspections(world).some((one) => one.planId === plan.id && one.time === time)
  if (!me || isKnown) return
  const one = inspectionOf(plan, time, { changedAt: Date.now() })
  inspections(world).unshift(one)
  note({ world, me }, one.id, { action: '发出', title: '按巡检计划自动发出了任务' })
  const text = `按计划请您巡检「${plain(plan.title)}」`
  notify(world, [one.executorId], { about: 'inspectionTask', id: one.id, text, from: me })
}

/** As long before its time as the plan says; at its time where the plan wasn't made yet by then, and still lacks its device. */
function issuedAt({ lead, createdAt }: Plan, time: number) {
  const ahead = time - lead * 60000
  return ahead < createdAt ? time : ahead
}

export function issueDue(world: World, now = Date.now()) {
  for (const plan of plans(world).filter(({ isRunning }) => isRunning))
    for (let time = nextAfter(plan, plan.since); time && issuedAt(plan, time) <= now; ) {
      issue(world, plan, time)
      plan.since = time
      time = nextAfter(plan, time)
    }
}

function findLate(world: World, now: number) {
  for (const one of inspections(world)) {
    if (one.status !== Status.running || one.lateAt || one.endAt > now) continue
    one.lateAt = now
    const text = `「${plain(one.title)}」已超过截止时间，请尽快巡检`
    notify(world, [one.executorId], { about: 'inspectionTask', id: one.id, text })
    award(world, one, 'late')
  }
}

export function passTime(world: World, now = Date.now()) {
  issueDue(world, now)
  findLate(world, now)
  settlePeriods(world, now)
}

/** From now on, anew: what was missed meanwhile is not made up for. */
export const resume = (plan: Plan) => Object.assign(plan, { since: Date.now(), isRunning: true })
