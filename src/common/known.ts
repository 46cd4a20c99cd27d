// What is known of a form, beside the draft on the screen. Each event makes the next value of it; nothing else does.
import { type Clash, isSame, type Known, merge } from './merge'

export type Values = Record<string, unknown>
/** How the last send ended. */
type End = 'accepted' | 'refused' | 'unheard'

export interface FormKnown extends Known<Values> {
  /** What leaving the form wouldn't lose. */
  safe: Values
  sent: Values[]
  sentAt?: number
  end?: End
  /** Sent, and not answered yet. */
  isOnItsWay?: boolean
  /** The user knows that it may have arrived, and wants it sent again. */
  isAgreed?: boolean
}

export const valuesOf = (draft: object): Values => JSON.parse(JSON.stringify(draft))
/** The fields that differ. */
export const changedIn = (values: Values, others: Values) =>
  Object.keys(values).filter((key) => !isSame(values[key], others[key]))

export const mayHaveArrived = ({ end, isOnItsWay }: FormKnown) => !!isOnItsWay || end === 'unheard'
/** The user has tried to send it: what he leaves then waits for him. */
export const isUnfinished = (known: FormKnown) => mayHaveArrived(known) || known.end === 'refused'

export const opened = (values: Values): FormKnown => ({ read: values, safe: values, sent: [] })

/** `fields` are those that the call stores, where it isn't all. */
export function posted(known: FormKnown, draft: Values, sentAt: number, fields = Object.keys(draft)): FormKnown {
  const sent = { ...known.safe, ...Object.fromEntries(fields.map((key) => [key, draft[key]])) }
  return { ...known, sent: [...known.sent, sent], sentAt, isOnItsWay: true }
}

/** `unsent`: it never left the phone, and so says nothing of the time before. */
export function answered(known: FormKnown, how: End | 'unsent'): FormKnown {
  const { isOnItsWay: _, isAgreed, ...rest } = known
  const last = known.sent.at(-1) ?? known.safe
  if (how === 'accepted') return { ...rest, safe: last, sent: [last], isStored: true, end: how }
  if (how === 'unheard') return { ...rest, end: how }
  const sent = known.sent.slice(0, -1)
  if (how === 'unsent' && known.end === 'unheard') return { ...rest, sent, isAgreed }
  return { ...rest, sent, end: 'refused' }
}

export interface Loaded {
  known: FormKnown
  /** What then stands in the form. */
  draft: Values
  /** What a colleague has changed as well. */
  clashes: Clash[]
}

/** The service has given the record once more: `now` is how the form reads it. */
export function loaded(known: FormKnown, draft: Values, now: Values, winner?: 'typed' | 'now'): Loaded {
  const { isStored, ...rest } = known
  const { merged, clashes } = merge(known, draft, now, winner)
  /** The same with what colleagues have changed, as the draft has it. */
  const renew = (values: Values, from: Known<Values>) => merge(from, values, now, 'now').merged
  const before = { read: known.read, safe: known.safe }
  const safe = renew(known.safe, isStored ? { ...before, isStored, sent: [known.safe] } : before)
  const sent = known.sent.slice(isStored ? 1 : 0).map((one) => renew(one, before))
  return { known: { ...rest, read: now, safe, sent }, draft: merged, clashes }
}
