// `FormKnown` says what the app knows of a form, beside the draft on the screen. The functions here are the only ones
// that change it: each takes an event, such as a refusal, and returns the next value.
import { type Clash, isSame, type Known, merge } from './merge'

export type Values = Record<string, unknown>
/** How the last send ended. */
type End = 'accepted' | 'refused' | 'unheard'

export interface FormKnown extends Known<Values> {
  /** The values that the user wouldn't lose by leaving the form. */
  safe: Values
  sent: Values[]
  sentAt?: number
  end?: End
  /** The last send hasn't been answered yet. */
  isOnItsWay?: boolean
  /** The user knows that the last send may have arrived, and wants to send again. */
  isAgreed?: boolean
}

/** Copies the values. JSON alone would leave out the fields that are undefined. */
export const valuesOf = (draft: object): Values => ({ ...draft, ...JSON.parse(JSON.stringify(draft)) })
/** The names of the fields that differ. A new key in a field, such as the tick of a task, counts as a difference. */
export const changedIn = (values: Values, others: Values) =>
  Object.keys(values).filter((key) => !isSame(values[key], others[key], undefined, true))

export const mayHaveArrived = ({ end, isOnItsWay }: FormKnown) => !!isOnItsWay || end === 'unheard'
/** The user has tried to send the form, and it may not have arrived: his text is kept when he leaves. */
export const isUnfinished = (known: FormKnown) => mayHaveArrived(known) || known.end === 'refused'

export const opened = (values: Values): FormKnown => ({ read: values, safe: values, sent: [] })

/** The form is sent. `fields` names the fields that the call stores, if it doesn't store all. */
export function posted(known: FormKnown, draft: Values, sentAt: number, fields = Object.keys(draft)): FormKnown {
  const sent = { ...known.safe, ...Object.fromEntries(fields.map((key) => [key, draft[key]])) }
  return { ...known, sent: [...known.sent, sent], sentAt, isOnItsWay: true }
}

/** The last send has ended. `unsent`: it never left the phone, so an earlier send may still have arrived. */
export function answered(known: FormKnown, how: End | 'unsent'): FormKnown {
  const { isOnItsWay: _, isAgreed, ...rest } = known
  const last = known.sent.at(-1) ?? known.safe
  if (how === 'accepted') return { ...rest, safe: last, sent: [last], isStored: true, end: how }
  if (how === 'unheard') return { ...rest, end: how }
  const sent = known.sent.slice(0, -1)
  if (how === 'unsent' && known.end === 'unheard') return { ...rest, sent, isAgreed }
  return { ...rest, sent, end: 'refused' }
}

/** The user has tried to send the form, but the record couldn't be loaded first. */
export const held = (known: FormKnown): FormKnown => (mayHaveArrived(known) ? known : { ...known, end: 'refused' })

export interface Loaded {
  known: FormKnown
  /** The form's new values. */
  draft: Values
  /** Where the user and a colleague have changed the same. */
  clashes: Clash[]
}

/** The record was loaded again. `now` holds the form's values as the service has them. */
export function loaded(known: FormKnown, draft: Values, now: Values, winner?: 'typed' | 'now'): Loaded {
  const { isStored, ...rest } = known
  const { merged, clashes } = merge(known, draft, now, winner)
  /** Adds the changes of colleagues to earlier values. */
  const renew = (values: Values, from: Known<Values>) => merge(from, values, now, 'now').merged
  const before = { read: known.read, safe: known.safe }
  const safe = renew(known.safe, isStored ? { ...before, isStored, sent: [known.safe] } : before)
  const sent = known.sent.slice(isStored ? 1 : 0).map((one) => renew(one, before))
  return { known: { ...rest, read: now, safe, sent }, draft: merged, clashes }
}
