// A report as one person is told of it, and what this person may do with it.
import type { Report as Record, ReportRow } from '../../src/api/report'
import type { OperateButton } from '../../src/api/task'
import type { Call } from '../answer'
import { attachmentsOf } from '../files'
import { leads, peopleOf, personOf } from '../people'
import { pointsOf, sum } from '../points'
import { dayOf, textOf } from '../time'
import { gradeOf } from './grades'
import type { Report } from './store'
import { summaryOf, tasksOf } from './work'

/**
 * A negative number can't be a bare property name, so -1 stands in brackets; the lookup by number
 * still finds it, as both become the string '-1'.
 */
const STATUSES: { [status: number]: string } = { 0: '待考核', 1: '待确认', 2: '已确认', [-1]: '申诉中' }
/**
 * The `!` holds only while a status is -1, 0, 1 or 2; another number would leave `statusStr`
 * undefined.
 */
const statusOf = ({ status }: Report) => ({ status, statusStr: STATUSES[status]! })

const BLUE = '#4892e1'
const RED = '#ff5555'
const BUTTONS = {
  cancel: ['撤回', 'undo', RED],
  kaohe: ['考核', 'review', BLUE],
  querenhuibao: ['重新考核', 'review', BLUE],
  querenhuibao1: ['确认结果', 'check-circle', BLUE],
  shensuhuibao: ['申诉', 'feedback', '#f39c12'],
  bohuishensu: ['驳回申诉', 'close-circle', RED],
  edit: ['重新考核', 'edit', BLUE],
} as const
type Step = keyof typeof BUTTONS

/** By the state, what the author may do, and what the reviewers may. */
const STEPS: { [status: number]: [author: Step[], reviewer: Step[]] } = {
  0: [['cancel'], ['kaohe']],
  1: [['querenhuibao1', 'shensuhuibao'], ['edit']],
  2: [[], []],
  [-1]: [[], ['querenhuibao', 'bohuishensu']],
}
/**
 * Takes the state's two lists and joins those that fit the user, the author's first. In state 1
 * the author gets `querenhuibao1` and `shensuhuibao`, a reviewer `edit`, and somebody who is only
 * in `ccIds` nothing. A status without an entry in STEPS throws here.
 */
export function stepsFor({ status, senderId, reviewerIds }: Report, userId: string): Step[] {
  const [author, reviewer] = STEPS[status]!
  return [...(senderId === userId ? author : []), ...(reviewerIds.includes(userId) ? reviewer : [])]
}
const buttonsFor = (report: Report, userId: string) =>
  stepsFor(report, userId).map((name): OperateButton => {
    const [title, icon, color] = BUTTONS[name]
    return { name, title, icon, color }
  })

export const involved = ({ senderId, reviewerIds, ccIds }: Report) => [senderId, ...reviewerIds, ...ccIds]
/** Managers read what they like. */
export const maySee = (report: Report, { world, me }: Call) => involved(report).includes(me.id) || leads(world, me)

/** Who is alone has no reviewer yet. Without a name the app would say that he has left. */
const NOBODY_YET = { id: '', name: '未指定', headImg: '' }
/**
 * What a row and the full record share. The buttons depend on who asks, so a result built for one
 * person doesn't fit another. Only the first reviewer is named; `reviewerNumber` tells how many
 * there are.
 */
function common(report: Report, { world, me }: Call) {
  const { id, reportType, title, senderId, reviewerIds, createdAt, checkedAt, score } = report
  return {
    id,
    reportType,
    reportTitle: title,
    sender: personOf(world, senderId),
    checker: reviewerIds[0] ? personOf(world, reviewerIds[0]) : NOBODY_YET,
    reviewerNumber: reviewerIds.length,
    ...statusOf(report),
    createTime: textOf(createdAt),
    checkTime: checkedAt ? textOf(checkedAt) : '',
    score,
    operateBtns: buttonsFor(report, me.id),
  }
}
/** What the summary of a weekly or monthly report is about. */
export const periodAsked = ({ reportType, senderId, createdAt }: Report) => ({ reportType, senderId, time: createdAt })

/**
 * Weekly and monthly reports carry the figures of their period, daily ones three counts, each from
 * its own pass over the tasks.
 */
export function rowOf(report: Report, call: Call): ReportRow {
  const { world, me } = call
  if (report.reportType !== 1) return { ...common(report, call), summaryData: summaryOf(world, periodAsked(report)) }
  const count = (kind: Parameters<typeof tasksOf>[3]) => tasksOf(world, me, report, kind).length
  const counts = { executeCount: count('done'), checkCount: count('checked'), tomorrowWorkCount: count('planned') }
  return { ...common(report, call), ...counts }
}

/** The points of the report's day: for tasks, the base, standards, and the report itself. */
function scoresOf(report: Report, { world }: Call) {
  const day = dayOf(report.createdAt)
  const all = pointsOf(world, { userId: report.senderId, from: day, to: day })
  // The report's own score is returned apart, as the last of the four numbers, so points booked
  // under its id would count twice if they stayed in.
  const points = all.filter(({ recordId }) => recordId !== report.id) // which may have come by now
  const of = (...kinds: string[]) => sum(points.filter(({ kind }) => kinds.includes(kind)))
  const given = report.standards.reduce((total, { score }) => total + score, 0)
  // With 3 points for behaviour booked that day and standards of 2 and 1 in the report, the third
  // number is 3 + 3 = 6.
  return [of('task'), of('base', 'system'), of('behaviour') + given, report.score]
}

/**
 * Attachments are found by keys that start with the report's id: the id alone, the id with an
 * item's id, or the id with `judge`. Report `r1` and item `weekly-6` give `r1 weekly-6`, so
 * whatever stores them has to build the same keys. The grade stays blank in status 0, whatever the
 * score holds.
 */
export function recordOf(report: Report, call: Call): Record {
  const { world, me } = call
  const { id, serialNum, templateId, status, score, judgement, confirmedAt, appeal, ccIds, items } = report
  return {
    ...common(report, call),
    serialNum,
    templateId,
    confirmTime: confirmedAt ? textOf(confirmedAt) : '',
    isConfirm: status === 2,
    executeWork: tasksOf(world, me, report, 'done'),
    checkWork: tasksOf(world, me, report, 'checked'),
    workPlan: tasksOf(world, me, report, 'planned'),
    customItemList: items.map((item) =>
      item.type === 6 ? { ...item, attachs: attachmentsOf(world, `${id} ${item.id}`, me) } : item,
    ),
    attachmentList: attachmentsOf(world, id, me),
    ccUser: peopleOf(world, ccIds).map(({ id, name, headImg: img }) => ({ id, name, img })),
    workResult: status === 0 ? '' : gradeOf(score).name,
    workJudge: judgement,
    judgeAttachment: attachmentsOf(world, `${id} judge`, me),
    complainReason: appeal,
    scoreList: scoresOf(report, call),
  }
}
