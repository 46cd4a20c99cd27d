// What lies on the network disk, and who may do what with it.
import type { Rights } from '../../src/api/sharing'
import { type Call, find, stop } from '../answer'
import { files, type StoredFile } from '../files'
import { rightOf } from '../people'
import { records, type World } from '../world'
import { type Item, ROOT } from './item'
import { sampleItems } from './samples'

export const items = records('diskItems', sampleItems)
export const within = (world: World, parentId: string) => items(world).filter((one) => one.parentId === parentId)
/** An item with all that lies in it. */
export const withAll = (world: World, item: Item): Item[] => [
  item,
  ...within(world, item.id).flatMap((one) => withAll(world, one)),
]
export const fileOf = (world: World, { fileId = '' }: Item): StoredFile | undefined => files(world).get(fileId)

const ALL: Rights = { isPermitEdit: true, isPermitDelete: true, isPermitDown: true }
const RIGHTS = ['isPermitEdit', 'isPermitDelete', 'isPermitDown'] as const

/** The item and the folders around it. */
const lineOf = (world: World, item: Item): Item[] => {
  const around = items(world).find(({ id }) => id === item.parentId)
  return [item, ...(around ? lineOf(world, around) : [])]
}
/** Nothing for whom it isn't there. What holds for a folder holds for all in it. */
export function allowedOn({ world, me }: Call, item: Item): Rights | undefined {
  if (item.disk === 2) return rightOf(world, me, 'Disk_EnterView') ? ALL : undefined
  if (item.ownerId === me.id) return ALL
  const given = lineOf(world, item).flatMap(({ sharers }) => sharers.filter(({ userId }) => userId === me.id))
  if (given.length) return Object.fromEntries(RIGHTS.map((right) => [right, given.some((one) => one[right])]))
}

/** The item, or the call ends with a refusal. */
export function reach(call: Call, id: string, needed?: keyof Rights): Item {
  const gone = '文件已被删除，或不再与您共享'
  const item = find(items(call.world), id, gone)
  const allowed = allowedOn(call, item) ?? stop(gone)
  return needed && !allowed[needed] ? stop('您没有此操作的权限') : item
}
export const reachAll = (call: Call, ids: string, needed?: keyof Rights) =>
  (JSON.parse(ids || '[]') as string[]).map((id) => reach(call, id, needed))

/** Where something new comes to lie: in a folder, or at the root of a disk. */
export function placeFor(call: Call, folderId: string, disk: string): Pick<Item, 'parentId' | 'disk' | 'ownerId'> {
  if (folderId !== ROOT) {
    const folder = reach(call, folderId, 'isPermitEdit')
    return folder.fileId ? stop('请选择文件夹') : { parentId: folderId, disk: folder.disk, ownerId: folder.ownerId }
  }
  if (disk === '2' && !rightOf(call.world, call.me, 'Disk_EnterView')) stop('您没有此操作的权限')
  if (disk !== '1' && disk !== '2') stop('请选择文件夹')
  return { parentId: ROOT, disk: disk === '2' ? 2 : 1, ownerId: call.me.id }
}
