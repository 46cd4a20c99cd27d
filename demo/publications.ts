// What the company, or another of its systems, has told people in more than a line.
import { idOf } from './company'
import { storeFile } from './files'
import { lately } from './time'
import { records, type World } from './world'

export interface Publication {
  id: string
  title: string
  contents: string
  /** A colleague, or another system of the company. */
  author: string
  /**
   * The samples get `platform` when their author is a system, and `publication` otherwise.
   */
  about: 'publication' | 'platform'
  time: number
  /** Whom it was written to; by default everybody who has received it. */
  readerIds?: string[]
}

type Sample = [when: number, author: string, title: string, contents: string]
const SAMPLES: Sample[] = [
  [
    0.2,
    '潘悦',
    '本周六消防演练及值班安排',
    '各位同事：\n\n本周六上午十点进行消防演练，请注意：\n1. 听到警报后沿指示标志撤离，不要乘坐电梯；\n2. 在南门广场按部门集合点名；\n3. 值班同事演练后留在岗位。\n\n值班表见附件。',
  ],
  [
    1.1,
    '陈志远',
    '本周五下午三点召开季度经营分析会',
    '地点：三楼大会议室。\n请各部门负责人准备十分钟汇报，材料于周四下班前发给林晓雯。',
  ],
  [
    3.1,
    '薛宝珍',
    '报销流程调整：自下月起统一提交电子发票',
    '纸质发票不再受理。出差期间的费用请在返回后五个工作日内提交。',
  ],
  [
    5.1,
    '汪洋',
    '新版设备巡检规范已发布，请巡检人员本周内完成学习',
    '学习后请在巡检任务中确认，未确认的人员不能领取新的巡检任务。',
  ],
  [0.6, '门禁系统', '您的访客已到达前台', '访客：华成仪表 周经理\n来访事由：设备验收'],
  [8.1, '客户系统', '有 3 条客户线索等待分配', '线索来自本周的行业展会，请在两个工作日内分配。'],
  [9.2, '杜鹃', '食堂本周起提供低脂套餐', '每天中午在二号窗口供应，欢迎把口味建议告诉人力行政部。'],
]

/**
 * Makes the samples of a new world. The two files hang on `publication-1`, which is the first
 * entry of `SAMPLES`, since the ids below are made from the position. Whoever puts another sample
 * in front moves the roster and the poster to that one.
 */
export const publications = records('publications', (world: World) => {
  const file = { ownerId: idOf('潘悦'), recordId: 'publication-1' }
  // Files are stored as bytes; `TextEncoder` writes UTF-8, which the Chinese text needs.
  const bytes = (text: string) => new TextEncoder().encode(text)
  const list = '时间,值班人\n上午,杜鹃\n下午,戴维\n夜间,夏天\n'
  const poster =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 400" width="600" height="800"><path fill="#c8372d" d="M0 0h300v400H0z"/><text x="150" y="215" text-anchor="middle" font-family="sans-serif" font-size="48" fill="#fff">消防演练</text></svg>'
  storeFile(world, { ...file, id: 'duty-list', name: '值班表.csv', type: 'text/csv', bytes: bytes(list) })
  storeFile(world, { ...file, id: 'drill-poster', name: '演练海报.svg', type: 'image/svg+xml', bytes: bytes(poster) })
  return SAMPLES.map(([when, author, title, contents], at): Publication => {
    // A sample doesn't say of which kind it is; the end of its author's name does. 门禁系统 becomes a
    // platform message, 杜鹃 a publication. A person whose name ended in 系统 would be taken for a
    // system.
    const about = author.endsWith('系统') ? 'platform' : 'publication'
    // The position counts from 0 and the ids from 1. `readerIds` stays unset, so the default for
    // everybody applies.
    return { id: `publication-${at + 1}`, title, contents, author, about, time: lately(when) }
  })
})
