import type { LoginResult } from '@/api/account'
import { openPage, relaunch } from '@/platform/pages/stack'
import { removeSpare } from '@/platform/storage'
import type { Envelope } from '@/service/request'
import { store } from '@/store'

/** Takes over a new sign-in and opens what comes next: the workbench, or the wizard for who has no team yet. */
export function loginSuccessAfter({ statusCode, data }: Envelope<LoginResult>) {
  store.config.setToken(data.token)
  store.config.setUserKey(data.userKey)
  store.account.setUserInfo(data.userInfo)
  removeSpare(data.userInfo?.userId)
  store.account.getUserConfig()
  const wizard = (step: number) => openPage('/pagesTeam/user/reg/reg', { step })
  if (statusCode === 100) setTimeout(() => relaunch('/pages/index/index'), 200)
  else if (statusCode === 106) setTimeout(() => wizard(1), 200)
  else if (statusCode === 107) setTimeout(() => wizard(3), 200)
  else wizard(1)
}
