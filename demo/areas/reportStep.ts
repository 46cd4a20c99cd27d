// How a report goes on: it is sent, recalled, appraised, and confirmed or appealed against.

import type { Assessment } from '../../src/api/report'
import { area, type Call, find, ok, refuse, remove, stop } from '../answer'
import { note, plain, tellChange } from '../changes'
import { attach, attachmentsOf, setFiles } from '../files'
import { notify } from '../messages'
import { peopleOf } from '../people'
import { givePoints, takePoints } from '../points'
import { GRADES, gradeOf } from '../reports/grades'
import { newReport, type Report, reports } from '../reports/store'
import { KINDS, reviewersOf, templates, usableBy } from '../reports/templates'
import { involved, recordOf, stepsFor } from '../reports/views'
import { standards } from '../standards'
import { dayOf } from '../time'
import { nextNumber } from '../world'

/**
 * What the steps with a reason receive. The reason may come as reason or content, and the files as
 * a list or as JSON text; reasonOf and filesIn even this out.
 */
type Sent = { id: string; reason?: string; content?: string; attachs?: string[] | string }
const GONE = '该汇报已被撤回'
/** A report that this person may take one of these steps with. */
function withStep(call: Call, id: string, names: string[], why = '汇报状态已变化，请刷新后重试') {
  const report = find(reports(call.world), id, GONE)
  // One permitted step out of the names is enough. Otherwise stop ends the request, so whatever
  // follows a call of withStep can rely on the step being open to this person.
  return stepsFor(report, call.me.id).some((name) => names.includes(name)) ? report : stop(why)
}
/**
 * Any of these three lets a reviewer open the form and submit it. Both handlers use the same list,
 * so a form that opens can also be sent while the report stays as it is.
 */
const APPRAISE = ['kaohe', 'querenhuibao', 'edit']

/** Ends each step: writes it down, lets open pages follow, and tells somebody. */
function save(call: Call, report: Report, action: string, to: string[], text: string, operator?: number) {
  // Call this after the report has been changed, because open pages are told to follow here and
  // should find the new state.
  note(call, report.id, { action, title: `${action}了汇报` })
  tellChange(call, 'report', report.id, { to: involved(report) })
  notify(call.world, to, { about: 'report', id: report.id, text, from: call.me, operator })
}

/**
 * Three lists of tasks come along: taskid holds the planned ones, executeTaskIds those done and
 * checkTaskIds those checked.
 */
interface Written {
  templateId: string
  setContent?: { id: string; value?: string | string[] }[]
  cCusers?: string[]
  attachments?: string[]
  taskid?: string[]
  executeTaskIds?: string[]
  checkTaskIds?: string[]
}
/**
 * Checks the template, the required items and the plan before it creates anything, so a refused
 * report leaves no trace and uses up no serial number. Only then is the report stored, its files
 * attached and the reviewers told, followed by those who get a copy.
 */
function send(sent: Written, call: Call) {
  const { world, me } = call
  const template = find(templates(world), sent.templateId, '汇报模板已停用')
  if (!usableBy(world, me).includes(template)) return refuse('您不能使用该汇报模板')
  const { reportType, isMustTomorrow } = template
  // Goes by the items of the template and not by what was sent, so unknown ids are ignored and
  // unanswered items get an empty text. An answer that is a list is stored as JSON text, which
  // leaves value a string throughout.
  const items = template.items.map((item) => {
    const value = sent.setContent?.find(({ id }) => id === item.id)?.value ?? ''
    return { ...item, value: typeof value === 'string' ? value : JSON.stringify(value) }
  })
  const missing = items.find(({ required, value }) => required && !value.trim())
  if (missing) return refuse(`请填写“${missing.title}”`)
  if (isMustTomorrow && !sent.taskid?.length) return refuse('请至少勾选一项工作计划')

  const ccIds = sent.cCusers ?? []
  // The reviewers are fixed at this moment and kept in the report. The serial number is HB, the
  // day without its dashes and a running number.
  const report = newReport({
    id: crypto.randomUUID(),
    templateId: template.id,
    reportType,
    serialNum: `HB${dayOf(Date.now()).replaceAll('-', '')}${nextNumber(world, 'report', 10000)}`,
    senderId: me.id,
    createdAt: Date.now(),
    reviewerIds: reviewersOf(world, me, reportType),
    ccIds,
    items,
    taskIds: { done: sent.executeTaskIds ?? [], checked: sent.checkTaskIds ?? [], planned: sent.taskid ?? [] },
  })
  // Goes to the front, which keeps the latest report first.
  reports(world).unshift(report)
  attach(world, report.id, sent.attachments ?? [])
  // An item of type 6 carries a list of files as JSON. They are attached under the report's id, a
  // space and the item's id, which keeps them apart from the attachments of the report as a whole.
  for (const { id, type, value } of items)
    if (type === 6 && value) attach(world, `${report.id} ${id}`, JSON.parse(String(value)))
  save(call, report, '提交', report.reviewerIds, `提交了${KINDS[reportType]}，请审阅`, 7)
  notify(world, ccIds, { about: 'report', id: report.id, text: `向您抄送了${KINDS[reportType]}`, from: me })
  return ok(null, '提交成功')
}

interface Appraisal extends Sent {
  score: string
  workJudge?: string
  attachs?: string[]
  standardList?: { id: string; score: string }[]
  relationStandardCCIds?: string[]
}
/**
 * Everything is checked before the report is touched, so a refusal halfway through the standards
 * changes nothing. The appraisal moves the report to status 1 but gives no points yet; that waits
 * for the author's confirmation.
 */
function assess({ id, standardList = [], ...sent }: Appraisal, call: Call) {
  const { world, me } = call
  const report = withStep(call, id, APPRAISE)
  const score = Number(sent.score)
  const judgement = decodeURIComponent(sent.workJudge ?? '')
  const given = standardList.map((one) => ({ id: one.id, score: Number(one.score) }))
  // An empty text would become 0 and pass as a score, so it is checked by itself. The range is
  // tested as a negation because 'abc' becomes NaN, which fails both comparisons and is refused
  // that way.
  if (!sent.score?.trim() || !(score >= 0 && score <= 100)) return refuse('贡献点应在 0 到 100 之间')
  // Some grades need a written judgement, and the score decides which grade applies.
  if (gradeOf(score).isShowReason && !judgement.trim()) return refuse('请输入评定内容')
  for (const one of given) {
    const { minScore, maxScore } = find(standards(world), one.id, '行为标准已停用')
    if (one.score < minScore || one.score > maxScore) return refuse('行为标准的贡献点不正确')
  }
  const notifiedIds = sent.relationStandardCCIds ?? []
  const done = { status: 1, score, judgement, standards: given, notifiedIds, checkerId: me.id } as const
  // Changes the stored report in place. The checker is remembered because the confirmation later
  // goes back to that person.
  Object.assign(report, done, { checkedAt: Date.now() })
  // The reviewer's files are kept under the id followed by judge, apart from the author's under
  // the plain id. The form in '/report/assessInit' reads them back by the same key.
  setFiles(world, `${id} judge`, sent.attachs ?? [], me)
  save(call, report, '考核', [report.senderId], `考核了您的${KINDS[report.reportType]}，请确认`, 8)
  const text = `通报了${plain(report.title)}的行为标准`
  // The extra people hear of the behaviour standards, so without any standard there is nothing to
  // tell them.
  if (given.length) notify(world, notifiedIds, { about: 'report', id, text, from: me })
  return ok(null, '考核完成')
}

/**
 * Only here does an appraisal turn into points. A score of 85 with two standards of 3 and 5 makes
 * three entries: 85 for the report, and 3 and 5 for behaviour.
 */
function confirm({ id }: Sent, call: Call) {
  const { world } = call
  const report = withStep(call, id, ['querenhuibao1'], '该汇报无需确认')
  Object.assign(report, { status: 2, confirmedAt: Date.now() })
  const { senderId: userId, checkerId: byId, score, title: reason } = report
  // Comes before the new points because they are booked under the same record id, which is all
  // that takePoints is given to go by.
  takePoints(world, id)
  givePoints(world, { userId, score, kind: 'report', reason, recordId: id, byId })
  for (const one of report.standards) {
    // Uses the plain search of the array, not the imported find, so a standard that has since gone
    // does not stop the confirmation. Its points still count, with an empty reason.
    const standard = standards(world).find((known) => known.id === one.id)
    const about = { reason: standard?.active ?? '', standard, recordId: id, byId }
    givePoints(world, { userId, score: one.score, kind: 'behaviour', ...about })
  }
  save(call, report, '确认', [report.checkerId], `确认了${KINDS[report.reportType]}的考核结果`)
  return ok(null, '确认成功')
}

/** The reason that was given for a step, or the step ends there. */
const reasonOf = ({ reason, content }: Sent) =>
  decodeURIComponent(reason ?? content ?? '').trim() || stop('原因不能为空')
const filesIn = ({ attachs = [] }: Sent): string[] => (typeof attachs === 'string' ? JSON.parse(attachs) : attachs)

export default area({
  '/report/send': send,
  '/report/cancel': ({ reportId }: { reportId: string }, call) => {
    // Does not go through save, because the report is gone afterwards: pages are told so, and no
    // message is sent.
    const report = withStep(call, reportId, ['cancel'], '汇报已被考核，不能撤回')
    remove(reports(call.world), report)
    tellChange(call, 'report', reportId, { to: involved(report), isGone: true })
    return ok(null, '撤回成功')
  },
  '/report/assessInit': ({ id }: Sent, call) => {
    const report = withStep(call, id, APPRAISE, '该汇报现在不能考核')
    const { world, me } = call
    const { reportTitle, serialNum, status, statusStr } = recordOf(report, call)
    // Standards that no longer exist drop out of the form. For the others the score given in the
    // appraisal is laid over the standard's own fields.
    const chosen = report.standards.flatMap(({ id, score }) => {
      const standard = standards(world).find((one) => one.id === id)
      return standard ? { ...standard, score } : []
    })
    return ok({
      reportTitle,
      serialNum,
      status,
      statusStr,
      score: report.score,
      workJudge: report.judgement,
      attachs: attachmentsOf(world, `${id} judge`, me),
      standardList: chosen,
      relationStandardCC: peopleOf(world, report.notifiedIds),
      customScoreList: GRADES.map(({ name: label, score, isShowReason }) => ({ label, score, isShowReason })),
    } satisfies Assessment)
  },
  '/report/assess': assess,
  '/report/confirm': confirm,
  '/report/appeal': (sent: Sent, call) => {
    const report = withStep(call, sent.id, ['shensuhuibao'])
    // The reason is read before anything is assigned, so an appeal without one ends here with the
    // report still at its old status.
    Object.assign(report, { appeal: reasonOf(sent), status: -1 })
    attach(call.world, sent.id, filesIn(sent))
    save(call, report, '申诉', report.reviewerIds, `对${KINDS[report.reportType]}的考核结果提出申诉`, 7)
    return ok(null, '申诉已提交')
  },
  '/report/rejectWork': (sent: Sent, call) => {
    const report = withStep(call, sent.id, ['bohuishensu'])
    // Built ahead of the change of status for the same purpose: without a reason the appeal stays
    // open. The reason reaches the author in this message only and is not kept on the report.
    const text = `驳回了您的申诉：${plain(reasonOf(sent))}`
    // Back to appraised, with score and standards as they were, so the author has to answer once
    // more.
    report.status = 1
    attach(call.world, `${sent.id} judge`, filesIn(sent))
    save(call, report, '驳回申诉', [report.senderId], text, 8)
    return ok(null, '已驳回申诉')
  },
  '/report/editTip': (sent: Sent, call) => {
    const report = find(reports(call.world), sent.id, GONE)
    // Checks author and status directly instead of asking for a step. The appeal stays open, and
    // only its reason is replaced.
    if (report.senderId !== call.me.id || report.status !== -1) return refuse('您不能修改该申诉')
    report.appeal = reasonOf(sent)
    attach(call.world, sent.id, filesIn(sent))
    save(call, report, '修改申诉', report.reviewerIds, '修改了申诉的原因', 7)
    return ok(null, '修改成功')
  },
})
