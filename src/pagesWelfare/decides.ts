import type { Claim } from '@/api/welfare'
import { store } from '@/store'

/** Whether the claim waits for this user. */
export const decidesOn = ({ status, checkerList }: Claim) =>
  status === 0 && checkerList.some(({ id }) => id === store.userInfo?.userId)
