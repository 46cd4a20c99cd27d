// The network disk: everybody's own, the company's, and what colleagues share.
import type { DiskItem, DiskListQuery } from '../../src/api/disk'
import { area, type Call, ok, type PageAsked, pageInData, refuse } from '../answer'
import { entriesOf, recordsOf } from '../changes'
import { pack } from '../disk/archive'
import { type Item, ROOT } from '../disk/item'
import { log, logOf, logOfShared } from '../disk/log'
import { allowedOn, fileOf, items, placeFor, reach, reachAll, withAll, within } from '../disk/store'
import { attachment, files, ON_DISK, storeFile } from '../files'
import { picture } from '../honours/pictures'
import { nameOf, need } from '../people'
import { textOf } from '../time'

type Sent<T> = { [name in keyof T]: string }
/**
 * The ending includes its dot, and only the last one counts: 'a.tar.gz' gives '.gz'.
 */
const endingOf = (name = '') => /\.\w+$/.exec(name)?.[0] ?? ''
/**
 * Folders have no file and count as 0, whatever they contain.
 */
const sizeOf = (call: Call, item: Item) => fileOf(call.world, item)?.bytes.length ?? 0

/**
 * Without a file, the destructuring of {} leaves the image and size fields undefined, and the item
 * is shown as a folder.
 */
function shown(call: Call, item: Item): DiskItem {
  const { id, title, uploaderId, changedAt, color, sharers } = item
  const file = fileOf(call.world, item)
  const { isImage, url, thumbnail, fileSizeStr: sizeStr } = file ? attachment(file, call.me) : {}
  const uploadName = nameOf(call.world, uploaderId)
  const own = { id, title, uploadName, uploadTime: textOf(changedAt), isShare: sharers.length > 0 }
  return {
    ...own,
    ...allowedOn(call, item),
    isFolder: !file,
    isImage,
    url,
    thumbnail,
    sizeStr,
    format: endingOf(file?.name),
    color,
  }
}

/** What lies at the top of a disk. */
const topOf = ({ world, me }: Call, type: string) =>
  items(world).filter(({ disk, ownerId, parentId, sharers }) => {
    // Shared items are listed from any depth of a personal disk, since parentId is not looked at
    // here.
    if (type === '3') return disk === 1 && sharers.some(({ userId }) => userId === me.id)
    return parentId === ROOT && String(disk) === type && (disk === 2 || ownerId === me.id)
  })
/**
 * ROOT is no item, so it must be handled before reach, which looks an id up.
 */
function contentsOf(call: Call, id: string, type: string) {
  if (type === '2') need(call, 'Disk_EnterView')
  return id === ROOT ? topOf(call, type) : within(call.world, reach(call, id).id)
}

/**
 * Each gives a number that list sorts from high to low, so the newest or largest comes first.
 */
const ORDERS: Record<string, (item: Item, call: Call) => number> = {
  0: ({ createdAt }) => createdAt,
  1: (item, call) => sizeOf(call, item),
  2: ({ createdAt }) => createdAt,
  3: ({ changedAt }) => changedAt,
}

function list({ id, type, search, orderFilter, ...asked }: Sent<DiskListQuery> & PageAsked, call: Call) {
  const here = contentsOf(call, id, type)
  const words = search?.trim().toLowerCase()
  // A search also goes down into subfolders, while plain listing stays on one level.
  const found = words
    ? here.flatMap((one) => withAll(call.world, one)).filter(({ title }) => title.toLowerCase().includes(words))
    : here
  const order = ORDERS[orderFilter] ?? ORDERS[0]!
  // The Set drops an item found twice, as when a folder and something inside it are both shared.
  // Folders have no fileId, give 0 and so precede files, whatever the chosen order.
  const sorted = [...new Set(found)].sort(
    (one, other) => Number(!!one.fileId) - Number(!!other.fileId) || order(other, call) - order(one, call),
  )
  return pageInData(sorted, asked, (one) => shown(call, one))
}

const newItem = (call: Call, given: Pick<Item, 'title' | 'disk' | 'parentId' | 'ownerId'> & Partial<Item>): Item => {
  const now = Date.now()
  return { id: crypto.randomUUID(), uploaderId: call.me.id, createdAt: now, changedAt: now, sharers: [], ...given }
}
/**
 * The copy points to the same stored file, so no bytes are duplicated. It belongs to the new
 * place, has the caller as uploader and starts without sharers.
 */
function copy(call: Call, item: Item, place: Pick<Item, 'disk' | 'parentId' | 'ownerId'>) {
  const { title, color, fileId } = item
  const inside = within(call.world, item.id)
  const made = newItem(call, { title, color, fileId, ...place })
  items(call.world).unshift(made)
  // Children take the new disk and owner but hang below the copy just made, which rebuilds the
  // tree level by level.
  for (const one of inside) copy(call, one, { ...place, parentId: made.id })
}

interface Moved {
  sourceId: string
  targetId: string
  type: string
  diskType: string
}
function move({ sourceId, targetId, type, diskType }: Moved, call: Call) {
  const isCopy = type === '1'
  // Copying leaves the source as it was, so only moving asks for the right to edit it.
  const sources = reachAll(call, sourceId, isCopy ? undefined : 'isPermitEdit')
  const place = placeFor(call, targetId, diskType)
  // A folder put inside itself would become its own ancestor and could no longer be reached from
  // the top.
  if (sources.some((one) => withAll(call.world, one).some(({ id }) => id === targetId)))
    return refuse('不能放到文件夹自身或其子文件夹中')
  // Moving changes disk and owner for the whole subtree, but parentId only for its top. If A holds
  // B and goes into C, A gets C as its parent while B keeps A.
  for (const source of sources) {
    log(call, source, isCopy ? '复制' : '转移')
    if (isCopy) copy(call, source, place)
    else
      for (const one of withAll(call.world, source))
        Object.assign(one, place, one !== source && { parentId: one.parentId })
  }
  return ok()
}

/** A file by itself; folders and several files in one archive. */
function download({ ids }: { ids: string }, call: Call) {
  const wanted = reachAll(call, ids, 'isPermitDown')
  // Climbs from the item to the chosen top, whose title comes first: a.txt in May in Plans becomes
  // Plans/May/a.txt. Folders above the top are left out.
  const pathOf = (item: Item, top: Item): string => {
    const around = item !== top && items(call.world).find(({ id }) => id === item.parentId)
    return around ? `${pathOf(around, top)}/${item.title}` : item.title
  }
  // Only files yield entries, so empty folders are missing from the archive, and a choice of
  // nothing but empty folders is refused below.
  const packed = wanted.flatMap((top) =>
    withAll(call.world, top).flatMap((one) => {
      const file = fileOf(call.world, one)
      return file ? { path: pathOf(one, top), bytes: file.bytes } : []
    }),
  )
  if (!packed.length) return refuse('没有可以下载的文件')
  for (const one of wanted) log(call, one, '下载')
  // A single file is answered with its existing id; a single folder still goes into an archive.
  if (wanted.length === 1 && wanted[0]!.fileId) return ok(wanted[0]!.fileId, '')
  const archive = { id: crypto.randomUUID(), name: '网盘文件.zip', type: 'application/zip', bytes: pack(packed) }
  return ok(storeFile(call.world, { ...archive, ownerId: call.me.id }).id, '')
}

const DRAWINGS = {
  file: '<path d="M14 4h24l14 14v42H14z" fill="#4892e1"/><path d="M38 4v14h14" fill="#a9cdf2"/><path d="M22 30h22M22 40h22M22 50h14" stroke="#fff" stroke-width="3"/>',
  folder: '<path d="M4 12h22l6 8h28v34H4z" fill="#f6af54"/><path d="M4 26h56v28H4z" fill="#ffc978"/>',
}
const drawing = (name: keyof typeof DRAWINGS) => () =>
  picture(
    `<svg xmlns="http://www.w3.org/2000/svg" width="128" height="128" viewBox="0 0 64 64">${DRAWINGS[name]}</svg>`,
  )

export default area({
  '/app/disk/file.png': drawing('file'),
  '/app/disk/folder.png': drawing('folder'),
  '/disk/folder/list': list,
  '/disk/folder/topList': ({ id, type }: { id: string; type: string }, call: Call) => {
    const foldersIn = (list: Item[]) => list.filter(({ fileId }) => !fileId)
    const rows = foldersIn(contentsOf(call, id, type)).map(({ id, title }) => {
      // The count takes in files as well, whereas isHasChild looks at folders alone.
      const inside = within(call.world, id)
      return { id, title, count: inside.length, isHasChild: foldersIn(inside).length > 0 }
    })
    return ok(rows, '')
  },
  '/disk/folder/add': ({ id, title, color, type }: Record<string, string>, call: Call) => {
    if (!title?.trim()) return refuse('名称不能为空')
    const folder = newItem(call, { title: title.trim(), color, ...placeFor(call, id ?? ROOT, type ?? '1') })
    items(call.world).unshift(folder)
    log(call, folder, '新增', '新建')
    return ok()
  },
  '/disk/folder/edit': ({ id, title, color }: Record<string, string>, call: Call) => {
    const item = reach(call, id ?? '', 'isPermitEdit')
    if (!title?.trim()) return refuse('名称不能为空')
    log(call, item, '修改')
    // Only folders take a colour; for a file the last argument is false, which Object.assign
    // ignores.
    Object.assign(item, { title: title.trim(), changedAt: Date.now() }, !item.fileId && { color })
    return ok()
  },
  '/disk/move': move,
  '/disk/delete': ({ ids }: { ids: string }, call) => {
    for (const item of reachAll(call, ids, 'isPermitDelete')) {
      log(call, item, '删除')
      const gone = new Set(withAll(call.world, item))
      const left = items(call.world).filter((one) => !gone.has(one))
      // The array is emptied and refilled in place, because items hands out the world's own list
      // and replacing a local variable would delete nothing.
      items(call.world).splice(0, Number.POSITIVE_INFINITY, ...left)
    }
    return ok()
  },
  '/disk/download': download,
  '/disk/upload': ({ id, url, diskType }: Record<string, string>, call: Call) => {
    // The file's id is read from the query of its url: '?a=1&id=abc' gives 'abc'.
    const file = files(call.world).get(/[?&]id=([^&]+)/.exec(url ?? '')?.[1] ?? '')
    if (!file) return refuse('文件不存在，请重新上传')
    const place = placeFor(call, id ?? ROOT, diskType ?? '1')
    // Set after placeFor, so the file stays unmarked if that call stops the request.
    file.recordId = ON_DISK
    const item = newItem(call, { title: file.name, fileId: file.id, ...place })
    items(call.world).unshift(item)
    log(call, item, '上传')
    return ok()
  },
  '/disk/operateList': ({ type }: { type: string }, call) => {
    // Called for its effect, before the log is read.
    items(call.world) // the samples have a past
    if (type === '2') need(call, 'Disk_EnterView')
    // Type '3' reads the caller's log of shared items, '2' that of the company's disk, and other
    // types that of the caller's own.
    const id = type === '3' ? logOfShared(call.me.id) : logOf({ disk: type === '2' ? 2 : 1, ownerId: call.me.id })
    return ok(recordsOf(call, entriesOf(call.world, id)), '')
  },
})
