/*
 * Ties the token refresh, the signalr connection and the business-update marks to whether the app
 * is in the foreground. startServices sets up the listeners and resumes once itself; later each
 * foreground change runs show or hide, then reaches the page stack.
 */
import { onEdgeSwipe } from '@/platform/edgeSwipe'
import { letKeyboardClose } from '@/platform/keyboard'
import { onForeground, onPhoneBack } from '@/platform/lifecycle'
import { lockPortrait } from '@/platform/orientation'
import { setForeground, userBack } from '@/platform/pages/stack'
import { refreshTokenSilently, startTokenRefreshSchedule } from '@/service/signIn'
import { store } from '@/store'
import { followSignIn, signalr } from './signalr'

function resume() {
  // Nothing waits for the refresh, so a failed one neither keeps signalr from resuming nor ends as
  // an unhandled rejection.
  refreshTokenSilently().catch(() => {})
  signalr.resume()
}

function show() {
  store.businessUpdate.markForeground()
  resume()
}

function hide() {
  store.businessUpdate.markBackground()
  signalr.pause()
}

/** Starts everything that runs beside the pages until the app ends. */
export function startServices() {
  lockPortrait()
  letKeyboardClose()
  startTokenRefreshSchedule()
  followSignIn()
  resume()
  onPhoneBack(userBack)
  onEdgeSwipe(() => userBack('swipe'))
  onForeground((foreground) => {
    if (foreground) show()
    else hide()
    setForeground(foreground)
  })
}
