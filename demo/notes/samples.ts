/*
 * Builds the demo data for notes: a small tree of packages and folders, and the notes that lie in
 * them or in none. Two tables of positional tuples hold the content, and one function for each
 * turns its rows into records. Both clone their table on every call, so changes to the records
 * never reach the tables. Notes refer to places by id, so the ids in the two tables must agree.
 */
import { idOf } from '../company'
import { customFields } from '../tasks/fields'
import { newTask, type Task } from '../tasks/task'
import { HOUR, inDays } from '../time'
import { type NotePart, newPart, type Place, type Sharer } from './note'

const ME = '陈志远'
/**
 * Rights that aren't listed stay absent rather than false. The time is taken once, when the tables
 * below are built, and not on each call.
 */
const with_ = (name: string, ...rights: (keyof Sharer)[]): Sharer => {
  const allowed = Object.fromEntries(rights.map((right) => [right, true]))
  return { userId: idOf(name), time: Date.now() - 30 * HOUR, ...allowed }
}
const editor = (name: string) => with_(name, 'isPermitEdit')

/**
 * An empty parent makes a package, any other value names the folder or package around it. So
 * note-bag-2-3 lies in note-bag-2-2, and that in note-bag-2. Sharers stand only at the packages,
 * because allowedOn walks up the parents. The chain must never form a circle, or that walk
 * wouldn't end.
 */
const PLACES: [id: string, title: string, creator: string, parent: string, remark: string, sharers?: Sharer[]][] = [
  ['note-bag-1', '产品灵感', '谢雨欣', '', '看到的好设计、客户的一句话，都先记在这里。', [editor(ME), with_('张伟')]],
  ['note-bag-2', '办公室搬迁', ME, '', '三月底前完成，行政与 IT 一起推进。', [editor('张伟'), with_('潘悦')]],
  ['note-bag-2-1', '三楼会议室', ME, 'note-bag-2', ''],
  ['note-bag-2-2', '机房与网络', ME, 'note-bag-2', ''],
  ['note-bag-2-3', '机柜', ME, 'note-bag-2-2', ''],
  ['note-bag-3', '经营例会纪要', ME, '', ''],
]
export const samplePlaces = () =>
  structuredClone(PLACES).map(([id, title, creator, placeId, remark, sharers = []]): Place => {
    const followers = id === 'note-bag-2' ? [idOf(ME)] : []
    return { id, title, creatorId: idOf(creator), placeId, remark, sharers, followers }
  })

type Sample = [title: string, quadrant: number, placeId?: string, more?: Partial<Task>, part?: Partial<NotePart>]
/**
 * Splits at single spaces, so a name can't contain one. The ids start at item-1 for every note and
 * are unique only within it.
 */
const itemsOf = (names: string) => names.split(' ').map((name, at) => ({ id: `item-${at + 1}`, name, isFinish: false }))

const SAMPLES: Sample[] = [
  ['周末采购', 4, '', { id: 'check-note', checkItems: itemsOf('打印纸 硒鼓') }],
  [
    '客户拜访要点',
    1,
    '',
    {
      id: 'note-1',
      creatorId: idOf('林晓雯'),
      priority: 4,
      content: '<p>先听对方说<b>仓库的痛点</b>，再介绍方案。</p>',
      checkItems: itemsOf('带上样机 确认参会人'),
      fields: customFields(),
    },
    { sharers: [with_(ME, 'isPermitEdit', 'isPermitSend'), with_('张伟')] },
  ],
  ['展会物料清单', 2, '', { id: 'note-2', creatorId: idOf('宋佳') }, { sharers: [with_(ME)] }],
  [
    '准备董事会的问答材料',
    1,
    '',
    {
      id: 'note-3',
      priority: 5,
      score: 12,
      executorId: idOf('李思涵'),
      closingTime: inDays(5),
      content: '<p>重点准备<b>现金流</b>与二期投入两部分。</p>',
      checkItems: itemsOf('收集历次提问 核对财务数据'),
      workingHoursData: { estimated: 6, unit: 1 },
      fields: customFields(),
    },
  ],
  ['约王建国谈前端组的编制', 1, '', { priority: 4 }],
  ['梳理下半年的培训计划', 2],
  ['读完《供应链管理》第三章', 2, '', { priority: 1 }],
  ['回复协会的问卷', 3],
  ['更换办公室的绿植', 4, '', { priority: 2 }],
  ['通知各部门打包时间', 1, 'note-bag-2', { id: 'note-4', priority: 4, executorId: idOf('潘悦') }],
  ['比较三家搬家公司的报价', 1, 'note-bag-2', { priority: 5 }],
  ['确认新工位的座位图', 2, 'note-bag-2'],
  ['给老客户寄新地址卡片', 3, 'note-bag-2', { priority: 2 }],
  ['投影仪单独包装', 1, 'note-bag-2-1'],
  ['白板和会议桌不搬', 4, 'note-bag-2-1'],
  ['先迁移测试环境', 2, 'note-bag-2-2', { priority: 4 }],
  ['一季度例会：预算与招聘', 2, 'note-bag-3'],
  ['扫码后直接显示库位照片', 2, 'note-bag-1', { creatorId: idOf('谢雨欣') }],
  ['客户说：希望离线也能盘点', 1, 'note-bag-1', { creatorId: idOf('谢雨欣'), priority: 4 }],
]
export const sampleNotes = () =>
  structuredClone(SAMPLES).map(([title, quadrant, placeId = '', more, part], at): Task => {
    // The first row is 10 hours old, the second 15, the third 20, so the rows run from newest to
    // oldest.
    const createdAt = Date.now() - (at + 2) * 5 * HOUR
    const { executorId } = more ?? {}
    const note = newPart({ quadrant, placeId, executorIds: executorId ? [executorId] : [], ...part })
    // What the row brings comes last and wins: the first row is called check-note, not
    // note-sample-0.
    return newTask({ id: `note-sample-${at}`, title, creatorId: idOf(ME), isNote: true, createdAt, note, ...more })
  })
