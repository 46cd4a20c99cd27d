// The company's projects: some for each part that the first user can have in one, and those of years gone by.
import { choose } from '../chance'
import { idOf, people } from '../company'
import { newTask, type Task } from '../tasks/task'
import { DAY, inDays, momentOf, textOf } from '../time'
import { newProject, type Project, Unsent } from './project'

/**
 * Splitting an empty string yields one empty name; the filter turns that into an empty list.
 */
const ids = (names: string) => names.split(' ').filter(Boolean).map(idOf)
/**
 * Numbers start at 1, so the second name of project-1 becomes project-1-group-2. The waiting tasks
 * refer to such ids, which makes the order of the names matter.
 */
const groupsOf = (id: string, names: string) =>
  names.split(' ').map((name, at) => ({ id: `${id}-group-${at + 1}`, name }))

/**
 * The days say when the project closes, counted from now, and it starts 60 days before that: 40
 * means begun 20 days ago, 90 means a start in 30 days, -2 means closed two days ago.
 */
type Sample = [name: string, creator: string, leaders: string, groups: string, days: number, more: Partial<Project>]
/**
 * The position makes the id, the first being project-1. Tasks name their project by that number,
 * so an insertion in the middle would move them to another one.
 */
const SAMPLES: Sample[] = [
  [
    '智慧园区二期',
    '陈志远',
    '王建国 谢雨欣 沈悦 卢俊',
    '需求 实施 验收',
    40,
    { status: 2, priority: 4, totalScore: 320, targetId: 'target-1', content: '<p>二期覆盖东区三栋厂房。</p>' },
  ],
  [
    '移动端 2.0',
    '王建国',
    '李思涵',
    '设计 开发 测试',
    15,
    {
      status: 2,
      priority: 5,
      totalScore: 180,
      targetId: 'target-2',
      isPrivate: true,
      memberIds: ids('陈志远 王建国 张伟 刘洋 宋佳 高翔'),
    },
  ],
  [
    '华东、华南与华北三个大区的渠道伙伴招募、培训与认证',
    '邓超',
    '邓超 许晴',
    '招募 培训',
    60,
    { status: 2, trouble: 1, totalScore: 1000000 },
  ],
  ['新办公区搬迁', '陈志远', '潘悦', '装修 搬运', 90, { priority: 2, totalScore: 60, toSplit: true }],
  ['质量体系年度认证', '陈志远', '赵敏', '准备', -2, { status: 3, totalScore: 200 }],
]

/**
 * The first closed 60 days ago and began 144 days ago, which is when the second closed: each takes
 * 84 days, back to back.
 */
const PAST =
  '展厅改造 年会筹备 官网改版 仓库盘点 客服系统升级 校园招聘 设备更新 消防改造 供应商评审 新品发布 门店巡检 数据迁移'
/**
 * The names are later split at single spaces, so the line breaks have to become spaces first, or
 * two cities would merge into one group.
 */
const CITIES =
  `北京 上海 广州 深圳 杭州 南京 苏州 成都 重庆 武汉 西安 天津 长沙 郑州 青岛 济南 大连 沈阳 宁波 厦门 福州 合肥
无锡 昆明 南昌 南宁 贵阳 太原 兰州 海口 长春 哈尔滨 石家庄 银川 西宁 温州 佛山 东莞 珠海 中山 惠州 泉州 常州 徐州 扬州 烟台 潍坊
洛阳 绵阳 桂林`.replaceAll('\n', ' ')
const BIG = 'project-big'

/**
 * Built anew at each call, so the dates follow the current day and the projects can be changed
 * without touching another world's.
 */
export const sampleProjects = (): Project[] => [
  ...SAMPLES.map(([name, creator, leaders, groups, days, more], at) => {
    const id = `project-${at + 1}`
    // The extras come last and win over the defaults; without a status among them a project stays
    // at 0. They are cloned because SAMPLES is shared, and lists such as memberIds would otherwise
    // be too.
    return newProject({
      id,
      name,
      creatorId: idOf(creator),
      leaderIds: ids(leaders),
      groups: groupsOf(id, groups),
      startTime: inDays(days - 60, '09:00'),
      closingTime: inDays(days),
      createdAt: Date.now() - (at + 20) * DAY,
      ...structuredClone(more),
    })
  }),
  newProject({
    id: BIG,
    name: '全国门店数字化改造',
    status: 4,
    creatorId: idOf('汪洋'),
    leaderIds: ids('汪洋 卢俊'),
    groups: groupsOf(BIG, CITIES),
    startTime: inDays(-150, '09:00'),
    closingTime: inDays(-31),
    createdAt: Date.now() - 160 * DAY,
  }),
  ...PAST.split(' ').map((name, at) =>
    newProject({
      id: `project-past-${at + 1}`,
      name,
      status: 4,
      creatorId: idOf(choose(['王建国', '潘悦', '陈志远'], at)),
      leaderIds: ids(choose(['赵敏', '董明哲 萧然', '杜鹃', '汪洋'], at)),
      startTime: inDays(-60 - 84 * (at + 1), '09:00'),
      closingTime: inDays(-60 - 84 * at),
      createdAt: momentOf(inDays(-70 - 84 * (at + 1))),
    }),
  ),
]

type Waits = [title: string, project: number, creator: string, executor: string, status: number, more?: Partial<Task>]
/**
 * Here too the position makes the id, and preIds rely on it: plan-task-6 is the first task of
 * project 4, which the contract after it waits for.
 */
const WAITING: Waits[] = [
  [
    '订单接口改造',
    2,
    '张伟',
    '刘洋',
    Unsent.proposed,
    { score: 12, content: '<p>下单与退单接口改为<b>幂等</b>。</p>' },
  ],
  ['压力测试报告', 2, '李思涵', '高翔', Unsent.inApproval, { score: 60, approverId: idOf('陈志远') }],
  ['应用商店的截图与介绍', 2, '李思涵', '宋佳', Unsent.passed, { score: 6 }],
  ['灰度发布与回滚演练', 2, '李思涵', '张伟', Unsent.waiting, { preIds: ['plan-task-3'] }],
  ['注册与登录的埋点', 2, '李思涵', '', Unsent.failed, { priority: 4 }],
  ['比选装修供应商', 4, '潘悦', '杜鹃', Unsent.passed, { score: 10, groupId: 'project-4-group-1', priority: 4 }],
  [
    '签订装修合同',
    4,
    '潘悦',
    '戴维',
    Unsent.passed,
    { score: 5, groupId: 'project-4-group-1', preIds: ['plan-task-6'] },
  ],
  [
    '发布搬迁通知',
    4,
    '潘悦',
    '夏天',
    Unsent.passed,
    { sendTime: inDays(30, '09:00'), closingTime: inDays(32), isLandmark: true },
  ],
  ['清点并打包各部门的资料', 4, '潘悦', '', Unsent.passed, { groupId: 'project-4-group-2' }],
  ['把机房的服务器迁到新办公区', 4, '胡文博', '胡文博', Unsent.proposed, { score: 20, groupId: 'project-4-group-2' }],
]
/**
 * Closing times lie three days apart, so the first task is due in 4 days and the fourth in 13,
 * unless the extras, spread last, set their own.
 */
const waiting = ([title, project, creator, executor, status, more]: Waits, at: number) =>
  newTask({
    id: `plan-task-${at + 1}`,
    title,
    type: 3,
    status,
    planId: `project-${project}`,
    creatorId: idOf(creator),
    executorId: idOf(executor),
    checkerId: idOf(project === 2 ? '李思涵' : '潘悦'),
    closingTime: inDays(4 + 3 * at),
    createdAt: Date.now() - (at + 1) * 9 * 3600000,
    ...structuredClone(more), // each world changes its own
  })

/**
 * Twenty works, split at spaces and line breaks alike, for each of the fifty cities make the
 * thousand tasks.
 */
const WORKS =
  `门头测量 网络布线 收银机安装 电子价签 客流相机 会员系统 库存对接 员工培训 试营业 验收 安防改造 照明改造 屏幕安装 扫码点单 自助退换
配送对接 数据核对 旧机回收 票据设置 满意度回访`.split(/\s/)
/**
 * Filled by the first call and kept from then on, so the times in it stay relative to that call,
 * even for worlds made later.
 */
let made: Readonly<Task>[] | undefined
/** A thousand in fifty groups, which show how a large project behaves. All worlds share them. */
function many() {
  made ??= CITIES.split(' ').flatMap((city, group) =>
    WORKS.map((work, at) => {
      // The first group was made 100 days ago and the last 51. With 20 days to closing, the last
      // tasks end 31 days ago, together with their project.
      const time = Date.now() - (100 - group) * DAY
      // Writing to a frozen task throws, so a change in one world can't reach the others. Code
      // that wants to change one goes through findUnsent, which puts a copy into that world's
      // list.
      return Object.freeze(
        newTask({
          id: `plan-task-${city}-${at + 1}`,
          title: `${city}${work}`,
          type: 3,
          status: choose([Unsent.passed, Unsent.proposed, Unsent.ended], group, at),
          planId: BIG,
          groupId: `${BIG}-group-${group + 1}`,
          creatorId: idOf('汪洋'),
          executorId: people[(7 * group + at) % (people.length - 1)]!.id,
          checkerId: idOf(choose(['汪洋', '卢俊'], group)),
          priority: 1 + (at % 5),
          score: at % 9,
          closingTime: textOf(time + 20 * DAY),
          createdAt: time,
        }),
      )
    }),
  )
  return made
}
/**
 * The spread makes a new array for each call. Removing a task or swapping in a copy then alters
 * one list and leaves the shared one whole.
 */
export const sampleTasks = (): Task[] => [...WAITING.map(waiting), ...many()]
