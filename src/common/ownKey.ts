import { store } from '@/store'

/** Under which the phone keeps what is only for this user, in this company: others sign in on the same phone. */
export const ownKey = (name: string) => `${name}_${store.userInfo?.userId}_${store.userInfo?.enterpriseId}`
