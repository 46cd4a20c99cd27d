import { idKey } from '@/service/ids'
import { store } from '@/store'

/** Whether the id is that of the signed-in user. */
export const isMe = (id: unknown) => !!id && idKey(id) === idKey(store.userInfo?.userId)
