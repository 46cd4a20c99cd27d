const ROUND = [1, 2, 3, 4, 5, 6, 8, 10]

/** Returns the marks of a value axis that shows zero and all values: about five round steps, or five up to `max`. */
export function marksFor(values: number[], max?: number) {
  const low = values.reduce((one, other) => Math.min(one, other), 0)
  const high = values.reduce((one, other) => Math.max(one, other), 0) || (low ? 0 : 5)
  const rough = ((max ?? high) - low) / 5
  const whole = values.every(Number.isInteger)
  const size = 10 ** Math.floor(Math.log10(rough))
  const round = size * ROUND.find((one) => one * size >= rough * 0.999999)!
  const step = max === undefined ? Math.max(round, whole ? 1 : 0) : rough
  const first = Math.floor(low / step)
  const last = Math.ceil((max ?? high) / step - 1e-6)
  return Array.from({ length: last - first + 1 }, (_, index) => Number(((first + index) * step).toPrecision(12)))
}

/** Like `marksFor`, but in four equal steps up to a round number. With values below zero, the steps are round. */
export function quartersFor(values: number[]) {
  const low = values.reduce((one, other) => Math.min(one, other), 0)
  const high = values.reduce((one, other) => Math.max(one, other), 0) || (low ? 0 : 10)
  const rough = (high - low) / 4
  const size = 10 ** Math.floor(Math.log10(rough))
  const step = size * [1, 2, 5, 10].find((one) => one * size >= rough * 0.999999)!
  const last = Math.ceil(high / step - 1e-6)
  const [first, count, each] = low ? [Math.floor(low / step + 1e-6), undefined, step] : [0, 4, (last * step) / 4]
  return Array.from({ length: (count ?? last - first) + 1 }, (_, at) => Number(((first + at) * each).toPrecision(12)))
}

/** The room above a drawing, for figures, and below it, for names of two lines or, in `LOW_FOOT`, of one. */
export const HEAD = 18
export const FOOT = 36
export const LOW_FOOT = 22

/** The places of values and categories. Only the categories near the screen are drawn: from `first` until `end`. */
export interface Plane {
  first: number
  end: number
  /** The width of a category. */
  slot: number
  foot: number
  xOf: (at: number) => number
  yOf: (value: number) => number
}

export interface Point {
  x: number
  y: number
  value: number
}

/** Returns the path of a smooth line that never goes beyond its points. The points must have equal distances. */
export function curve(points: Point[]) {
  const rise = (at: number) => (points[at + 1]?.y ?? 0) - (points[at]?.y ?? 0)
  const slope = (at: number) => {
    if (!at || at === points.length - 1) return 0
    const [before, after] = [rise(at - 1), rise(at)]
    return before * after > 0 ? (2 * before * after) / (before + after) : 0
  }
  return points
    .map(({ x, y }, at) => {
      const before = points[at - 1]
      if (!before) return `M${x} ${y}`
      const third = (x - before.x) / 3
      return `C${before.x + third} ${before.y + slope(at - 1) / 3} ${x - third} ${y - slope(at) / 3} ${x} ${y}`
    })
    .join('')
}

const ABOVE = 6
const BELOW = 14
const LINE = 12
/**
 * Returns the places of one category's figures. They stand above their points. If two would cover each other, the
 * lowest one stands below its point, unless that is under the `floor`, and the others move up.
 */
export function placeFigures(points: Point[], floor: number): Point[] {
  let last = Number.POSITIVE_INFINITY
  const unique = points.filter(({ value }, at) => points.findIndex((one) => one.value === value) === at)
  return unique
    .sort((one, other) => other.y - one.y)
    .map((point, at, sorted) => {
      const isClose = point.y - (sorted[at + 1]?.y ?? Number.NEGATIVE_INFINITY) < LINE + ABOVE
      const isBelow = !at && isClose && point.y + BELOW <= floor
      last = isBelow ? point.y + BELOW : Math.min(point.y - ABOVE, last - LINE)
      return { ...point, y: last }
    })
}

/** Splits the points of a line at its gaps. */
export function stretches(points: (Point | undefined)[]) {
  const found: Point[][] = [[]]
  for (const point of points) {
    if (point) found.at(-1)!.push(point)
    else found.push([])
  }
  return found.filter((one) => one.length)
}
