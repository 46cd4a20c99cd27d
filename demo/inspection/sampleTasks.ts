// The inspections that the demo company begins with: each state for its first user, and a thousand that are over.
import { chance } from '../chance'
import { note } from '../changes'
import { idOf } from '../company'
import { HOUR } from '../time'
import type { World } from '../world'
import { inspectionOf } from './issue'
import { levelOf } from './levels'
import { type Inspection, type Plan, Status } from './record'
import { nextAfter } from './schedule'

const ME = '陈志远'
/**
 * The field of the inspection that the first user's id is written to.
 */
type Part = 'executorId' | 'superintendentId' | 'auditorId'
type Said = NonNullable<Inspection['reason']>['name']
interface More {
  level?: number
  reason?: [name: Said, text: string]
  report?: string
  isReward?: boolean
}
/** The number of the plan, the state, the hours since its time, and which part the first user has. */
type Sample = [id: string, plan: number, status: number, hours: number, mine: Part, more?: More]
/**
 * Plans are given by their place in the sample plans, from 1, so those must keep their order. The
 * ids are fixed, unlike the random ones of inspections issued later.
 */
const SAMPLES: Sample[] = [
  ['inspection-task-1', 2, Status.running, 7, 'executorId'],
  [
    'inspection-failed',
    1,
    Status.refused,
    27,
    'executorId',
    { level: 1, reason: ['submitRejected', '应急照明没有拍照，请补检'] },
  ],
  [
    'inspection-cancelling',
    3,
    Status.cancelAsked,
    5,
    'superintendentId',
    { reason: ['cancel', '配电室今天停电检修，无法进入'] },
  ],
  [
    'inspection-toAudit',
    4,
    Status.inAudit,
    3,
    'auditorId',
    { level: 3, report: '冷凝水管有堵塞，地面有积水，已临时放置接水盘。' },
  ],
  [
    'inspection-appealed',
    1,
    Status.refusalAppealed,
    30,
    'auditorId',
    { level: 2, reason: ['auditAppeal', '照片已随巡检附件上传，请再核对'] },
  ],
  [
    'inspection-toConfirm',
    2,
    Status.toConfirm,
    9,
    'superintendentId',
    { level: 2, report: '机械密封每分钟滴漏约两滴，建议一周内更换。' },
  ],
  [
    'inspection-resultAppealed',
    5,
    Status.resultAppealed,
    50,
    'auditorId',
    { level: 4, reason: ['resultAppeal', '货叉上是油漆划痕，不是裂纹，申请重新巡检'] },
  ],
  [
    'inspection-toRepair',
    3,
    Status.toRepair,
    74,
    'superintendentId',
    { level: 3, report: '柜内有焦糊味，B 相电流偏高。' },
  ],
  ['inspection-reward', 5, Status.toConfirm, 12, 'superintendentId', { level: 1, isReward: true }],
  [
    'inspection-cancelled',
    4,
    Status.cancelled,
    100,
    'executorId',
    { reason: ['cancel', '空调正在更换，本次无需巡检'] },
  ],
  [
    'inspection-done',
    3,
    Status.finished,
    120,
    'executorId',
    { level: 3, reason: ['completed', '已更换 B 相断路器，复测电流平衡'] },
  ],
]

/** What failed, where something did. */
const answered = (one: Inspection): Inspection => ({
  ...one,
  items: one.items.map((item, at) => ({ ...item, pass: one.level === 1 || at !== one.items.length - 1 })),
})

/**
 * Issues the inspection as the plan would, then puts it into the wanted state directly, without
 * the moves, so dates, report and reason must be made to fit here.
 */
function sample(all: Plan[], [id, number, status, hours, mine, more = {}]: Sample): Inspection {
  const { level = 0, reason, report = '', isReward = false } = more
  const plan = all[number - 1]!
  const time = Date.now() - hours * HOUR
  // `level` and `isReward` pass through `more` and replace the values of a new inspection.
  const one = inspectionOf(plan, time, { id, status, level, isReward })
  // Without a level nothing was reported: then there is no submission, no report, and the items
  // stay unanswered.
  const submittedAt = level ? time + HOUR : undefined
  // `mine` puts the first user in the place of the plan's own person. The running sample began 7
  // hours ago and may take 240 minutes, so it ended 3 hours ago and is marked late as of then.
  Object.assign(one, {
    [mine]: idOf(ME),
    changedAt: time + 1.5 * HOUR,
    submittedAt,
    lateAt: status === Status.running && one.endAt < Date.now() ? one.endAt : undefined,
    acceptedAt: status === Status.toRepair || status === Status.finished ? time + 2 * HOUR : undefined,
    report: level ? { text: report, filesId: `${id} report` } : undefined,
    reason: reason && { name: reason[0], text: reason[1], filesId: `${id} reason` },
  })
  return level ? answered(one) : one
}

/** What a plan has issued since it was made, until two days ago. */
function past(plan: Plan) {
  const list: Inspection[] = []
  let time = nextAfter(plan, plan.createdAt)
  // Ends as well when the schedule has no next time.
  while (time && time < Date.now() - 48 * HOUR) {
    // The draw depends on the last digit of the plan's id and on how many inspections are there
    // already.
    const luck = chance(Number(plan.id.at(-1)), list.length)
    // One draw decides both level and delay: 0.93 gives level 2, submitted some 56 minutes after
    // the time. Level 4 doesn't occur here.
    const level = luck < 0.9 ? 1 : luck < 0.96 ? 2 : 3
    const submittedAt = time + luck * HOUR
    const id = `${plan.id}-past-${list.length + 1}`
    // Accepted at the moment of submission, and finished an hour later.
    const times = { submittedAt, acceptedAt: submittedAt, changedAt: submittedAt + HOUR }
    // `answered` passes all items for level 1 and otherwise fails the last one, so that level and
    // items agree.
    list.push(answered(inspectionOf(plan, time, { id, status: Status.finished, level, ...times })))
    // Goes on from the time just used; `nextAfter` has to give a later one, or the loop would not
    // end.
    time = nextAfter(plan, time)
  }
  return list
}

/**
 * Writes the records that a real inspection would have gathered: its issue, and its submission if
 * there was one.
 */
function writeDown(world: World, one: Inspection) {
  // The people must be in the world before this runs, as the person found is taken for granted.
  const by = (id: string) => ({ world, me: world.people.find((person) => person.id === id)! })
  const time = one.submittedAt
  // An hour ahead of the time, which matches the lead of 60 minutes in the sample plans.
  note(by(one.creatorId), one.id, { action: '发出', title: '按巡检计划自动发出了任务', time: one.time - HOUR })
  if (time)
    note(by(one.executorId), one.id, { action: '提交', title: `提交了巡检结果：${levelOf(one.level)?.name}`, time })
}

/** Latest first. */
export function inspectionSamples(world: World, all: Plan[]) {
  const own = SAMPLES.map((one) => sample(all, one))
  // Only the samples by name get records; the many past ones go without.
  for (const one of own) writeDown(world, one)
  // `planStatistic` takes the first match for the last inspection, so this order matters.
  return [...own, ...all.flatMap(past)].sort((one, other) => other.time - one.time)
}
