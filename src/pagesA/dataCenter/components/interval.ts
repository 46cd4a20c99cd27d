import type { CarouselGroup } from '@/api/dataCenter'

const MINUTES = 1

/** For how long each dashboard of a set stays, in milliseconds: half a minute where the set doesn't say. */
export function intervalOf({ intervalValue, intervalUnit }: Partial<CarouselGroup<unknown>> = {}) {
  return Math.max(1, Number(intervalValue) || 30) * (Number(intervalUnit) === MINUTES ? 60_000 : 1000)
}
/** How long the next one takes to move in. */
export const durationOf = (interval: number) => Math.min(1000, Math.max(300, Math.floor(interval / 4)))
