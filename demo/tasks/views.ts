// A task as one person is told of it: in lists, and whole.
import type { OperateAlert, TaskRecord, TaskRow } from '../../src/api/task'
import { hasUnread } from '../comments'
import type { Person as Member } from '../company'
import { attachmentsOf } from '../files'
import { labelsOf } from '../labels'
import { cents } from '../numbers'
import { departmentOf, involvedOf, nameOf, peopleOf, personOf } from '../people'
import { groupOf, projectOf } from '../projects/store'
import { targetOf } from '../targets/views'
import { momentOf, textOf } from '../time'
import type { World } from '../world'
import { Status } from './codes'
import { fieldsOf } from './fields'
import { followersOf } from './order'
import { involved, roleOf } from './parts'
import { rightsOf } from './rights'
import { answersFor, buttonsFor } from './states'
import { tasks } from './store'
import { givenAway, scoreLeft } from './subtasks'
import { NOBODY, type Step, type Task } from './task'

/**
 * The type number is the index. Index 0 is blank, so type 1 reads 自动化任务 and type 4 reads 悬赏任务.
 */
const TYPES = ['', '自动化任务', '协作任务', '项目任务', '悬赏任务']
/**
 * A status with no entry here shows as an empty string in lists, and is left out of the status
 * line of the whole record.
 */
const STATUSES: Record<number, string> = {
  [Status.toConfirm]: '待确认',
  [Status.running]: '执行中',
  [Status.inReview]: '待审核',
  [Status.finished]: '已完成',
  [Status.refused]: '已拒收',
  [Status.failedReview]: '审核不通过',
  [Status.suspended]: '挂起',
  [Status.relayed]: '已转发',
  [Status.toSend]: '待发送',
  [Status.appealed]: '申诉中',
  [Status.redoAsked]: '申请重做',
  [Status.inApproval]: '待审批',
  [Status.toStart]: '待开始',
  [Status.paused]: '暂停',
}
/**
 * A task keeps its difficulty counted from 1, so recordOf reads this list at difficulty - 1:
 * difficulty 2 gives 普通. Reordering the entries would change what existing tasks say.
 */
export const DIFFICULTIES = [
  { name: '简单', value: 0.8 },
  { name: '普通', value: 1 },
  { name: '困难', value: 1.2 },
  { name: '攻坚', value: 1.5 },
]

/**
 * In these states rowOf reports no lateness. Suspended, paused and refused tasks aren't among
 * them, so their minutes go on counting past the closing time.
 */
const ENDED = [Status.inReview, Status.finished, Status.failedReview, Status.appealed, Status.redoAsked]
/**
 * Whole minutes, rounded down: 90 seconds give 1. A time still to come gives 0, not a negative
 * number.
 */
const minutesSince = (time: number) => Math.max(0, Math.floor((Date.now() - time) / 60000))

/**
 * What rowOf and recordOf share. Both spread it first, so a field they add under the same name
 * would win. The viewer decides only the star and the buttons here; the rest is the same for
 * everybody.
 */
function common(world: World, task: Task, me: Member) {
  const { id, title, content, type, status, priority, score, closingTime, completedAt } = task
  // If nothing has been given away to subtasks, score stays a plain number; otherwise it becomes
  // an object, so readers must cope with both. With a score of 10 and 12 given away, floatScore is
  // 2; with 4 given away it is 0.
  const decomposedScore = givenAway(world, task)
  return {
    id,
    title,
    content,
    type,
    typeStr: TYPES[type],
    status,
    statusStr: task.isStopped && status === Status.finished ? '强制结束' : (STATUSES[status] ?? ''),
    priority,
    score: decomposedScore
      ? {
          score,
          isDecomposed: true,
          decomposedScore,
          floatScore: Math.max(0, cents(decomposedScore - score)),
          remainScore: scoreLeft(world, task),
        }
      : score,
    score1: task.score1,
    isFloat: task.isFloat,
    difficulty: task.difficulty,
    progress: task.progress,
    historyProgress: task.progress,
    confidenceIndicator: task.confidenceIndicator,
    closingTime,
    sendTime: task.sendTime,
    completeTime: completedAt ? textOf(completedAt) : '',
    noPassCount: task.noPassCount,
    completeAttachment: task.completeAttachment,
    isStar: task.followers.includes(me.id),
    isLandmark: task.isLandmark,
    apiKeyName: task.apiKeyName,
    workingHoursData: task.workingHoursData,
    executeId: task.executorId,
    relayUserName: nameOf(world, task.relay?.toId ?? ''),
    operateBtns: buttonsFor(task, me.id),
  }
}

/**
 * A task as a line of a list. It carries the ids and people that a list needs, and leaves the
 * costlier lookups, such as files of a request, children and labels, to recordOf.
 */
export function rowOf(world: World, task: Task, me: Member): TaskRow {
  const department = departmentOf(world, task.departmentId)
  // A closing time that can't be parsed yields NaN, which falls back to now and so counts as 0
  // minutes late. A closing time 90 minutes ago gives 90, unless the task has ended.
  const late = ENDED.includes(task.status) ? 0 : minutesSince(momentOf(task.closingTime) || Date.now())
  return {
    ...common(world, task, me),
    overTime: late,
    executor: personOf(world, task.executorId),
    executeDep: department ? { id: String(department.id), name: department.name } : null,
    creator: personOf(world, task.creatorId),
    creatorId: task.creatorId,
  }
}

/** What is asked, and what the one who asks wants changed. */
const REQUESTS: Record<Step['kind'], [title: string, field?: string]> = {
  refuse: ['负责人拒收了任务'],
  noPass: ['审批不通过'],
  hang: ['负责人申请挂起任务'],
  hangFiringApply: ['负责人申请启动任务'],
  cancelTask: ['发起人申请撤回任务'],
  complete: ['负责人提交了完成结果'],
  overrule: ['审核不通过'],
  taskComplain: ['负责人对审核结果提出申诉'],
  changeToIng: ['发起人申请激活重做', '新的截止时间'],
  exeScore: ['负责人申请修改贡献点', '贡献点变更为'],
  exeClosingTime: ['负责人申请修改截止时间', '截止时间变更为'],
  exeCheckItems: ['负责人申请修改检查项'],
  exeIndicator: ['负责人申请挂灯', '红绿灯'],
}
/**
 * The value of an exeIndicator request is an index into this list, sent as text: '1' reads 黄灯. A
 * value outside 0 to 2 gives an empty text, and its line then drops out of the alert.
 */
const LIGHTS = ['绿灯', '黄灯', '红灯']

/**
 * Turns the open request of a task into what its page shows, with the answers this viewer may
 * give. A task without a step has no alert.
 */
function alertOf(world: World, task: Task, me: Member): OperateAlert | null {
  const { step } = task
  if (!step) return null
  // Requests that change no single value have no field name, so field becomes an empty string and
  // the matching line below gets an empty value.
  const [title, field = ''] = REQUESTS[step.kind]
  const wanted = step.kind === 'exeIndicator' ? (LIGHTS[Number(step.value)] ?? '') : (step.value ?? '')
  // Every possible line is built first, and those with an empty value are filtered out on return.
  // For hang, for instance, the line for the wanted value goes, and so does the reason type if
  // none was given. Check items are named by their id, with 检查项 for one that the task no longer
  // has.
  const info = [
    { name: '提交人', value: nameOf(world, step.byId) },
    { name: field, value: field && wanted },
    { name: '原因类型', value: step.reasonType ?? '' },
    { name: step.kind === 'complete' ? '完成说明' : '原因', value: step.reason },
    ...(step.checkItems ?? []).map(({ id, reason }) => ({
      name: task.checkItems.find((one) => one.id === id)?.name ?? '检查项',
      value: reason,
    })),
  ]
  // Files of a request hang on the id of the step, not on that of the task, so they don't mix with
  // the groups in filesOf. An empty list is passed on as null.
  const attachs = attachmentsOf(world, step.id, me)
  return {
    title,
    time: { name: '提交时间', value: textOf(step.time) },
    infoList: info.filter(({ value }) => value),
    attachs: attachs.length ? attachs : null,
    operateBtns: answersFor(task, me.id),
  }
}

/** The kinds of change that the executor may ask for, as the app numbers them. */
export const CHANGES: Partial<Record<Step['kind'], number>> = {
  exeScore: 3,
  exeClosingTime: 5,
  exeCheckItems: 6,
  exeIndicator: 8,
}

/**
 * The keys are part of the id under which files are attached, the task's id, a space and the
 * group, so renaming one would cut off the files already there. Only the names on the right are
 * free to change. Empty groups don't appear.
 */
const FILE_GROUPS = { creator: '发起人', executor: '负责人', others: '其他人', complete: '完成结果' }
export const filesOf = (world: World, task: Task, me: Member) =>
  Object.entries(FILE_GROUPS)
    .map(([group, groupName]) => ({ group, groupName, list: attachmentsOf(world, `${task.id} ${group}`, me) }))
    .filter(({ list }) => list.length)

/**
 * A task as its own page shows it. The status line joins the status and the open request, and a
 * Set keeps equal wording from being said twice: a failed review with an overrule step reads 审核不通过
 * once. The receiving time is in minutes from sending, or from creation if it was never sent, and
 * is 0 until the task is received.
 */
export function recordOf(world: World, task: Task, me: Member): TaskRecord {
  const all = tasks(world)
  // The result follows the order of the task list, not that of the ids, and ids without a task are
  // skipped.
  const linked = (ids: string[]) => all.filter((one) => ids.includes(one.id)).map(({ id, title }) => ({ id, title }))
  const parent = all.find((one) => one.id === task.parentId)
  // Notes also have a parent but don't count as subtasks. These children serve both the check
  // items and the list of subtasks.
  const children = all.filter((one) => one.parentId === task.id && !one.isNote)
  const { step } = task
  // Only the kinds in CHANGES give a number here. For others, such as hang, it is empty, and the
  // exeEdit fields stay off although the alert still shows the request.
  const change = step && CHANGES[step.kind]
  const asked = personOf(world, task.askedCheckerId)
  const project = projectOf(world, task.planId)
  const checker = personOf(world, task.checkerId) ?? { id: NOBODY, name: '', headImg: '' }
  return {
    ...common(world, task, me),
    statusInfo: [...new Set([STATUSES[task.status], step && REQUESTS[step.kind][0]])].filter(Boolean).join('，'),
    role: roleOf(task, me.id),
    creUser: personOf(world, task.creatorId),
    creatorTrueName: nameOf(world, task.creatorId),
    exeUser: personOf(world, task.executorId),
    executeDepName: departmentOf(world, task.departmentId)?.name,
    ccUsers: peopleOf(world, task.ccIds),
    relativeUsers: involvedOf(world, involved(task), (id) => roleOf(task, id)),
    setChecker: { ...checker, type: task.checkerType, auditScore: task.auditScore },
    checkerType: task.checkerType,
    // Kind 3 stands beside a checker, who stays when it is taken away; kind 2 in place of one.
    delegateChecker: asked && { ...asked, delegateType: task.checkerId ? 3 : 2, checkerType: task.checkerType },
    nextChecker: asked?.name,
    receiveDuration: task.receivedAt ? Math.round((task.receivedAt - (task.sentAt || task.createdAt)) / 60000) : 0,
    difficultyList: DIFFICULTIES,
    difficultyStr: DIFFICULTIES[task.difficulty - 1]?.name,
    reason: task.judgement,
    checkItems: task.checkItems.map((item) => {
      // An item that was handed down shows the first child made from it. Further children of the
      // same item appear in the list of subtasks alone. An item without a child is passed on
      // unchanged.
      const son = children.find((one) => one.parentItemId === item.id)
      if (!son) return item
      const executor = personOf(world, son.executorId) ?? undefined
      return { ...item, isDecompose: true, sonTask: { id: son.id, executor, closingTime: son.closingTime } }
    }),
    customItemList: fieldsOf(world, task, me),
    subTaskList: children.map(({ id, title, executorId, progress }) => {
      return { id, title, progress, exeHeadImg: personOf(world, executorId)?.headImg }
    }),
    parentTask: parent && { id: parent.id, title: parent.title, priority: parent.priority },
    preTasks: linked(task.preIds),
    postTasks: followersOf(world, task).map(({ id, title }) => ({ id, title })),
    preTask: { id: NOBODY, title: '', enableEdit: task.creatorId === me.id },
    postTask: { id: NOBODY, title: '', enableEdit: task.creatorId === me.id },
    planId: task.planId || NOBODY,
    planTitle: project?.name ?? '',
    groupId: task.groupId || NOBODY,
    groupName: groupOf(world, task)?.name,
    target: targetOf(world, task),
    userLabels: labelsOf(world, task.id, me),
    hasNewNotice: hasUnread(world, task.id, me),
    operateAlert: alertOf(world, task, me),
    isExeEdit: !!change,
    exeEditType: change,
    exeEditNew: change ? step.value : undefined,
    exeEditScore: step?.kind === 'exeScore' ? Number(step.value) : undefined,
    operateReason: change ? step.reason : undefined,
    editPermission: rightsOf(task, me.id),
  }
}
