// The life of a task: what the forms behind its buttons ask and send.
import { area, type Call, ok, refuse } from '../answer'
import { plain } from '../changes'
import { isLocked, LOCKED } from '../checkItems'
import type { Person } from '../company'
import { attach, attachmentsOf } from '../files'
import { Status } from '../tasks/codes'
import { ask, go, mayMove, NOT_NOW, said } from '../tasks/move'
import { lacksReason, MOVES, needsConsent, type Sent } from '../tasks/moves'
import { involved } from '../tasks/parts'
import { reasonTypes } from '../tasks/reasonTypes'
import { save } from '../tasks/save'
import type { Step, Task } from '../tasks/task'
import { tellStep } from '../tasks/tell'
import { CHANGES } from '../tasks/views'
import { inDays, isToCome } from '../time'
import type { World } from '../world'
import { ofTask } from './task'

/**
 * Without a reason the default gives '', so the callers can go on with a string. A text with a
 * malformed percent sequence makes decodeURIComponent throw.
 */
const decoded = (text = '') => decodeURIComponent(text)
const path = (name: string) => `/task/taskInfo/${name}`

/**
 * Turns each entry of MOVES into one path with its handler. The reason is decoded here, before go
 * gets it, while the other fields of the request pass through as they were sent.
 */
const moves = Object.entries(MOVES).map(([name, move]) => [
  path(name),
  ofTask((task, sent: Sent, call) => go(move, task, { ...sent, reason: decoded(sent.reason) }, call)),
])

/** A form starts empty, or with the user's own open request. */
const start = (more: (task: Task) => object = () => ({})) =>
  ofTask((task, { isEdit }: Sent, { world, me }) => {
    // Flags come as text, so isEdit has to be the string 'true'. The open step must also be the
    // user's own: without this check the form would show him the reason and files of somebody
    // else's request. In any other case own is undefined and the fields start empty.
    const own = isEdit === 'true' && task.step?.byId === me.id ? task.step : undefined
    return ok({ reason: own?.reason ?? '', attachs: own ? attachmentsOf(world, own.id, me) : [], ...more(task) }, '')
  })

/**
 * The position in this list has to equal the value, because WRONG looks a light up by its index:
 * '1' finds the yellow one, '3' finds nothing and is refused. A new light goes at the end, with
 * the next value.
 */
const LIGHTS = [
  { value: 0, name: '绿灯', color: '#19be6b', description: '进展顺利，可以按时完成。' },
  { value: 1, name: '黄灯', color: '#f39c12', description: '有风险，需要关注。' },
  { value: 2, name: '红灯', color: '#ff5555', description: '预计不能按时完成，需要支持。' },
]
/**
 * Finds the name in CHANGES whose number was sent. The numbers are compared as text because the
 * type arrives as a string. An unknown type gives undefined, which askChange refuses.
 */
const kindOf = (type: string) =>
  Object.entries(CHANGES).find(([, number]) => String(number) === type)?.[0] as Step['kind'] | undefined

/**
 * What contents holds depends on the kind: points, a closing time, the value of a light, or the
 * new name of a check item.
 */
interface Change extends Sent {
  type: string
  contents: string
  checkItemId?: string
}
/**
 * The checks by kind: each gives the message to refuse with, or false when the value is fine. A
 * kind without an entry has its contents passed on unchecked.
 */
const WRONG: Partial<Record<Step['kind'], (task: Task, sent: Change) => string | false>> = {
  // Zero points are allowed: '0' is a non-empty string and 0 >= 0. An empty text has to be caught
  // first, since Number('') is 0 too, and 'abc' fails because NaN >= 0 is false.
  exeScore: (_, sent) => !(sent.contents && Number(sent.contents) >= 0) && '贡献点不正确',
  exeClosingTime: (_, sent) => !isToCome(sent.contents) && '请选择一个未来的截止时间',
  exeIndicator: (_, sent) => !LIGHTS[Number(sent.contents)] && '请选择红绿灯',
  // An item that does not exist gets the same answer as a locked one. Once this passes, the search
  // for the item in askChange is sure to find it.
  exeCheckItems: ({ checkItems }, { checkItemId }) => {
    const item = checkItems.find((one) => one.id === checkItemId)
    return (!item || !!isLocked(item)) && LOCKED
  },
}

/** The executor asks the initiator for a change; a second request of the same kind replaces the first. */
function askChange(task: Task, sent: Change, call: Call) {
  const kind = kindOf(sent.type)
  if (!kind) return refuse('不支持的修改')
  // Just the executor may ask, and just while the task runs. An open step of another kind blocks
  // the request, so that it is not overwritten; one of the same kind lets it through.
  if (task.executorId !== call.me.id || task.status !== Status.running || (task.step && task.step.kind !== kind))
    return refuse(NOT_NOW)
  const needsType = kind === 'exeScore' || kind === 'exeClosingTime'
  const reason = decoded(sent.reason)
  // A wrong value is reported before a missing reason. The check of the reason gets the decoded
  // text, and it applies to the two kinds that need a reason type.
  const wrong = WRONG[kind]?.(task, sent) || (needsType && lacksReason({ ...sent, reason }))
  if (wrong) return refuse(wrong)
  const item = task.checkItems.find((one) => one.id === sent.checkItemId)
  // The item is marked in place and carries the proposed name beside its present one, which stays
  // as it is at this point.
  if (item) Object.assign(item, { isChange: true, changeType: 6, newName: sent.contents })
  const { contents: value, reasonType, attachs } = sent
  // The request has to be made before the record is saved, because the record refers to it by
  // stepId.
  const stepId = ask(task, call, { kind, reason, reasonType, value }, attachs)
  const change = { action: '变更', title: '申请修改任务' }
  save(call, task, { ...said(change, call, reason, attachs ?? [], stepId), reasonType }, involved(task))
  tellStep(call, task, change.title, reason)
  return ok(null, '已提交申请，等待发起人确认')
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

/**
 * Sends a task back from review, with a reason for the whole and one for each item that failed.
 * The texts go into the step, the files are stored beside it, and failures puts both together
 * again for the forms.
 */
function overrule(task: Task, sent: Sent & { checkItems?: Sent[] }, call: Call) {
  if (!mayMove(task, 'overrule EditReason_overrule', call.me.id)) return refuse(NOT_NOW)
  const { reason = '', attachs = [], checkItems = [] } = sent
  const failed = checkItems.map((one) => ({ id: one.id, reason: one.reason ?? '' }))
  // Counts a failure when the task enters this status, so it has to stand before the next line.
  // From 0, the first overrule gives 1; another one while the task is still in failedReview leaves
  // it at 1.
  if (task.status !== Status.failedReview) task.noPassCount += 1
  task.status = Status.failedReview
  const stepId = ask(task, call, { kind: 'overrule', reason, checkItems: failed }, attachs)
  // The files of an item are kept under the step's id, a space and the item's id. The function
  // failures reads them by the same key, so both places must change together.
  for (const one of checkItems) attach(call.world, `${stepId} ${one.id}`, one.attachs ?? [])
  // Just the items named in the request are opened again; the others keep their state.
  for (const item of task.checkItems) if (failed.some(({ id }) => id === item.id)) item.isFinish = false
  const content = [{ editType: 1, remark: plain(reason) }]
  save(call, task, { action: '驳回', title: '审核没有通过', type: 3, content, stepId }, involved(task))
  tellStep(call, task, '驳回了任务', reason)
  return ok()
}

/**
 * The handlers made from MOVES come first. A path written out below them would replace one of the
 * same name, since later keys win in an object.
 */
export default area({
  ...Object.fromEntries(moves),
  '/task/taskInfo/confirmReject': () => ok(),

  ...Object.fromEntries(
    ['refuse', 'rebut', 'complain', 'hang', 'firingApply'].map((one) => [path(`${one}Init`), start()]),
  ),
  '/task/taskInfo/cancelTaskInit': start((task) => ({ isNeedApply: needsConsent(task) })),
  '/task/taskInfo/changeToIngInit': start((task) => ({ closingTime: task.step?.value ?? inDays(3) })),
  '/task/taskInfo/mustToDoInit': ofTask(() => ok({ closingTime: inDays(3) })),
  '/task/taskInfo/pauseInit': ofTask(() => ok({ reasonList: reasonTypes })),

  '/task/taskInfo/executorEditInit': ofTask((task, { isEdit }: Sent, { me }) => {
    const { step } = task
    // As in start, the last request is shown to the one who made it. Everybody else gets null for
    // lastModified, along with the present score and closing time.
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
    if (task.status !== Status.appealed || !mayMove(task, 'overrule', call.me.id)) return refuse(NOT_NOW)
    // The appeal is dropped and the step that it was laid over comes back, so the reasons of the
    // failed review can be read again. Without an earlier step the task has none open. The count
    // of failed reviews is not raised here.
    Object.assign(task, { status: Status.failedReview, step: task.step?.before })
    save(call, task, { action: '驳回', title: '驳回了申诉' }, involved(task))
    tellStep(call, task, '驳回了申诉')
    return ok()
  }),
})
