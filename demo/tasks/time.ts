// The company lives by Beijing time, wherever this runs.
const ZONE = 8 * 3600000
export const DAY = 24 * 3600000

/** YYYY-MM-DD HH:mm */
export const textOf = (time: number) => new Date(time + ZONE).toISOString().slice(0, 16).replace('T', ' ')
export const momentOf = (text?: string) => Date.parse(`${text?.replaceAll('/', '-').replace(' ', 'T')}Z`) - ZONE

/** Some days from today, at a time of day. */
export const inDays = (days: number, clock = '18:00') => `${textOf(Date.now() + days * DAY).slice(0, 10)} ${clock}`
