// The life of a task: what the forms behind its buttons ask and send.
import type { CustomFieldValues } from '../../src/api/customField'
import type { JudgeLevel } from '../../src/api/taskOperate'
import { area, type Call, ok, refuse } from '../answer'
import type { Person } from '../company'
import { fieldsOf, setField } from '../tasks/fields'
import { targetOf } from '../tasks/links'
import { plain, save } from '../tasks/log'
import { ask, go, mayMove, NOT_NOW, said } from '../tasks/move'
import { isToCome, lacksReason, MOVES, needsConsent, reasonTypes, type Sent } from '../tasks/moves'
import type { Step, Task } from '../tasks/task'
import { inDays } from '../tasks/time'
import { CHANGES, involved } from '../tasks/views'
import type { World } from '../world'
import { isLocked, LOCKED } from './checkItem'
import { attach, attachmentsOf } from './res'
import { ofTask } from './task'

const decoded = (text = '') => decodeURIComponent(text)
const path = (name: string) => `/task/taskInfo/${name}`

const moves = Object.entries(MOVES).map(([name, move]) => [
  path(name),
  ofTask((task, sent: Sent, call) => go(move, task, { ...sent, reason: decoded(sent.reason) }, call)),
])

/** A form starts empty, or with the user's own open request. */
const start = (more: (task: Task) => object = () => ({})) =>
  ofTask((task, { isEdit }: Sent, { world, me }) => {
    const own = isEdit === 'true' && task.step?.byId === me.id ? task.step : undefined
    return ok({ reason: own?.reason ?? '', attachs: own ? attachmentsOf(world, own.id, me) : [], ...more(task) }, '')
  })

const LIGHTS = [
  { value: 0, name: '绿灯', color: '#19be6b', description: '进展顺利，可以按时完成。' },
  { value: 1, name: '黄灯', color: '#f39c12', description: '有风险，需要关注。' },
  { value: 2, name: '红灯', color: '#ff5555', description: '预计不能按时完成，需要支持。' },
]
const kindOf = (type: string) =>
  Object.entries(CHANGES).find(([, number]) => String(number) === type)?.[0] as Step['kind'] | undefined

interface Change extends Sent {
  type: string
  contents: string
  checkItemId?: string
}
const WRONG: Partial<Record<Step['kind'], (task: Task, sent: Change) => string | false>> = {
  exeScore: (_, sent) => !(sent.contents && Number(sent.contents) >= 0) && '贡献点不正确',
  exeClosingTime: (_, sent) => !isToCome(sent.contents) && '请选择一个未来的截止时间',
  exeIndicator: (_, sent) => !LIGHTS[Number(sent.contents)] && '请选择红绿灯',
  exeCheckItems: ({ checkItems }, { checkItemId }) => {
    const item = checkItems.find((one) => one.id === checkItemId)
    return (!item || !!isLocked(item)) && LOCKED
  },
}

/** The executor asks the initiator for a change; a second request of the same kind replaces the first. */
function askChange(task: Task, sent: Change, call: Call) {
  const kind = kindOf(sent.type)
  if (!kind) return refuse('不支持的修改')
  if (task.executorId !== call.me.id || task.status !== 1 || (task.step && task.step.kind !== kind))
    return refuse(NOT_NOW)
  const needsType = kind === 'exeScore' || kind === 'exeClosingTime'
  const reason = decoded(sent.reason)
  const wrong = WRONG[kind]?.(task, sent) || (needsType && lacksReason({ ...sent, reason }))
  if (wrong) return refuse(wrong)
  const item = task.checkItems.find((one) => one.id === sent.checkItemId)
  if (item) Object.assign(item, { isChange: true, changeType: 6, newName: sent.contents })
  const { contents: value, reasonType, attachs } = sent
  const stepId = ask(task, call, { kind, reason, reasonType, value }, attachs)
  const change = { action: '变更', title: '申请修改任务' }
  save(call, task, said(change, call, reason, attachs ?? [], stepId), involved(task))
  return ok(null, '已提交申请，等待发起人确认')
}

/** Writes down the results that were sent, or answers what is missing. */
function takeResults(task: Task, sent: CustomFieldValues = [], call: Call) {
  const values = new Map(sent.flatMap((group) => group.itemList ?? []).map((one) => [one.id, String(one.value ?? '')]))
  const fields = task.fields.filter((group) => group.type === 2).flatMap((group) => group.itemList)
  const empty = fields.find((field) => field.required && ['', '[]'].includes(values.get(field.id) ?? ''))
  if (empty) return `${empty.title}不能为空`
  for (const field of fields) setField(call, task, field.id, values.get(field.id) ?? '')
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
}
/** Without a checker, the executor judges at once. */
const mayJudge = (task: Task, me: Person) =>
  mayMove(task, 'judgeTask checkTask', me.id) || (!task.checkerId && mayMove(task, 'complete', me.id))

function judge(task: Task, sent: Judgement, call: Call) {
  const reason = decoded(sent.reason)
  const chosen = LEVELS.find((one) => one.id === sent.judgeId)
  if (!mayJudge(task, call.me)) return refuse(NOT_NOW)
  if (!chosen) return refuse('请选择评价')
  if (chosen.commentMust && !reason.trim()) return refuse('评语不能为空')
  const wrong = takeResults(task, sent.customItem, call)
  if (wrong) return refuse(wrong)
  const people = involved(task)
  const judged = { status: 3, step: undefined, progress: 1, score1: Number(sent.score), judgement: reason }
  Object.assign(task, judged, { completedAt: task.completedAt || Date.now() })
  const change = { action: '审核', title: `审核通过了任务：${chosen.name}，${task.score1}点` }
  save(call, task, said(change, call, reason, sent.attachs ?? []), people)
  return ok(null, '审核完成')
}

function complete(task: Task, sent: Sent & { customItem?: CustomFieldValues }, call: Call) {
  const reason = decoded(sent.reason)
  const { attachs = [] } = sent
  if (!mayMove(task, 'complete', call.me.id)) return refuse(NOT_NOW)
  if (task.completeAttachment && !reason.trim() && !attachs.length) return refuse('请填写备注或上传附件')
  const wrong = takeResults(task, sent.customItem, call)
  if (wrong) return refuse(wrong)
  Object.assign(task, { status: 2, progress: 1, completedAt: Date.now() })
  attach(call.world, `${task.id} complete`, attachs)
  save(call, task, said({ action: '完成', title: '提交了完成结果' }, call, reason, []), involved(task))
  return ok(null, '已提交审核')
}

/** What failed a review, with the files of the whole and of each item. */
const failures = (task: Task, step: Step, world: World, me: Person) => ({
  reason: step.reason,
  attachs: attachmentsOf(world, step.id, me),
  checkItems: (step.checkItems ?? []).map(({ id, reason }) => ({
    id,
    name: task.checkItems.find((one) => one.id === id)?.name ?? '',
    reason,
    attachs: attachmentsOf(world, `${step.id} ${id}`, me),
  })),
})

function overrule(task: Task, sent: Sent & { checkItems?: Sent[] }, call: Call) {
  if (!mayMove(task, 'overrule EditReason_overrule', call.me.id)) return refuse(NOT_NOW)
  const { reason = '', attachs = [], checkItems = [] } = sent
  const failed = checkItems.map((one) => ({ id: one.id, reason: one.reason ?? '' }))
  if (task.status !== 7) task.noPassCount += 1
  task.status = 7
  const stepId = ask(task, call, { kind: 'overrule', reason, checkItems: failed }, attachs)
  for (const one of checkItems) attach(call.world, `${stepId} ${one.id}`, one.attachs ?? [])
  for (const item of task.checkItems) if (failed.some(({ id }) => id === item.id)) item.isFinish = false
  const content = [{ editType: 1, remark: plain(reason) }]
  save(call, task, { action: '驳回', title: '审核没有通过', type: 3, content, stepId }, involved(task))
  return ok()
}

export default area({
  ...Object.fromEntries(moves),

  ...Object.fromEntries(
    ['refuse', 'rebut', 'complain', 'hang', 'firingApply'].map((one) => [path(`${one}Init`), start()]),
  ),
  '/task/taskInfo/cancelTaskInit': start((task) => ({ isNeedApply: needsConsent(task) })),
  '/task/taskInfo/changeToIngInit': start((task) => ({ closingTime: task.step?.value ?? inDays(3) })),
  '/task/taskInfo/mustToDoInit': ofTask(() => ok({ closingTime: inDays(3) })),
  '/task/taskInfo/pauseInit': ofTask(() => ok({ reasonList: reasonTypes })),

  '/task/taskInfo/executorEditInit': ofTask((task, { isEdit }: Sent, { me }) => {
    const { step } = task
    const own = isEdit === 'true' && step?.byId === me.id
    return ok({
      score: task.score,
      closeTime: task.closingTime,
      scoreReasonList: reasonTypes,
      closeTimeReasonList: reasonTypes,
      hasReasonModule: true,
      confidenceIndicatorList: LIGHTS,
      lastModified: own ? { contents: step.value, reason: step.reason, reasonType: step.reasonType } : null,
    })
  }),
  '/task/taskInfo/exeSingleEdit': ofTask(askChange),

  '/task/taskInfo/CompleteInit': ofTask((task, _, { world, me }) =>
    ok({
      resultCustomItemList: fieldsOf(world, task, me, 2),
      needReasonOrAttachment: task.completeAttachment,
      isNeedJudge: !!task.checkerId,
    }),
  ),
  '/task/taskInfo/complete': ofTask(complete),
  '/task/taskInfo/judgeInit': ofTask((task, _, { world, me }) => {
    const target = targetOf(task)
    const keyResultList = target?.keyResultList?.map((one) => ({
      ...one,
      completeNum: Math.round(one.progress * 100),
      unit: '%',
    }))
    return ok({
      score: task.score,
      enableEditJudgeScore: task.creatorId === me.id,
      judgeRate: LEVELS,
      resultCustomItemList: fieldsOf(world, task, me, 2),
      target: target && { ...target, keyResultList },
    })
  }),
  '/task/taskInfo/auditComplete': ofTask(judge),

  '/task/taskInfo/overruleInit': ofTask((task, _, { world, me }) =>
    ok({
      status: task.status,
      checkItemList: task.checkItems.map(({ id, name }) => ({ id, name })),
      overruleInfo: task.step?.kind === 'overrule' ? failures(task, task.step, world, me) : null,
    }),
  ),
  '/task/taskInfo/overrule': ofTask(overrule),
  '/task/taskInfo/confirmOverruleInit': ofTask((task, _, { world, me }) =>
    task.step ? ok(failures(task, task.step, world, me)) : refuse(NOT_NOW),
  ),
  '/task/taskInfo/rejectComplain': ofTask((task, _, call) => {
    if (task.status !== 13 || !mayMove(task, 'overrule', call.me.id)) return refuse(NOT_NOW)
    Object.assign(task, { status: 7, step: task.step?.before })
    save(call, task, { action: '驳回', title: '驳回了申诉' }, involved(task))
    return ok()
  }),
})
