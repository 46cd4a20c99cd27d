// With whom people share what lies on their own disk.
import type { Rights } from '../../src/api/sharing'
import { area, type Call, ok, refuse, stop } from '../answer'
import type { Item } from '../disk/item'
import { log } from '../disk/log'
import { reach } from '../disk/store'
import { sharersOf } from '../notes/views'
import { textOf } from '../time'

/**
 * Shown as the owner's own rights: nothing in a request can narrow them.
 */
const ALL: Rights = { isPermitEdit: true, isPermitDelete: true, isPermitDown: true }
type Sent = Record<'id' | 'userId' | 'userIds' | keyof Rights, string>
/**
 * Rights arrive as text, and only the exact word 'true' grants one. A missing right is false, not
 * left as it was.
 */
const rightsIn = ({ isPermitEdit, isPermitDelete, isPermitDown }: Sent): Rights => ({
  isPermitEdit: isPermitEdit === 'true',
  isPermitDelete: isPermitDelete === 'true',
  isPermitDown: isPermitDown === 'true',
})

/**
 * Wraps the handlers so that the item is looked up first and they run only for its owner, on disk
 * 1. They can rely on both and need not check again.
 */
const ofOwn = (answer: (item: Item, sent: Sent, call: Call) => unknown) => (sent: Sent, call: Call) => {
  const item = reach(call, sent.id)
  return item.disk === 1 && item.ownerId === call.me.id ? answer(item, sent, call) : stop('只能共享自己网盘中的文件')
}

export default area({
  '/disk/folder/ShareUserList': ofOwn((item, _, { world }) => {
    // The first entry that sharersOf gives is taken as the owner, so the order of its answer
    // matters here.
    const [owner, ...others] = sharersOf(world, { creatorId: item.ownerId, sharers: item.sharers, placeId: '' })
    const { isCreater, ...first } = owner!
    return ok([{ ...first, ...ALL, time: textOf(item.createdAt) }, ...others], '')
  }),
  '/disk/folder/Share': ofOwn((item, sent, call) => {
    // The owner is dropped from the chosen people. Choosing only oneself therefore leaves an empty
    // list and is refused like choosing nobody.
    const userIds = (JSON.parse(sent.userIds || '[]') as string[]).filter((id) => id !== item.ownerId)
    if (!userIds.length) return refuse('请选择共享人员')
    const added = userIds.map((userId) => ({ userId, time: Date.now(), ...rightsIn(sent) }))
    // Sharing again replaces a person's old entry instead of adding a second: with A and B on the
    // list, sending B and C gives A, the new B, then C.
    item.sharers = [...item.sharers.filter(({ userId }) => !userIds.includes(userId)), ...added]
    log(call, item, '共享')
    return ok()
  }),
  '/disk/folder/EditPermission': ofOwn((item, sent) => {
    const sharer = item.sharers.find(({ userId }) => userId === sent.userId)
    if (!sharer) return refuse('该成员已不在共享名单中')
    // Changes the entry in place, so the person keeps their position in the list and the time of
    // sharing.
    Object.assign(sharer, rightsIn(sent))
    return ok()
  }),
  '/disk/folder/cancelShare': ofOwn((item, sent, call) => {
    const ended = JSON.parse(sent.userIds || '[]') as string[]
    // Ids that are not on the list are simply ignored, so ending a share twice does no harm.
    item.sharers = item.sharers.filter(({ userId }) => !ended.includes(userId))
    log(call, item, '取消共享')
    return ok()
  }),
})
