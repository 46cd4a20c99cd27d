// For unit tests of the app's logic: the service behind `fetch`, somebody signed in, and pages without content.
import { vi } from 'vitest'
import { shownToast } from '@/platform/dialogs'
import { relaunch, startPages } from '@/platform/pages/stack'
import { store } from '@/store'

export interface Call {
  path: string
  headers: Record<string, string>
  data: Record<string, string>
  signal: AbortSignal
}
type Answers = Record<string, unknown | ((call: Call) => unknown)>

/** Answers requests by their path, and returns the list of those that come in. A path without an answer has no network. */
export function fakeService(answers: Answers) {
  const calls: Call[] = []
  async function fetch(address: string, { headers, body, signal }: Omit<Call, 'path' | 'data'> & { body: string }) {
    const path = new URL(address).pathname.replace(/^\/api/, '')
    const call = { path, headers, data: Object.fromEntries(new URLSearchParams(body)), signal }
    calls.push(call)
    const given = answers[path]
    if (given === undefined) throw new TypeError('Failed to fetch')
    const answer = await (typeof given === 'function' ? given(call) : given)
    return answer instanceof Response ? answer : new Response(JSON.stringify(answer))
  }
  vi.stubGlobal('fetch', fetch)
  return calls
}

/** An answer for `fakeService` that comes when the test gives it. */
export function lateAnswer() {
  let give = (_: object) => {}
  const answer = new Promise<object>((done) => {
    give = done
  })
  return { answer: () => answer, give }
}

export function signedIn(token = 'token-1', userId = 'user-1') {
  store.config.setToken(token)
  store.config.setUserKey(`key of ${userId}`)
  store.account.setUserInfo({ userId, enterpriseId: 'company-1' } as typeof store.userInfo)
}

let started: Promise<void> | undefined
/** Starts over on the workbench, signed in, with nothing on the screen. */
export async function freshApp() {
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  signedIn()
  shownToast.text = ''
  const home = '/pages/index/index'
  started ??= startPages({
    pages: [],
    defaults: {},
    tabs: [home],
    home,
    find: async () => async () => ({ default: {} }),
    guard: async () => undefined,
    onMissing: () => {},
    onFirstBack: () => {},
  })
  await started
  await relaunch(home)
}
