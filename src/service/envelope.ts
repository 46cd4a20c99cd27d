/** What the service answers to any call. */
export interface Envelope<T = unknown, Row = never> {
  /** 100 success; below that the sign-in has failed; above it a refusal, whose msg the user should read. */
  statusCode: number
  msg: string
  data: T
  rows: Row[]
  total: number
  url?: string
  token?: string
  /** There was no answer, though the service may have done what it was asked. The code is then 0. */
  isUnheard?: boolean
  /** The app has asked something else first, and then not sent it: whether an earlier call has arrived is as open as before. */
  isUnsent?: boolean
}

/** A gateway's error page is none, and neither is what a hotel's network puts in its place. */
export const isEnvelope = <T, Row = never>(body: unknown): body is Envelope<T, Row> =>
  typeof (body as Envelope | null)?.statusCode === 'number'

/** What a list is asked for: how many rows, and how many lie before them. */
export interface PageWanted {
  offset: number
  limit: number
}

/** The same for the lists that count pages in place of rows, from 1. */
export const byPage = <Wanted extends PageWanted>({ offset, ...wanted }: Wanted) => ({
  ...wanted,
  page: offset / wanted.limit + 1,
})

/** Codes 93 and 95 are told to the user, but the sign-in stays. */
export const isSignInFailure = (code: unknown) => typeof code === 'number' && code < 100 && code !== 93 && code !== 95
