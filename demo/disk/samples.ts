/*
 * Turns a table of owners and short tuples into the items that a world's disk begins with. The
 * table and the pictures are made once, as the module loads, while `sampleItems` runs for a given
 * world: it makes the items, stores content for those that are files, and logs the creation of the
 * first item in each list. An item's position in its list decides its age and its content, so
 * moving an entry changes both.
 */
import { note } from '../changes'
import { idOf } from '../company'
import { ON_DISK, storeFile } from '../files'
import { DAY, HOUR } from '../time'
import type { World } from '../world'
import { type Item, ROOT, type Sharer } from './item'
import { logOf } from './log'
import { paint } from './picture'

const ME = '陈志远'
/**
 * Rights that aren't named stay absent, so `shared(ME)` lets somebody see an item and nothing
 * more. The time is reckoned when the table is built, not when a world is.
 */
const shared = (name: string, ...rights: (keyof Sharer)[]): Sharer => {
  const allowed = Object.fromEntries(rights.map((right) => [right, true]))
  return { userId: idOf(name), time: Date.now() - 2 * DAY, ...allowed }
}

type Sample = [id: string, title: string, parentId?: string, more?: Partial<Item>]
/** Those of whom, on which disk. A title with an ending is a file. */
const DISKS: [owner: string, disk: 1 | 2, ...Sample[]][] = [
  [
    ME,
    1,
    ['disk-contracts', '合同与协议', ROOT, { color: '#F6AF54', sharers: [shared('张伟', 'isPermitDown')] }],
    ['disk-photos', '现场照片', ROOT, { color: '#2CCCDA' }],
    ['disk-empty', '待整理'],
    ['disk-notes', '董事会问答提纲.txt'],
    ['disk-budget', '年度预算.csv', ROOT, { sharers: [shared('林晓雯', 'isPermitEdit', 'isPermitDown')] }],
    ['disk-plant', '新厂区远景.png'],
    ['disk-supply', '供货协议（2027 年修订）.txt', 'disk-contracts'],
    ['disk-old', '历年合同', 'disk-contracts'],
    ['disk-lease', '办公楼租赁合同.txt', 'disk-old'],
    ...Array.from({ length: 63 }, (_, at): Sample => {
      return [`disk-photo-${at + 1}`, `巡检照片 ${String(at + 1).padStart(3, '0')}.png`, 'disk-photos']
    }),
  ],
  [
    '潘悦',
    2,
    ['disk-rules', '规章制度', ROOT, { color: '#7076FA' }],
    ['disk-brand', '品牌素材', ROOT, { color: '#FC587B' }],
    ['disk-phones', '公司通讯录.csv'],
    ['disk-travel', '差旅报销制度.txt', 'disk-rules'],
    ['disk-logo', '展台背景.png', 'disk-brand'],
  ],
  [
    '王建国',
    1,
    ['disk-designs', '技术方案', ROOT, { sharers: [shared(ME, 'isPermitEdit', 'isPermitDelete', 'isPermitDown')] }],
    ['disk-review', '架构评审记录.txt', 'disk-designs'],
    ['disk-plan', '研发排期.csv', ROOT, { sharers: [shared(ME, 'isPermitDown')] }],
    ['disk-board', '机房照片.png', ROOT, { sharers: [shared(ME)] }],
  ],
]

const TEXTS = {
  txt: '一、背景\n本文件供内部讨论使用。\n\n二、要点\n1. 目标明确，责任到人。\n2. 每周更新一次进展。\n',
  csv: '\uFEFF项目,负责人,金额\n设备采购,汪洋,320000\n市场推广,董明哲,180000\n',
}
const TYPES = { txt: 'text/plain', csv: 'text/csv', png: 'image/png' }
/**
 * Painted once and handed to every world, since painting goes through each dot.
 */
const pictures = [1, 2, 3].map(paint)

export const sampleItems = (world: World): Item[] =>
  DISKS.flatMap(([owner, disk, ...samples]) => {
    const ownerId = idOf(owner)
    // If the owner isn't among the people of this world, the first person stands in as author of
    // the log entry; the item keeps its `ownerId`.
    const author = { world, me: world.people.find(({ id }) => id === ownerId) ?? world.people[0]! }
    return samples.map(([id, title, parentId = ROOT, more], at): Item => {
      const createdAt = Date.now() - (at + 3) * 7 * HOUR
      // Takes what follows the first dot, so a title may hold only one. A folder's title has none,
      // which leaves both `kind` and `fileId` undefined.
      const kind = title.split('.')[1] as keyof typeof TYPES | undefined
      const fileId = kind && `${id}-file`
      if (kind && fileId) {
        // Files differ by position: 办公楼租赁合同.txt, at 8, holds its text nine times.
        const bytes = kind === 'png' ? pictures[at % 3]! : new Uint8Array(Buffer.from(TEXTS[kind].repeat(1 + at)))
        storeFile(world, { id: fileId, name: title, type: TYPES[kind], bytes, ownerId, recordId: ON_DISK })
      }
      // The wording says folder, so each list has to begin with one.
      if (!at)
        note(author, logOf({ disk, ownerId }), { action: '新增', title: `新建了文件夹「${title}」`, time: createdAt })
      const own = { id, title, parentId, disk, ownerId, uploaderId: ownerId, fileId, createdAt, changedAt: createdAt }
      return { ...own, sharers: [], ...structuredClone(more) } // which each company then changes for itself
    })
  })
