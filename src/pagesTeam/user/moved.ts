import { guid } from '@/service/ids'
import { store } from '@/store'

/** Where no answer came, the user's record tells whether he is in another team by now. */
export async function hasMoved() {
  // A new account begins without a team, and its record may not have come yet.
  const former = [guid, store.userInfo?.enterpriseId]
  const user = await store.account.getUserInfo().catch(() => undefined)
  return !!user && !former.includes(user.enterpriseId)
}
