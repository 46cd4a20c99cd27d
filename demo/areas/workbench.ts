/*
 * Answers the workbench of one person: the tiles they may see, the ones they pinned, and two
 * charts of the current week. A tile is known by its place in one table of names, and a saved
 * choice holds nothing but those places, so reading and saving both depend on that table's order.
 * The two reviews go through the days of the same week and differ in what they add up for each.
 */
import type { AppUpdate, QuickTile, WeekReview } from '../../src/api/workbench'
import { area, ok, refuse } from '../answer'
import type { Person } from '../company'
import { GAS_TILES } from '../gas/kinds'
import { hasTile } from '../gas/orders'
import { rightOf } from '../people'
import { type Points, pointsOf, sum, thisWeek } from '../points'
import { shared } from '../shares'
import { isDone } from '../tasks/states'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { dayOf } from '../time'
import { drives } from '../transport/lists'
import { isManager } from '../transport/rights'
import { kept, type World } from '../world'

/**
 * The order matters: a tile's index is its place here, counted from 1, and saved choices refer to
 * it. The default choice of 1 to 8 is DQR to ChatAI. A name put in the middle would turn the
 * choices behind it into other tiles.
 */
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
  RW: '任务',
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
  TransportDriver: '货运',
  DataCenter: '数据中台',
  AssuranceTask: '保障任务',
  ...GAS_TILES,
}

/** Who has a tile that isn't everybody's. */
const HOLDERS: Record<string, (world: World, me: Person) => boolean> = {
  TransportManage: isManager,
  TransportDriver: (world, { id }) => drives(world, id),
  DataCenter: (world, me) => rightOf(world, me, 'Screen_View') > 0,
  ...Object.fromEntries(Object.keys(GAS_TILES).map((value) => [value, hasTile(value)])),
}

/**
 * Labels and figures meet by position alone, so thisWeek has to yield its days in this order.
 */
const xAxisData = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']

/**
 * By a person's id. No entry means the default eight, while a saved empty list stays empty, as ??
 * replaces only what is missing.
 */
const desks = kept('desks', () => new Map<string, number[]>())
/** The tiles that a person has chosen. */
const deskOf = (world: World, { id }: Person) => desks(world).get(id) ?? [1, 2, 3, 4, 5, 6, 7, 8]

function tilesOf(world: World, me: Person) {
  // Other areas contribute the counts. Where two name the same tile, the later one wins.
  const counts: Record<string, number> = Object.assign({}, ...shared('counts').map((ask) => ask(world, me)))
  // A count of 0 is kept, and -1 tells that nobody counts for this tile.
  const tiles = Object.entries(NAMES).map(
    ([value, name], at): QuickTile => ({
      index: at + 1,
      value,
      name,
      icon: 'icon-renwu',
      dealNum: counts[value] ?? -1,
    }),
  )
  // Comes after the numbering, so that an index means the same tile for everybody. A tile without
  // an entry in HOLDERS is open to all.
  return tiles.filter(({ value }) => HOLDERS[value]?.(world, me) ?? true)
}

/** What a person has finished each day of this week, and what was due then and isn't. */
function weekTasks(world: World, { id }: Person): WeekReview<'completeData' | 'noCompleteData'> {
  const own = tasks(world).filter(({ executorId, isNote }) => executorId === id && !isNote)
  const count = (fits: (task: Task, day: string) => boolean) =>
    thisWeek().map((day) => own.filter((task) => fits(task, day)).length)
  // An open task counts on the day it is due, a finished one on the day it was finished: due on
  // Monday and done on Wednesday, it shows on Wednesday only. An open task without a closing time
  // shows nowhere.
  return {
    chartData: {
      xAxisData,
      completeData: count((task, day) => isDone(task) && dayOf(task.completedAt) === day),
      noCompleteData: count((task, day) => !isDone(task) && task.closingTime.startsWith(day)),
    },
  }
}

/**
 * Asks for each day by itself, so a list's position is its day. The last series takes whatever the
 * first two leave, and thus the three add up to the day's points.
 */
function weekScores(world: World, { id: userId }: Person): WeekReview<'taskScore' | 'reportScore' | 'otherScore'> {
  const days = thisWeek().map((day) => pointsOf(world, { userId, from: day, to: day }))
  const of = (fits: (kind: Points['kind']) => boolean) => days.map((list) => sum(list.filter(({ kind }) => fits(kind))))
  return {
    chartData: {
      xAxisData,
      taskScore: of((kind) => kind === 'task'),
      reportScore: of((kind) => kind === 'report'),
      otherScore: of((kind) => kind !== 'task' && kind !== 'report'),
    },
  }
}

export default area({
  '/user/userManage/GetIconButtonList': (_, { world, me }) => {
    const systems = tilesOf(world, me)
    // Keeps the order of the choice. A tile that the person can't see at present drops out here
    // but remains in what is saved, and so returns with the right to it.
    return ok({
      custom: deskOf(world, me).flatMap((index) => systems.find((one) => one.index === index) ?? []),
      systems,
    })
  },
  '/user/userManage/SetIconButton': ({ iconIndex }: { iconIndex: string[] }, { world, me }) => {
    const tiles = iconIndex.map(Number)
    const known = Object.keys(NAMES).length
    // Written as a negation so that NaN, from a text that isn't a number, is refused too. A set
    // smaller than the list gives away a duplicate: 3, 3 becomes just 3.
    if (new Set(tiles).size < tiles.length || tiles.some((one) => !(one >= 1 && one <= known)))
      return refuse('快捷入口不存在')
    desks(world).set(me.id, tiles)
    return ok()
  },
  '/user/userManage/WeekTaskReview': (_, { world, me }) => ok(weekTasks(world, me)),
  '/user/userManage/WeekScoreReview': (_, { world, me }) => ok(weekScores(world, me)),
  '/comm/comm/appUpdate': () => ok({ isUpdate: false } satisfies AppUpdate),
})
