// Renews the sign-in's token in time, and ends the sign-in. There is one timer, and one renewal at a time.
import { post } from '@/platform/http'
import { relaunch, topPage } from '@/platform/pages/stack'
import { setIconBadge } from '@/platform/push'
import { type Envelope, isSignInFailure } from './envelope'
import { commonHeaders } from './headers'
import { forgetSchedule, keepSchedule, type Schedule, timeLeft } from './schedule'
import { useSession } from './session'

const LOGIN = '/pagesTeam/login/index'
const LONGEST = 2 ** 31 - 1 // what a timer can hold: 24.8 days

let timer: ReturnType<typeof setTimeout> | undefined
let renewal: Promise<unknown> | undefined

/** Forgets the token, on the phone too. The user key and the last phone number stay. */
export function signOut() {
  clearTokenRefreshSchedule()
  setIconBadge(0)
  useSession().setToken('')
}

/** Ends the sign-in and opens the sign-in page, unless that is open already. All other pages close. */
export async function navigateLogin() {
  signOut()
  if (topPage()?.path !== LOGIN) await relaunch(LOGIN)
}

export function startTokenRefreshSchedule() {
  if (timer || renewal || !useSession().token) return
  const left = timeLeft()
  const delay = left === undefined ? 30000 : Math.min(Math.max(left, 60000), LONGEST)
  timer = setTimeout(() => {
    timer = undefined
    refreshTokenSilently().catch(() => {})
  }, delay)
}

function stopTimer() {
  clearTimeout(timer)
  timer = undefined
}

export function clearTokenRefreshSchedule() {
  stopTimer()
  forgetSchedule()
}

export function refreshTokenSilently(): Promise<unknown> {
  const isDue = !!useSession().token && (timeLeft() ?? 0) <= 0
  if (!renewal && isDue) {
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
 * Resolves when no renewal is under way, even if the last one has failed. During a renewal the service may stop taking
 * the old token at any moment.
 */
export const renewalOver = () => Promise.resolve(renewal).catch(() => {})

/** Resolves to whether the refused token was this sign-in's, and has been renewed since. */
export async function isRenewed(refused: string) {
  await renewalOver()
  return useSession().formerTokens.includes(refused)
}

/**
 * Takes over a renewed token, and the moment of its next renewal. Returns false if the token that was `sent` is no
 * longer the present one: the user has signed out or in again, or the token was renewed meanwhile.
 */
export function syncTokenRefreshResult(answer: Partial<Envelope>, sent: string): boolean {
  if (sent !== useSession().token) return false
  if (answer.token && answer.token !== sent) useSession().renewToken(answer.token)
  if (typeof answer.statusCode === 'number' && answer.statusCode < 100) return true
  const schedule = (answer.data ?? {}) as Schedule
  if (schedule.refreshBeforeAt && useSession().token) {
    keepSchedule(schedule)
    stopTimer()
  }
  startTokenRefreshSchedule()
  return true
}
