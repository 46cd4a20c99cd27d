// The company lives by Beijing time, wherever this runs.
const ZONE = 8 * 3600000
export const HOUR = 3600000
export const DAY = 24 * HOUR

/** YYYY-MM-DD HH:mm */
export const textOf = (time: number) => new Date(time + ZONE).toISOString().slice(0, 16).replace('T', ' ')
export const momentOf = (text?: string) => Date.parse(`${text?.replaceAll('/', '-').replace(' ', 'T')}Z`) - ZONE
/** YYYY-MM-DD */
export const dayOf = (time: number) => textOf(time).slice(0, 10)

/** Some days from today, at a time of day. */
export const inDays = (days: number, clock = '18:00') => `${dayOf(Date.now() + days * DAY)} ${clock}`
/** Days counted since 1970: the same all day long. */
export const dayNumber = (time: number) => Math.floor((time + ZONE) / DAY)
/** The beginning of a day with this number. */
export const startOf = (day: number) => day * DAY - ZONE
/** 0 for Monday. */
export const weekday = (day: number) => (day + 3) % 7
export const isToCome = (text?: string) => !!text && text > textOf(Date.now())
/**
 * A moment of the days behind us, for samples: the number of days since and, behind the point, the place in that day,
 * latest first. Today's lie just behind us, those of other days before the end of work.
 */
export function lately(when: number) {
  const [day = 0, turn = 0] = String(when).split('.').map(Number)
  const midnight = startOf(dayNumber(Date.now()) - day)
  return Math.max(midnight, (day ? midnight + 18 * HOUR : Date.now()) - turn * 0.3 * HOUR)
}
