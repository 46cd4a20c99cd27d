// What the demo company issues again and again, and what can be claimed there.
import type { CheckItemRecord } from '../../src/api/checkItem'
import { note } from '../changes'
import { departmentIdOf, idOf } from '../company'
import { customFields } from '../tasks/fields'
import { tasks } from '../tasks/store'
import { newTask, type Task } from '../tasks/task'
import { DAY, inDays } from '../time'
import type { World } from '../world'
import type { AutoTask, Reward, Terms } from './record'
import { type Rule, readRule } from './rule'

/**
 * Builds the sample automated tasks and claimable rewards from compact tables of tuples. A row
 * first goes through `sample`, which makes the part that is a plain task, and then gets what its
 * own kind needs: a parsed rule and executors for the one, terms, deadline and claims for the
 * other. `rewardSamples` also reads the task store, to link claims to tasks, and writes the
 * history notes into the world as it goes. Both tables are functions, so ids are looked up when
 * samples are asked for, not on import.
 */
const ME = '陈志远'

/** `items` names the check items. */
type More = Partial<Task> & { items?: string }
/**
 * Splits `items` at spaces and numbers them from 1, so two names under `auto-task-1` become
 * `auto-task-1-item-1` and `auto-task-1-item-2`. Names must therefore hold no space themselves.
 * Splitting an empty text gives one empty name, which the filter drops, leaving no items.
 */
function sample(id: string, title: string, creator: string, days: number, { items = '', ...more }: More) {
  const createdAt = Date.now() - days * DAY
  const checkItems = items
    .split(' ')
    .filter(Boolean)
    .map((name, at): CheckItemRecord => ({ id: `${id}-item-${at + 1}`, name, isFinish: false }))
  // `more` is spread last, so a row may override whatever is set before it.
  return newTask({ id, title, creatorId: idOf(creator), createdAt, changedAt: createdAt, checkItems, ...more })
}

/**
 * Department names are parted by spaces, with 全公司 standing for id 1. Claims run out at people
 * times count: the terms 5 and 2 allow ten claims, no more than two of them by one person.
 * `duration` is in hours and starts at the claim.
 */
const termsFor = (departments: string, peopleNumber: number, count: number, duration: number): Terms => ({
  departmentIds: departments.split(' ').map((name) => String(name === '全公司' ? 1 : departmentIdOf(name))),
  peopleNumber,
  count,
  duration,
})

type Recurring = [
  title: string,
  creator: string,
  executors: string,
  rule: Partial<Rule>,
  more: More & Partial<AutoTask>,
]
const weekends = { skipSaturdays: true, skipSundays: true }
/**
 * The rows cover the states 0, 1, 2 and -1, so that each step in `STEPS` has a sample it applies
 * to. One row must keep its `terms`, as `issuedSample` looks for it.
 */
const RECURRING = (): Recurring[] => [
  [
    '每周数据备份检查',
    '汪洋',
    '孙立军 胡文博',
    { cycleType: 2, cycle: '1|4', sendHour: 8, sendMinute: 30 },
    { status: 0, approverId: idOf(ME), score: 6, items: '核对备份日志 抽查一份还原 登记磁盘余量' },
  ],
  [
    '每日核对库存差异',
    ME,
    '范思哲',
    { ...weekends, skipHolidays: true },
    {
      status: 1,
      score: 3,
      runs: 42,
      priority: 4,
      checkerId: idOf('汪洋'),
      checkerType: 1,
      ccIds: [idOf('田野')],
      fields: customFields(),
      content: '<p>早会前核对<b>一号库</b>与二号库的系统数量，差异超过 3 件的当天说明原因。</p>',
      items: '导出系统库存 现场清点 登记差异',
      workingHoursData: { estimated: 2, unit: 1 },
    },
  ],
  [
    '整理上月差旅报销单据',
    ME,
    '薛宝珍',
    { cycleType: 3, cycle: '1|15', duration: 48, endCondition: 1, maxExecutions: 24 },
    { status: 2, score: 10, runs: 9, completeAttachment: true },
  ],
  [
    '评选本周客服之星',
    ME,
    '',
    { cycleType: 2, cycle: '5', sendHour: 16 },
    { status: 1, score: 15, runs: 6, terms: termsFor('客户服务部', 2, 1, 24), cancelHours: 26 },
  ],
  [
    '更换各楼层净水器的滤芯',
    ME,
    '戴维',
    { cycleType: 3, cycle: '10', intervalNum: 3 },
    { status: -1, score: 4, priority: 2 },
  ],
  [
    '组织全公司消防演练，汇总疏散用时、未到位人员和改进措施，并在三天内发布通报',
    '王建国',
    ME,
    { cycleType: 4, cycle: '6_1|11_9', sendHour: 14, duration: 72 },
    { status: 1, score: 30, runs: 3, priority: 5 },
  ],
]

export const autoTaskSamples = () =>
  RECURRING().map(([title, creator, executors, rule, more], at): AutoTask => {
    // These three are no part of a plain task, so they are held back here and added to the
    // finished record below.
    const { terms, cancelHours = 0, runs = 0, ...task } = more
    // Defaults that a row's own rule overrides: the expense row keeps nine o'clock but takes 48
    // hours instead of 8. Without a `cycleType`, `readRule` makes the rule a daily one.
    const start = { startDate: inDays(-60).slice(0, 10), sendHour: 9, duration: 8 }
    // The row with terms names nobody; the filter keeps its empty text from being looked up as a
    // person.
    const executorIds = executors.split(' ').filter(Boolean).map(idOf)
    // Ids and ages follow the position: the first row is `auto-task-1`, made 60 days ago, the
    // sixth `auto-task-6`, made 25 days ago. A row put in between renumbers those after it.
    const made = sample(`auto-task-${at + 1}`, title, creator, 60 - 7 * at, task)
    return { ...made, rule: readRule({ ...start, ...rule }), executorIds, terms, cancelHours, runs }
  })

type Claimed = [by: string, days: number, task: string]
type Offered = [id: string, title: string, creator: string, terms: Terms, more: More, claimed?: Claimed[]]
const REWARDS = (): Offered[] => [
  [
    'reward-1',
    '整理新品发布会的现场照片',
    '董明哲',
    termsFor('全公司', 3, 1, 50),
    { score: 50, items: '按环节分类 挑选二十张精修' },
    [['张伟', 1, '整理新品发布会的现场照片']],
  ],
  [
    'reward-2',
    '翻译海外客户的安装手册',
    '曹颖',
    termsFor('全公司', 5, 2, 72),
    { score: 120, priority: 4 },
    [[ME, 2, '翻译海外客户的安装手册']],
  ],
  [
    'reward-3',
    '为新同事录制一段报销流程讲解视频，并配上字幕',
    '潘悦',
    termsFor('总经办 财务部', 2, 1, 5),
    { score: 80, priority: 2, content: '<p>时长控制在<b>五分钟</b>以内，字幕用简体中文。</p>' },
  ],
  [
    'check-reward',
    '整理产品图库',
    ME,
    termsFor('市场部 产品设计部', 4, 2, 30),
    { score: 40, items: '按系列归档 补拍缺图' },
  ],
]

/** What has been done to them so far. */
function withPast(world: World, reward: Reward) {
  // The creator acts as the caller of the notes, so each sample's creator has to be among the
  // world's people.
  const me = world.people.find(({ id }) => id === reward.creatorId)!
  note({ world, me }, reward.id, { action: '新增', title: '发布了悬赏', time: reward.createdAt })
  for (const { userId: byId, time } of reward.claims)
    note({ world, me }, reward.id, { action: '接收', title: '领取了悬赏', byId, time })
  return reward
}

export const rewardSamples = (world: World) =>
  [
    issuedSample(),
    ...REWARDS().map(([id, title, creator, terms, more, claimed = []], at): Reward => {
      // A claim counts only if the claimant has a task of that very title. Otherwise it is left
      // out, so that no claim points to a missing task. Renaming the task in one place only would
      // silently drop the claim.
      const claims = claimed.flatMap(([by, days, title]) => {
        const task = tasks(world).find((one) => one.title === title && one.executorId === idOf(by))
        return task ? { userId: idOf(by), taskId: task.id, time: Date.now() - days * DAY } : []
      })
      const offered = sample(id, title, creator, 3 + at, { type: 4, ...more })
      // Deadlines lie 4, 5, 6 and 7 days ahead, so none of these rewards starts out closed.
      return { ...offered, ...terms, cancelTime: inDays(4 + at), isWithdrawn: false, claims }
    }),
  ].map((reward) => withPast(world, reward))

/** What last week's run of a recurring reward has left. */
function issuedSample(): Reward {
  // The samples are made anew here, yet the id agrees with the automated task listed elsewhere,
  // because it comes from the row's position alone.
  const source = autoTaskSamples().find(({ terms }) => terms)!
  return {
    ...sample('reward-issued', source.title, ME, 1, { type: 4, score: source.score, items: '统计好评 征集提名' }),
    ...source.terms!,
    rule: source.rule,
    sourceId: source.id,
    cancelTime: inDays(1),
    isWithdrawn: false,
    claims: [],
  }
}
