import { onScopeDispose, shallowReactive, watch } from 'vue'
import { answerOf, type Envelope } from '@/service/request'

/** A question to the service, ready to be sent. */
interface Asked<Answer> {
  body: object
  send: () => Promise<Envelope<Answer>>
}
/** One of the requests that a page's figures take: what it asks, while the page is about `query`. */
export type Step<Query, Answer = unknown> = (query: Query) => Asked<Answer>

export const asking =
  <Query, Body extends object, Answer>(
    ask: (body: Body) => Promise<Envelope<Answer>>,
    bodyFor: (query: Query) => Body,
  ): Step<Query, Answer> =>
  (query) => {
    const body = bodyFor(query)
    return { body, send: () => ask(body) }
  }

/** What one request has brought so far: nothing yet, what is shown of it, or why there is none. */
export interface Brought<Shown> {
  shown?: Shown
  failure?: string
}

/**
 * Figures that take several requests, sent one after the other. After a change of whatever these are made of, those are
 * sent again that now ask something else: what they brought is gone at once, and what an older question still brings is
 * dropped.
 */
export function useFigures<Query, Shown>(
  steps: Record<string, Step<Query>>,
  query: () => Query,
  read: (step: string, answer: unknown) => Shown,
) {
  const brought = shallowReactive<Record<string, Brought<Shown>>>({})
  const newest = new Map<string, Asked<unknown>>()

  async function ask(due: [step: string, asked: Asked<unknown>][]) {
    for (const [step, asked] of due) {
      newest.set(step, asked)
      brought[step] = {}
    }
    for (const [step, asked] of due) {
      if (newest.get(step) !== asked) continue
      const isNewest = () => newest.get(step) === asked
      const reading = asked.send().then((answer) => {
        const isGood = answer.statusCode === 100 && isNewest()
        return { ...answer, data: isGood ? read(step, answer.data) : undefined }
      })
      const { data: shown, msg } = await answerOf(reading)
      if (isNewest()) brought[step] = shown === undefined ? { failure: msg || '加载失败' } : { shown }
    }
  }

  const askedNow = () => Object.entries(steps).map(([step, asks]): [string, Asked<unknown>] => [step, asks(query())])
  const isNew = ([step, { body }]: [string, Asked<unknown>]) =>
    JSON.stringify(body) !== JSON.stringify(newest.get(step)?.body)
  watch(askedNow, (now) => ask(now.filter(isNew)), { immediate: true })
  onScopeDispose(() => newest.clear())

  return {
    brought,
    /** Sends all that have failed again: what ails one of them ails the others too. */
    retry: () => ask(askedNow().filter(([step]) => brought[step]?.failure)),
  }
}
