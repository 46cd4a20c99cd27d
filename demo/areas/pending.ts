// What waits for a person. The pending list, its counts, the workbench's tiles and the badges all read it here; an area
// that keeps the records of a kind itself takes that kind over.
import type { PendingCounts, PendingWork } from '../../src/api/user'
import { area, ok, page } from '../answer'
import { type Person, portrait } from '../company'
import { waitsFor } from '../tasks/states'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { textOf } from '../tasks/time'
import { personOf, rowOf } from '../tasks/views'
import type { World } from '../world'

interface Waiting {
  work: PendingWork
  time: number
  /** Somebody else's work, which this person has to judge. */
  isReview: boolean
}

const HOUR = 3600000
const plain = { typeStr: '', operateId: '', remark: '', action: '', timeClass: 'time' } as const
const personNamed = (world: World, name: string) => {
  const { id, ...person } = world.people.find((one) => one.name === name)!
  return { id, name, headImg: portrait({ id, ...person }) }
}

const JUDGED = [2, 13, 18]
function taskWork(world: World, task: Task, me: Person): Waiting {
  const { title, type, priority, status, statusStr = '', progress = 0, overTime = 0 } = rowOf(world, task, me)
  const others = [task.step?.byId, task.creatorId, task.executorId].filter((id) => id && id !== me.id)
  const fromUser = personOf(world, others[0] ?? me.id)!
  const urged = task.log[0]?.action === '提醒' && personOf(world, task.log[0].byId)
  const { id, closingTime } = task
  return {
    time: task.changedAt,
    isReview: JUDGED.includes(status),
    work: {
      ...plain,
      type: 0,
      fromUser,
      delayTip: urged ? `${urged.name}提醒您尽快处理` : '',
      task: {
        ...{ id, type, title, priority, status, statusStr, progress, overTime, closingTime },
        timeClass: overTime ? 'over_time' : 'time',
      },
    },
  }
}

/** `mine`: the user's own report, which others have appraised. */
type Report = [id: string, from: string, reportType: number, status: number, statusStr: string, mine?: 'mine']
const REPORTS: Report[] = [
  ['report-2', '刘洋', 2, 0, '待考核'],
  ['report-3', '李思涵', 1, 0, '待考核'],
  ['report-4', '许晴', 3, -1, '申诉中'],
  ['report-5', '', 1, 1, '待确认', 'mine'],
]
function reportWork(world: World, me: Person, [id, from, reportType, status, statusStr, mine]: Report, at: number) {
  const time = Date.now() - (3 + 20 * at) * HOUR
  const counts = { executeCount: 5 - at, checkCount: at, tomorrowWorkCount: 3 }
  const checkUserId = mine ? (world.people[1]?.id ?? '') : me.id
  return {
    time,
    isReview: !mine,
    work: {
      ...plain,
      type: 1,
      fromUser: personNamed(world, mine ? me.name : from),
      report: { id, reportType, createTime: textOf(time), status, statusStr, checkUserId, ...counts },
    },
  }
}

type Application = [id: string, from: string, action: string, score: number, status: number, statusStr: string]
const APPLICATIONS: Application[] = [
  ['apply-3', '马超群', '修复支付页偶发的重复扣款问题', 30, 0, '待审核'],
  ['apply-4', '姜大卫', '未按规定完成仓库消防设施周检', -5, -2, '申诉中'],
  ['apply-5', '沈悦', '参加行业展会并带回二十条有效线索，协助销售部在两周内完成全部回访', 25, 0, '待审核'],
  ['apply-6', '朱婷婷', '完成新员工带教并通过考核', 8, 1, '待复核'],
]
function applicationWork(world: World, [id, from, action, score, status, statusStr]: Application, at: number) {
  const time = Date.now() - (5 + 17 * at) * HOUR
  const fromUser = personNamed(world, from)
  const scoreApply = { id, action, score, status, statusStr, user: fromUser, addTime: textOf(time) }
  return { time, isReview: true, work: { ...plain, type: 2, fromUser, scoreApply } }
}

type Other = [type: number, typeStr: string, from: string, remark: string, action: string, operateId: string]
const OTHERS: [...Other, more?: Partial<PendingWork>][] = [
  [6, '请假申请', '周启明', '事假 2 天', '审批', 'holiday-2', { delayTip: '明天开始休假，请尽快审批' }],
  [3, '项目', '王建国', '智慧园区二期', '确认', 'project-1'],
  [4, '项目任务', '马超群', '提交了压力测试报告', '验收', 'plan-task-2'],
  [5, '自动化任务', '汪洋', '每周数据备份检查', '审批', 'auto-task-1'],
  [7, '岗位认证', '朱婷婷', '申请认证中级专员', '审批', 'identity-2'],
  [8, '福利申请', '丁一', '年度体检套餐', '审批', 'welfare-apply-2'],
  [9, '设备巡检', '田野', '超期 3 小时', '去巡检', 'inspection-task-1', { timeClass: 'over_time' }],
  [11, '员工面谈', '潘悦', '本周五 15:00', '去面谈', 'interview-1'],
  [12, '绩效考核', '潘悦', '上季度绩效等待您自评', '去填写', 'performance-1'],
  [13, '保障任务', '姜大卫', '剩余 5 小时', '去提交', 'assurance-1', { assuranceTaskTargetType: 'task' }],
  [13, '保障反馈', '范思哲', '收到 2 条新反馈', '查看', 'assurance-2', { assuranceTaskTargetType: 'feedback' }],
  [15, '目标评价', '谢雨欣', '客户满意度提升到 95%', '评价', 'evaluation-1'],
]
const REVIEWS = ['审批', '验收', '评价']
const otherWork = (
  world: World,
  [type, typeStr, from, remark, action, operateId, more]: (typeof OTHERS)[0],
  at: number,
) => ({
  time: Date.now() - (2 + 11 * at) * HOUR,
  isReview: REVIEWS.includes(action),
  work: { ...plain, type, typeStr, fromUser: personNamed(world, from), remark, action, operateId, ...more },
})

/** Latest first. Only who leads a department has others' work to judge, tasks aside; a newcomer has nothing yet. */
function waitingFor(world: World, me: Person): Waiting[] {
  const others: Waiting[] = [
    ...REPORTS.map((one, at) => reportWork(world, me, one, at)),
    ...APPLICATIONS.map((one, at) => applicationWork(world, one, at)),
    ...OTHERS.map((one, at) => otherWork(world, one, at)),
  ]
  return tasks(world)
    .filter((task) => !task.isNote && waitsFor(task, me.id))
    .map((task) => taskWork(world, task, me))
    .concat(others.filter(({ isReview }) => me.depId && (me.isManager || !isReview)))
    .sort((one, other) => other.time - one.time)
}

const categoryOf = ({ work: { type } }: Waiting) => Math.min(type, 3) + 1

export function pendingCounts(world: World, me: Person): PendingCounts {
  const all = waitingFor(world, me)
  const [task, report, score, other] = [1, 2, 3, 4].map((one) => all.filter((item) => categoryOf(item) === one).length)
  return { all: all.length, task: task!, report: report!, score: score!, other: other! }
}

/** By the names of the workbench's tiles. */
export function tileCounts(world: World, me: Person) {
  const all = waitingFor(world, me)
  const toJudge = all.filter(({ isReview }) => isReview).length
  const running = tasks(world).filter(({ status, executorId }) => status === 1 && executorId === me.id)
  return { DQR: all.length - toJudge, DSH: toJudge, ZXGZ: running.length }
}

export default area({
  '/user/userManage/tobeOperatedCount': (_, { world, me }) => ok(pendingCounts(world, me)),
  '/user/userManage/tobeOperatedList': (asked: Record<'category' | 'page' | 'limit', string>, { world, me }) => {
    const wanted = waitingFor(world, me).filter(
      (one) => asked.category === '0' || String(categoryOf(one)) === asked.category,
    )
    return page(
      wanted.map(({ work }) => work),
      asked,
    )
  },
})
