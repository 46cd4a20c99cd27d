// How a task ends: its executor hands in the results, and they are judged.
import type { CustomFieldValues } from '../../src/api/customField'
import type { JudgeLevel } from '../../src/api/taskOperate'
import { area, type Call, ok, refuse } from '../answer'
import { plain } from '../changes'
import { attach } from '../files'
import { notify } from '../messages'
import { givePoints, takePoints } from '../points'
import { standards } from '../standards'
import { findKeyResult } from '../targets/progress'
import { report } from '../targets/save'
import { targetOf } from '../targets/views'
import { Status } from '../tasks/codes'
import { fieldsOf, setField } from '../tasks/fields'
import { isTooMuch, judgeOf, needsJudge } from '../tasks/judge'
import { ask, mayMove, NOT_NOW, said } from '../tasks/move'
import type { Sent } from '../tasks/moves'
import { settleItem, startFollowers } from '../tasks/order'
import { involved } from '../tasks/parts'
import { save } from '../tasks/save'
import { scoreLeft } from '../tasks/subtasks'
import type { Task } from '../tasks/task'
import { tellStep } from '../tasks/tell'
import type { World } from '../world'
import { ofTask } from './task'

/**
 * Takes a task from its results to its end. `complete` writes down the results and `handIn` puts
 * the task in review; `judge` then settles the points, the key results and the record. When
 * executors judge their own work and the points are too many, `judge` turns to `handIn` instead.
 * Results pass through takeResults on both ways, and the checks that only read come before it
 * because it writes to the task.
 */
const decoded = (text = '') => decodeURIComponent(text)
/**
 * Groups of type 2 hold the result fields; the other groups never count as results here.
 */
const resultsOf = (task: Task) => task.fields.filter((group) => group.type === 2).flatMap((group) => group.itemList)

/** Writes down the results that were sent, or answers what is missing. */
function takeResults(task: Task, sent: CustomFieldValues = [], call: Call) {
  // Values are found by field id alone, whatever group they came in; null and undefined become ''.
  const values = new Map(sent.flatMap((group) => group.itemList ?? []).map((one) => [one.id, String(one.value ?? '')]))
  const fields = resultsOf(task)
  // Looks at all required fields before the first write, so a missing one leaves the task
  // unchanged. '[]' is an empty list in text form and counts as missing too.
  const empty = fields.find((field) => field.required && ['', '[]'].includes(values.get(field.id) ?? ''))
  if (empty) return `${empty.title}不能为空`
  // Goes through the task's own fields: values sent for unknown ids are ignored, and a result
  // field that wasn't sent is set to ''.
  for (const field of fields) setField(call, task, field.id, values.get(field.id) ?? '')
}

/** The results wait for whoever judges them. */
function handIn(task: Task, { attachs = [], ...sent }: Sent, call: Call, msg = '已提交审核') {
  const reason = decoded(sent.reason)
  // The judge is worked out before the status changes, and is then kept on the task as its
  // checker.
  const checkerId = judgeOf(call.world, task)
  Object.assign(task, { status: Status.inReview, progress: 1, completedAt: Date.now(), checkerId })
  ask(task, call, { kind: 'complete', reason })
  attach(call.world, `${task.id} complete`, attachs)
  save(call, task, said({ action: '完成', title: '提交了完成结果' }, call, reason, []), involved(task))
  tellStep(call, task, '完成了任务', reason)
  return ok(null, msg)
}

function complete(task: Task, sent: Sent & { customItem?: CustomFieldValues }, call: Call) {
  const { reason, attachs = [] } = sent
  if (!mayMove(task, 'complete', call.me.id)) return refuse(NOT_NOW)
  // Spaces alone don't count as a reason. A task with result fields is never bare, as takeResults
  // checks those on its own.
  const isBare = !decoded(reason).trim() && !attachs.length && !resultsOf(task).length
  if (task.completeAttachment && isBare) return refuse('请填写备注或上传附件')
  const wrong = takeResults(task, sent.customItem, call)
  return wrong ? refuse(wrong) : handIn(task, sent, call)
}

const level = (id: number, name: string, value: number, commentMust: boolean, requirement = ''): JudgeLevel => {
  return { id: `level-${id}`, name, value, commentMust, requirement }
}
/**
 * The value is sent to the form as a rate and isn't multiplied in here: `judge` stores the score
 * as it was sent. It does enforce commentMust.
 */
const LEVELS = [
  level(1, '卓越', 1.2, true, '结果明显超出预期，并有可以推广的方法。'),
  level(2, '优秀', 1, false),
  level(3, '合格', 0.8, false),
  level(4, '待改进', 0.5, true, '达到基本要求，但有需要返工的地方。'),
]

export interface Judgement extends Sent {
  score: string
  judgeId: string
  customItem?: CustomFieldValues
  standardList?: { id: string; score: string }[]
  relationStandardCCIds?: string[]
  keyResultCompleteNumList?: { id: string; value: string }[]
}
/**
 * Whoever has the judging move may judge. Where the task needs no judge, whoever may complete it
 * can do so directly and skip the review.
 */
const mayJudge = (task: Task, { world, me }: Call) =>
  mayMove(task, 'judgeTask checkTask', me.id) || (!needsJudge(world, task) && mayMove(task, 'complete', me.id))

/** The standards that were applied, with the points that each gives; nothing where one can't give so many. */
export function applied({ standardList = [] }: Pick<Judgement, 'standardList'>, world: World) {
  // An unknown standard, a score outside its range or one that isn't a number drops out here.
  const given = standardList.flatMap(({ id, score }) => {
    const standard = standards(world).find((one) => one.id === id)
    const points = Number(score)
    return standard && points >= standard.minScore && points <= standard.maxScore ? { standard, score: points } : []
  })
  // If two standards were sent and one allows 1 to 5 but got 7, one is left of two and the answer
  // is undefined. With none sent it is an empty list, which `judge` accepts.
  return given.length === standardList.length ? given : undefined
}

/** The key results take the values that were entered; answers what has changed, in words. */
function measure(task: Task, { keyResultCompleteNumList = [] }: Judgement, call: Call) {
  return keyResultCompleteNumList.flatMap(({ id, value }) => {
    // Only key results that the task itself serves can be changed from here.
    const found = task.keyResultIds.includes(id) && findKeyResult(call.world, id)?.keyResult
    const reached = Number(value)
    // An empty value has to be caught by itself, since Number('') is 0 and would set the key
    // result back. A value equal to the present one is passed over, so no report is made for it.
    if (!found || value === '' || !Number.isFinite(reached) || reached === found.completeNum) return []
    // Put into words before `report`, while completeNum still holds the old number; going from 40
    // to 55 reads "40→55" and the unit.
    const text = `关键结果：${plain(found.name)}，${found.completeNum}→${reached}${found.unit}`
    report(call, id, { completeNum: reached, remark: `审核任务：${task.title}` })
    return text
  })
}

function judge(task: Task, sent: Judgement, call: Call) {
  const { world, me } = call
  const reason = decoded(sent.reason)
  const chosen = LEVELS.find((one) => one.id === sent.judgeId)
  const given = applied(sent, world)
  if (!mayJudge(task, call)) return refuse(NOT_NOW)
  if (!chosen) return refuse('请选择评价')
  if (chosen.commentMust && !reason.trim()) return refuse('评语不能为空')
  if (!given) return refuse('行为标准的贡献点不正确')
  // The last check, because it writes: a refusal further up leaves the results as they were.
  const wrong = takeResults(task, sent.customItem, call)
  if (wrong) return refuse(wrong)
  // The limit applies to everything together: a score of 10 with standards of 3 and 2 makes 15.
  const points = given.reduce((sum, { score }) => sum + score, Number(sent.score))
  // Only executors judging themselves meet this limit. The results are already written, so handIn
  // can follow directly.
  if (task.executorId === me.id && isTooMuch(world, task, points))
    return handIn(task, sent, call, '贡献点超过您可以自评的范围，已提交审核')

  // Taken before the step is cleared, so that those involved until now still hear of the result.
  const people = involved(task)
  const judged = { status: 3, step: undefined, progress: 1, score1: Number(sent.score), judgement: reason }
  // A task that was handed in keeps that time as its completion; one judged directly gets the
  // present time.
  Object.assign(task, judged, { completedAt: task.completedAt || Date.now() })
  const { id: recordId, executorId: userId } = task
  // Earlier points for this task are taken back before new ones are given, so judging it again
  // doesn't count them twice.
  takePoints(world, recordId, given.length ? undefined : 'task') // what standards brought stays, unless others are named
  givePoints(world, { userId, score: task.score1, kind: 'task', reason: task.title, recordId, byId: me.id })
  for (const { standard, score } of given)
    givePoints(world, { userId, score, kind: 'behaviour', reason: standard.active, recordId, standard, byId: me.id })
  startFollowers(call, task)
  settleItem(call, task)
  // `measure` does more than word the lines: it reports the new values of the key results while
  // this list is built, so it must run just once.
  const more = [
    ...given.map(({ standard, score }) => `行为标准：${standard.active}，${score}点`),
    ...measure(task, sent, call),
  ]
  const title = `审核通过了任务：${plain(chosen.name)}，${task.score1}点`
  const entry = said({ action: '审核', title }, call, reason, sent.attachs ?? [])
  const content = [...entry.content, ...more.map((remark) => ({ remark }))]
  // The applied standards and changed key results follow the reason as further remarks, and only
  // then does the entry get type 3.
  save(call, task, more.length ? { ...entry, type: 3, content } : entry, people)
  tellStep(call, task, '审核通过了任务', `${chosen.name}，${task.score1}点`)
  // The people to be told about standards hear nothing when none was applied.
  if (given.length)
    notify(world, sent.relationStandardCCIds ?? [], {
      about: 'task',
      id: task.id,
      text: `通报了任务「${plain(task.title)}」的行为标准`,
      from: me,
    })
  return ok(null, '审核完成')
}

export default area({
  '/task/taskInfo/CompleteInit': ofTask((task, _, { world, me }) =>
    ok({
      resultCustomItemList: fieldsOf(world, task, me, 2),
      needReasonOrAttachment: task.completeAttachment,
      isNeedJudge: needsJudge(world, task),
    }),
  ),
  '/task/taskInfo/complete': ofTask(complete),
  '/task/taskInfo/judgeInit': ofTask((task, _, { world, me }) =>
    ok({
      score: scoreLeft(world, task),
      enableEditJudgeScore: task.creatorId === me.id,
      judgeRate: LEVELS,
      resultCustomItemList: fieldsOf(world, task, me, 2),
      target: targetOf(world, task),
    }),
  ),
  '/task/taskInfo/auditComplete': ofTask(judge),
})
