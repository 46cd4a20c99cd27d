import type { LoginResult } from '@/api/account'
import { openPage, relaunch } from '@/platform/pages/stack'
import { removeSpare } from '@/platform/storage'
import type { Envelope } from '@/service/request'
import { store } from '@/store'

/** Stores a new sign-in and opens the next page: the workbench, or the wizard for users without a team. */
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
