import { store } from '@/store'

/** Where no answer came, the user's record tells whether he is in another team by now. */
export async function hasMoved() {
  const before = store.userInfo?.enterpriseId
  const user = await store.account.getUserInfo().catch(() => undefined)
  return !!user && user.enterpriseId !== before
}
