import type { Claim } from '@/api/welfare'
import { isMe } from '@/common/isMe'

/** Whether the claim waits for this user. */
export const decidesOn = ({ status, checkerList }: Claim) => status === 0 && checkerList.some(({ id }) => isMe(id))
