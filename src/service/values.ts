// Converts moments and numbers that some parts of the service write in a form of their own.

/** Milliseconds that Beijing's time is ahead of UTC. The company's time is Beijing's, wherever the phone is. */
export const ZONE = 8 * 3600000

/** The latest moment that the app writes. It means "for ever". */
const LAST = Date.UTC(9999, 11, 31)
const MOMENT = /^\/Date\((-?\d+)\)\/$/
/** Writes a moment without its seconds if they are 0. Midnight becomes a plain day: days are sent as moments, too. */
const momentText = (ms: number) =>
  new Date(Math.min(ms + ZONE, LAST))
    .toISOString()
    .slice(0, 19)
    .replace('T', ' ')
    .replace(/( 00:00)?:00$/, '')

/** Matches a number. A text that starts with a needless 0 is a time or a code. */
const NUMBER = /^-?(0|[1-9]\d*)(\.\d+)?$/
/** Matches the names of fields that hold a number in every record. In other fields a text may only look like one. */
const FIGURE =
  /([Ss]core1?|[Pp]oints?|[Cc]oin|[Aa]mount|[Mm]oney|[Pp]rice|(^r|R)ate|[Ww]eight|[Pp]rogress|[Hh]ours?)([Ll]ist)?$/

function read(text: string, name: string, keepsFigures: boolean) {
  const [, ms] = MOMENT.exec(text) ?? []
  if (ms) return momentText(Number(ms))
  return !keepsFigures && NUMBER.test(text) && FIGURE.test(name) ? Number(text) : text
}

/**
 * Changes an answer in place: `/Date(1799024400000)/` becomes 2027-01-04 09:00, and, unless `keepsFigures` is set, the
 * score "36.00" becomes 36.
 */
export function readValues(sent: object, keepsFigures = false, listName?: string) {
  const values = sent as Record<string, unknown>
  for (const key of Object.keys(values)) {
    const value = values[key]
    if (typeof value === 'string') values[key] = read(value, listName ?? key, keepsFigures)
    else if (typeof value === 'object' && value) readValues(value, keepsFigures, Array.isArray(value) ? key : undefined)
  }
}
