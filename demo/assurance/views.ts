// Tasks, reports and objects as the app shows them.
import type {
  Contribution,
  DutyTask,
  DutyTaskDetail,
  Feedback,
  ObjectEvent,
  ObjectRow,
  ObjectState,
} from '../../src/api/assuranceTask'
import type { Call } from '../answer'
import { attachmentsOf } from '../files'
import { nameOf, personOf } from '../people'
import { dayOf, textOf } from '../time'
import type { World } from '../world'
import { FEEDBACK_TYPES, LEVELS, STATES } from './config'
import { feedbacks, PROGRESS, type Report } from './feedbacks'
import { type Guarded, OBJECTS } from './objects'
import { byDeadline, isDue, isNoticed, isOpen, statusOf, type Task, tasks } from './tasks'

/**
 * Turns a null from personOf into undefined, which the optional user fields of the rows expect.
 */
const personFor = (world: World, id: string) => personOf(world, id) ?? undefined

/**
 * Only the executor of an open task gets buttons, the same condition that ownTask enforces when a
 * step is called. There is one next step, start or submit, and the notice button joins it while
 * isNoticed holds.
 */
function buttonsOf(task: Task, { me }: Pick<Call, 'me'>) {
  if (task.executorId !== me.id || !isOpen(task)) return []
  const step = task.startedAt ? { name: 'submit', title: '提交任务' } : { name: 'start', title: '开始任务' }
  return isNoticed(task) ? [step, { name: 'acknowledgeNoStartNotice', title: '已知晓未按时开始' }] : [step]
}

export function rowOf(task: Task, call: Pick<Call, 'world' | 'me'>): DutyTask {
  // Completion outranks everything, then a missed deadline, then a start: a started task past its
  // deadline has status 7, not 2. The number also picks the text from STATES.
  const status = statusOf(task)
  return {
    id: task.id,
    title: task.title,
    objectId: task.objectId,
    objectName: OBJECTS.find(({ id }) => id === task.objectId)?.name,
    taskTypeName: task.type,
    taskDate: dayOf(task.startBy),
    deadlineTime: textOf(task.deadline).replace(' ', 'T'),
    status,
    statusText: STATES[status],
    progressPercent: task.completedAt ? 100 : task.startedAt ? 50 : 0,
    checklistCount: task.items.length,
    needScan: task.needScan,
    executeUser: personFor(call.world, task.executorId),
    btnList: buttonsOf(task, call),
  }
}

/**
 * An open task is measured against the present, so its promised score drops from 3 to 2 once the
 * deadline has passed. A completed one keeps its result. The deadline itself still counts as in
 * time.
 */
const isInTime = ({ completedAt, deadline }: Task) => (completedAt || Date.now()) <= deadline
/** Half as much again for who is in time. */
export const scoreOf = (task: Task) => task.score * (isInTime(task) ? 1.5 : 1)
function contributionOf(task: Task): Contribution {
  // The bonus is the difference, so the two rows add up to displayValue: with a score of 2 that is
  // 2 + 1 = 3 in time, and 2 + 0 = 2 when late.
  const bonus = { label: '按时完成', value: scoreOf(task) - task.score }
  return {
    sectionLabel: '保障贡献',
    statusText: task.completedAt ? '已发放' : '提交后发放',
    displayLabel: '贡献点',
    displayValue: scoreOf(task),
    showBreakdown: true,
    breakdownRows: [{ label: '完成任务', value: task.score }, bonus],
  }
}

/**
 * Adds to the list row what the detail page needs. Photos are looked up under the id of each item
 * and attachments under the id of the task, the same keys that submit writes them to.
 */
export function detailOf(task: Task, call: Pick<Call, 'world' | 'me'>): DutyTaskDetail {
  const { world, me } = call
  // The row is spread first, so that the btnList after it replaces the optional one with a list
  // that is always there.
  const row = rowOf(task, call)
  return {
    ...row,
    btnList: row.btnList ?? [],
    shiftName: task.shift,
    checkItems: task.items.map(({ id, name, photos, isDone }) => ({
      id,
      name,
      needPhoto: photos > 0,
      minPhotoCount: photos,
      resultType: isDone ? 1 : 0,
      photoResources: attachmentsOf(world, id, me),
      submitContent: '',
    })),
    attachments: attachmentsOf(world, task.id, me),
    submitRemark: task.remark,
    leaderUser: personFor(world, task.leaderId),
    contribution: contributionOf(task),
    completeTime: task.completedAt ? textOf(task.completedAt) : undefined,
  }
}

/**
 * Levels count from 1, hence the index less one, while progress is used as an index directly. A
 * report with a score of 0 shows no contribution.
 */
export const feedbackOf = (world: World, one: Report): Feedback => ({
  id: one.id,
  objectName: OBJECTS.find(({ id }) => id === one.objectId)?.name,
  content: one.content,
  feedbackTaskTypeText: FEEDBACK_TYPES[one.type] ?? '其他',
  levelText: LEVELS[one.level - 1],
  statusText: PROGRESS[one.progress],
  createTime: textOf(one.time),
  reporterUserName: nameOf(world, one.reporterId),
  contribution: one.score ? { displayLabel: '反馈贡献', displayValue: one.score } : undefined,
})

/**
 * filter makes a new array, so sorting it leaves the stored order of the tasks alone. Open tasks
 * come first, by earliest deadline, and completed ones last.
 */
const tasksAt = (world: World, { id }: Guarded) =>
  tasks(world)
    .filter((task) => task.objectId === id && isDue(task))
    .sort(byDeadline)

export function objectRow(object: Guarded, call: Call): ObjectRow {
  const taskRows = tasksAt(call.world, object).map((task) => rowOf(task, call))
  const { id, name, code: objectCode } = object
  return { id, name, objectCode, currentExecution: { taskRows, emptyText: taskRows.length ? '' : '今天没有安排任务' } }
}

/** What has happened at an object, latest first. */
function eventsAt(world: World, own: Task[], reports: Report[]): ObjectEvent[] {
  // Each task yields both a start and a completion here. Those that haven't happened carry the
  // time 0 and are filtered out below, so a running task leaves one event and a finished one two.
  const events = [
    ...own.map((task) => ({ time: task.startedAt, title: '开始任务', by: task.startedById, text: task.title })),
    ...own.map((task) => ({ time: task.completedAt, title: '完成任务', by: task.executorId, text: task.title })),
    ...reports.map(({ time, reporterId, content }) => ({ time, title: '上报异常', by: reporterId, text: content })),
  ]
  return events
    .filter(({ time }) => time)
    .sort((one, other) => other.time - one.time)
    .map(({ time, title, by, text }, at) => {
      // The ids are given after sorting, so event-0 is the latest. They number positions and shift
      // when something new happens.
      return { id: `event-${at}`, eventTime: textOf(time), title, content: `${nameOf(world, by)}：${text}` }
    })
}

export function stateOf(object: Guarded, call: Call): ObjectState {
  const { world } = call
  // Only tasks that are due get this far, so the count, the rows and the events leave out older
  // ones. Reports are taken whatever their age.
  const own = tasksAt(world, object)
  const reports = feedbacks(world).filter(({ objectId }) => objectId === object.id)
  // Progress below 2 counts as still being handled; a single such report replaces the normal
  // status text with the number of them.
  const troubles = reports.filter(({ progress }) => progress < 2).length
  return {
    id: object.id,
    name: object.name,
    objectTypeText: object.type,
    summaryText: `${object.type} · ${object.code}`,
    statusText: troubles ? `${troubles} 项异常处理中` : '运行正常',
    taskCount: own.length,
    feedbackCount: reports.length,
    taskRows: own.map((task) => rowOf(task, call)),
    feedbackRows: reports.map((one) => feedbackOf(world, one)),
    dynamicRows: eventsAt(world, own, reports),
  }
}
