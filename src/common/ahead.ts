import { stack } from '@/platform/pages/stack'
import { store } from '@/store'
import { answerOf, type Envelope } from './request'

type Ask<T> = () => Promise<Envelope<T>>
const asked: Promise<unknown>[] = []

/**
 * Sends the first page's questions while the app still makes sure who the user is. What this returns gives each answer
 * once, if the page soon takes it and the same user is still there, and otherwise asks.
 */
export function askAhead(questions: Ask<unknown>[]) {
  const { userKey, token } = store
  const isFirst = !stack.length && token
  const answers = new Map(isFirst ? questions.map((ask) => [ask, answerOf(ask())]) : [])
  asked.push(...answers.values())
  setTimeout(() => answers.clear(), 5000)
  return async <T>(ask: Ask<T>) => {
    const first = answers.get(ask)
    answers.delete(ask)
    const answer = userKey === store.userKey && (await first)
    return answer && answer.statusCode === 100 ? (answer as Envelope<T>) : answerOf(ask())
  }
}

/** Kept when all that was asked ahead has ended. */
export const answersAhead = () => Promise.allSettled(asked)
