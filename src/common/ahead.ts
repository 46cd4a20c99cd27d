import { answerOf, type Envelope } from '@/service/request'
import { store } from '@/store'

type Ask<T, Row> = () => Promise<Envelope<T, Row>>
type Answer<T, Row> = Envelope<T, Row> | Promise<Envelope<T, Row>>
const answers = new Map<Ask<unknown, unknown>, Answer<unknown, unknown>>()
let asker: string | undefined
let asked: Promise<unknown> | undefined

/** Sends the first page's questions while the app still makes sure who the user is. */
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

/** Kept when all that was asked ahead has ended. */
export const answersAhead = () => asked

/**
 * Gives what was asked ahead, once, if the page takes it soon and the same user is still there; otherwise asks. An answer
 * that has already come is given as it is, so that the page's first rendering shows it.
 */
export function answerTo<T, Row>(ask: Ask<T, Row>): Answer<T, Row> {
  const first = asker === store.userKey ? answers.get(ask) : undefined
  answers.delete(ask)
  return (first as Answer<T, Row> | undefined) ?? answerOf(ask())
}
