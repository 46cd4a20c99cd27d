// The company's targets: some for each part that the first user can have in one, and many of years gone by.
import { departmentIdOf, idOf, people } from '../company'
import { DAY, HOUR } from '../time'
import { periodAt } from './periods'
import { type KeyResult, newKeyResult, newTarget, type Target } from './target'

/**
 * Splitting an empty text gives one empty name; the filter drops it, so missing names come out as
 * no ids.
 */
const ids = (names = '') => names.split(' ').filter(Boolean).map(idOf)
/**
 * The type numbers of the cycles in periods.ts. sampleOf also builds the cycle's id from them, as
 * cycle-3 for a quarterly target.
 */
const [YEARLY, QUARTERLY, MONTHLY, WEEKLY, CAMPAIGN] = [4, 3, 2, 1, 5]

/**
 * The optional fields are spread last in sampleOf, so they win over the values set before them.
 */
type Result = [name: string, completeNum: number, more?: Partial<KeyResult>]
/**
 * Takes fields of a target as they are, besides three that sampleOf translates: a department's
 * name, the names of those who take part, and key results in short form.
 */
interface More extends Partial<Omit<Target, 'keyResults'>> {
  department?: string
  joined?: string
  results?: Result[]
}
/** The first of the owners has made it. */
type Sample = [name: string, cycleType: number, owners: string, more: More]

/**
 * The place in this list makes the ids, and entries refer to each other by them, so new samples
 * belong at the end. The push on target-1-key-2 also needs target-4 to name that key result in
 * alignKeyResultIds, or it counts as 0.
 */
const SAMPLES: Sample[] = [
  [
    '年度合同收入同比增长百分之三十',
    YEARLY,
    '陈志远 董明哲 邓超',
    {
      score: 300,
      weight: 0.4,
      priority: 5,
      joined: '王建国 卢俊',
      remark: '以已回款的合同为准，不含政府补贴。\n每月 5 日前由财务部核对口径。',
      results: [
        ['新签 30 家年度合同客户', 60, { weight: 0.5, confidence: 7, explain: '合同期满一年，首付款已到账。' }],
        [
          '老客户续约率达到 92%',
          80,
          { weight: 0.3, confidence: 9, pushes: [{ keyResultId: 'target-4-key-2', completeValue: 40, pushValue: 10 }] },
        ],
        ['把重点客户从提出需求到首次上门的平均时间缩短到两个工作日以内', 0, { weight: 0.2 }],
      ],
    },
  ],
  [
    '提升移动端的使用体验',
    QUARTERLY,
    '王建国 李思涵',
    {
      level: 2,
      department: '研发中心',
      score: 120,
      weight: 0.25,
      confidenceIndicator: 1,
      joined: '陈志远 张伟',
      results: [['主要页面 1 秒内打开', 33.33, { weight: 1, confidence: 6 }]],
    },
  ],
  ['客户满意度提升到 95%', QUARTERLY, '卢俊 蒋欣妍', { level: 2, department: '客户服务部', score: 80 }],
  [
    '华东区续签与新签并进',
    QUARTERLY,
    '邓超 许晴 傅国强',
    {
      level: 2,
      department: '销售部',
      score: 200,
      weight: 0.5,
      alignId: 'target-1',
      alignKeyResultIds: ['target-1-key-1', 'target-1-key-2'],
      joined: '沈悦',
      results: [
        ['新签 12 家华东客户', 5, { weight: 0.6, unit: '家', targetNum: 12, confidence: 6 }],
        ['续签 40 家到期客户', 30, { weight: 0.4, unit: '家', targetNum: 40, confidence: 8 }],
      ],
    },
  ],
  [
    '完成三家战略客户的高层拜访',
    MONTHLY,
    '陈志远',
    {
      level: 3,
      score: 30,
      weight: 0.2,
      updateMode: 2,
      alignId: 'target-1',
      alignKeyResultIds: ['target-1-key-3'],
      results: [['完成拜访并留下纪要', 2, { unit: '次', targetNum: 3, weight: 1, confidence: 9 }]],
    },
  ],
  [
    '智慧园区、智能仓储与燃气安全三条产品线共用同一套设备接入平台，并在年底前完成老设备的迁移',
    YEARLY,
    '陈志远 王建国',
    {
      score: 1000000,
      weight: 0.125,
      confidenceIndicator: 2,
      joined: '谢雨欣 李思涵 张伟 刘洋 孙立军 高翔 宋佳',
      results: [['迁移 12000 台设备', 1250, { unit: '台', targetNum: 12000, weight: 0.8, confidence: 3 }]],
    },
  ],
  [
    '本周完成预算复核',
    WEEKLY,
    '陈志远 薛宝珍',
    { level: 3, score: 10, weight: 1, results: [['复核 8 个部门的预算', 8, { unit: '个', targetNum: 8, weight: 1 }]] },
  ],
  [
    '新品上市首批铺货 500 家门店',
    CAMPAIGN,
    '董明哲 萧然',
    {
      level: 2,
      department: '市场部',
      visibleRange: 1,
      joined: '陈志远 袁野',
      results: [['铺货门店', 120, { unit: '家', startingValue: 20, targetNum: 500, weight: 1, confidence: 5 }]],
    },
  ],
  ['校园招聘录用 20 人', QUARTERLY, '潘悦', { level: 2, department: '人力行政部', score: 60 }],
]

function sampleOf([name, cycleType, owners, more]: Sample, at: number): Target {
  // The short forms are taken out here, so that rest holds only fields of a target and can be
  // spread over the values below.
  const { department = '', joined, results = [], ...rest } = more
  const id = `target-${at + 1}`
  // Later samples are older: the first was made 10 hours ago, the second 15. Their key results
  // count as updated an hour after that, unless they still stand at their starting value, which
  // leaves updatedAt at 0.
  const createdAt = Date.now() - (at + 2) * 5 * HOUR
  return newTarget({
    id,
    name,
    cycleId: `cycle-${cycleType}`,
    date: periodAt(cycleType),
    creatorId: ids(owners)[0]!,
    responsibleIds: ids(owners),
    participantIds: ids(joined),
    departmentId: department ? departmentIdOf(department) : 0,
    createdAt,
    keyResults: results.map(([name, completeNum, own], index) =>
      newKeyResult({
        id: `${id}-key-${index + 1}`,
        name,
        completeNum,
        updatedAt: completeNum === (own?.startingValue ?? 0) ? 0 : createdAt + HOUR,
        ...structuredClone(own),
      }),
    ),
    ...structuredClone(rest), // each world changes its own
  })
}
/**
 * Each call builds new targets; map hands on the position that sampleOf makes ids and times from.
 */
export const sampleTargets = () => SAMPLES.map(sampleOf)

const WORKS = ['完成设备巡检', '回访重点客户', '清理超期工单', '整理交付资料', '核对库存差异', '更新培训课件']
const COUNT = 1000
/** Enough to show how a long list behaves: ten a week, from last week back. */
export const pastTargets = () =>
  Array.from({ length: COUNT }, (_, at): Target => {
    // Ten entries share a week: positions 0 to 9 lie 7 days back, 10 to 19 lie 14, and the last,
    // 999, lies 700.
    const time = Date.now() - (7 + 7 * Math.floor(at / 10)) * DAY
    // Owners go round by position; because of the - 1, the last of people never becomes one.
    const owner = people[at % (people.length - 1)]!.id
    // Type 1 keeps all four numbers of the period; the name below uses the first two.
    const date = periodAt(1, time)
    const name = `${date[0]}年第${date[1]}季度${WORKS[at % WORKS.length]}（${at + 1}）`
    const id = `target-past-${at + 1}`
    // The values go round through 70, 80, 90 and 100, so the long list shows differing progress.
    const keyResults = [newKeyResult({ id: `${id}-key-1`, name: '完成率', completeNum: 70 + (at % 4) * 10, weight: 1 })]
    return newTarget({
      id,
      name,
      cycleId: 'cycle-1',
      date,
      level: 3,
      creatorId: owner,
      responsibleIds: [owner],
      keyResults,
      createdAt: time,
    })
  })
