// People in order of what they have got, and who likes them for it.
import type { RankMember } from '../../src/api/rank'
import type { Call } from '../answer'
import { chance } from '../chance'
import { aiEmployeeIds, type Person, people } from '../company'
import { fansOf } from '../likes'
import { cents } from '../numbers'
import { atWorkSince, departmentsOf, portrait, staffOf } from '../people'
import { type Points, pointsOf } from '../points'
import { DAY, dayOf, momentOf } from '../time'
import { kept, type World } from '../world'

export interface Asked {
  startTime?: string
  endTime?: string
}
const padded = (day: string) => day.replace(/\b\d\b/g, '0$&')
/** A single day is asked for as that day and the next. */
function lastOf(from: string, to: string) {
  const next = from && dayOf(momentOf(`${from} 00:00`) + DAY)
  return to === next ? from : to
}
/** The days asked for, both included; empty where there is no limit. */
export function daysAsked({ startTime = '', endTime = '' }: Asked) {
  const from = padded(startTime)
  return { from, to: lastOf(from, padded(endTime)) }
}

/** What everybody got in a period, by their ids. */
export function scoresOf(world: World, asked: Asked, value: (one: Points) => number = ({ score }) => score) {
  const scores = new Map<string, number>()
  for (const one of pointsOf(world, daysAsked(asked)))
    scores.set(one.userId, (scores.get(one.userId) ?? 0) + value(one))
  return scores
}

const seeded = kept('likedInRankings', () => new Set<string>())
const seedOf = (text: string) => [...text].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 99991, 3)
/** Who likes somebody in one ranking. */
export function rankFans(world: World, type: string | number, bizId: string, userId: string) {
  const key = `rank-${type}-${bizId}-${userId}`
  const fans = fansOf(world, key)
  const wasThere = people.some(({ id }) => id === userId)
  if (world.hasSamples && wasThere && !seeded(world).has(key)) {
    const seed = seedOf(key)
    for (const [at, { id }] of people.entries()) if (chance(seed, at) < 0.3 * chance(seed)) fans.add(id)
  }
  seeded(world).add(key)
  return { key, fans }
}

/** Those who were at work in the period. */
export function staff(world: World, asked: Asked, departmentId?: string) {
  const { from } = daysAsked(asked)
  const present = atWorkSince(world, from ? momentOf(`${from} 00:00`) : 0)
  const wanted = departmentId ? staffOf(world, departmentId, present) : present
  return wanted.filter(({ id }) => !aiEmployeeIds.includes(id))
}

/** These people with their figures, best first; those without any are left out. */
export function ranked<Figure extends Partial<RankMember>>(
  { world, me }: Call,
  people: Person[],
  figure: (person: Person) => Figure & { place: number },
  { type, bizId = '' }: { type: number; bizId?: string },
) {
  return people
    .map((person) => ({ person, ...figure(person) }))
    .filter(({ place }) => place > 0)
    .sort((one, other) => other.place - one.place)
    .map(({ person, place, ...figures }) => {
      const { fans } = rankFans(world, type, bizId, person.id)
      const depName = departmentsOf(world, person)
        .map(({ name }) => name)
        .join('、')
      const { id, name } = person
      return { id, name, depName, img: portrait(person), likeCount: fans.size, liked: fans.has(me.id), ...figures }
    })
}

export const rounded = (score = 0) => cents(score)
