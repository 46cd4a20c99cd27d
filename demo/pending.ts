// What waits for a person, wherever that is shown.
import type { PendingCounts, PendingWork } from '../src/api/user'
import type { Waiting } from './area'
import type { Person } from './company'
import { personOf } from './people'
import { shared } from './shares'
import type { World } from './world'

interface Other extends Partial<PendingWork> {
  /** As the app numbers the kinds of work, above 2. */
  type: number
  typeStr: string
  /** The record's. */
  operateId: string
  fromId: string
  time: number
  isReview?: boolean
}
/** Work in the last tab, whose texts the service gives: what it is, what about it, and what is to be done. */
export const otherWork = (world: World, { fromId, time, isReview = false, ...work }: Other): Waiting => {
  // In a new company the one who is to send it may be missing yet.
  const fromUser = personOf(world, fromId) ?? personOf(world, world.departments[0]?.managerId)!
  return { time, isReview, work: { remark: '', action: '', timeClass: 'time', ...work, fromUser } }
}

/** Latest first. */
export const waitingFor = (world: World, me: Person) =>
  shared('pending')
    .flatMap((ask) => ask(world, me))
    .sort((one, other) => other.time - one.time)

/** As the tabs of the pending work number them, from 1. */
export const categoryOf = ({ work: { type } }: Waiting) => Math.min(type, 3) + 1

export function pendingCounts(world: World, me: Person): PendingCounts {
  const all = waitingFor(world, me)
  const [task, report, score, other] = [1, 2, 3, 4].map((one) => all.filter((item) => categoryOf(item) === one).length)
  return { all: all.length, task: task!, report: report!, score: score!, other: other! }
}
