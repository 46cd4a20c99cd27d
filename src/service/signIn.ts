// Ends the sign-in, and until then renews its token shortly before the service wants it: one timer, one renewal at a time.
import { post } from '@/platform/http'
import { relaunch, topPage } from '@/platform/pages/stack'
import { setIconBadge } from '@/platform/push'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { type Envelope, isSignInFailure } from './envelope'
import { commonHeaders } from './headers'
import { useSession } from './session'

const LOGIN = '/pagesTeam/login/index'
const META = 'quor_app_token_refresh_meta'
const LONGEST = 2 ** 31 - 1 // what a timer can hold: 24.8 days

interface Meta {
  token: string
  refreshBeforeAt?: string
  expireAt?: string
  serverTime?: string
}

let timer: ReturnType<typeof setTimeout> | undefined
let renewal: Promise<unknown> | undefined

const readTime = (text?: string) => (text ? new Date(text.replaceAll('-', '/')).getTime() : 0)
const ownMeta = () => {
  const meta = getStorage<Meta>(META)
  return meta?.token === useSession().token ? meta : undefined
}

/** Forgets the token, on the phone too. The user key and the last phone number stay. */
export function signOut() {
  clearTokenRefreshSchedule()
  setIconBadge(0)
  useSession().setToken('')
}

/** Ends the sign-in and starts over on the sign-in page; what is typed there stays. */
export async function navigateLogin() {
  signOut()
  if (topPage()?.path !== LOGIN) await relaunch(LOGIN)
}

export function startTokenRefreshSchedule() {
  if (timer || renewal || !useSession().token) return
  const time = readTime(ownMeta()?.refreshBeforeAt)
  const delay = time > 0 ? Math.min(Math.max(time - Date.now(), 60000), LONGEST) : 30000
  timer = setTimeout(() => {
    timer = undefined
    refreshTokenSilently().catch(() => {})
  }, delay)
}

export function clearTokenRefreshSchedule() {
  clearTimeout(timer)
  timer = undefined
  removeStorage(META)
}

function isDue() {
  if (!useSession().token) return false
  const meta = ownMeta()
  const time = readTime(meta?.refreshBeforeAt)
  return !meta || (time > 0 && Date.now() >= time)
}

export function refreshTokenSilently(): Promise<unknown> {
  if (!renewal && isDue()) {
    renewal = renew().finally(() => {
      renewal = undefined
      startTokenRefreshSchedule()
    })
    return renewal
  }
  startTokenRefreshSchedule()
  return renewal ?? Promise.resolve()
}

async function renew() {
  const headers = { ...(await commonHeaders()), 'content-type': 'application/x-www-form-urlencoded' }
  const { body } = await post(`${useSession().baseUrl}/user/token/refresh`, headers, '', 30000)
  const answer = (body ?? {}) as Envelope
  const concernsUser = syncTokenRefreshResult(answer, headers.token)
  if (concernsUser && isSignInFailure(answer.statusCode)) navigateLogin()
  return answer
}

/**
 * Takes over a renewed token. False when the answer comes too late to say anything about the present sign-in: the user
 * has signed out or in again since the question was sent, or the token was renewed.
 */
export function syncTokenRefreshResult(answer: Partial<Envelope>, sent: string): boolean {
  if (sent !== useSession().token) return false
  if (answer.token) useSession().setToken(answer.token)
  if (typeof answer.statusCode === 'number' && answer.statusCode < 100) return true
  const { refreshBeforeAt, expireAt, serverTime } = (answer.data ?? {}) as Omit<Meta, 'token'>
  if (refreshBeforeAt && useSession().token) {
    setStorage(META, { token: useSession().token, refreshBeforeAt, expireAt, serverTime } satisfies Meta)
    clearTimeout(timer)
    timer = undefined
  }
  startTokenRefreshSchedule()
  return true
}
