import { relaunch, topPage } from '@/platform/pages/stack'
import { store } from '@/store'
import { clearTokenRefreshSchedule } from './token'

const LOGIN = '/pagesTeam/login/index'

/** Forgets the token, on the phone too. The user key and the last phone number stay. */
export function signOut() {
  clearTokenRefreshSchedule()
  store.config.setToken('')
}

/** Ends the sign-in and starts over on the sign-in page; what is typed there stays. */
export async function navigateLogin() {
  signOut()
  if (topPage()?.path !== LOGIN) await relaunch(LOGIN)
}
