/** The service's answer to any call. */
export interface Envelope<T = unknown, Row = never> {
  /** 100: success. Below 100: the sign-in has failed. Above 100: a refusal, and `msg` tells the user why. */
  statusCode: number
  msg: string
  data: T
  rows: Row[]
  total: number
  url?: string
  token?: string
  /** No answer came, but the service may have carried out the call. `statusCode` is then 0. */
  isUnheard?: boolean
  /** After a look at the present record, the app hasn't sent the call. An earlier one may still have arrived. */
  isUnsent?: boolean
}

/** Returns whether a body comes from the service, and not from a gateway or from a hotel's network. */
export const isEnvelope = <T, Row = never>(body: unknown): body is Envelope<T, Row> =>
  typeof (body as Envelope | null)?.statusCode === 'number'

/** The part of a list to load: `limit` rows, after the first `offset`. */
export interface PageWanted {
  offset: number
  limit: number
}

/** Replaces `offset` by the number of the page, counted from 1, for calls that want that. */
export const byPage = <Wanted extends PageWanted>({ offset, ...wanted }: Wanted) => ({
  ...wanted,
  page: offset / wanted.limit + 1,
})

/** Returns whether a code ends the sign-in. After 93 and 95 the user only reads the message. */
export const isSignInFailure = (code: unknown) => typeof code === 'number' && code < 100 && code !== 93 && code !== 95
