// A task's rows, in the order of the page.
import type { FieldKey } from '@/api/task'
import { askTasks } from '@/common/askTasks'
import { type Edit, scoreOf } from '@/common/fields'
import { $app } from '@/common/mapp'
import { ChangeRequest, Field as Type } from '@/common/task/codes'
import { links, project } from '@/common/task/place'
import { canEditTask, getTaskEditMode } from '@/common/task/rights'
import * as rows from '@/common/task/rows'
import type { QueryInput } from '@/platform/pages/address'
import { openPage } from '@/platform/pages/stack'
import { canEditProject, may, offers, type Row, type Task } from './rights'

/** Who may not change a value at once may be let to ask the initiator for it. */
const orRequest =
  (field: FieldKey, edit: Edit<Task> | undefined, request: (task: Task) => QueryInput): Edit<Task> =>
  (task, editor) => {
    const mode = getTaskEditMode(task, field)
    if (mode === 'direct') return edit?.(task, editor)
    if (mode === 'request') return openPage('/pagesTask/exeEdit/exeEdit', { id: task.id, ...request(task) })
  }
/** What the executor has asked for, while nobody has decided. */
const requested = (kind: ChangeRequest, wanted: (task: Task) => string) => (task: Task) =>
  task.isExeEdit && task.exeEditType === kind && `变更为 ${wanted(task)}\n原因：${task.operateReason ?? ''}`

const points = rows.points(may('score'))
const closingTime = rows.closingTime(may('closingTime'))
export const editClosingTime = orRequest('closingTime', closingTime.edit, ({ closingTime: time }) => ({
  time,
  type: ChangeRequest.closingTime,
}))

export const hours: Row = { ...rows.hours(Type.workingHours, may('workingHours')), when: rows.hasHours }
const canLink = (which: 'preTask' | 'postTask', button: string) => (task: Task) =>
  !!task[which]?.enableEdit || offers(task, button)
/** What is chosen takes the place of the tasks that are linked by now: they are chosen already. */
const choose = (_: Task, present: { id: string; title: string }[]) => askTasks(present)
export const preTasks = links('preTask', canLink('preTask', 'pre-task'), choose)
export const postTasks = links('postTask', canLink('postTask', 'post-task'), choose)

export const place: Row[] = project(canEditProject, canEditProject)

export const facts: Row[] = [
  { label: '状态', icon: 'status-run', text: ({ statusInfo }) => statusInfo },
  {
    label: '来源应用',
    icon: 'open-platform',
    when: ({ apiKeyName }) => apiKeyName,
    text: ({ apiKeyName }) => apiKeyName,
  },
  {
    ...points,
    points: ({ score }) => score, // of which a part may have gone to sub-tasks
    note: requested(ChangeRequest.score, ({ exeEditScore }) => `${exeEditScore}点`),
    edit: orRequest('score', points.edit, ({ score }) => ({ score: scoreOf(score), type: ChangeRequest.score })),
  },
  {
    ...closingTime,
    note: requested(ChangeRequest.closingTime, ({ exeEditNew }) => $app.timeFormatter(exeEditNew)),
    edit: editClosingTime,
  },
  hours,
  rows.difficulty(may('difficulty')),
  preTasks,
  postTasks,
]

export const marks: Row[] = [rows.priority(canEditTask), rows.labels(1)]

export const result: Row[] = [
  { label: '实际贡献点', text: ({ score1 }) => `${score1 ?? 0}点` },
  { label: '接收任务时长', text: ({ receiveDuration }) => $app.overTimeFormatter(receiveDuration) },
  { label: '任务审核不通过', text: ({ noPassCount }) => `${noPassCount ?? 0}次` },
]
