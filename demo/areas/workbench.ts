import type { ExecuteInfo } from '../../src/api/standard'
import type { AppUpdate, QuickTile, RewardTask, WeekReview } from '../../src/api/workbench'
import { area, ok, refuse } from '../answer'
import type { Person } from '../company'
import { tasks } from '../tasks/store'
import { idOf, newTask } from '../tasks/task'
import { inDays } from '../tasks/time'
import { records, tell, type World } from '../world'
import { pendingCounts, tileCounts } from './pending'

const NAMES = {
  DQR: '待确认',
  DSH: '待审核',
  ZXGZ: '执行工作',
  XSRW: '悬赏任务',
  BQ: '便签',
  XJHB: '写汇报',
  GXSQ: '贡献申请',
  ChatAI: 'AI 助手',
  XJRW: '新建任务',
  CSGW: '草稿工作',
  HB: '工作汇报',
  KB: '任务看板',
  RW: '历史任务',
  WDGX: '我的贡献',
  JCGX: '基础贡献',
  GXBZ: '贡献标准',
  RYQ: '荣誉墙',
  PHB: '排行榜',
  QJTX: '请假调休',
  RWTJ: '任务统计',
  HBTJ: '汇报统计',
  GXTJ: '贡献统计',
  Disk: '网盘',
  WJGL: '文件管理',
  Project: '项目',
  XJXM: '新建项目',
  Target: '目标',
  XJMB: '新建目标',
  Welfare: '福利商城',
  EmployeeInterview: '员工面谈',
  Performance: '绩效考核',
  Salary: '工资条',
  EquipmentInspection: '设备巡检',
  TransportManage: '运输管理',
  TransportDriver: '司机运单',
  DataCenter: '数据中心',
  AssuranceTask: '保障任务',
}

const desks = records('desks', () => new Map<string, number[]>())
/** The tiles that a person has chosen. */
function deskOf(world: World, { id }: Person) {
  const desk = desks(world).get(id) ?? [1, 2, 3, 4, 5, 6, 7, 8]
  if (!desks(world).has(id)) {
    desks(world).set(id, desk)
    setTimeout(() => receiveTask(world, id), 20000).unref()
  }
  return desk
}

/** A colleague hands over one more task, while its receiver looks on. */
function receiveTask(world: World, executorId: string) {
  const creatorId = idOf(executorId === idOf('王建国') ? '赵敏' : '王建国')
  const task = newTask({ title: '核对展会物料的到货清单', creatorId, executorId, closingTime: inDays(2) })
  tasks(world).unshift(task)
  const event = { businessType: 1, module: 'task', businessId: task.id, eventId: crypto.randomUUID() }
  tell(world, 'updatebusinessdata', event, [executorId])
}

function tilesOf(world: World, me: Person) {
  const counts: Record<string, number> = tileCounts(world, me)
  return Object.entries(NAMES).map(
    ([value, name], at): QuickTile => ({
      index: at + 1,
      value,
      name,
      icon: 'icon-renwu',
      dealNum: counts[value] ?? -1,
    }),
  )
}

const xAxisData = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']
const WEEK_TASKS: WeekReview<'completeData' | 'noCompleteData'> = {
  chartData: { xAxisData, completeData: [4, 6, 3, 7, 5, 1, 0], noCompleteData: [2, 1, 3, 2, 4, 0, 0] },
}
const WEEK_SCORES: WeekReview<'taskScore' | 'reportScore' | 'otherScore'> = {
  chartData: {
    xAxisData,
    taskScore: [8, 12, 6, 15, 10, 2, 0],
    reportScore: [2, 2, 2, 2, 2, 0, 0],
    otherScore: [0, 5, 0, 0, 3, 0, 0],
  },
}

const REWARDS: RewardTask[] = [
  { id: 'reward-1', title: '整理新品发布会的现场照片', score: 50 },
  { id: 'reward-2', title: '翻译海外客户的安装手册', score: 120 },
  { id: 'reward-3', title: '为新同事录制一段报销流程讲解视频，并配上字幕', score: 80 },
]

const STANDARDS: ExecuteInfo[] = [
  {
    cycleStr: '每周',
    itemList: [
      { ask: '审核下属汇报不少于5份', progress: 0.8 },
      { ask: '派发任务不少于10个', progress: 1 },
    ],
    reward: 20,
    deduct: 10,
  },
  { cycleStr: '每月', itemList: [{ ask: '与每位下属面谈一次', progress: 0.456 }], reward: 50, deduct: 0 },
]

export default area({
  '/task/taskInfo/getReceiveCount': (_, { world, me }) => {
    const { all, task } = pendingCounts(world, me)
    return ok({ waitCount: all, taskCount: task })
  },
  '/task/rewardTask/waitList': () => ok(REWARDS, '', { total: REWARDS.length }),
  '/user/userManage/GetIconButtonList': (_, { world, me }) => {
    const systems = tilesOf(world, me)
    return ok({ custom: deskOf(world, me).map((index) => systems[index - 1]), systems })
  },
  '/user/userManage/SetIconButton': ({ iconIndex }: { iconIndex: string[] }, { world, me }) => {
    const tiles = iconIndex.map(Number)
    const known = Object.keys(NAMES).length
    if (new Set(tiles).size < tiles.length || tiles.some((one) => !(one >= 1 && one <= known)))
      return refuse('快捷入口不存在')
    desks(world).set(me.id, tiles)
    return ok()
  },
  '/user/userManage/WeekTaskReview': () => ok(WEEK_TASKS),
  '/user/userManage/WeekScoreReview': () => ok(WEEK_SCORES),
  '/score/systemStandard/myExecuteInfo': (_, { me }) => ok(me.isManager ? STANDARDS : []),

  '/comm/comm/appUpdate': () => ok({ isUpdate: false } satisfies AppUpdate),
  '/qrCode/standard/check': ({ id }: { id: string }) => (id ? ok() : refuse('二维码无效')),
  '/score/standard/check': ({ id }: { id: string }) => (id ? ok() : refuse('二维码无效')),
  '/assuranceTask/qrcode/resolve': ({ content }: { content: string }) => {
    const objectId = content.split('|')[2]
    return objectId ? ok({ targetType: 'objectStatus', objectId }) : refuse('二维码无效')
  },
  '/report/template/usingList': () =>
    ok([
      { id: 'template-1', name: '日报' },
      { id: 'template-2', name: '周报' },
    ]),
})
