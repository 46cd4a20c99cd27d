// What areas add to pages that show something of every area, each from its own records.
import type { PendingWork, UserRecord } from '../src/api/user'
import type { ConfirmWork } from '../src/api/workbench'
import type { Area } from './answer'
import type { Person } from './company'
import type { Sent } from './messages'
import type { Host, World } from './world'

export interface Waiting {
  work: PendingWork
  time: number
  /** Somebody else's work, which this person has to judge. */
  isReview: boolean
}

export interface Shares {
  /** What waits for this person: in the pending work, its counts, the tiles and the badges. */
  pending?: (world: World, me: Person) => Waiting[]
  /** What the workbench asks this person to acknowledge. */
  questions?: (world: World, me: Person) => (ConfirmWork & { time: number })[]
  /** What people have been told of the sample records. From then on, `notify` tells them. */
  messages?: (world: World) => Sent[]
  /** The numbers on the workbench's tiles, by the tile's name. */
  counts?: (world: World, me: Person) => Record<string, number>
  /** Called every few seconds while somebody looks on, and before each answer: what is due happens. */
  tick?: (world: World) => void
  /** What the user record says of a person. */
  profile?: (world: World, person: Person) => Partial<UserRecord>
}

let all: Shares[] = []
export const gather = (areas: Area[]) => {
  all = areas.map(({ shares }) => shares)
}
/** Lets what is due in all companies happen, at most once a second. */
export function tick(host: Host) {
  if (Date.now() - host.ticked < 1000) return
  host.ticked = Date.now()
  for (const world of host.worlds)
    for (const act of shared('tick'))
      try {
        act(world)
      } catch (error) {
        console.error(error) // one area's fault stops no other's clock
      }
}

/** Asks every area that has something to say. */
export const shared = <Name extends keyof Shares>(name: Name) =>
  all.flatMap((one) => one[name] ?? []) as NonNullable<Shares[Name]>[]
