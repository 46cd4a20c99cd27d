// Whose figures are asked for, of which days.
import { type Call, stop } from '../answer'
import { cents } from '../numbers'
import { atWorkSince, departmentOf, staffOf, staffSeen } from '../people'
import { DAY, dayNumber, dayOf, momentOf, startOf } from '../time'
import type { World } from '../world'

/** As the app sends it. */
export interface Asked {
  userId: string
  /** 0 a person, otherwise what is asked of a department. */
  type: string
  depId: string
  /** YYYY/MM/DD */
  startTime: string
  endTime: string
}

/** Everybody may see his or her own figures; those of others take a right. */
export function peopleAsked(call: Call, { userId, depId }: Pick<Asked, 'userId' | 'depId'>, isDepartment: boolean) {
  if (!isDepartment && userId === call.me.id) return [userId]
  const seen = staffSeen(call, 'Statistics_View', isDepartment ? depId : undefined).map(({ id }) => id)
  if (isDepartment) return seen
  return seen.includes(userId) ? [userId] : stop('您没有查看他人统计的权限')
}

export interface Unit {
  name: string
  ids: string[]
}
/** What a department consists of: those below it and its own people together, or else each of its people. */
export function unitsOf(world: World, depId: string): Unit[] {
  const below = world.departments.filter(({ parentId }) => String(parentId) === String(depId))
  const all = atWorkSince(world)
  const staff = staffOf(world, depId, all)
  if (!below.length) return staff.map(({ id, name }) => ({ name, ids: [id] }))
  const taken = new Set<string>() // some people work in two of them
  const units = [...below, departmentOf(world, depId)!].map(({ id, name }) => {
    const ids = staffOf(world, id, all).flatMap((one) => (taken.has(one.id) ? [] : one.id))
    for (const one of ids) taken.add(one)
    return { name, ids }
  })
  return units.filter(({ ids }) => ids.length)
}

/** The days asked for, as far as they have come: YYYY-MM-DD. */
export function daysOf({ startTime, endTime }: Pick<Asked, 'startTime' | 'endTime'>) {
  const first = dayNumber(momentOf(`${startTime} 00:00`))
  const last = Math.min(dayNumber(momentOf(`${endTime} 00:00`)), dayNumber(Date.now()))
  return Array.from({ length: Math.max(0, last - first + 1) }, (_, at) => dayOf(startOf(first + at)))
}
/** The moments between which they lie. */
export function spanOf({ startTime, endTime }: Pick<Asked, 'startTime' | 'endTime'>) {
  return { from: momentOf(`${startTime} 00:00`), to: Math.min(Date.now(), momentOf(`${endTime} 00:00`) + DAY) }
}

/** Sums up by day. */
export function perDay<T>(days: string[], list: T[], timeOf: (one: T) => number, worth: (one: T) => number = () => 1) {
  const sums = new Map<string, number>()
  for (const one of list) {
    const day = dayOf(timeOf(one))
    sums.set(day, (sums.get(day) ?? 0) + worth(one))
  }
  return days.map((day) => cents(sums.get(day) ?? 0))
}
