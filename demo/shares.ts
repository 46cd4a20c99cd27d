// What areas add to pages that show something of every area, each from its own records.
import type { Area, Shares } from './area'
import type { Host } from './world'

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
