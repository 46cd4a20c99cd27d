// Scores and weights as text.

const isMissing = (value: unknown) => value === undefined || value === null || value === ''
/** A number, also where the service gives it as text. */
export const figureOf = (value: unknown) =>
  isMissing(value) || Number.isNaN(Number(value)) ? undefined : Number(value)
export const isGiven = (value: unknown) => figureOf(value) !== undefined

export const scoreText = (value: unknown) => figureOf(value)?.toFixed(2) ?? '-'

/** At most 1 is a fraction of the whole. */
export const percentOf = (weight: number) => (weight <= 1 ? weight * 100 : weight)
/** Of an indicator, without its sign: 0.3 reads 30.00. */
export const weightText = (weight: unknown) => percentOf(figureOf(weight) ?? 0).toFixed(2)
/** Of a step, or nothing: 0.3 reads 30%. */
export function shareText(weight: unknown) {
  const share = figureOf(weight)
  return share === undefined ? '' : `${percentOf(share).toFixed(0)}%`
}

/** An adjustment: +2, -5. */
export const signed = (value: number) => `${value > 0 ? '+' : ''}${value}`

const round = (value: number) => Math.round(value * 10) / 10
/** The most that an indicator can be given. */
export function maxOf(fullScore: unknown) {
  const most = round(figureOf(fullScore) ?? 0)
  return most > 0 ? most : 100
}
