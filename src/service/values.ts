// Some services write moments and figures in ways of their own. Here they become what the app reads everywhere.

/** The company lives by Beijing's time, wherever the phone is. */
export const ZONE = 8 * 3600000

/** How "for ever" reads. */
const LAST = Date.UTC(9999, 11, 31)
const MOMENT = /^\/Date\((-?\d+)\)\/$/
/** Seconds only where there are some, and no time at midnight: days come so, too. */
const momentText = (ms: number) =>
  new Date(Math.min(ms + ZONE, LAST))
    .toISOString()
    .slice(0, 19)
    .replace('T', ' ')
    .replace(/( 00:00)?:00$/, '')

/** With a nought in front it is a time or a code. */
const NUMBER = /^-?(0|[1-9]\d*)(\.\d+)?$/
/** What is called so is a figure in every record; other texts may just look like one. */
const FIGURE = /(score1?|points?|coin|amount|money|price|rate|weight|progress|hours?)(list)?$/i

function read(text: string, name: string) {
  const [, ms] = MOMENT.exec(text) ?? []
  if (ms) return momentText(Number(ms))
  return NUMBER.test(text) && FIGURE.test(name) ? Number(text) : text
}

/** Changes an answer in place: `/Date(1799024400000)/` becomes 2027-01-04 09:00, and the score "36.00" becomes 36. */
export function readValues(sent: object, listName?: string) {
  const values = sent as Record<string, unknown>
  for (const key of Object.keys(values)) {
    const value = values[key]
    if (typeof value === 'string') values[key] = read(value, listName ?? key)
    else if (typeof value === 'object' && value) readValues(value, Array.isArray(value) ? key : undefined)
  }
}
