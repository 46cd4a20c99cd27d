import { type ComponentPublicInstance, nextTick } from 'vue'
import { NetworkError } from '@/platform/http'
import { onUncaughtError } from '@/platform/lifecycle'
import { topPage } from '@/platform/pages/stack'
import { sendException } from '@/service/exception'
import { store } from '@/store'

/**
 * How browsers and the build report that a part's code couldn't be fetched. Lost connections are no faults of the app.
 */
const UNFETCHED = /^(Unable to preload CSS|Failed to fetch dynamically imported|Importing a module script failed)/

/** Logs an uncaught error and reports it to the service: its text and place, never the component's data. */
export async function handleError(err: unknown, instance?: ComponentPublicInstance | null, info = '') {
  const route = topPage()?.path.slice(1) ?? ''
  const place = [info, instance?.$options.__name].filter(Boolean).join(' in ')
  console.error('globalError', err, place, route)
  const { message = String(err), stack = '' } = err instanceof Error ? err : {}
  if (UNFETCHED.test(message)) return
  await nextTick()
  store.errorLog.addErrorLog({ err, info, route })
  sendException({
    msg: encodeURIComponent(`${place}\r${message}`),
    stack: encodeURIComponent(stack),
    url: `app端：${route}`,
  }).catch(() => {})
}

/**
 * Also reports errors from outside of components, but neither lost connections nor a refused sign-in, which rejects
 * with the service's answer.
 */
export const reportUncaughtErrors = () =>
  onUncaughtError((error) => {
    if (error instanceof Error && !(error instanceof NetworkError)) handleError(error)
  })
