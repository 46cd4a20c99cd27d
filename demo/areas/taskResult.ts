// How a task ends: its executor hands in the results, and they are judged.
import type { CustomFieldValues } from '../../src/api/customField'
import type { JudgeLevel } from '../../src/api/taskOperate'
import { area, type Call, ok, refuse } from '../answer'
import type { Person } from '../company'
import { fieldsOf, setField } from '../tasks/fields'
import { targetOf } from '../tasks/links'
import { plain, save } from '../tasks/log'
import { mayMove, NOT_NOW, said } from '../tasks/move'
import type { Sent } from '../tasks/moves'
import type { Task } from '../tasks/task'
import { involved } from '../tasks/views'
import type { World } from '../world'
import { notify } from './message'
import { attach } from './res'
import { findStandard } from './standard'
import { ofTask } from './task'

const decoded = (text = '') => decodeURIComponent(text)
const resultsOf = (task: Task) => task.fields.filter((group) => group.type === 2).flatMap((group) => group.itemList)

/** Writes down the results that were sent, or answers what is missing. */
function takeResults(task: Task, sent: CustomFieldValues = [], call: Call) {
  const values = new Map(sent.flatMap((group) => group.itemList ?? []).map((one) => [one.id, String(one.value ?? '')]))
  const fields = resultsOf(task)
  const empty = fields.find((field) => field.required && ['', '[]'].includes(values.get(field.id) ?? ''))
  if (empty) return `${empty.title}不能为空`
  for (const field of fields) setField(call, task, field.id, values.get(field.id) ?? '')
}

function complete(task: Task, sent: Sent & { customItem?: CustomFieldValues }, call: Call) {
  const reason = decoded(sent.reason)
  const { attachs = [] } = sent
  if (!mayMove(task, 'complete', call.me.id)) return refuse(NOT_NOW)
  const isBare = !reason.trim() && !attachs.length && !resultsOf(task).length
  if (task.completeAttachment && isBare) return refuse('请填写备注或上传附件')
  const wrong = takeResults(task, sent.customItem, call)
  if (wrong) return refuse(wrong)
  Object.assign(task, { status: 2, progress: 1, completedAt: Date.now() })
  attach(call.world, `${task.id} complete`, attachs)
  save(call, task, said({ action: '完成', title: '提交了完成结果' }, call, reason, []), involved(task))
  return ok(null, '已提交审核')
}

const level = (id: number, name: string, value: number, commentMust: boolean, requirement = ''): JudgeLevel => {
  return { id: `level-${id}`, name, value, commentMust, requirement }
}
const LEVELS = [
  level(1, '卓越', 1.2, true, '结果明显超出预期，并有可以推广的方法。'),
  level(2, '优秀', 1, false),
  level(3, '合格', 0.8, false),
  level(4, '待改进', 0.5, true, '达到基本要求，但有需要返工的地方。'),
]

interface Judgement extends Sent {
  score: string
  judgeId: string
  customItem?: CustomFieldValues
  standardList?: { id: string; score: string }[]
  relationStandardCCIds?: string[]
  keyResultCompleteNumList?: { id: string; value: string }[]
}
/** Without a checker, the executor judges at once. */
const mayJudge = (task: Task, me: Person) =>
  mayMove(task, 'judgeTask checkTask', me.id) || (!task.checkerId && mayMove(task, 'complete', me.id))

const measured = (task: Task) => {
  const target = targetOf(task)
  const keyResultList = (target?.keyResultList ?? []).map((one) => {
    return { ...one, completeNum: Math.round(one.progress * 100), unit: '%' }
  })
  return target && { ...target, keyResultList }
}

/** The standards that were applied, in words; nothing where one can't give these points. */
function applied({ standardList = [] }: Judgement, world: World) {
  const texts = standardList.map(({ id, score }) => {
    const standard = findStandard(world, id)
    const points = Number(score)
    const fits = standard && points >= standard.minScore && points <= standard.maxScore
    return fits && `行为标准：${standard.active}，${points}点`
  })
  return texts.every((text) => typeof text === 'string') ? texts : undefined
}

function judge(task: Task, sent: Judgement, call: Call) {
  const { world, me } = call
  const reason = decoded(sent.reason)
  const chosen = LEVELS.find((one) => one.id === sent.judgeId)
  const standards = applied(sent, world)
  if (!mayJudge(task, me)) return refuse(NOT_NOW)
  if (!chosen) return refuse('请选择评价')
  if (chosen.commentMust && !reason.trim()) return refuse('评语不能为空')
  if (!standards) return refuse('行为标准的贡献点不正确')
  const wrong = takeResults(task, sent.customItem, call)
  if (wrong) return refuse(wrong)

  const people = involved(task)
  const judged = { status: 3, step: undefined, progress: 1, score1: Number(sent.score), judgement: reason }
  Object.assign(task, judged, { completedAt: task.completedAt || Date.now() })
  const keyResults = measured(task)?.keyResultList.flatMap(({ id, name, completeNum, unit }) => {
    const entered = sent.keyResultCompleteNumList?.find((one) => one.id === id)?.value
    return entered && Number(entered) !== completeNum
      ? `关键结果：${name}，${completeNum}→${plain(entered)}${unit}`
      : []
  })
  const more = [...standards, ...(keyResults ?? [])]
  const title = `审核通过了任务：${chosen.name}，${task.score1}点`
  const entry = said({ action: '审核', title }, call, reason, sent.attachs ?? [])
  const content = [...entry.content, ...more.map((remark) => ({ remark }))]
  save(call, task, more.length ? { ...entry, type: 3, content } : entry, people)
  const about = { category: 1, noticeType: 1, businessId: task.id, from: me.name }
  if (standards.length)
    notify(world, sent.relationStandardCCIds ?? [], { ...about, text: `通报了任务「${task.title}」的行为标准` })
  return ok(null, '审核完成')
}

export default area({
  '/task/taskInfo/CompleteInit': ofTask((task, _, { world, me }) =>
    ok({
      resultCustomItemList: fieldsOf(world, task, me, 2),
      needReasonOrAttachment: task.completeAttachment,
      isNeedJudge: !!task.checkerId,
    }),
  ),
  '/task/taskInfo/complete': ofTask(complete),
  '/task/taskInfo/judgeInit': ofTask((task, _, { world, me }) =>
    ok({
      score: task.score,
      enableEditJudgeScore: task.creatorId === me.id,
      judgeRate: LEVELS,
      resultCustomItemList: fieldsOf(world, task, me, 2),
      target: measured(task),
    }),
  ),
  '/task/taskInfo/auditComplete': ofTask(judge),
})
