import { onScopeDispose, shallowReactive, watch } from 'vue'
import { answerOf, type Envelope } from '@/service/request'

/** A request that is ready to be sent. */
interface Asked<Answer> {
  body: object
  send: () => Promise<Envelope<Answer>>
}
/** Prepares one of the requests that a page of figures needs for its `query`. */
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

/** The result of one request: what is shown of its answer, or why there is none. Empty until the answer has come. */
export interface Brought<Shown> {
  shown?: Shown
  failure?: string
}

/**
 * Loads figures that need several requests, which are sent one after the other. When the query changes, only those
 * requests are sent again whose bodies have changed. Their old results are removed at once, and late answers to the old
 * query are ignored.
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
    /** Sends all failed requests again, as they usually fail for the same reason. */
    retry: () => ask(askedNow().filter(([step]) => brought[step]?.failure)),
  }
}
