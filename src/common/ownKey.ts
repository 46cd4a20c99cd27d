import { store } from '@/store'

/** A storage key for data of this user in this company only, as others may sign in on the same phone. */
export const ownKey = (name: string) => `${name}_${store.userInfo?.userId}_${store.userInfo?.enterpriseId}`
