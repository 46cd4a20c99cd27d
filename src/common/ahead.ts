import { answerOf, type Envelope } from '@/service/request'
import { store } from '@/store'

type Ask<T, Row> = () => Promise<Envelope<T, Row>>
type Answer<T, Row> = Envelope<T, Row> | Promise<Envelope<T, Row>>
const answers = new Map<Ask<unknown, unknown>, Answer<unknown, unknown>>()
let asker: string | undefined
let asked: Promise<unknown> | undefined

/** Sends the requests of the first page while the app still checks the sign-in. `answerTo` hands out their answers. */
export function askAhead(questions: Ask<unknown, unknown>[]) {
  asker = store.userKey
  setTimeout(() => answers.clear(), 5000)
  asked = Promise.all(
    questions.map(async (ask) => {
      const coming = answerOf(ask())
      answers.set(ask, coming)
      const answer = await coming
      if (!answers.has(ask)) return
      if (answer.statusCode === 100) answers.set(ask, answer)
      else answers.delete(ask) // the page asks again
    }),
  )
}

/** Resolves once all requests of `askAhead` have been answered. */
export const answersAhead = () => asked

/**
 * Returns the answer to a request of `askAhead`, once, within 5 seconds and for the same user; otherwise sends the
 * request. An answer that has already come isn't wrapped in a promise: the page's first rendering shows it.
 */
export function answerTo<T, Row>(ask: Ask<T, Row>): Answer<T, Row> {
  const first = asker === store.userKey ? answers.get(ask) : undefined
  answers.delete(ask)
  return (first as Answer<T, Row> | undefined) ?? answerOf(ask())
}
