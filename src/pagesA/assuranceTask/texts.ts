// What the service sets for all duty pages, their texts above all. It is asked once for a user in his team.
import { shallowReactive } from 'vue'
import { type ClientConfig, getClientConfig } from '@/api/assuranceTask'
import type { AssuranceText } from '@/api/assuranceText'
import { answerOf } from '@/service/request'
import { store } from '@/store'

const configs = shallowReactive(new Map<string, ClientConfig>())
const loads = new Map<string, Promise<string>>()
const owner = () => `${store.userInfo?.enterpriseId} ${store.userInfo?.userId}`

export const clientConfig = () => configs.get(owner())

/** Promises why there is none, or an empty text. Pages that open together wait for the same answer. */
export function loadAssuranceTaskClientConfig(): Promise<string> {
  const mine = owner()
  const load = async () => {
    const { statusCode, msg, data } = await answerOf(getClientConfig())
    loads.delete(mine)
    if (statusCode !== 100) return msg || '加载配置失败'
    configs.set(mine, data)
    return ''
  }
  const coming = loads.get(mine) ?? load()
  loads.set(mine, coming)
  return coming
}

/** The service's words for a page, with what belongs into their places: `{0}` is the first. */
export const text = (key: AssuranceText, ...given: (string | number)[]) =>
  given.reduce<string>(
    (words, value, at) => words.replaceAll(`{${at}}`, () => String(value)),
    clientConfig()?.textMap[key] ?? '',
  )

const dated = (length: number) => (value?: string | null) => value?.replace('T', ' ').slice(0, length) || '--'
export const formatAssuranceTaskDate = dated(10)
export const formatAssuranceTaskDateTime = dated(16)
/** The first of several moments, in whatever order they come. */
export const earliestAssuranceTaskTime = (values: (string | null | undefined)[]) =>
  values.filter(Boolean).map(formatAssuranceTaskDateTime).sort()[0] ?? '--'
